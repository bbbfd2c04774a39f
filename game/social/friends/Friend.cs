using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class Friend
{
    public string id, nickName, avatar;

    /// <summary>A <see cref="UserLoginState"/>; below 0 for somebody who is no friend any more.</summary>
    public int state;
    public DateTime onlineTime, createTime, fuelSendTime;

    public Friend(Json data)
    {
        id = data["id"].Text;
        nickName = data["n"].Text;
        avatar = data["a"].Text;
        state = data["s"].Int;
        onlineTime = TavoJSONObjectReader.ReadDateTimeTS(data, "t");
        createTime = TavoJSONObjectReader.ReadDateTimeTS(data, "cts");
        fuelSendTime = TavoJSONObjectReader.ReadDateTimeTS(data, "fts");
    }

    /// <summary>Takes over what the entry carries. The last gift counts only when the entry says so.</summary>
    public void Refresh(Json entry)
    {
        nickName = TavoJSONObjectReader.ReadStr(entry, "n", nickName);
        state = TavoJSONObjectReader.ReadInt(entry, "s", state);
        avatar = TavoJSONObjectReader.ReadStr(entry, "a", avatar);
        createTime = TavoJSONObjectReader.ReadDateTimeTS(entry, "cts", createTime);
        onlineTime = TavoJSONObjectReader.ReadDateTimeTS(entry, "t", onlineTime);
        if (entry.Has("afts")) fuelSendTime = TavoJSONObjectReader.ReadDateTimeTS(entry, "fts");
    }

    public bool isValid => state >= 0 && OnlineSystem.friendSystem.HasFriend(id);

    /// <param name="friend">Null for somebody who is no friend any more.</param>
    public static Sprite AvatarOf(Friend friend) => KzUIUtils.LoadUserAvaterIcon(friend != null ? friend.avatar : "Unknown");

    // ---- fuel ----

    /// <summary>Whether the friend can be sent fuel today: one gift a day, and the day begins at an hour of the server.</summary>
    public bool canFuelSend
    {
        get
        {
            if (TavoDateTime.IsNoInitTime(fuelSendTime)) return true;
            // The friendship may have begun by a clock that was ahead.
            var begun = TavoDateTime.IsNoInitTime(createTime) ? fuelSendTime : WrongClock.Since(createTime, TavoNetworkTime.time);
            var last = begun > fuelSendTime ? begun : fuelSendTime;
            return TavoNetworkTime.HasDayBegun(last, ConfigMisc._.FriendFuelBoxSendRefreshHour);
        }
    }

    public TavoRequest Remove() => OnlineSystem.friendSystem.Remove(id);
    public TavoRequest FuelSend() => DataAPI.Friend_FuelSend(this);

    public void AS_FuelSendOne(Json body)
    {
        KzWorldData.OnPartChange();
        body["friendFuelSend"] = Gift();
    }

    public void AS_FuelSend(Json body) => body.ArrayOf("friendFuelSends").Add(Gift());

    Json Gift()
    {
        var now = TavoNetworkTime.time;
        var gift = new Json
        {
            { "id", id }, { "fts", TavoDateTime.DateTimeToTimestamp(now) }, { "oldFts", TavoDateTime.DateTimeToTimestamp(fuelSendTime) },
        };
        fuelSendTime = now;
        return gift;
    }
}
