using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The warehouse: all parts that are on no ship. A tap opens a part with all that can be done to it.</summary>
public class PartWarehouseMainPanel : Component
{
    public PartWarehouseView partView;

    public void Init()
    {
        var popup = new PartPopup(partView.Refresh, partView.Reload);
        partView.Show(new PartFilter().SetOnlyNoInstall(true), PartRType.WeaponHeavy, PartGridButtonClickMode.CallbackFunc,
            PartWarehouseView.SelectAdditionMsg.None, cell => popup.Open(cell), null, 0, null);
    }
}

/// <summary>The warehouse over another page.</summary>
public class PartWarehouseMsgBox : ModalDialogMoveShow
{
    public const string subWindowName = "PartWarehouse";

    public PartWarehouseMainPanel warehouse;

    public void Init() => warehouse.Init();

    public static PartWarehouseMsgBox ShowSubWindow()
    {
        var box = LobbyPageManager.CurPage.OpenSubWindow("MessageBoxPartWarehouse", subWindowName).Get<PartWarehouseMsgBox>();
        box.Init();
        return box;
    }

    /// <summary>Opens the warehouse behind the mask that covers a change of pages.</summary>
    public static void ShowSubWindowSwitchMask(Action<PartWarehouseMsgBox> onShow) =>
        LobbyPageManager.CurPage.ShowUISubWindowMode([SPageLabelButtonInfo.Close()], KzAccountStatePanel.State.Default, false, () =>
        {
            var box = ShowSubWindow();
            onShow?.Invoke(box);
        });
}
