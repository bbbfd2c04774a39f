using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The dialog around the list of friends: fuel for all of them, and the way to a new one.</summary>
public class UIFriendListMsgBox : ModalDialogMoveShow
{
    const string windowName = "MessageBoxFriendList";

    public UIFriendListPanel friendListPanel;
    public TavoButton addNewFriend;
    public TavoNetButton buttonFuelSendAll;

    public static void ShowSubWindow() =>
        LobbyPageManager.CurPage.OpenInPassing(windowName).Get<UIFriendListMsgBox>().Init();

    public static TavoModalDialog ShowWindow() => TavoModalDialogManager.ShowWindow(windowName).Get<UIFriendListMsgBox>().Init();

    protected override void Created()
    {
        addNewFriend.AddListener(_ => UIFriendAddMsgBox.ShowWindow(), null, null);
        buttonFuelSendAll.AddListener(OnClickFuelSendAll, OnCheckFuelSendAll, KzUIUtils.ButtonClickError);
    }

    public UIFriendListMsgBox Init()
    {
        friendListPanel.Init();
        return this;
    }

    protected override void Frame() => buttonFuelSendAll.UpdateState();

    static bool OnCheckFuelSendAll(TavoButton button) => OnlineSystem.friendSystem.hasFuelSend || button.Refuse("FriendFuelSendNoOneAvailable");

    void OnClickFuelSendAll(TavoButton button) => buttonFuelSendAll.ClickRspMode_Request(OnlineSystem.friendSystem.FuelSendAll());
}
