using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One line about a ship built from parts, written into the text of its own object.</summary>
public abstract class AssembleUnitText : Component, IShowAssembleUnit
{
    protected abstract string TextOf(AssembleUnit unit);

    public void MC_Show(AssembleUnit unit) => Get<Text>().Content = TextOf(unit);
}

/// <summary>The class of the ship's hull.</summary>
public class AssembleUnitInfo_UnitName : AssembleUnitText
{
    public bool showLevel = true, showStar = true, showStarLabel = true;

    protected override string TextOf(AssembleUnit unit)
    {
        var name = TavoLocalization.GetCore("MainFrameUnit", unit.rootPart.Name);
        if (showLevel) name += " · " + TavoLocalization.Format("LevelText", unit.level);
        if (showStar && unit.star > 0) name += " " + (showStarLabel ? TavoLocalization.Format("StarText", unit.star) : "+" + unit.star);
        return name;
    }
}

public class AssembleUnitInfo_NickName : AssembleUnitText
{
    protected override string TextOf(AssembleUnit unit) => unit is CustomUnit design ? design.nickName : "";
}

public class AssembleUnitInfo_Level : AssembleUnitText
{
    public bool showLabel;

    protected override string TextOf(AssembleUnit unit) => (showLabel ? TavoLocalization.Get("Level") + " " : "") + unit.rootPart.level;
}

public class AssembleUnitInfo_LevelAdd : AssembleUnitText
{
    protected override string TextOf(AssembleUnit unit) => AttributeValueFmt.IntAddOnly(unit.rootPart.levelAdd);
}

/// <summary>The power that the ship uses, and the power that it supplies. No screen uses it at present.</summary>
public class AssembleUnitInfo_Power : AssembleUnitText
{
    protected override string TextOf(AssembleUnit unit) => $"{unit.curPowerUsed}/{unit.powerSupply}";
}

/// <summary>What the ship's hull is good for.</summary>
public class AssembleUnitInfo_DescText : AssembleUnitText
{
    protected override string TextOf(AssembleUnit unit) => Kz2GenericSource.AssembleUnitSubMarkTextDesc(unit.rootPart.Name);
}

/// <summary>A button that tells the hull's story.</summary>
public class AssembleUnitInfo_Info : Component, IShowAssembleUnit
{
    public void MC_Show(AssembleUnit unit)
    {
        var story = Kz2GenericSource.CoreText("MainFrameDesc", unit.rootPart.Name);
        Get<Button>().Click = () => Feedback.Explain(this, story, 1, 50);
    }
}

/// <summary>Fills its picture by the share of the ship's power that is in use.</summary>
public class AssembleUnitInfo_PowerBar : Component, IShowAssembleUnit
{
    public Color colorNormal;

    public void MC_Show(AssembleUnit unit)
    {
        var bar = Get<Image>();
        bar.FillAmount = Maths.Clamp01((float)unit.curPowerUsed / Math.Max(1, unit.powerSupply));
        bar.Color = unit.leftPower < 0 ? AssembleUnitInfo_CharItem.overloadColor : colorNormal;
    }
}
