using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A cruise fleet as every screen shows it: its sign, name and score, and a cell for each of its five places.</summary>
public class KzCruiseFleetInfoPanel : Component
{
    const int slotCount = KzConst.battleCruiseUnitArraySlotCount;

    /// <summary>Its children are the places. Each may have a label "Count" for the number of its ships.</summary>
    public SceneObject slotsNode;
    public Template unitCell;
    public Text textFleetName, textScoreValue;
    public Button buttonFleetTypeIcon;

    /// <summary>Called when a cell's driver list opens over the page, and when it has closed.</summary>
    [NotAuthored] public Action<bool> onDriverWindow;

    protected PlayerData _player;
    protected int _fleetId;
    readonly List<GenericUnitGridButton> _gridButtons = [];
    Template shownCell;

    public int curScore { get; private set; }

    protected DataCruiseFleet fleet => _player.cruiseFleets.Get(_fleetId);
    protected bool isComputer => _player.playerType == PlayerType.Computer;
    protected virtual Template cell => unitCell;

    protected override void Created()
    {
        buttonFleetTypeIcon.Click += OnClickFleetType;
        if (textFleetName.Get<Button>() is { } nameButton) nameButton.Click += OnClickFleetType;
    }

    public virtual void Init(int fleetId, PlayerData player)
    {
        _fleetId = fleetId;
        _player = player;
        if (cell != shownCell) MakeCells();
        var isOpen = fleet is { isLocked: false };
        var sign = isOpen && isComputer ? fleet.fleetMode.ToString() : fleetId.ToString();
        buttonFleetTypeIcon.Get<Image>().Sprite = KzUIUtils.LoadSprite("GUI/CommonIcon/CruiseFleetIcon", sign);
        textFleetName.Content = isOpen ? KzUtils.GetCruiseFleetName2l(fleet, player) : TavoLocalization.GetUI("Cruise", "FleetLocked");
        for (var slot = 0; slot < _gridButtons.Count; slot++) ShowSlot(slot, isOpen ? SourceAt(slot) : null);
        if (isOpen) _SetScore();
    }

    void MakeCells()
    {
        shownCell = cell;
        foreach (var old in _gridButtons) old.Object.Destroy();
        _gridButtons.Clear();
        if (slotsNode.Children.Length != slotCount)
        {
            TavoLog.Error("KzCruiseFleetGridPanel: slotsNode.childCount != KzConst.battleCruiseUnitArraySlotCount");
            return;
        }
        foreach (var place in slotsNode.Children)
        {
            _gridButtons.Add(cell.Copy<GenericUnitGridButton>(place));
            _gridButtons[^1].Object.Rect.Stretch();
            if (place.Find("Count") is { } count) count.MakeLast();
        }
    }

    Kz2GenericSource SourceAt(int slot)
    {
        var roster = _player.sourceList;
        if (fleet.customUnits?[slot] > 0) return roster.GetCustomUnitSource(fleet.customUnits[slot]);
        if (fleet.units[slot] != "") return roster.GetUnitSource(fleet.units[slot]);
        return fleet.prefabUnits == null ? null : roster.GetPrefabUnitSource(fleet.prefabUnits[slot]);
    }

    void ShowSlot(int slot, Kz2GenericSource source)
    {
        _gridButtons[slot].Show(source, isCruiseMode: true, _SetScore, isOpen => onDriverWindow?.Invoke(isOpen));
        _gridButtons[slot].Object.IsOn = source != null;
        if (slotsNode.Children[slot].Find("Count") is { } count)
            count.Get<Text>().Content = source is { type: GenericType.Unit } ? "x" + fleet.ShipCount(slot) : "";
    }

    void _SetScore()
    {
        curScore = fleet.LM_GetScore(_player);
        textScoreValue.Content = curScore.ToString();
    }

    public virtual void OnClickFleetType()
    {
        if (fleet == null) return;
        Feedback.Click();
        var story = isComputer
            ? TavoLocalization.Get("CruiseFleetPVETypeDesc", fleet.name)
            : TavoLocalization.Get("CruiseFleetTypeDesc", "i" + _fleetId);
        var isRival = _player.playerType is PlayerType.RealPlayer or PlayerType.SimPlayer;
        KzUIUtils.PopText(buttonFleetTypeIcon, isRival ? $"{KzUtils.GetCruiseFleetName2l(fleet, _player)}\n{story}" : story);
    }
}

/// <summary>An enemy's fleet. A computer's ships have cells of their own.</summary>
public class KzCruiseFleetOppInfoPanel : KzCruiseFleetInfoPanel
{
    public Template computerCell;

    protected override Template cell => isComputer ? computerCell : unitCell;
}
