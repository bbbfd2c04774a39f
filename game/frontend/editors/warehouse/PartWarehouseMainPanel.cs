using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The warehouse: all parts that are on no ship. A tap opens a part with all that can be done to it.</summary>
public class PartWarehouseMainPanel : Component
{
    public PartWarehouseView partView;

    public void Init()
    {
        var operations = new PartOperations(partView.Refresh, partView.Reload);
        partView.Show(new PartFilter().SetOnlyNoInstall(true), PartRType.WeaponHeavy, PartGridButtonClickMode.CallbackFunc,
            PartWarehouseView.SelectAdditionMsg.None, cell => operations.Open(cell), null, 0, null);
    }
}

/// <summary>The warehouse over another page.</summary>
public class PartWarehouseMsgBox : TavoModalDialog
{
    public PartWarehouseMainPanel warehouse;

    public void Init() => warehouse.Init();

    public static PartWarehouseMsgBox ShowSubWindow() => null;    // PENDING(editors)
    public static void ShowSubWindowSwitchMask(Action<PartWarehouseMsgBox> onShow) { }    // PENDING(editors)
}
