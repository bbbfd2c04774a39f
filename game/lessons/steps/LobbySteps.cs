using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Part of every step that covers the lobby. The step begins when the page is at rest and all that the step points at is there; it is
/// left out when there is nothing to touch after all. A tip that points at nothing ends with the page that it speaks of.
/// </summary>
public class Function_OnPage : TavoUIGuideFunction
{
    const float longestSearch = 3, longestLoss = 1.5f;

    TavoUIGuideFocus[] areas;
    LobbyPagePanel page;
    float standsSince, lostFor;

    public override void Init(TavoUIGuideInfoFunction infoFunction, TavoUIGuideInfoItem infoItem)
    {
        base.Init(infoFunction, infoItem);
        standsSince = Clock.RealNow;
    }

    public override bool EnterCondition()
    {
        if (!LobbyLessons.isPageAtRest)
        {
            standsSince = Clock.RealNow;
            return false;
        }
        var isAllThere = (infoItem.focus ?? []).All(area => area.target == "" || Scene.Find(area.target) != null);
        return isAllThere || Clock.RealNow - standsSince > longestSearch;
    }

    public override void Show(TavoUIGuideFocus[] focus)
    {
        base.Show(focus);
        areas = focus[..(infoItem.focus?.Length ?? 0)];
        page = LobbyPageManager.CurPage;
        lostFor = 0;
    }

    protected override void Frame()
    {
        if (areas == null) return;
        lostFor = Array.TrueForAll(areas, area => area.CanBeTouched) ? 0 : lostFor + Clock.RealDelta;
        var isTipOfAnotherPage = areas.Length == 0 && LobbyPageManager.CurPage != page;
        if (lostFor > longestLoss || isTipOfAnotherPage) TavoUIGuide.instance.itemExcutor.End();
    }
}

/// <summary>Lasts while a dialog lies over the lobby: the story's, a chest, a suggestion. Such a step has no mask.</summary>
public class Function_DialogsClosed : TavoUIGuideFunction
{
    public override bool LeaveCondition() => !TavoModalDialogManager.inModel;
}

/// <summary>Lasts until the briefing's battle has been ordered, or the briefing is gone.</summary>
public class Function_BattleInfoFirstMission : TavoUIGuideFunction
{
    public override bool LeaveCondition() =>
        KzMsgBoxBattleInfo.enterBattle || !KzLobbyMain.pageMDManager.callStack.Any(dialog => dialog is KzMsgBoxBattleInfo);
}

/// <summary>
/// Opens the lobby's menu, and lasts until the briefing's battle has been ordered, or the briefing is gone. No lesson uses it at
/// present.
/// </summary>
public class Function_MainMenuOpen : Function_BattleInfoFirstMission
{
    public override void Show(TavoUIGuideFocus[] focus)
    {
        base.Show(focus);
        KzLobbyMenu.instance.SwitchMax();
    }
}

/// <summary>Lasts until the "button" has gone or "targetActive" has come, and "timeOut" seconds at most.</summary>
public class Function_ButtonClickOrTimeOut : TavoUIGuideFunction
{
    float shownAt;

    public override void Show(TavoUIGuideFocus[] focus)
    {
        base.Show(focus);
        shownAt = Clock.RealNow;
    }

    public override bool LeaveCondition() =>
        !IsThere("button") || IsThere("targetActive") || Clock.RealNow - shownAt > infoFunction.GetFloat("timeOut", 5);

    bool IsThere(string parameter) => infoFunction.GetStr(parameter, "") is not "" and var path && Scene.Find(path) != null;
}

/// <summary>Points at the button that buys one of the shop's chests.</summary>
public abstract class ChestStep : TavoUIGuideFunction
{
    protected const string column = "Chest";

    protected abstract KzShopItemPanel RowIn(KzShopMainPanel shop);

    public override void OnFocusCheck(TavoUIGuideFocus[] focus)
    {
        var row = Scene.Find("Pages/Shop/ShopMainPanel") is { } shop ? RowIn(shop.Get<KzShopMainPanel>()) : null;
        focus[0].PointAt(row != null ? row.buttonBuy.Object : null);
    }
}

public class Function_ShopTarget : ChestStep
{
    protected override KzShopItemPanel RowIn(KzShopMainPanel shop) => shop.FindShopItemPanelAndLocate(column, infoFunction.GetStr("shopName", ""));
}

public class Function_ShopVideoChestTarget : ChestStep
{
    protected override KzShopItemPanel RowIn(KzShopMainPanel shop) => shop.FindShopItemPanel(column, "Chest_Vedio");
}
