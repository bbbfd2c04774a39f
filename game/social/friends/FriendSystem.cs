using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Making friends, losing them, and sending them fuel.</summary>
public class FriendSystem : Component
{
    public const string MessageName_Refresh = "FriendSystem.Refresh";

    public FriendList friendList = new();

    public bool isOK => friendList.isOK;
    public List<Friend> friends => friendList.list;
    public int currentFriendCount => friends.Count;
    public int maxFriendCount => ConfigMisc._.FreindCountBase;
    public bool isMaxFriendCount => currentFriendCount >= maxFriendCount;
    public bool hasFuelSend => friends.Exists(friend => friend.canFuelSend);
    public bool HasFriend(string id) => friendList.Has(id);
    public Friend GetFriend(string id) => friendList.Get(id);

    public TavoRequest Load() => friendList.DTRL_InitLoad();
    public TavoRequest Refresh() => friendList.DTRL_Refresh();

    public void Clear()
    {
        StopAll();    // news for the one who played before
        friendList.Clear();
    }

    public TavoRequest Require(string nickName) => isMaxFriendCount
        ? new TavoRequestDataCheckError("CoreFriendSystem.Require  currentFreindCount >= maxFriendCount")
        : DataAPI.Friend_Require(nickName, null);

    public TavoRequest Agree(ServerMessage message) => ThenRefresh(friendList.DTRL_Agree(message));
    public TavoRequest Refuse(ServerMessage message) => DataAPI.Friend_Refuse(message);
    public TavoRequest Remove(string friendId) => HasFriend(friendId) ? ThenRefresh(DataAPI.Friend_Remove(friendList, friendId)) : null;
    public TavoRequest FuelSendAll() => DataAPI.Friend_FuelSend(friends.FindAll(friend => friend.canFuelSend));

    static TavoRequest ThenRefresh(TavoRequest request)
    {
        request.AddRspSucc(_ => TavoFacade.instance?.SendMessageCommand(MessageName_Refresh));
        return request;
    }

    // ---- what others do ----

    public void InitNetwork()
    {
        GameClient.IOClient.RegisterEvent(NetEventName.FriendAddNoticeMessage, OnAddNotice);
        GameClient.IOClient.RegisterEvent(NetEventName.FriendRemoveNoticeMessage, OnRemoveNotice);
    }

    public void FreeNetwork() { }

    void OnAddNotice(SocketEvent e) => Run(WhenLoaded(e, id => ThenRefresh(friendList.DTRL_Get(id))));

    void OnRemoveNotice(SocketEvent e) => Run(WhenLoaded(e, id =>
    {
        friendList.DTRL_OnEvent_RemoveNotice(id);
        TavoFacade.instance?.SendMessageCommand(MessageName_Refresh);
    }));

    IEnumerator WhenLoaded(SocketEvent e, Action<string> then)
    {
        yield return Wait.Until(() => isOK);
        TavoLog.MDebug("CoreFriendSystem", $"OnIOMessage:{e.name}:{e.data}");
        then(ServerMessage.GetSenderId(e.data));
    }
}
