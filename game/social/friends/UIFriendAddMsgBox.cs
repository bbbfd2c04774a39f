using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class UIFriendAddMsgBox : TavoModalDialog
{
    public static TavoModalDialog ShowWindow() => TavoModalDialogManager.ShowWindow("MessageBoxFriendAdd");

    public override void Hide()
    {
        TavoPopupTextWindow.HideMsg();
        base.Hide();
    }
}

/// <summary>Asks a player, by name, to be a friend.</summary>
public class UIFriendAddPanel : TavoView
{
    public TextField inputFriendNickName;
    public TavoNetButton buttonFriendRequire;

    protected override void Created() => buttonFriendRequire.AddListener(OnClickRequire, OnAnswer, OnCheckRequire, KzUIUtils.ButtonClickError);

    protected override void Enabled()
    {
        inputFriendNickName.Content = "";
        buttonFriendRequire.UpdateState();
    }

    static bool OnCheckRequire(TavoButton button) => !OnlineSystem.friendSystem.isMaxFriendCount || button.Refuse("FriendMaxCountLimit");

    void OnClickRequire(TavoButton button)
    {
        var name = inputFriendNickName.Content.Trim();
        if (name == "" || !OnCheckRequire(button))    // somebody may have agreed since the dialog opened
        {
            KzUIUtils.PopText(button, name == "" ? KzUIUtils.Msg("InputIsEmpty") : button.errorMsg);
            return;
        }
        var request = OnlineSystem.friendSystem.Require(name);
        if (!Answers.WasSent(request))
        {
            KzUIUtils.PopText(button, RspCode.GetMsg(RspCode.NoConnection));
            return;
        }
        buttonFriendRequire.ClickRspMode_Request(request);
        FullScreenBlockController.ShowCommonRspWaitingScreen(request);
    }

    static void OnAnswer(TavoNetButton button, ITavoRequest request) =>
        KzUIUtils.PopText(button, request.isRspOK ? KzUIUtils.Msg("FriendReqiureSucc") : RspCode.GetMsg(request.rspCode));
}

/// <summary>Where a wish to be friends may be announced in a marquee. No screen uses it at present.</summary>
public class FriendRequireConfrimPanel : Component
{
    public UIHorseRaceLampPanel msgHorseRaceLampPanel;
}
