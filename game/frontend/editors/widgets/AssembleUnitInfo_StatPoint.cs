using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A number of stat points in the child "Value". For another ship it counts up from zero.</summary>
public abstract class StatPointCounter : Component, IShowAssembleUnit
{
    readonly TavoGradientNumber counter = new(0, 5, 0.25f);
    int shown = -1;

    protected AssembleUnit curUnit { get; private set; }

    protected Text Child(string name) => Object.Find(name).Get<Text>();

    /// <summary>Returns the number for the child "Value", and writes the other texts.</summary>
    protected abstract int Show(StatPoint points, StatPointGrowth growth);

    public void MC_Show(AssembleUnit unit)
    {
        var isSameShip = unit == curUnit;
        curUnit = unit;
        var value = unit.statPoint != null ? Show(unit.statPoint, unit.statPointGrowth) : 0;
        counter.Init(isSameShip ? value : 0);
        counter.Set(value);
        Write();
    }

    protected override void Frame()
    {
        counter.Update(Clock.RealDelta);
        Write();
    }

    void Write()
    {
        if (shown != (int)counter.Get()) Child("Value").Content = (shown = (int)counter.Get()).ToString();
    }
}

/// <summary>One of a ship's five stats; its object is named by its index. In the editor a button spends free points on it.</summary>
public class AssembleUnitInfo_StatPoint : StatPointCounter, IPointerDown
{
    const int largeStep = 10;

    public TavoNetButton button;

    string info = "";

    int index => int.Parse(Name);
    int freeLeft => curUnit != null ? curUnit.statPointGrowth?.freeLeft ?? 0 : 0;

    protected override int Show(StatPoint points, StatPointGrowth growth)
    {
        Child("Name").Content = TavoLocalization.Get("StatPointShort", "i" + index);
        Child("ValueAdd").Content = growth.ToValueAddText(index);
        info = $"{TavoLocalization.Get("StatPoint")}\n{AttributeValueFmt.Highlight2(TavoLocalization.Get("StatPointName", "i" + index))}\n"
            + $"{growth.ToInfoText(index)}\n\n{points.GetGainTextTotal(index)}";
        if (button != null)
        {
            button.AddListener(_ => Add(), _ => freeLeft > 0 || button.Refuse("StatPointNoLeft"), KzUIUtils.ButtonClickError);
            button.UpdateState();
        }
        return points.statPoints[index];
    }

    void Add()
    {
        ((CustomUnit)curUnit).AddStatPoint(index, Math.Min(freeLeft, KzOption.customUnitStatPointAdd10 ? largeStep : 1));
        curUnit.Recalc();
        KzUnitEditorUIEvent.UnitRecalc();
    }

    public void OnPointerDown(PointerEvent data) => Feedback.ExplainAt(data, info);
}

public class AssembleUnitInfo_StatPointLeft : StatPointCounter
{
    protected override int Show(StatPoint points, StatPointGrowth growth)
    {
        Child("Name").Content = TavoLocalization.Get("StatPointMisc", "LeftPoint");
        return growth.freeLeft;
    }
}
