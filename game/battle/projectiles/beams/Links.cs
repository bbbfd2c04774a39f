using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A beam that ties its owner to another unit, through all shields, and acts on it at intervals once it has grown.</summary>
public abstract class LinkBeam : Beam
{
    public float distance;
    float fullAlpha = 1;

    /// <summary>Seconds between its ticks, and for growing.</summary>
    public float dsc = 0.5f;

    /// <summary>How far out of the owner it begins and how deep into the target it ends, as shares of their radii.</summary>
    public float linkEndPoint1BoundRate = 0.75f, linkEndPoint2BoundOutRate = 0.25f;

    HitLance2Effect m_HitEffect1, m_HitEffect2;
    CrossingFlow flow;
    bool m_InLink;
    float m_GrowthTimer, _dscTimer;

    public Unit target { get; private set; }
    public bool inLink => m_InLink && target != null && target.isAlive;

    protected virtual bool flowsBothWays => false;

    /// <returns>False refuses the link.</returns>
    protected abstract bool Begin();
    protected abstract void Tick();

    /// <param name="former">May be dead.</param>
    protected abstract void End(Unit former);

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        fullAlpha = model.color.A;
        distance = infoBullet.param.GetFloat("distance", 0);
        if (flowsBothWays) flow = new CrossingFlow(_renderer, looks);
    }

    protected void MakeGlows(Color color, bool always)
    {
        m_HitEffect1 = MakeGlow<HitLance2Effect>(color, always);
        m_HitEffect2 = MakeGlow<HitLance2Effect>(color, always);
    }

    /// <param name="fireDistance">It reaches at least this far.</param>
    public void Init(Unit fromUnit, float fireDistance)
    {
        m_myUnit = fromUnit;
        distance = Math.Max(distance, fireDistance);
    }

    public virtual bool Link(Unit t)
    {
        Unlink();
        target = t;
        m_InLink = Begin() && Reaches();
        if (!m_InLink)
        {
            Unlink();
            return false;
        }
        m_GrowthTimer = dsc;
        _dscTimer = 0;
        Show(0);
        Light(m_HitEffect1, true);
        Light(m_HitEffect2, true);
        return true;
    }

    public virtual void EndLink() => Unlink();
    protected override void Disabled() => Unlink();

    void Unlink()
    {
        var former = target;
        m_InLink = false;
        target = null;
        Hide();
        flow?.Hide();
        Light(m_HitEffect1, false);
        Light(m_HitEffect2, false);
        if (former != null) End(former);
    }

    bool Reaches() => _targetPick.PickAppointed_IgnoreShield(target, m_myUnit.position, target.position - m_myUnit.position, distance);

    protected override void Frame()
    {
        if (Common.pause || !m_InLink) return;
        if (!inLink || !m_myUnit.isAlive || !Reaches())
        {
            EndLink();
            return;
        }
        Show(Share(dsc - m_GrowthTimer, dsc));
        if (m_GrowthTimer > 0)
        {
            m_GrowthTimer -= Clock.Delta;
            return;
        }
        _dscTimer -= Clock.Delta;
        if (_dscTimer > 0) return;
        _dscTimer += dsc;
        Tick();
    }

    void Show(float growth)
    {
        var along = AttackUtils.Towards(m_myUnit.position, target.position);
        var skipped = m_myUnit.boundRadius * linkEndPoint1BoundRate;
        var length = Vector2.Distance(m_myUnit.position, _targetPick.point) - skipped + target.boundRadius * linkEndPoint2BoundOutRate;
        Object.Up = along;
        Object.Position2 = m_myUnit.position + along * skipped;
        PutGlow(m_HitEffect1, 0);
        PutGlow(m_HitEffect2, length);
        _renderer.Color = Color.White.WithAlpha(growth * fullAlpha);
        _OnUpdateMesh(growth, length);
        flow?.Show(length);
    }
}

/// <summary>Heals, and lets the patient keep pace with its medic.</summary>
public class MedicLink : LinkBeam
{
    public int hpRecoverPerSec;
    BuffMedicLink buff;
    bool m_InMedic;

    /// <summary>Whether the patient was still hurt after the last tick.</summary>
    public bool inMedic => inLink && m_InMedic;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        MakeGlows(Common.factions[faction].focusColor, always: true);
    }

    public void Init(Unit fromUnit, int hpRecoverPerSec, float fireDistance)
    {
        Init(fromUnit, fireDistance);
        this.hpRecoverPerSec = hpRecoverPerSec;
    }

    // A patient takes one medic only.
    protected override bool Begin()
    {
        m_InMedic = false;
        buff = Buff.Create<BuffMedicLink>(target, null, BuffMedicLink.Name);
        if (buff == null) return false;
        buff.medicUnit = m_myUnit;
        Buff.InitAndAdd(buff, target, null, null);
        return true;
    }

    protected override void Tick()
    {
        var healed = Math.Min((int)(hpRecoverPerSec * dsc), target.hp - target.curHp);
        if (healed > 0)
        {
            target.curHp += healed;
            BattleTextPopManager.DrawAddHp(healed, target.playerId, new Vector3(_targetPick.point, 0), false, target.boundRadius);
        }
        m_InMedic = target.curHp < target.hp;
    }

    // Buffs are pooled: the one that it gave may have become another medic's since.
    protected override void End(Unit former)
    {
        var isStillOurs = buff != null && buff.medicUnit == m_myUnit && former.buffList.buffs.Contains(buff);
        if (isStillOurs && former.isAlive) former.buffList.CancelBuff(buff);
        buff = null;
    }
}

/// <summary>A link that does what its holder says. It is made and ended only while a battle runs.</summary>
public class AppointLink : LinkBeam
{
    public Action<Unit> onStartLink, onEndLink;
    public Func<Unit, bool> onTakeLink;
    bool m_InTakeDoing;

    /// <summary>Whether the link has ticked at least once.</summary>
    public bool inTakeDoing => inLink && m_InTakeDoing;
    static bool isBattleRunning => Common.isInBattle && !KzBattle.isGameStop;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        linkEndPoint1BoundRate = infoBullet.param.GetFloat("linkEndPoint1BoundRate", linkEndPoint1BoundRate);
        linkEndPoint2BoundOutRate = infoBullet.param.GetFloat("linkEndPoint2BoundOutRate", linkEndPoint2BoundOutRate);
        dsc = infoBullet.param.GetFloat("dsc", dsc);
        MakeGlows(model.color, always: false);
    }

    // For scripts that want a callback which does nothing.
    public void OnStartLink(Unit target) { }
    public void OnEndLink(Unit target) { }
    public bool OnTakeLink(Unit target) => true;

    public override bool Link(Unit t) => isBattleRunning && base.Link(t);

    public override void EndLink()
    {
        if (isBattleRunning) base.EndLink();
    }

    protected override bool Begin()
    {
        m_InTakeDoing = false;
        onStartLink?.Invoke(target);
        return true;
    }

    protected override void Tick()
    {
        m_InTakeDoing = true;
        onTakeLink?.Invoke(target);
    }

    protected override void End(Unit former) => onEndLink?.Invoke(former);
}
