using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>An armour plate. It takes hits before the hull does; worn through, it lets all pass until it has repaired itself.</summary>
public class Armor : BodyPart, ICalAttributeAtUnit
{
    public readonly PartAttributeInt armorAttr = new("armor", "Armor", 0);
    public readonly PartAttributeInt armorHpAttr = new("armorHp", "ArmorHp", 0);
    public readonly PartAttributeInt armorRpsAttr = new("armorRps", "ArmorRps", 0);
    public int armor, armorBuffAdd, armorHp, armorRps, armorRpsBuffAdd, curArmorHp;
    public bool inRepiar;
    public float genericLevel;
    public readonly ResistanceList resistanceList = new();
    public readonly ResistanceListInfo resistanceListInfo = new();
    Recovery recovery;

    public int armorBuffed => armor + armorBuffAdd;
    public int armorRpsBuffed => armorRps + armorRpsBuffAdd;
    public PartSub partSub => part.partSub;
    public bool IsWork() => curArmorHp >= 1 && !inRepiar;

    // ---- in battle ----

    protected override void Start() => curArmorHp = armorHp;

    /// <summary>Makes the plate whole again, for its unit's next life.</summary>
    public void Reinit()
    {
        inRepiar = false;
        curArmorHp = armorHp;
        recovery = default;
    }

    protected override void Frame()
    {
        if (Common.pause || !Common.isInBattle || m_myUnit == null) return;
        if (inRepiar)
        {
            if (!recovery.IsDue()) return;
            curArmorHp += Recovery.Repaired(armorRpsBuffed, ConfigBattleCalc.armorRecoveryFactorInRepair);
            if (curArmorHp >= armorHp) RepairComplete();
            return;
        }
        if (curArmorHp < 1) Broken(Object.Position2, showTextPop: true);
        if (armorRpsBuffed >= 1 && recovery.IsDue()) curArmorHp = Math.Min(armorHp, curArmorHp + Recovery.Regained(armorRpsBuffed));
    }

    /// <param name="overflow">The damage is what a shield let through.</param>
    /// <returns>What goes on to the hull.</returns>
    public int TakeDamage(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool crit, int damage, bool overflow,
        IDamageSource damageSource)
    {
        if (!Common.isInBattle) return 0;
        if (!IsWork()) return damage;
        if (damage <= 0) return 0;
        var toHull = AttackCalc.DamageOnArmor(m_myUnit, this, attacker, target, attackFromPos, info, crit, damage, overflow, out var loss,
            damageSource);
        if (loss == 0) return toHull;
        curArmorHp = Math.Min(armorHp, curArmorHp - loss);
        if (loss > 0) recovery.Wait(ConfigBattleCalc.armorRecoveryStopOnDamage);
        if (curArmorHp < 0) Broken(target.point, showTextPop: true);
        return toHull;
    }

    /// <summary>Wears the plate through; it breaks in the next frame.</summary>
    public void DestoryArmor() => curArmorHp = 0;

    public void Broken(Vector2 attackPos, bool showTextPop)
    {
        curArmorHp = 0;
        inRepiar = true;
        recovery.Wait(Recovery.RECOVERY_CYCLE);
        if (m_myUnit == null) return;
        m_myUnit.buffList.OnArmorDestroy(this, partSub);
        if (!showTextPop) return;
        var text = TavoLocalization.GetScene("ArmorBroken");
        BattleTextPopManager.DrawBadState(text, m_myUnit.playerId, new(attackPos, 0), false, m_myUnit.boundRadius);
    }

    public void RepairComplete()
    {
        inRepiar = false;
        curArmorHp = armorHp;
        recovery.Wait(Recovery.RECOVERY_CYCLE);
        var text = TavoLocalization.GetScene("ArmorRepair");
        BattleTextPopManager.DrawGoodState(text, m_myUnit.playerId, new(Object.Position2, 0), false, m_myUnit.boundRadius);
    }

    // ---- its numbers ----

    public override void MC_CalAttributeAtPart()
    {
        base.MC_CalAttributeAtPart();
        LoadPlate(PartDefine.GetInfoAttrBase(part.Name), PartDefine.GetInfoAttrLevelUp(part.Name), PartDefine.GetInfoAttrStarUp(part.Name));
    }

    // Plates add to hull and shield, never to the speed.
    protected override void AddToUnit()
    {
        m_myUnit.mainInfo.Add(unitSubInfo, false);
        m_myUnit.shieldInfo.Add(shieldSubInfo, false);
    }

    public void MC_CalAttributeAtUnit()
    {
        part = Get<Part>();
        m_myUnit = Get<Unit>();
        LoadPlate(SimpleUnitDefine.GetInfoAttrBase(m_myUnit.unitName, PartType.Armor),
            SimpleUnitDefine.GetInfoAttrLevelUp(m_myUnit.unitName, PartType.Armor),
            SimpleUnitDefine.GetInfoAttrStarUp(m_myUnit.unitName, PartType.Armor));
    }

    void LoadPlate(XmlNode e_base, XmlNode e_levelup, XmlNode e_starup)
    {
        genericLevel = part.genericLevel;
        armorAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        armorHpAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        armorRpsAttr.LoadBase(part, e_base, e_levelup, e_starup, 0);
        if (m_myUnit != null && m_myUnit.statPoint != null)
        {
            armorAttr.LoadSp(m_myUnit, StatGainType.Armor);
            armorHpAttr.LoadSp(m_myUnit, StatGainType.ArmorHp);
        }
        armorAttr.LoadChar(part, ArmorAdd, ArmorAddPercent);
        armorHpAttr.LoadChar(part, ArmorHpAdd, ArmorHpAddPercent);
        armorRpsAttr.LoadChar(part, ArmorRpsAdd, None, ArmorRpsAddMaxPercent);
        armorAttr.SumChar();
        armorHpAttr.SumChar();
        armorRpsAttr.SumChar(armorHpAttr.total);
        armor = armorAttr.total;
        armorHp = armorHpAttr.total;
        armorRps = armorRpsAttr.total;
        resistanceListInfo.LoadArmor(part);
        resistanceListInfo.Apply(resistanceList);
    }

    public override void MC_WriteInfoText(PartShowContentCollector pi)
    {
        pi.Add(new PartAttributeTextIcon("DefenceType") { type = "DefenceType", key = nameof(DefenceType.Armor) });
        resistanceListInfo.ToInfoText(pi);
        if (armorAttr.total > 0) pi.AddMainAttr(armorAttr);
        if (armorHpAttr.total > 0) pi.AddMainAttr(armorHpAttr);
        if (armorRpsAttr.total > 0) pi.Add(armorRpsAttr);
        unitSubInfo.ToInfoText(pi);
        shieldSubInfo.ToInfoText(pi);
    }

    public string ToArmorText() => armorAttr.ToTextString();
    public string ToArmorHpText() => armorHpAttr.ToTextString();
    public string ToArmorRpsText() => armorRpsAttr.ToTextString();
}
