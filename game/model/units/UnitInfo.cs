using Lampwarden.Engine;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>What one part adds to the hull.</summary>
public class UnitSubInfo
{
    public readonly PartAttributeInt hp = new("hp", "Hp", 0);
    public readonly PartAttributeInt hpRps = new("hpRps", "HpRps", 0);
    public readonly PartAttributeInt defence = new("defence", "Defence", 0);
    public readonly PartAttributeInt powerSupply = new("powerSupply", "PowerSupply", 0);
    public readonly PartAttributePercent dodge = new("dodge", "Dodge", 0);

    public void Load(XmlNode e_base, XmlNode e_levelup, XmlNode e_starup, Part part)
    {
        hp.LoadBase(part, e_base, e_levelup, e_starup, 0);
        hpRps.LoadBase(part, e_base, e_levelup, e_starup, 0);
        defence.LoadBase(part, e_base, e_levelup, e_starup, 0);
        powerSupply.LoadBase(part, e_base, e_levelup, e_starup, 0);
        dodge.LoadBase(part, e_base, e_levelup, e_starup, 0);
    }

    public void ToInfoText(PartShowContentCollector pi)
    {
        if (hp.base_ > 0) pi.Add(hp);
        if (hpRps.base_ > 0) pi.Add(hpRps);
        if (defence.base_ > 0) pi.Add(defence);
        if (powerSupply.base_ > 0) pi.Add(powerSupply);
        if (dodge.base_ > 0) pi.Add(dodge);
    }
}

/// <summary>The hull of a whole unit: its own values, what other parts add, characteristics and stat points.</summary>
public class UnitMainInfo
{
    public readonly PartAttributeInt hp = new("hp", "Hp", 0);
    public readonly PartAttributeInt hpRps = new("hpRps", "HpRps", 0);
    public readonly PartAttributeInt defence = new("defence", "Defence", 0);
    public readonly PartAttributeInt powerSupply = new("powerSupply", "PowerSupply", 0);
    public readonly PartAttributePercent dodge = new("dodge", "Dodge", AttackCalc.dodgeMaxLimit);
    public readonly ResistanceListInfo resistanceListInfo = new();
    public DefenceType defenceType;
    public UnitSize unitSize = UnitSize.Large;
    public UnitType unitType = UnitType.Ship;

    public void Clear()
    {
        hp.Clear();
        hpRps.Clear();
        defence.Clear();
        powerSupply.Clear();
        dodge.Clear();
    }

    public void LoadInfo(XmlNode infoNode)
    {
        defenceType = KzUtils.ReadAttrEnum(infoNode, "defenceType", DefenceType.Mini);
        unitSize = KzUtils.ReadAttrEnum(infoNode, "unitSize", unitSize);
        unitType = KzUtils.ReadAttrEnum(infoNode, "unitType", unitType);
    }

    /// <summary>For one-piece units, whose size follows from their class where nothing else is said.</summary>
    public void LoadInfoWithDefault(XmlNode infoNode)
    {
        defenceType = KzUtils.ReadAttrEnum(infoNode, "defenceType", DefenceType.Mini);
        unitSize = KzUtils.ReadAttrEnum(infoNode, "unitSize", defenceType switch
        {
            DefenceType.Mini => UnitSize.Mini,
            DefenceType.Light => UnitSize.Small,
            DefenceType.Middle => UnitSize.Middle,
            DefenceType.Super => UnitSize.Huge,
            _ => UnitSize.Large,
        });
        unitType = KzUtils.ReadAttrEnum(infoNode, "unitType", unitType);
    }

    /// <param name="isMainPart">The hull gives the base, all others add to it. Of dodge, only the hull's counts.</param>
    public void Add(UnitSubInfo other, bool isMainPart)
    {
        if (isMainPart)
        {
            hp.CopyBaseFrom(other.hp);
            hpRps.CopyBaseFrom(other.hpRps);
            defence.CopyBaseFrom(other.defence);
            powerSupply.CopyBaseFrom(other.powerSupply);
            dodge.CopyBaseFrom(other.dodge);
            return;
        }
        hp.sub += other.hp.base_;
        hpRps.sub += other.hpRps.base_;
        defence.sub += other.defence.base_;
        powerSupply.sub += other.powerSupply.base_;
    }

    public void LoadChar(Part part)
    {
        if (part == null) return;
        hp.LoadChar(part, HpAdd, HpAddPercent);
        defence.LoadChar(part, DefenceAdd, DefenceAddPercent);
        hpRps.LoadChar(part, HpRpsAdd, None, HpRpsAddMaxPercent);
        powerSupply.LoadChar(part, PowerSupplyAdd, PowerSupplyAddPercent);
        dodge.LoadChar(part, Dodge);
        resistanceListInfo.LoadUnit(part);
    }

    public void Apply(Unit unit)
    {
        if (unit.statPoint != null)
        {
            hp.LoadSp(unit, StatGainType.Hp);
            defence.LoadSp(unit, StatGainType.Defence);
            powerSupply.LoadSp(unit, StatGainType.PowerSupply);
        }
        hp.SumChar();
        defence.SumChar();
        hpRps.SumChar(hp.total);
        powerSupply.SumChar();
        dodge.SumChar();

        unit.hp = hp.total;
        unit.hpRps = hpRps.total;
        unit.defence = defence.total;
        unit.powerSupply = powerSupply.total;
        unit.dodge = dodge.total;
        resistanceListInfo.Apply(unit.resistanceList);
        unit.defenceType = defenceType;
        unit.unitSize = unitSize;
        unit.unitType = unitType;
    }

    public void ToInfoText(PartShowContentCollector pi)
    {
        pi.Add(new PartAttributeTextIcon("DefenceType") { type = "DefenceType", key = defenceType.ToString() });
        resistanceListInfo.ToInfoText(pi);
        if (hp.total > 0) pi.AddMainAttr(hp);
        if (defence.total > 0) pi.AddMainAttr(defence);
        if (hpRps.total > 0) pi.Add(hpRps);
        if (powerSupply.total > 0) pi.Add(powerSupply);
        if (dodge.total > 0) pi.Add(dodge);
    }

    /// <summary>In brackets, what was added to a base value and, in green, what characteristics add.</summary>
    public static string BaseChar(int b, int c)
    {
        if (b > 0 && c > 0) return string.Format(Const.BASE_CHAR_ADD_FORMAT_STR, b, c);
        if (b > 0) return string.Format(Const.BASE_ADD_FORMAT_STR, b);
        return c > 0 ? string.Format(Const.CHAR_ADD_FORMAT_STR, c) : "";
    }

    public string ToHpText() => hp.ToTextString();
    public string ToDefenceText() => defence.ToTextString();
    public string ToPowerSupplyText() => powerSupply.ToTextString();
}
