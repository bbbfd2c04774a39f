using Lampwarden.Engine;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>An armour plate: its values.</summary>
public class Armor : BodyPart, ICalAttributeAtUnit
{
    public readonly PartAttributeInt armorAttr = new("armor", "Armor", 0);
    public readonly PartAttributeInt armorHpAttr = new("armorHp", "ArmorHp", 0);
    public readonly PartAttributeInt armorRpsAttr = new("armorRps", "ArmorRps", 0);
    public int armor, armorBuffAdd, armorHp, armorRps, armorRpsBuffAdd, curArmorHp;
    public bool inRepiar;
    public float genericLevel;
    public int armorBuffed => armor + armorBuffAdd;
    public int armorRpsBuffed => armorRps + armorRpsBuffAdd;
    public bool IsWork() => curArmorHp >= 1 && !inRepiar;
    public void DestoryArmor() => curArmorHp = 0;
    public void Reinit() { }    // PENDING(weapons)
    public string ToArmorText() => armorAttr.ToTextString();
    public string ToArmorHpText() => armorHpAttr.ToTextString();
    public string ToArmorRpsText() => armorRpsAttr.ToTextString();
    public readonly ResistanceList resistanceList = new();
    public readonly ResistanceListInfo resistanceListInfo = new();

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
        LoadPlate(SimpleUnitDefine.GetInfoAttrBase(m_myUnit.unitName, PartType.Armor), SimpleUnitDefine.GetInfoAttrLevelUp(m_myUnit.unitName, PartType.Armor),
            SimpleUnitDefine.GetInfoAttrStarUp(m_myUnit.unitName, PartType.Armor));
    }

    void LoadPlate(XmlNode e_base, XmlNode e_levelup, XmlNode e_starup)
    {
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
}
