using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Waits until the player has chosen a server.</summary>
public class ServerSelectResult : Wait
{
    public string serverId = "";
    public bool isSignOut, isDone;

    public override bool IsOver => isDone;
}

/// <summary>The panel for players who are signed in: here they choose a server and go on, or sign out.</summary>
public class KzFirstLoadingMainPanel : Component
{
    public ToDoTipsPoint todoTipAnnouncement;

    /// <summary>Opens the announcement; hidden while there is none.</summary>
    public SceneObject buttonAnnouncement;
    public KzFirstLoadingServerSelectGridPanel curServerGridPanel;

    ServerSelectResult result;
    EntryInfoRequest entryInfo;
    string curServerId;

    protected override void Created()
    {
        todoTipAnnouncement.Show(() => Announcement.HasNew() ? ToDoTipsType.Normal : ToDoTipsType.None);
        Hide();
    }

    public ServerSelectResult Show(EntryInfoRequest entryInfo, string lastServerId)
    {
        result = new ServerSelectResult();
        Object.IsOn = true;
        this.entryInfo = entryInfo;
        ShowServer(entryInfo.FindOrRecommended(lastServerId));
        return result;
    }

    public void Hide() => Object.IsOn = false;

    protected override void Frame() => buttonAnnouncement.IsOn = Announcement.isOK;

    void ShowServer(ServerInfo server)
    {
        curServerId = server.id;
        curServerGridPanel.Init(server, OnClickOpenServerSelectList);
    }

    void End(bool isSignOut)
    {
        result.isSignOut = isSignOut;
        result.serverId = curServerId;
        result.isDone = true;
        Hide();
    }

    public void OnClickLogin()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        End(false);
    }

    public void OnClickSignOut()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UICancel);
        SignOutQuestion.Ask(() => End(true));
    }

    public void OnClickAnnouncement()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        if (!Announcement.isOK) return;
        TavoModalDialogManager.ShowWindow("MessageBoxAnnouncement").Get<TavoMessageBox>().ShowMsgWithText(Announcement.message).ShowOK("OK");
        Announcement.SaveLocal();
    }

    void OnClickOpenServerSelectList(ServerInfo _) => KzFirstLoadingServerSelectMsgBox.ShowWindow(entryInfo)
        .SetExitCallback(ModalDialogExitCode.Ok, dialog => ShowServer(dialog.Get<KzFirstLoadingServerSelectMsgBox>().resultServerInfo));
}
