using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The shop among the five main pages, with the contracts beside it.</summary>
public class KzShopPage : LobbyPagePanel
{
    public const string subWindowName_MainShop = "MainShop", subWindowName_Contract = "Contract";
    const float slideTime = 0.25f;

    public KzShopMainPanel mainShopPanel;
    public KzShopContractPanel contractPanel;

    LobbyPageGuideToggleButtonInfo shopToggle, contractToggle;

    public override void SceneInit()
    {
        base.SceneInit();
        shopToggle = new(subWindowName_MainShop, OnShopToggle, () => ToDoTipsType.None, true);
        contractToggle = new(subWindowName_Contract, OnContractToggle, () => ToDoTipsType.None, false);
    }

    public override IEnumerator ScenePreload()
    {
        Object.IsOn = mainShopPanel.Object.IsOn = contractPanel.Object.IsOn = true;
        mainShopPanel.Init();
        yield return null;
        Object.IsOn = false;
    }

    /// <param name="subLabel">"Contract", or a tab of the shop.</param>
    /// <param name="data">The name of a product to scroll to.</param>
    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        var isContract = subLabel == subWindowName_Contract;
        shopToggle.value = !isContract;
        contractToggle.value = isContract;
        Show([], [shopToggle, contractToggle], subLabel, data, newOpenOrGoBack, null);
        Slide(mainShopPanel, !isContract, 0);
        Slide(contractPanel, isContract, 0);
        if (isContract) contractPanel.Init();
        else mainShopPanel.InitPage(subLabel, data);
    }

    void OnShopToggle(bool isOn, bool byPlayer)
    {
        if (!byPlayer) return;
        if (isOn) ChangeSubWindow("", null);
        Slide(mainShopPanel, isOn, slideTime);
    }

    void OnContractToggle(bool isOn, bool byPlayer)
    {
        if (!byPlayer) return;
        Slide(contractPanel, isOn, slideTime);
        if (!isOn) return;
        ChangeSubWindow(subWindowName_Contract, null);
        contractPanel.Init();
    }

    static void Slide(Component panel, bool isIn, float time)
    {
        if (isIn) panel.Get<WindowShow>().Show(time);
        else panel.Get<WindowShow>().Hide(time);
    }
}

/// <summary>A lesser shop whose products no other page shows.</summary>
public class KzShopSimplePage : LobbyPagePanel
{
    public KzShopMainPanel mainShopPanel;

    public override IEnumerator ScenePreload()
    {
        Object.IsOn = true;
        mainShopPanel.Init();
        yield return null;
        Object.IsOn = false;
    }
}

/// <summary>A lesser shop that shares its rows with another page, and so takes them whenever it is shown.</summary>
public class KzShopReinitPage : KzShopSimplePage
{
    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show(subLabel, data, newOpenOrGoBack);
        mainShopPanel.Init();
        mainShopPanel.InitPage(subLabel, data);
    }
}
