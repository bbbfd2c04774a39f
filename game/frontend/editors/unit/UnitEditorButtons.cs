using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A short way to the hull's popup: it opens the layer on which the hull has its frame, and taps that.</summary>
[Needs(typeof(Button))]
public class KzUnitEditorUnitMainLevelUpButton : UnitPageWidget
{
    public KzUnitEditorUnitPartList defencePartSlotList;

    public override void SceneInit() => Get<Button>().Click += () =>
    {
        Feedback.Click();
        events.SlotLayerChange(SlotLayer.Defence);
        Tween.After(0.25f, TapHull).OnRealTime().Tag(page);
    };

    void TapHull()
    {
        var cells = defencePartSlotList.Object.AllBelow<PartGridDragButton>();
        if (cells.Find(cell => cell.partData is { type: PartType.MainFrame }).Lives(out var hull)) hull.ManualClick();
    }
}

/// <summary>Gives the ship's free stat points back, for a price.</summary>
[Needs(typeof(TavoNetButton))]
public class KzUnitEditorUnitMainSPResetButton : UnitPageWidget
{
    TavoNetButton button => Get<TavoNetButton>();
    static AmountChange price => ConfigPrice._.CustomUnitStatPointResetCost;
    bool hasSpentPoints => events.curUnit is { statPointGrowth.freeUsed: > 0 };

    public override void SceneInit()
    {
        button.AddListener(_ => OnClick(), _ => Check(), KzUIUtils.ButtonClickError);
        events.onUnitRecalc += _ => button.UpdateState();
        events.onSlotLayerChange += (_, _) => button.UpdateState();
    }

    bool Check()
    {
        button.textTips.Content = price.ToString();
        if (!price.CheckBalance(out var shortage)) return Feedback.Allows(button, shortage);
        return hasSpentPoints || button.Refuse("StatPointNoneSpent");
    }

    // The question comes once on each machine, whatever the answer.
    void OnClick()
    {
        var progress = KzProgressSetting.instance;
        if (progress.CustomUnitSPResetMsgShown)
        {
            Reset();
            return;
        }
        Feedback.Ask(TavoLocalization.GetUI("CustomUnitStatPointMsg"), "CustomUnitStatPointReset", Reset);
        progress.CustomUnitSPResetMsgShown = true;
        KzProgressSetting.Save();
    }

    void Reset()
    {
        if (!Deals.canSend || !Check()) return;
        PartDisposal.SendPendingDesigns();
        var ship = events.curUnit;
        ship.ResetStatPoint(price);
        ship.Recalc();
        events.UnitRecalc();
    }
}

/// <summary>Whether a tap spends one stat point or ten.</summary>
[Needs(typeof(Button))]
public class KzUnitEditorSPAdd10 : Component
{
    public SceneObject imageLight;

    protected override void Created() => Get<Button>().Click += () =>
    {
        Feedback.Click();
        KzOption.customUnitStatPointAdd10.Set(!KzOption.customUnitStatPointAdd10);
        imageLight.IsOn = KzOption.customUnitStatPointAdd10;
    };

    protected override void Enabled() => imageLight.IsOn = KzOption.customUnitStatPointAdd10;
}

/// <summary>Levels all parts of the ship, after naming the price.</summary>
[Needs(typeof(Button))]
public class KzUnitEditorUnitMainUpgradeAllButton : UnitPageWidget
{
    public override void SceneInit() => Get<Button>().Click += () =>
    {
        if (!events.curUnit.Lives(out var ship)) return;
        Kz2GenericOperButtonInfoCustomUnitAllLevelUp.Offer(ship, this, request =>
        {
            FullScreenBlockController.ShowInputBlockRspWaitingScreen(request);
            events.SlotLayerChange(events.curSlotLayer);
        });
    };
}

/// <summary>The button above the warehouse that levels all parts of the ship.</summary>
public class KzUnitEditorSlotLayerUpgradeAllButton : KzUnitEditorUnitMainUpgradeAllButton
{
    public override void SceneInit()
    {
        base.SceneInit();
        events.onSlotLayerChange += (_, layer) => Object.IsOn = layer != SlotLayer.None;
    }
}
