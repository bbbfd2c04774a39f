using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A slow ball that burns all it passes. It flies to where its target was, pulses there, draws itself together and bursts.</summary>
public class BulletIon : Bullet
{
    const float startRadiusScale = 0.2f, GrowthTime = 0.5f, ShortestFlight = 1;

    // When the ball swells and bursts, in seconds from its arrival.
    const float swellsAt = 2, burstsAt = 3.15f;

    public string aoeName = "AOE";
    readonly AreaSweep sweep = new();
    readonly AttackInfo m_Info = new(), m_AOEInfo = new();
    Vector2 m_DestPos;
    bool m_Arrive;
    float m_Angle, m_Timer, m_AttackCDTimer;
    int baseAttack;
    Skill skillAttackDown;

    // The picture has the radius 1.
    SpriteRenderer sprite;
    ParticleSystem ps;
    Color orignColor;

    bool isSwelling => m_Arrive && m_Timer > swellsAt;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        sprite = Object.GetBelow<SpriteRenderer>();
        ps = Object.GetBelow<ParticleSystem>();
        orignColor = sprite.Color;
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        info.CopyTo(m_Info);
        baseAttack = info.attack;
        skillAttackDown = fromUnit.skillList.Get("AttackDown") as SkillAttackDown;

        m_Angle = KzUtils.DirToAngle(direction);
        m_DestPos = info.targetLocked != null ? info.targetLocked.position : p + dir * info.bulletDistance * TavoRandom.Range(0.95f, 1.05f);
        m_Arrive = false;
        m_Timer = 0;
        m_AttackCDTimer = info.dsc;

        Object.LocalScale = Vector2.One;
        sprite.Object.LocalScale = new Vector2(info.aoeRadius * startRadiusScale);
        if (ps != null)
        {
            ps.Object.LocalScale = new Vector2(info.aoeRadius);
            ps.Play();
        }
        KzAudioPlayer.Play(KzAudio.FireIon, 1);
    }

    // It passes through ships; only its pulses hurt.
    public override void Touched(Hit hit) { }

    protected override void Frame()
    {
        if (Common.pause || collided) return;
        m_Timer += Clock.Delta;
        if (m_Arrive && m_Timer > burstsAt)
        {
            collided = true;
            Explode();
            Free();
            return;
        }

        // The swelling ball's attack is one and a half, two, and two and a half times as strong, for up to half a second each.
        if (isSwelling) m_Info.attack = (int)MathF.Ceiling((MathF.Ceiling((m_Timer - swellsAt) * 2) * 0.5f + 1) * baseAttack);
        var radius = m_Info.aoeRadius * RadiusShare();
        Show(radius);
        if (!m_Arrive) Fly();

        m_AttackCDTimer -= Clock.Delta;
        if (m_AttackCDTimer >= 0) return;
        m_AttackCDTimer += m_Info.dsc;
        Pulse(radius);
    }

    // Its packet is filled only now: the blast reads it a moment later, when this ball may be on its next flight.
    void Explode()
    {
        m_Info.CopyTo(m_AOEInfo);
        m_AOEInfo.aoeEffect = aoeName;
        m_AOEInfo.aoeRadius = m_Info.aoeRadius * 1.5f;
        m_AOEInfo.attack = baseAttack * 2;
        Burst(aoeName, m_AOEInfo);
    }

    float RadiusShare()
    {
        if (isSwelling) return Maths.Lerp(1, 0.75f, (m_Timer - swellsAt) / (burstsAt - swellsAt));
        return m_Arrive ? 1 : Maths.Lerp(startRadiusScale, 1, m_Timer / GrowthTime);
    }

    void Show(float radius)
    {
        var beat = m_Timer - GrowthTime;
        float size, alpha;
        if (isSwelling) (size, alpha) = (1 + 0.75f * Maths.PingPong(beat, 0.1f), 1);
        else if (!m_Arrive && beat < 0) (size, alpha) = (1, Maths.Lerp(0.5f, 1, m_Timer / GrowthTime));
        else (size, alpha) = (1 - 0.4f * Maths.PingPong(beat, 0.25f), 1 - 0.2f * Maths.PingPong(beat, 1));

        sprite.Object.LocalScale = new Vector2(radius * size);
        sprite.Color = orignColor.WithAlpha(orignColor.A * alpha);
        sprite.Object.LocalAngle += (m_Arrive ? Maths.Lerp(0, 180, m_Timer / burstsAt) : -180) * Clock.Delta;
    }

    void Fly()
    {
        var way = m_DestPos - position;
        var isThere = Vector2.Dot(way, direction) <= 0 || way.Length() < 0.1f * speed;
        if (!isThere)
        {
            KzUtils.RotateToDir(way, ref m_Angle, Math.Max(0, rotateSpeed));
            direction = KzUtils.AngleToDir(m_Angle);
            Advance(speed);
        }
        else if (m_Timer > ShortestFlight)
        {
            m_Arrive = true;
            m_Timer = 0;
        }
    }

    void Pulse(float radius)
    {
        sweep.Circle(position, radius, side);
        while (sweep.Next())
        {
            var struck = sweep.pick.ownUnit;
            m_Info.AttackOn(sweep.pick, position, myUnit, faction, null);
            var weakens = skillAttackDown != null && struck.buffList.Get(skillAttackDown.name) == null;
            if (weakens) Buff.Give(struck, skillAttackDown, "AttackDown");
        }
    }

    public override void SelfDestory()
    {
        if (ps != null) ps.Stop();
        Free();
    }
}
