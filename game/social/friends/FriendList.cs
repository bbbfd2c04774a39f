using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's friends, fetched after each login and kept up to date by what the server tells.</summary>
public class FriendList
{
    public const string dataTarget = "friends";

    public readonly List<Friend> list = [];
    public bool init, inFilling;

    public bool isOK => init && !inFilling;

    public Friend Get(string id) => list.Find(friend => friend.id == id);
    public bool Has(string id) => Get(id) != null;

    public void Clear()
    {
        init = inFilling = false;
        list.Clear();
    }

    // ---- asking the server ----

    public TavoRequest DTRL_InitLoad() => Fetch(DataAPI.Friend_Get(), FillData);
    public TavoRequest DTRL_Refresh() => Fetch(DataAPI.Friend_Get(), RefreshData);
    public TavoRequest DTRL_Get(string id) => Fetch(DataAPI.Friend_Get(id), RefreshData);
    public TavoRequest DTRL_Agree(ServerMessage message) => Fetch(DataAPI.Friend_Agree(message), RefreshData);

    // Follows a request to its end. However it ends, the list can be used again.
    TavoRequest Fetch(TavoRequest request, Action<ITavoRequest> read)
    {
        inFilling = !request.isError;
        request.AddRspSucc(read).AddRspSucc(_ => inFilling = false).AddRspFail(_ => inFilling = false);
        return request;
    }

    public void FillData(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataFriendList.FillData", friends =>
    {
        list.Clear();
        list.AddRange(friends.Select(entry => new Friend(entry)).Where(friend => friend.state >= 0));
        init = true;
    });

    public void RefreshData(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataFriendList.FillData", friends =>
    {
        foreach (var entry in friends)
        {
            var id = entry["id"].Text;
            if (entry["s"].Int < 0) Remove(id);
            else if (Get(id) is { } known) known.Refresh(entry);
            else list.Add(new Friend(entry));
        }
    });

    // ---- parting ----

    public bool AS_Remove(string id, Json body)
    {
        body.Add("friendRemove", new Json { { "id", id } });
        return Remove(id);
    }

    public void DTRL_OnEvent_RemoveNotice(string id) => Remove(id);

    bool Remove(string id)
    {
        foreach (var gone in list.Where(friend => friend.id == id)) gone.state = -1;    // a screen may still hold them
        return list.RemoveAll(friend => friend.id == id) > 0;
    }
}
