using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>What the server tells unasked: of other players, and of itself.</summary>
public static class NetEventName
{
    public const string
        FriendRequireConfirmMessage = "friend.requireConfirm.m",
        FriendAddNoticeMessage = "friend.addNotice.m",
        FriendRemoveNoticeMessage = "friend.removeNotice.m",
        FriendFuelSendMessage = "friend.fuelSend.m",
        ChatPerson = "chat.person",
        SystemBroadcast = "system.broadcast",
        ServerStateChange = "serverState.change";
}

/// <summary>Friends, messages and chats: emptied before each login, fetched after it, while the player already goes on.</summary>
public class OnlineSystem : Component
{
    public static OnlineSystem instance;
    public static FriendSystem friendSystem;
    public static ServerMessageManager serverMessageManager;
    public static ChatPersonSessionManager chatPersonSessionManager;

    protected override void Created()
    {
        instance = this;
        friendSystem = Object.Add<FriendSystem>();
        serverMessageManager = Object.Add<ServerMessageManager>();
        chatPersonSessionManager = Object.Add<ChatPersonSessionManager>();
    }

    public static void InitNetwork()
    {
        friendSystem.InitNetwork();
        serverMessageManager.InitNetwork();
        chatPersonSessionManager.InitNetwork();
    }

    public static void Clear()
    {
        if (instance == null) return;
        instance.StopAll();
        friendSystem.Clear();
        serverMessageManager.Clear();
        chatPersonSessionManager.Clear();
    }

    public static void LoadBoot()
    {
        Clear();
        instance.Run(Boot());
    }

    static IEnumerator Boot()
    {
        // Every step belongs to the login that began it, and ends with it; the next login begins anew.
        yield return friendSystem.Load();
        instance.Run(chatPersonSessionManager.Load());
        if (GameClient.allowDataAPI) yield return serverMessageManager.Load();
        if (GameClient.allowDataAPI) UserAPI.Online();
    }
}
