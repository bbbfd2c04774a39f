using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Points at a cell of the fleet page's list and, for a drag, at a slot. While another type is listed it points nowhere.</summary>
public abstract class FleetStep : TavoUIGuideFunction
{
    protected const string firstCommander = "Human_Boss1";
    protected const int commanderSlot = 3;

    protected static Kz2FleetPage page => Kz2FleetPage.instance;

    protected virtual GenericType listed => GenericType.Unit;
    protected virtual SceneObject slot => null;
    protected abstract SceneObject FindCell();

    public override void OnFocusCheck(TavoUIGuideFocus[] focus)
    {
        var cell = Kz2FleetUIEvent.curItemType == listed ? FindCell() : null;
        focus[0].PointAt(cell);
        focus[1].PointAt(cell != null ? slot : null);
    }

    /// <summary>The cell of a ship that the player can drag; null for one that is still locked, say for want of money.</summary>
    protected static SceneObject CellToDrag(string ship) =>
        page.itemSelectView.Find(ship).Lives(out var cell) && cell.Get<Kz2FleetItemDragButton>().source.isInFleet ? cell : null;
}

public class Function_FleetCustomUnitDrag : FleetStep
{
    protected override GenericType listed => GenericType.CustomUnit;
    protected override SceneObject slot => page.panelCustomUnitInUseList.FirstChild;
    protected override SceneObject FindCell() => page.itemSelectView.FindFirst();

    public override bool LeaveCondition() => LobbyLessons.hasFlagshipInFleet;
}

public class Function_FleetSkillUnitClick : FleetStep
{
    protected override SceneObject FindCell() => page.itemSelectView.Find(firstCommander);
}

public class Function_FleetSkillUnitDrag : FleetStep
{
    protected override SceneObject slot => page.panelUnitInUseList.Children[commanderSlot];
    protected override SceneObject FindCell() => CellToDrag(firstCommander);

    public override bool LeaveCondition() => KzWorldData.fleetInUse.GetUnit(KzWorldData.units, commanderSlot)?.name == firstCommander;
}

/// <summary>The first ship for which the player has enough blueprints.</summary>
public class Function_FleetUnitLockClick : FleetStep
{
    public static string targetUnit = "";

    protected override SceneObject FindCell()
    {
        if (KzWorldData.units.FirstReady(GenericType.Unit) is not { } ship) return null;
        targetUnit = ship.name;
        return page.itemSelectView.Find(targetUnit);
    }
}

public class Function_FleetUnitLockDrag : FleetStep
{
    protected override SceneObject slot => page.panelUnitInUseList.FirstChild;
    protected override SceneObject FindCell() => CellToDrag(Function_FleetUnitLockClick.targetUnit);
}

public class Function_ClosePopupUnitInfoWindow : TavoUIGuideFunction
{
    const string popup = "PopupUnitInfoWindow";

    public override bool LeaveCondition()
    {
        if (TavoModalDialogManager.IsWindowInShown(popup)) TavoModalDialogManager.ExitWindowIncludeAbove(popup, ModalDialogExitCode.Close);
        return !TavoModalDialogManager.IsWindowInShown(popup);
    }
}
