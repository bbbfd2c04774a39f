using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A friend's row. A tap opens a menu of what can be done with them.</summary>
[Needs(typeof(Button))]
public class UIFriendGridPanel : Component
{
    public Text textName, textState;
    public Image imageState, imageAvatar;

    /// <summary>The sign that today's fuel has gone to this friend.</summary>
    public SceneObject goFuelSent;

    [NotAuthored] public Friend friend;
    UIFriendListPanel listPanel;

    protected override void Created() => Get<Button>().Click += ShowMenu;

    public void Init(UIFriendListPanel listPanel, Friend friend)
    {
        this.listPanel = listPanel;
        this.friend = friend;
        textName.Content = friend.nickName;
        imageState.Sprite = KzUIUtils.LoadSprite("GUI/FriendLoginState", UserLoginState.GetStateName(friend.state));
        imageAvatar.Sprite = Friend.AvatarOf(friend);
        textState.Content = StateText();
    }

    protected override void Frame() => goFuelSent.IsOn = friend is { canFuelSend: false };

    string StateText()
    {
        if (friend.state == UserLoginState.Online) return TavoLocalization.GetUI("Friend", "StateOnline");
        if (friend.state == UserLoginState.LoseHeart) return TavoLocalization.GetUI("Friend", "StateLoseHeart");
        if (TavoDateTime.IsNoInitTime(friend.onlineTime)) return UserLoginState.GetStateNameText(friend.state);
        var duration = KzUtils.DurationApproximate(TavoNetworkTime.time.Since(friend.onlineTime));
        return TavoLocalization.FormatUIType("Friend", "StateOffline", duration);
    }

    // ---- the menu ----

    void ShowMenu()
    {
        // The list may be drawn anew under the open menu, and this row be somebody else's by then.
        var chosen = friend;
        var list = listPanel;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoPopupMenu.ShowPopupMenu(TavoPopupWindowHelper.GetLastScreenPoint(), menu =>
        {
            var fuel = Entry(menu, "FuelSend", entry => SendFuel(chosen, entry));
            if (!chosen.canFuelSend) fuel.SetTextColor(Palette.Red);
            Entry(menu, "FriendChat", _ => Chat(chosen));
            Entry(menu, "FriendRemove", _ => AskToRemove(chosen)).SetTextColor(Palette.Amber);
        });

        TavoPopupMenuButton Entry(TavoPopupMenuList menu, string name, Action<TavoPopupMenuButton> act)
        {
            var button = menu.AddButton(name, "", chosen);
            button.Object.Name = name;
            return button.InitNormal(TavoLocalization.GetUI("FriendButton", name), entry =>
            {
                if (chosen.isValid) act(entry);
                else ListAgain(list);
            });
        }
    }

    static void ListAgain(UIFriendListPanel list)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        TavoPopupMenu.HideAllPopup();
        list.Refresh();
    }

    static void SendFuel(Friend friend, TavoPopupMenuButton entry)
    {
        if (!friend.canFuelSend)
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIError);
            KzUIUtils.PopText(entry.Object, KzUIUtils.Msg("FriendFuelSendNotAvailableToday"), Vector2.One);
            return;
        }
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoPopupMenu.HideAllPopup();
        friend.FuelSend();
    }

    static void Chat(Friend friend)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoPopupMenu.HideAllPopup();
        OnlineSystem.chatPersonSessionManager.OpenNewChat(friend.id);
        KzLobbyMain.pageMDManager.Exit(ModalDialogExitCode.Redirect);
        LobbyPageManager.CurPage.OnSubWindowClose();
        UIChatMsgBox.ShowWindow(ChatType.Person);
    }

    static void AskToRemove(Friend friend)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoModalDialogManager.ShowWindow_MessageBoxYesNo()
            .ShowLabelWithText(TavoLocalization.GetUI("Friend", "FriendRemoveTitle"))
            .ShowMsgWithText(TavoLocalization.GetUI("Friend", "FriendRemoveConfirm"))
            .ShowYesWithText(TavoLocalization.GetUI("FriendButton", "FriendRemove"))
            .ShowNoWithText(TavoLocalization.GetUI("Button", "Cancel"))
            .SetExitAudio(ModalDialogExitCode.Yes, KzAudio.UIWrong)
            .SetExitAudio(ModalDialogExitCode.No, KzAudio.UICancel)
            .SetExitCallback(ModalDialogExitCode.Yes, _ =>
            {
                TavoPopupMenu.HideAllPopup();
                friend.Remove();
            });
    }
}
