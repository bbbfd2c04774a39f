using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The driver slots of one ship type, skill or turret, under its figures. It lies over a lobby page.</summary>
public class Kz2DriverListPanel : ModalDialogMoveShow
{
    public const string subWindowName = "DriverList";
    const string window = "MessageBoxDriverList";
    const KzAccountStatePanel.State withBlueprints = KzAccountStatePanel.State.Driver;
    const float dropDelay = 0.25f, dropTime = 0.3f, liftTime = 0.2f;

    public SceneObject panelDrivers;

    /// <summary>Carries the ship's figures, which come down from the top when the slots have slid in.</summary>
    public SceneObject panelAbove;
    public Kz2GenericInfoMainPanel unitInfoPanel;

    Kz2GenericSource source;

    public static Kz2DriverListPanel ShowSubWindow(Kz2GenericSource source)
    {
        KzAccountStatePanel.instance.panelBlueprint.Show(source);
        return LobbyPageManager.CurPage.OpenSubWindow(window, subWindowName, source.name, withBlueprints).Get<Kz2DriverListPanel>().Init(source);
    }

    /// <summary>Opens and closes behind the mask that covers a change of pages, so that the page can make way unseen.</summary>
    public static void ShowSubWindowSwitchMask(Kz2GenericSource source, Action<Kz2DriverListPanel> onShow, Action onClose)
    {
        KzAccountStatePanel.instance.panelBlueprint.Show(source);
        LobbyPageManager.CurPage.OpenSubWindowBehindMask(window, subWindowName, source.name, withBlueprints,
            dialog => onShow(dialog.Get<Kz2DriverListPanel>().Init(source)), onClose);
    }

    public Kz2DriverListPanel Init(Kz2GenericSource source)
    {
        this.source = source;
        Refresh();
        return this;
    }

    /// <summary>The ship's figures show at once what its drivers give.</summary>
    public void Refresh()
    {
        KzWorldData.player.CalcGlobal();
        source.Recalc();
        unitInfoPanel.Show(source, null);
        foreach (var (slotId, slot) in panelDrivers.OfChildren<Kz2DriverSlot>().Index())
            if (slot.Object.IsOn = slotId < ConfigDriver._.InstallSlotCount) slot.Show(source, slotId);
    }

    public override void Show()
    {
        base.Show();
        panelAbove.LocalPosition = panelAbove.LocalPosition with { Y = Screen.Height / 2 };
        panelAbove.MoveLocalY(0, dropTime).Delay(dropDelay).OnRealTime().Tag(this);
    }

    public override void Hide()
    {
        KzWorldData.player.CalcGlobal();
        KzWorldData.player.CalcSourceList();
        base.Hide();
        panelAbove.MoveLocalY(Screen.Height, liftTime).OnRealTime().Tag(this);
    }
}
