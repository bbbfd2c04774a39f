using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A field around a unit that strikes again and again while a skill keeps it up, and may leave a debuff.</summary>
public class FixAOESustained : Projectile
{
    /// <summary>Its picture grows no larger than this radius, however far it reaches.</summary>
    public float maxRenderSize = 1000;

    protected readonly AreaSweep sweep = new() { scatters = true };
    protected AttackInfo m_Info;
    Unit m_Unit;
    int m_PlayerId;
    string m_DebuffName;
    Skill skill;
    float m_AttackTimer, m_AttackCDTimer;

    public bool inAttack => m_AttackTimer > 0;
    protected virtual bool marksHulls => true;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        maxRenderSize = infoBullet.param.GetFloat("maxRenderSize", maxRenderSize);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        Init(fromUnit, playerId, "", null);
        m_Info = info;
        Object.Position2 = p;
    }

    /// <param name="deBuffName">Empty for none.</param>
    public void Init(Unit fromUnit, int playerId, string deBuffName, Skill skill)
    {
        m_Unit = fromUnit;
        m_PlayerId = playerId;
        m_DebuffName = deBuffName;
        faction = fromUnit.faction;
        this.skill = skill;
        m_Info = null;
    }

    /// <summary>While it is up, this only renews its packet and its time.</summary>
    public void Attack(AttackInfo info, float duration)
    {
        if (!m_Unit.isAlive) return;
        var wasUp = inAttack;
        m_Info = info;
        m_AttackTimer = duration;
        if (wasUp) return;
        m_AttackCDTimer = info.dsc;
        if (model.PlayEffect("Attack").Lives(out var effect)) effect.Object.LocalScale = new Vector2(Math.Min(info.aoeRadius, maxRenderSize));
    }

    protected override void Frame()
    {
        if (!inAttack) return;
        m_AttackTimer -= Clock.Delta;
        m_AttackCDTimer -= Clock.Delta;
        if (m_AttackCDTimer < 0)
        {
            m_AttackCDTimer = m_Info.dsc;
            _TakeAttack();
        }
        if (!inAttack) End();
    }

    protected override void Disabled()
    {
        if (inAttack) End();
    }

    void End()
    {
        m_AttackTimer = 0;
        model.StopEffect("Attack");
    }

    protected virtual void Sweep(FactionLayer side) => sweep.Circle(Object.Position2, m_Info.aoeRadius, side);

    void _TakeAttack()
    {
        Sweep(LayerManager.GetLayer(m_PlayerId));
        while (sweep.Next())
        {
            var struck = sweep.pick.ownUnit;
            var mark = marksHulls && sweep.pick.shield == null ? m_Info.hitEffect : EffectManager.None;
            m_Info.AttackOn(sweep.pick, Object.Position2, m_Unit, mark, faction, null);
            if (!string.IsNullOrEmpty(m_DebuffName) && struck.buffList.Get(m_DebuffName) == null) Buff.Give(struck, skill, m_DebuffName);
        }
    }
}

/// <summary>A field like <see cref="FixAOESustained"/>, but in a cone in front of the unit.</summary>
public class FixAOESustainedAngle : FixAOESustained
{
    float m_AttackArc;

    protected override bool marksHulls => false;

    /// <param name="attackArc">The whole opening. A field that is up keeps the one it has.</param>
    public void Attack(AttackInfo info, float duration, float attackArc)
    {
        if (!inAttack) m_AttackArc = attackArc;
        if (model.effectPlays.TryGetValue("Attack", out var effect))
            foreach (var spray in effect.Object.AllBelow<ParticleSystem>()) spray.Arc = m_AttackArc;
        Attack(info, duration);
    }

    protected override void Sweep(FactionLayer side) => sweep.Cone(Object, m_Info.aoeRadius, m_AttackArc, side);
}
