using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Game.ChatPersonSessionManager;

namespace Lampwarden.Game;

/// <summary>The partners, the conversation with the chosen one, and the line to write in.</summary>
public class UIChatPersonPanel : TavoView
{
    public UIChatPersonSessionTargetListPanel sessionTargetListPanel;
    public UIChatPersonMessageListPanel messageListPanel;
    public SceneObject goInputPanel, goEmpty;
    public TavoNetButton buttonSendMsg;
    public TextField inputMessage;

    [NotAuthored] public ChatPersonSession activeSession;

    static ChatPersonSessionManager chats => OnlineSystem.chatPersonSessionManager;
    static ChatPersonSession newest => chats.sessionList.First?.Value;

    protected override void Created()
    {
        buttonSendMsg.AddListener(OnClickSendMsg, null, null);
        RegisterMessage(new[] { MessageName_ReceiveMsg, MessageName_SendMsg, FriendSystem.MessageName_Refresh });
        sessionTargetListPanel.Init(this);
    }

    public void Init() => ChangeSession(newest);

    // A first line has come into the empty dialog, or a new login has made all conversations anew.
    protected override void Frame()
    {
        if (!chats.isOK) return;
        var session = (activeSession != null ? chats.GetSession(activeSession.friendId) : null) ?? newest;
        if (session != activeSession) ChangeSession(session);
    }

    public void ChangeSession(ChatPersonSession session)
    {
        activeSession = session;
        sessionTargetListPanel.Show(session);
        messageListPanel.Object.IsOn = goInputPanel.IsOn = session != null;
        goEmpty.IsOn = session == null;
        inputMessage.Content = "";
        if (session == null) return;
        session.ReadNew();
        messageListPanel.Init(session);
    }

    public void RemoveSession(ChatPersonSession session)
    {
        session.Close();
        if (session == activeSession) ChangeSession(newest);
        else sessionTargetListPanel.Show_RemoveSession(session);
    }

    public override void OnMessage(ITavoMessage message)
    {
        if (Object.IsActive) sessionTargetListPanel.Show(activeSession);
    }

    public void OnClickSendMsg(TavoButton button)
    {
        var text = inputMessage.Content;
        inputMessage.Content = "";
        if (text == "") return;
        if (activeSession.SendMsg(text, out var refusal) is { } request) request.AddRspFail(TellWhyNot);
        else KzUIUtils.PopText(button, refusal);
        inputMessage.Focus();
    }

    // Whatever the reason, the bubble says that it was not sent.
    void TellWhyNot(ITavoRequest request)
    {
        var reason = request.rspCode switch
        {
            RspCode.SocialError_UserIsOffline or RspCode.SocialError_IsNotFriend => RspCode.GetMsg(request.rspCode),
            RspCode.SystemError => KzUIUtils.Msg("ChatSendTooFast"),    // the server's own limit
            _ => null,
        };
        if (reason != null && !IsDestroyed && Object.IsActive) KzUIUtils.PopText(buttonSendMsg, reason);
    }
}
