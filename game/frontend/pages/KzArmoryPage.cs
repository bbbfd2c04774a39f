using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Four panels behind the guide bar's toggles: the forge, the part shop, the spare parts and the stores.</summary>
public class KzArmoryPage : LobbyPagePanel
{
    public const string subWindowName_Forge = "Forge", subWindowName_PartShope = "PartShop";
    public const string subWindowName_PartWarehouse = "PartWarehouse", subWindowName_ItemWarehouse = "ItemWarehouse";
    const float slideTime = 0.25f;

    public ForgeMainPanel forgeMainPanel;
    public PartShopMainPanel partShopMainPanel;
    public PartWarehouseMainPanel partWarehousePanel;
    public ItemMainPanel itemMainPanel;

    List<LobbyPageGuideToggleButtonInfo> toggleInfos;

    public override void SceneInit()
    {
        base.SceneInit();
        toggleInfos =
        [
            Toggle(subWindowName_Forge, forgeMainPanel, null),
            Toggle(subWindowName_PartShope, partShopMainPanel, partShopMainPanel.Show),
            Toggle(subWindowName_PartWarehouse, partWarehousePanel, partWarehousePanel.Init),
            Toggle(subWindowName_ItemWarehouse, itemMainPanel, itemMainPanel.Show),
        ];
    }

    // A panel is filled whenever it comes, by a tap or with the page: the player may have been in a battle since.
    LobbyPageGuideToggleButtonInfo Toggle(string name, Component panel, Action fill) => new(name, (isOn, byClick) =>
    {
        var window = panel.Get<WindowShow>();
        if (!isOn)
        {
            // Without a tap the bar is only being taken away, for a dialog or with the page.
            if (byClick) window.Hide(slideTime);
            else if (inPageInitShow) window.Hide(0);
            return;
        }
        if (byClick) ChangeSubWindow(name, null);
        window.Show(byClick ? slideTime : 0);
        fill?.Invoke();
    });

    public override IEnumerator ScenePreload()
    {
        Object.IsOn = true;
        forgeMainPanel.Init();
        yield return null;
        partWarehousePanel.Init();
        itemMainPanel.Show();
        Object.IsOn = false;
    }

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        LobbyPageGuideToggleButtonInfo.SetValue(toggleInfos, subLabel, 0);
        Show(null, toggleInfos, subLabel, data, newOpenOrGoBack, null);
    }
}
