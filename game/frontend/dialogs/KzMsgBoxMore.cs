using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What has no button of its own in the lobby: account, rank, mail, news and options.</summary>
public class KzMsgBoxMore : ModalDialogMoveShow
{
    public const string windowName = "MessageBoxMore";

    public ToDoTipsPoint todoTipMail, todoTipAnnouncement, todoTipsRegister;
    public Text textVersion;

    public static void ShowSubWindow() => LobbyPageManager.CurPage.OpenInPassing(windowName);

    protected override void Created() => textVersion.Content = "v" + KzConst.version;

    public override void Show()
    {
        base.Show();
        todoTipMail.Show(() => ToDo.When(KzWorldData.HasNewMail));
        todoTipAnnouncement.Show(() => ToDo.When(Announcement.HasNew()));
        todoTipsRegister.Show(() => ToDo.When(GameClient.isLoginOK && DataUser.instance.isGuest));
    }

    public override void Hide()
    {
        TavoPopupTextWindow.HideMsg();
        base.Hide();
    }

    public void OnClickAccount() => LeaveFor(KzMsgBoxUserInfo.ShowWindow);
    public void OnClickVip() => LeaveFor(() => KzLobbyMain.pageManager.Show("Vip"));
    public void OnClickMail() => LeaveFor(() => KzLobbyMain.pageManager.Show("Mail"));
    public void OnClickAnnouncement() => LeaveFor(ShowAnnouncement);
    public void OnClickOption() => LeaveFor(() => TavoModalDialogManager.ShowWindow("MessageBoxOption"));

    void LeaveFor(Action next)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        Exit(ModalDialogExitCode.Close);
        next();
    }

    static void ShowAnnouncement()
    {
        var news = Announcement.isOK ? Announcement.message : TavoLocalization.GetUI("More", "NoNews");
        TavoModalDialogManager.ShowWindow("MessageBoxAnnouncement").Get<TavoMessageBox>().ShowMsgWithText(news).ShowOK("OK");
        Announcement.SaveLocal();
    }
}
