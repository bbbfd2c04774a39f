using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>What one part adds to the shield.</summary>
public class ShieldSubInfo
{
    public readonly PartAttributeInt shieldHp = new("shieldHp", "ShieldHp", 0);
    public readonly PartAttributeInt shieldDefence = new("shieldDefence", "ShieldDefence", 0);
    public readonly PartAttributeInt shieldRps = new("shieldRps", "ShieldRps", 0);

    public void Load(XmlNode e_base, XmlNode e_levelup, XmlNode e_starup, Part part)
    {
        shieldHp.LoadBase(part, e_base, e_levelup, e_starup, 0);
        shieldDefence.LoadBase(part, e_base, e_levelup, e_starup, 0);
        shieldRps.LoadBase(part, e_base, e_levelup, e_starup, 0);
    }

    public void ToInfoText(PartShowContentCollector pi)
    {
        if (shieldHp.base_ > 0) pi.Add(shieldHp);
        if (shieldDefence.base_ > 0) pi.Add(shieldDefence);
        if (shieldRps.base_ > 0) pi.Add(shieldRps);
    }
}

/// <summary>The shield of a whole unit: the generator's, what other parts add, characteristics and stat points.</summary>
public class ShieldMainInfo
{
    /// <summary>The shield's radius and offset as the definition wants them; 0 leaves them to the size of the hull.</summary>
    public float shieldRadiusXFromInfo, shieldRadiusYFromInfo, shieldOffsetXFromInfo, shieldOffsetYFromInfo;
    public float shieldRadiusXFromMainframe, shieldRadiusYFromMainframe, shieldOffsetXFromMainframe, shieldOffsetYFromMainframe;

    public bool shieldEnable;
    public readonly PartAttributeInt shieldHp = new("shieldHp", "ShieldHp", 0);
    public readonly PartAttributeInt shieldDefence = new("shieldDefence", "ShieldDefence", 0);
    public readonly PartAttributeInt shieldRps = new("shieldRps", "ShieldRps", 0);
    public readonly ResistanceListInfo resistanceListInfo = new();

    public void LoadInfo(XmlNode e)
    {
        shieldRadiusXFromInfo = TavoXmlUtils.ReadAttrFloat(e, "shieldRadiusX", 0);
        shieldRadiusYFromInfo = TavoXmlUtils.ReadAttrFloat(e, "shieldRadiusY", 0);
        shieldOffsetXFromInfo = TavoXmlUtils.ReadAttrFloat(e, "shieldOffsetX", 0);
        shieldOffsetYFromInfo = TavoXmlUtils.ReadAttrFloat(e, "shieldOffsetY", 0);
    }

    public void ShieldEnable() => shieldEnable = true;

    public void Clear()
    {
        shieldEnable = false;
        shieldHp.Clear();
        shieldDefence.Clear();
        shieldRps.Clear();
    }

    /// <param name="isMain">The generator gives the base, all others add to it.</param>
    public void Add(ShieldSubInfo other, bool isMain)
    {
        if (isMain)
        {
            shieldHp.CopyBaseFrom(other.shieldHp);
            shieldDefence.CopyBaseFrom(other.shieldDefence);
            shieldRps.CopyBaseFrom(other.shieldRps);
            return;
        }
        shieldHp.sub += other.shieldHp.base_;
        shieldDefence.sub += other.shieldDefence.base_;
        shieldRps.sub += other.shieldRps.base_;
    }

    public void LoadChar(Part part)
    {
        if (part == null) return;
        shieldHp.LoadChar(part, ShieldHpAdd, ShieldHpAddPercent);
        shieldDefence.LoadChar(part, ShieldDefenceAdd, ShieldDefenceAddPercent);
        shieldRps.LoadChar(part, ShieldRpsAdd, None, ShieldRpsAddMaxPercent);
        resistanceListInfo.LoadShield(part);
    }

    /// <summary>Adds up the shield's numbers. The totals are complete after this.</summary>
    public void Sum(Unit unit)
    {
        if (unit != null && unit.statPoint != null)
        {
            shieldHp.LoadSp(unit, StatGainType.ShieldHp);
            shieldDefence.LoadSp(unit, StatGainType.ShieldDefence);
        }
        shieldHp.SumChar();
        shieldDefence.SumChar();
        shieldRps.SumChar(shieldHp.total);
    }

    /// <summary>Fits the shield to the hull; called once the hull has measured the ship.</summary>
    public void AdjustInfoFromMainFrameModel(Unit unit)
    {
        var hull = unit.mainFrame;
        var scale = hull.Object.LocalScale.X;
        shieldRadiusXFromMainframe = shieldRadiusYFromMainframe = unit.boundRadius + scale * hull.shieldBoundExtend;
        shieldOffsetXFromMainframe = scale * hull.shieldCenterOffset.X;
        shieldOffsetYFromMainframe = scale * hull.shieldCenterOffset.Y;
    }

    /// <param name="shield">Null when only the totals are wanted.</param>
    public void Apply(Shield shield, Unit unit, float genericLevel)
    {
        Sum(unit);
        if (shield == null) return;
        shield.hp = shieldEnable ? shieldHp.total : 0;
        shield.defence = shieldEnable ? shieldDefence.total : 0;
        shield.rps = shieldEnable ? shieldRps.total : 0;
        shield.genericLevel = shieldEnable ? genericLevel : 0;
        if (shieldEnable) resistanceListInfo.Apply(shield.resistanceList);
        shield.shieldRadiusX = shieldRadiusXFromInfo > 0 ? shieldRadiusXFromInfo : shieldRadiusXFromMainframe;
        shield.shieldRadiusY = shieldRadiusYFromInfo > 0 ? shieldRadiusYFromInfo : shieldRadiusYFromMainframe;
        shield.shieldOffsetX = shieldOffsetXFromInfo != 0 ? shieldOffsetXFromInfo : shieldOffsetXFromMainframe;
        shield.shieldOffsetY = shieldOffsetYFromInfo != 0 ? shieldOffsetYFromInfo : shieldOffsetYFromMainframe;
    }

    public void ToInfoText(PartShowContentCollector pi)
    {
        pi.Add(new PartAttributeTextIcon("DefenceType") { type = "DefenceType", key = nameof(DefenceType.Shield) });
        resistanceListInfo.ToInfoText(pi);
        if (shieldHp.total > 0) pi.AddMainAttr(shieldHp);
        if (shieldDefence.total > 0) pi.AddMainAttr(shieldDefence);
        if (shieldRps.total > 0) pi.Add(shieldRps);
    }

    public string ToHpText() => shieldHp.ToTextString();
    public string ToDefenceText() => shieldDefence.ToTextString();
    public string ToRpsText() => shieldRps.ToTextString();
}
