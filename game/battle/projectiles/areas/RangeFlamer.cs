using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A cone of fire on a fire point. It eats at shields ten times a second and at hulls once in the packet's interval.</summary>
public class RangeFlamer : Projectile
{
    const float GROWTH_TIME = 0.1f, lookInterval = 0.1f, whiteLerpWhenUseFactionColor = 0.5f;

    /// <summary>With nothing in the cone for this many seconds, the flame goes out.</summary>
    const float patience = 0.5f;

    public float distance;
    readonly AreaSweep sweep = new();
    AttackInfo m_Info;
    Unit m_myUnit;
    ParticleSystem m_PS;
    float m_AttackTimer, m_GrowthTimer, _dscTimer, _detectTimer, _attackBreakTimer, _attackArc;

    public bool IsAttacking() => m_AttackTimer > 0;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        m_PS = Object.Find("FlamePS").Get<ParticleSystem>();
        distance = infoBullet.param.GetFloat("distance", 0);
        SetColor(Common.factions[faction].mainColor);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info) => Init(fromUnit);
    public void Init(Unit unit) => m_myUnit = unit;

    public void SetColor(Color color) =>
        m_PS.StartColor = [Color.Lerp(color, Color.White, whiteLerpWhenUseFactionColor).WithAlpha(m_PS.StartColor[0].A)];

    /// <param name="attackArc">The whole opening of the cone.</param>
    public void Attack(AttackInfo info, float duration, float attackArc)
    {
        if (!m_myUnit.isAlive) return;
        m_Info = info;
        m_AttackTimer = duration;
        m_GrowthTimer = GROWTH_TIME;
        _attackArc = attackArc;
        _attackBreakTimer = _dscTimer = _detectTimer = 0;
        m_PS.Play();
    }

    public void EndAttack()
    {
        m_AttackTimer = 0;
        if (m_PS != null) m_PS.Stop();
    }

    protected override void Disabled() => EndAttack();

    protected override void Frame()
    {
        if (Common.pause || !IsAttacking()) return;
        _attackBreakTimer += Clock.Delta;
        if (m_GrowthTimer > 0)
        {
            m_GrowthTimer -= Clock.Delta;
            return;
        }
        var goesOn = m_myUnit != null && m_myUnit.isAlive && _TakeAttack();
        m_AttackTimer -= Clock.Delta;
        if (!goesOn || !IsAttacking()) EndAttack();
    }

    // False when it has burnt at nothing for too long.
    bool _TakeAttack()
    {
        _detectTimer -= Clock.Delta;
        _dscTimer -= Clock.Delta;
        if (_detectTimer > 0) return true;
        _detectTimer += lookInterval;

        sweep.Cone(Object, distance, _attackArc, LayerManager.GetLayer(m_myUnit));
        if (!sweep.isEmpty) _attackBreakTimer = 0;
        else if (_attackBreakTimer > patience) return false;
        while (sweep.NextShield()) Burn();

        if (_dscTimer > 0) return true;
        _dscTimer += m_Info.dsc;
        while (sweep.NextHull()) Burn();
        return true;
    }

    void Burn() => m_Info.AttackOn(sweep.pick, Object.Position2, m_myUnit, faction, null);

    /// <summary>For scripts: a wide, red-hot flame, and back to the usual one.</summary>
    public void ChangeFlame() => ShapeFlame(1000, 120, new Color(1, 0, 0));
    public void ReChangeFlame() => ShapeFlame(300, 60, null);

    void ShapeFlame(float rate, float arc, Color? whenFast)
    {
        m_PS.Emits = m_PS.HasShape = true;
        m_PS.Rate = rate;
        m_PS.Arc = arc;
        m_PS.ColorBySpeed = whenFast;
    }
}
