using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>All cruise fleets at a glance, a row for each. The page has no place for it at present.</summary>
public class KzCruiseFleetMainListPanel : SlidingPanel
{
    public List<KzCruiseFleetMainGridPanel> grids => mainPanel.AllBelow<KzCruiseFleetMainGridPanel>(inactiveToo: true);

    public void Init()
    {
        foreach (var (index, grid) in grids.Index()) grid.Init(index + 1, KzWorldData.player, this);
    }

    /// <summary>Folds up all rows but one.</summary>
    /// <returns>Whether any was open.</returns>
    public bool MinAll(KzCruiseFleetMainGridPanel but)
    {
        var open = grids.FindAll(grid => grid != but && grid.isMax);
        open.ForEach(grid => grid.Min());
        return open.Count > 0;
    }
}

/// <summary>A fleet in the list. It unfolds to show what can be done with it.</summary>
public class KzCruiseFleetMainGridPanel : KzCruiseFleetInfoPanel, IPointerClick
{
    const float extraHeight = 150, unfoldTime = 0.2f, foldTime = 0.1f;

    public Text textState;
    public Button buttonOperation, buttonBattle;
    public TavoNetButton buttonSail, buttonReturn, buttonEdit;

    KzCruiseFleetMainListPanel _panelList;
    float foldedHeight;

    public bool isMax { get; private set; }

    protected override void Created()
    {
        base.Created();
        foldedHeight = Object.Rect.Height;
        buttonOperation.Click += OnClickOperation;
        buttonBattle.Click += Refresh;
        buttonSail.AddListener(_ => Order(fleet.DTRL_Sail), null, null);
        buttonReturn.AddListener(_ => Order(fleet.DTRL_Return), null, null);
        buttonEdit.AddListener(_ => KzCruisePage.instance.ShowFleetEditPanel(_fleetId, FleetModePage.slideTime), null, null);
    }

    public void Init(int fleetId, PlayerData player, KzCruiseFleetMainListPanel panelList)
    {
        _panelList = panelList;
        Init(fleetId, player);
        var isOpen = player.cruiseFleets.Has(fleetId);
        var isFull = isOpen && fleet.isFull;
        var isAtSea = isOpen && fleet.isInCruising;
        textState.Content = isOpen ? "" : TavoLocalization.FormatUIType("Cruise", "FleetLockCondition", fleetId);
        slotsNode.IsOn = isOpen;
        buttonBattle.Object.IsOn = isOpen && fleet.battleCount > 0;
        buttonOperation.Object.IsOn = !buttonBattle.Object.IsOn;
        buttonOperation.Interactable = isOpen;

        // The server refuses anything else, and its refusal would end the game.
        buttonSail.Object.IsOn = isFull && !isAtSea;
        buttonReturn.Object.IsOn = isFull && isAtSea && fleet.isReturnCooldownOK;
        buttonEdit.Object.IsOn = !isAtSea;
    }

    void Refresh() => Init(_fleetId, _player, _panelList);

    void Order(Action order)
    {
        order();
        Min();
        Refresh();
    }

    // ---- folding ----

    void OnClickOperation()
    {
        Feedback.Click();
        if (isMax) Min();
        else Resize(unfolded: true, unfoldTime, delay: _panelList.MinAll(but: this) ? foldTime : 0);
    }

    public void OnPointerClick(PointerEvent data) => _panelList.MinAll(but: null);

    public void Min() => Resize(unfolded: false, foldTime, delay: 0);

    void Resize(bool unfolded, float time, float delay)
    {
        isMax = unfolded;
        Tween.Kill(this);
        var rect = Object.Rect;
        Tween.Number(rect.Height, foldedHeight + (unfolded ? extraHeight : 0), time, height => rect.Height = height)
            .Delay(delay).OnRealTime().Tag(this);
    }
}
