using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One figure of a ship, in the child "Value"; the object's name says which. It explains itself when pressed.</summary>
public class AssembleUnitInfo_CharItem : Component, IShowAssembleUnit, IPointerDown
{
    public static readonly Color overloadColor = new(1, 0.4f, 0);

    string info = "";
    Color? normalColor;

    /// <summary>The ship whose power was shown last. A message tells of its overload only when it comes into view.</summary>
    AssembleUnit warnedUnit;

    Text textValue => Object.Find("Value").Get<Text>();
    static string overloadText => KzUIUtils.Msg("PowerSupplyOverLoad");

    protected override void Enabled() => warnedUnit = null;
    protected override void Disabled() => Tween.Kill(this);

    public void OnPointerDown(PointerEvent data) => Feedback.ExplainAt(data, info);

    public void MC_Show(AssembleUnit unit)
    {
        var hull = unit.mainInfo;
        var shield = unit.shieldInfo;
        var hasShield = unit.shieldGen != null && shield.shieldEnable;
        (textValue.Content, info) = Name switch
        {
            "HP" => ($"{unit.hp}", $"{hull.ToHpText()}\n{hull.ToDefenceText()}"),
            "MoveSpeed" => ($"{unit.engine.moveSpeed}", unit.engineInfo.ToMoveSpeedText()),
            "ShieldHP" when !hasShield => ("0", ""),
            "ShieldHP" => ($"{shield.shieldHp.total}", $"{shield.ToHpText()}\n{shield.ToDefenceText()}\n{shield.ToRpsText()}"),
            "Attack" => Summary(unit, UnitSummaryAttrType.Dps, UnitSummaryAttrType.Dph),
            "Armor" => Summary(unit, UnitSummaryAttrType.Armor, UnitSummaryAttrType.ArmorHp),
            "Power" => ($"{unit.curPowerUsed}/{unit.powerSupply}", PowerInfo(unit)),
            "Score" => ($"{unit.score}", $"{TavoLocalization.Get("Score")} {unit.score}"),
            _ => (textValue.Content, info),
        };
        if (Name == "Power") ShowOverload(unit);
        else if (Object.GetBelow<FigureChange>(inactiveToo: true) is { } change) change.Follow(unit, textValue.Content);
    }

    static (string, string) Summary(Unit unit, UnitSummaryAttrType main, UnitSummaryAttrType second)
    {
        return ($"{unit.summaryAttr[(int)main]}", $"{Line(main)}\n{Line(second)}");

        string Line(UnitSummaryAttrType type) => $"{TavoLocalization.GetCore("UnitSummaryAttr", type.ToString())} {unit.summaryAttr[(int)type]}";
    }

    static string PowerInfo(AssembleUnit unit) =>
        $"{unit.mainInfo.ToPowerSupplyText()}\n{Const.AttributeText("PowerUsed", $"{unit.curPowerUsed}")}"
        + (unit.leftPower < 0 ? "\n" + overloadText : "");

    void ShowOverload(AssembleUnit unit)
    {
        var isOverloaded = unit.leftPower < 0;
        normalColor ??= textValue.Color;
        textValue.Color = isOverloaded ? overloadColor : normalColor.Value;
        if (textValue.Object.FirstChild.Lives(out var warningSign)) warningSign.IsOn = isOverloaded;

        if (isOverloaded && unit != warnedUnit && Object.IsActive && !TavoPopupTextWindow.IsShown())
            Tween.After(0.15f, () => Feedback.Say(textValue, overloadText, Feedback.Clear)).OnRealTime().Tag(this);
        warnedUnit = unit;
    }
}
