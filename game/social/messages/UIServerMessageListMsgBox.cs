using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The dialog around the messages that wait for the player.</summary>
public class UIServerMessageListMsgBox : ModalDialogMoveShow
{
    const string windowName = "MessageBoxServerMessageList";

    public UIServerMessageListPanel serverMessageListPanel;

    public static void ShowSubWindow() =>
        LobbyPageManager.CurPage.OpenInPassing(windowName).Get<UIServerMessageListMsgBox>().Init();

    public static TavoModalDialog ShowWindow() => TavoModalDialogManager.ShowWindow(windowName).Get<UIServerMessageListMsgBox>().Init();

    public UIServerMessageListMsgBox Init()
    {
        serverMessageListPanel.Refresh();
        return this;
    }
}

/// <summary>The component by which the dialog's plate is found.</summary>
public class UIServerMessageListMainPanel : Component;

/// <summary>A row for each message, drawn anew whenever one comes or goes.</summary>
public class UIServerMessageListPanel : TavoView
{
    public Template gridPanelTemplate;
    public SceneObject nodeList, goEmpty;
    public TavoNetButton buttonAckAll;
    public ScrollView scrollRect;

    /// <summary>How many rows appear one after another; the rest appear at once.</summary>
    public int showAnimCount = 6;

    static ServerMessageManager messages => OnlineSystem.serverMessageManager;

    protected override void Created()
    {
        buttonAckAll.AddListener(OnClickAckAll, _ => messages.hasAckMessage, null);
        RegisterMessage(new[] { ServerMessageManager.MessageName_Refresh });
    }

    public override void OnMessage(ITavoMessage message)
    {
        if (Object.IsActive) Refresh();
    }

    public void Refresh()
    {
        StopAll();
        Run(Rebuild());
    }

    IEnumerator Rebuild()
    {
        ListRows.DestroyAll(nodeList);
        buttonAckAll.Object.IsOn = goEmpty.IsOn = false;
        yield return Wait.Until(() => messages.isOK);
        goEmpty.IsOn = messages.messageList.Count == 0;
        for (var i = 0; i < messages.messageList.Count; i++)
        {
            var row = gridPanelTemplate.Copy<UIServerMessageGridPanel>(nodeList);
            ListRows.Grow(row.Object);
            row.Init(messages.messageList[i]);
            if (i < showAnimCount) yield return Wait.RealSeconds(0.1f);
        }
        buttonAckAll.Object.IsOn = true;
        buttonAckAll.UpdateState();
    }

    void OnClickAckAll(TavoButton button)
    {
        if (messages.AllAck(out var received) is not { } request) return;
        buttonAckAll.ClickRspMode_Request(request);
        request.AddRspSucc(_ => UIServerMessageGridPanel.Tell(received));
    }
}
