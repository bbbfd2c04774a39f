using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Offers to level the whole fleet in use in one step. Its price stands on the button.</summary>
public class KzFleetSuggestFleetUpgradePanel : Component
{
    // Plans the upgrade. It belongs to no panel, since it is asked before the dialog is there.
    static readonly CoreFleetSuggestUpgrade fleetSuggestUpgrade = new();
    static string upgradeCheckMsg = "";
    static bool canUpgrade;

    public TavoNetButton buttonUpgrade;
    public Text textDesc;

    public static bool CheckIsNeedShow() => canUpgrade = fleetSuggestUpgrade.CanUpgrade(out upgradeCheckMsg, out _);

    public bool IsEmpty() => !canUpgrade;

    public void Init()
    {
        textDesc.Content = TavoLocalization.GetUI("FleetSuggest", canUpgrade ? "AutoUpgradeDesc_Yes" : "AutoUpgradeDesc_No");
        buttonUpgrade.Object.IsOn = canUpgrade;
        buttonUpgrade.AddListener(_ => OnClickUpgrade(), OnCheckUpgrade, KzUIUtils.ButtonClickError);
        buttonUpgrade.UpdateState();
        fleetSuggestUpgrade.Do(out _, out _, out _);
        buttonUpgrade.textTips.Content = Feedback.Money(fleetSuggestUpgrade.moneyCost);
    }

    public void Refresh()
    {
        CheckIsNeedShow();
        Init();
    }

    static bool OnCheckUpgrade(TavoButton button) => Feedback.Allows(button, canUpgrade ? null : upgradeCheckMsg);

    void OnClickUpgrade()
    {
        if (!fleetSuggestUpgrade.Do(out _, out var result, out _))
        {
            Feedback.Refuse(buttonUpgrade, result, 2);
            return;
        }
        var request = fleetSuggestUpgrade.Commit();
        if (!Answers.WasSent(request)) return;
        Feedback.Play(KzAudio.UILevelUp);
        Feedback.Say(buttonUpgrade, result, 2);
        Refresh();
        FullScreenBlockController.ShowInputBlockRspWaitingScreen(request);
    }
}

/// <summary>Lists the new parts that would make the fleet's flagships better, a row for each.</summary>
public class KzFleetSuggestPartChangePanel : Component
{
    static readonly CoreCustomUnitPartAnalyticFleet analysis = new();

    public SceneObject viewContent;
    public Template prefabItem;
    public Text textTitle;

    readonly CoreFleetSuggestPartChange partChange = new();
    KzFleetSuggestFleetUpgradePanel upgradePanel;

    public static bool CheckIsNeedShow() => analysis.AnalyzeFleet();

    public bool IsEmpty() => viewContent.ChildCount == 0;

    public void Init(KzFleetSuggestFleetUpgradePanel upgradePanel)
    {
        this.upgradePanel = upgradePanel;
        partChange.Clear();
        ShowRows();
        FitRows();
    }

    // Fits the list's height to its rows, but only at first: the dialog's buttons must not jump when a row goes. Half a row at the
    // foot says that there are more.
    void FitRows()
    {
        const float mostRows = 3.5f;
        var rowStep = prefabItem.Original.Rect.Height + viewContent.Get<VerticalGroup>().Spacing;
        var aboveList = Object.Rect.Height - viewContent.Parent.Rect.Height;
        Object.Rect.Height = aboveList + rowStep * MathF.Min(viewContent.ChildCount, mostRows);
    }

    // One change may use up the part, the power or the money that another row has counted on.
    void ShowRows()
    {
        PooledRows.Clear(viewContent);
        foreach (var info in analysis.suggestResult.Where(CoreFleetSuggestPartChange.IsStillPossible))
            PooledRows.Add<KzFleetSuggestPartChangeItemPanel>(viewContent, prefabItem).Init(partChange, info, commitAtOnce: true, OnClickPartChange);
        textTitle.Content = TavoLocalization.GetUI("FleetSuggest", IsEmpty() ? "PartChangeTitle_Empty" : "PartChangeTitle");
    }

    void OnClickPartChange()
    {
        ShowRows();
        if (upgradePanel != null) upgradePanel.Refresh();

        Deals.IgnoreSecondClick(viewContent);    // the next row has moved under the pointer
    }
}

/// <summary>One suggestion: the part in the slot, if there is one, the better one, and what its levels will cost.</summary>
public class KzFleetSuggestPartChangeItemPanel : Component
{
    public PartGridButton partGrid, partGridOld;
    public SceneObject panelNewPart, panelChangePart;
    public Text textUnitName, textGenericScoreNew, textGenericScoreChangeOld, textGenericScoreChangeNew;
    public TavoNetButton buttonChange;

    public void Init(CoreFleetSuggestPartChange fleetSuggestPartChange, CoreCustomUnitPartAnalyticSlotInfo slotPartInfo,
        bool commitAtOnce, Action onClickRefresh)
    {
        Object.IsOn = slotPartInfo.hasSuggest;
        if (!slotPartInfo.hasSuggest) return;
        var old = slotPartInfo.curPart;
        var better = slotPartInfo.suggest;
        textUnitName.Content = TavoLocalization.FormatUIType("FleetSuggest", "ForShip", slotPartInfo.unit.nickName);
        partGrid.Show(better, ShowInfo);
        if (old != null) partGridOld.Show(old, ShowInfo);
        else partGridOld.Hide();
        panelNewPart.IsOn = old == null;
        panelChangePart.IsOn = old != null;
        textGenericScoreNew.Content = textGenericScoreChangeNew.Content = better.genericScore.ToString();
        textGenericScoreChangeOld.Content = old?.genericScore.ToString();

        var price = fleetSuggestPartChange.PlanLevels(slotPartInfo).Price;
        buttonChange.textTips.Content = price > 0 ? Feedback.Money(price) : TavoLocalization.GetUI("FleetSuggest", "Free");
        buttonChange.AddListener(_ =>
        {
            if (!Deals.canSend) return;
            Feedback.Play(KzAudio.UIPartInstall);
            fleetSuggestPartChange.Add(slotPartInfo, upgrade: true);
            if (commitAtOnce) fleetSuggestPartChange.Commit();
            onClickRefresh?.Invoke();
        }, null, null);
    }

    static void ShowInfo(PartGridButton cell) =>
        PartInfoPopupWindow.Show(cell.partData, cell.Object.Rect, 1.1f).Show(cell.partData, null, null, PartInfoShowFlag.None, "");
}
