using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's parts as pages of cells, under kind buttons and the warehouse's capacity. It can also let the player pick some.</summary>
public class PartWarehouseView : TavoPageGridView
{
    public enum SelectAdditionMsg { None, SellPrice }

    public Text textCapacity, textSelectCount;
    public SceneObject panelTypeFilter, tipsSingleSelect, tipsLongPress, tipsEmpty;
    public Button buttonYes, buttonNo, buttonSelectAutoAll, buttonSelectNo;

    SelectAdditionMsg addition;
    List<DataPart> parts = [];
    PartGridButtonClickMode clickMode;
    Action<PartGridButton> onClick, onLongPress;

    public PartViewFilter viewFilter { get; private set; }
    public PartSelectList selectList { get; } = new();

    bool picksSeveral => clickMode == PartGridButtonClickMode.MultiSelect;
    bool picksOne => clickMode == PartGridButtonClickMode.Select;

    /// <summary>Only the unfiltered warehouse shows its free room as empty cells.</summary>
    int cellCount => viewFilter.noFilter ? Math.Max(parts.Count, KzWorldData.parts.capacity) : parts.Count;

    protected override void Created()
    {
        base.Created();
        if (buttonSelectAutoAll != null) buttonSelectAutoAll.Click += SelectAll;
        if (buttonSelectNo != null) buttonSelectNo.Click += SelectNone;
    }

    public void Show(PartFilter partFilter, PartRType partRType, PartGridButtonClickMode clickMode, SelectAdditionMsg selectAddtionMsg,
        Action<PartGridButton> onClick, Action<PartGridButton> onLongPress, int maxSelectCount, Action<DataPart> onSingleSelectFinish)
    {
        this.clickMode = clickMode;
        addition = selectAddtionMsg;
        this.onClick = onClick;
        this.onLongPress = onLongPress;
        selectList.Clear();
        selectList.maxCount = maxSelectCount;
        selectList.refreshViewList = RefreshSelect;
        selectList.selectReturn = onSingleSelectFinish;
        viewFilter = new PartViewFilter(partFilter, partRType);
        ChangeFilter(partRType);
    }

    public void ChangeFilter(PartRType type)
    {
        viewFilter.ChangeType(type);
        parts = viewFilter.GetParts();
        ShowView(cellCount);
        ShowFrame();
    }

    /// <summary>Fills the grid anew when parts have come or gone, and stays on its page.</summary>
    public void Reload()
    {
        parts = viewFilter.GetParts();
        ReloadView(cellCount);
        ShowFrame();
    }

    /// <summary>Shows the same cells anew, when a part has changed but none has come or gone.</summary>
    public void Refresh()
    {
        RefreshView();
        ShowFrame();
    }

    public void RefreshSelect()
    {
        ForEach((_, frame) => CellOf(frame).RefreshSelect());
        ShowFrame();
    }

    // ---- cells ----

    static PartGridButton CellOf(SceneObject frame) => frame.Get<PartWarehouseGridFrame>().partGridButton;

    protected override void OnItemShow(int index, SceneObject item)
    {
        if (index < parts.Count) CellOf(item).Show(parts[index], clickMode, selectList, onClick, onLongPress, showUserFlagIcon: true);
        else CellOf(item).Hide();
    }

    protected override void OnGridFrameEnable(SceneObject item) => item.Get<PartWarehouseGridFrame>().frameEnable = true;
    protected override void OnGridFrameDisable(SceneObject item) => item.Get<PartWarehouseGridFrame>().frameEnable = false;

    // ---- around the grid ----

    void ShowFrame()
    {
        foreach (var button in panelTypeFilter.OfChildren<PartWarehousePartTypeFilterButton>()) button.Init(this);
        var capacity = Feedback.Capacity(KzWorldData.parts.count, KzWorldData.parts.capacity);
        textCapacity.Content = TavoLocalization.FormatUIType("Default", "Capacity", capacity);
        tipsEmpty.IsOn = parts.Count == 0;
        if (textSelectCount == null) return;    // a plain warehouse

        textSelectCount.Content = (picksSeveral ? CountText() + "  " : "") + AdditionText();
        buttonYes.Object.IsOn = picksSeveral;
        buttonNo.Object.IsOn = picksSeveral || picksOne;
        buttonSelectAutoAll.Object.IsOn = picksSeveral && selectList.CurCount() == 0;
        buttonSelectNo.Object.IsOn = picksSeveral && selectList.CurCount() > 0;
        tipsLongPress.IsOn = picksSeveral || picksOne;
        tipsSingleSelect.IsOn = picksOne;
    }

    string CountText() => TavoLocalization.FormatUIType("PartWarhouse", "SelectCountTextFormat",
        selectList.maxCount > 0 ? $"{selectList.CurCount()}/{selectList.maxCount}" : selectList.CurCount());

    string AdditionText() => addition != SelectAdditionMsg.SellPrice ? ""
        : $"{TavoLocalization.GetUI("SellPrice")} {Feedback.Money(selectList.GetList().Sum(part => part.GetSellMoney()), isPrice: false)}";

    // The list runs from the best part down, so a limit is filled from its end.
    void SelectAll()
    {
        Feedback.Click();
        selectList.Clear();
        var first = selectList.maxCount > 0 ? Math.Max(0, parts.Count - selectList.maxCount) : 0;
        selectList.AddRange(parts.Skip(first));
        if (first > 0) SelectPage(first / itemCountPerPage);
    }

    void SelectNone()
    {
        Feedback.Click();
        selectList.Clear();
        RefreshSelect();
    }
}

/// <summary>One place of a paged grid of parts. Beyond the end of the list it is only faintly there.</summary>
public abstract class PartGridPlace : Component
{
    public Image imageBottom;

    protected abstract PartCellBase cell { get; }

    public bool frameEnable
    {
        set
        {
            imageBottom.Alpha = value ? 1 : 0.45f;
            if (!value) cell.Hide();
        }
    }
}

public class PartWarehouseGridFrame : PartGridPlace
{
    public PartGridButton partGridButton;

    protected override PartCellBase cell => partGridButton;
}

/// <summary>Shows only one kind of parts; tapped again, all kinds.</summary>
public class PartWarehousePartTypeFilterButton : ChoiceButton
{
    public PartRType type;

    PartWarehouseView view;

    public void Init(PartWarehouseView view)
    {
        this.view = view;
        var isUsable = Get<Button>().Interactable = view.viewFilter.enableChange;
        ShowChosen(isUsable && view.viewFilter.partRType == type, isUsable ? 0.7f : 0.3f);
    }

    protected override void OnClick()
    {
        Feedback.Click();
        view.ChangeFilter(isChosen ? PartRType._Error : type);
    }
}
