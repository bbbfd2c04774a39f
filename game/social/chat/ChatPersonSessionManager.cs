using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's conversations. The server only passes lines on; all that is kept lies on this machine.</summary>
public class ChatPersonSessionManager : Component
{
    public const string
        MessageName_SendMsg = "ChatPersonSessionManager.SendMsg",
        MessageName_ReceiveMsg = "ChatPersonSessionManager.ReceiveMsg",
        MessageName_OpenNewChat = "ChatPersonSessionManager.OpenNewChat";

    public record Message_SendMsg(string targetId, string msg, string ts);
    public record Message_ReceiveMsg(string senderId, string msg, string ts);
    public record Message_OpenNewChat(string id);

    /// <summary>The conversations, the one that moved last first.</summary>
    public readonly LinkedList<ChatPersonSession> sessionList = new();

    readonly Dictionary<string, ChatPersonSession> sessionDict = [];
    bool init;

    public bool isOK => init;
    public bool hasNewMsg => sessionList.Any(session => session.hasNewMsg);
    public ChatPersonSession GetSession(string id) => sessionDict.GetValueOrDefault(id);

    static FriendSystem friends => OnlineSystem.friendSystem;

    public void Clear()
    {
        init = false;
        sessionDict.Clear();
        sessionList.Clear();
        DataChatPersonRecord.ClearCache();
    }

    /// <summary>Conversations with those who are no friends any more stay on the disk, unlisted.</summary>
    public IEnumerator Load()
    {
        yield return Wait.Until(() => friends.isOK);
        Clear();
        foreach (var id in DataChatPersonSession.LoadAllSesssion().Where(friends.HasFriend))
        {
            if (!sessionDict.TryAdd(id, new ChatPersonSession(this, id))) TavoLog.MWarning("ChatPersonManager", "duplicate record: id=" + id);
        }
        foreach (var session in sessionDict.Values.OrderByDescending(session => session.timeUpdate)) sessionList.AddLast(session);
        init = true;
    }

    public ChatPersonSession OpenNewChat(string id)
    {
        var session = BringToFront(id);
        session._OnOpenNewChat();
        TavoFacade.instance?.SendMessageCommand(MessageName_OpenNewChat, new Message_OpenNewChat(id));
        return session;
    }

    // Begins the conversation if there is none.
    ChatPersonSession BringToFront(string id)
    {
        var session = sessionDict[id] = GetSession(id) ?? new ChatPersonSession(this, id);
        sessionList.Remove(session);
        sessionList.AddFirst(session);
        return session;
    }

    internal TavoRequest _OnSendMsg(string id, string msg, string ts)
    {
        BringToFront(id);
        var request = DataAPI.Chat_Person(id, msg, ts);
        TavoFacade.instance?.SendMessageCommand(MessageName_SendMsg, new Message_SendMsg(id, msg, ts));
        return request;
    }

    internal void _OnRemoveSession(ChatPersonSession session)
    {
        sessionDict.Remove(session.friendId);
        sessionList.Remove(session);
    }

    // ---- receiving ----

    public void InitNetwork() => GameClient.IOClient.RegisterEvent(NetEventName.ChatPerson, OnMessageChatPerson);
    public void FreeNetwork() { }

    public void OnMessageChatPerson(SocketEvent e) => Run(ReceiveWhenLoaded(e, DataUser.instance.id));

    // A line outlasts a new login, since it is never sent again; but it is only for the player to whom it came.
    IEnumerator ReceiveWhenLoaded(SocketEvent e, string receiverId)
    {
        yield return Wait.Until(() => isOK && friends.isOK);
        if (DataUser.instance.id != receiverId) yield break;
        TavoLog.MDebug2("CoreChatPersonManager", $"OnIOMessage:{e.name}:{e.data}");
        var line = new Message_ReceiveMsg(Read("senderId"), Read("msg"), Read("ts"));
        if (!friends.HasFriend(line.senderId))
        {
            TavoLog.MInfo2("CoreChatPersonManager", "OnIOMessage: does not has this friend,id=" + line.senderId);
            yield break;
        }
        BringToFront(line.senderId)._OnEvent_ChatPerson(line.msg, line.ts);
        TavoFacade.instance?.SendMessageCommand(MessageName_ReceiveMsg, line);

        string Read(string field) => TavoJSONObjectReader.ReadStr(e.data, field, "");
    }
}
