using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Friendships, the fuel that friends send each other, and their talk.</summary>
static class Friends
{
    const int longestChat = 500;

    record Wish(string NickName = "", string Id = "");
    record Other(string Id);
    record RefusedWish(string Asker, Moment Time);
    record Gift(string Id, Moment Fts, Moment OldFts);

    static int Count(Request request, string player) => request.Store.Value<int>($"SELECT count(*) FROM friends WHERE player = {player}");
    static bool IsFriend(Request request, string other) =>
        request.Store.Value<long>($"SELECT count(*) FROM friends WHERE player = {request.PlayerId} AND friend = {other}") > 0;

    [Event("friend.get")]
    static void Get(Request request)
    {
        var wanted = request.Find<string[]>("friendIds") ?? (request.Find<string>("friendId") is { } one ? [one] : null);
        request.Answer("friends", List(request).Where(f => wanted == null || wanted.Contains(f.Id)));
    }

    record Friend(string Id, string N, string A, int S, Moment T, Moment Cts, Moment Fts, bool Afts = true);

    static List<Friend> List(Request request) => request.Store.Rows(
        $"""
        SELECT p.id, p.nickName, p.avatar, p.seen, f.since, f.fuelSent FROM friends f JOIN players p ON p.id = f.friend
        WHERE f.player = {request.PlayerId} ORDER BY f.since
        """,
        row => new Friend(row.GetString(0), row.GetString(1), row.GetString(2), request.Server.Online.IsSeen(row.GetString(0)) ? 1 : 0,
            Moment.At(row.GetInt64(3)), Moment.At(row.GetInt64(4)), row.IsDBNull(5) ? Moment.None : Moment.At(row.GetInt64(5))));

    // ---- becoming friends, and ceasing to be ----

    [Event("friend.require")]
    static void Ask(Request request)
    {
        var wish = request.Read<Wish>("friendRequire");
        var name = UnicodeSpelling.Shortest(wish.NickName);
        var other = request.Store.Value<string>($"SELECT id FROM players WHERE id = {wish.Id} OR ({name} <> '' AND nickName = {name})");
        if (other == null || other == request.PlayerId) throw new Refusal("No such player.", RspCode.SocialError_NoUserFound);
        if (IsFriend(request, other)) throw new Refusal("They are friends.", RspCode.SocialError_IsFriendAlready);
        if (request.Store.Value<long>(
            $"SELECT count(*) FROM messages WHERE player = {other} AND sender = {request.PlayerId} AND name = {Messages.FriendRequest}") > 0 ||
            RecentlyRefused(request, other).Exists(refused => refused.Asker == request.PlayerId))
            throw new Refusal("The player has been asked already.", RspCode.SocialError_FriendRequireAlready);
        if (Count(request, request.PlayerId) >= ConfigMisc._.FreindCountBase) throw new Refusal("Too many friends.");
        Messages.Send(request, other, Messages.FriendRequest);
        // Only the newest wishes stay, as many as a player can have friends. Thousands would bury the other messages.
        request.Store.Run(
            $"""
            DELETE FROM messages WHERE id IN (
                SELECT id FROM messages WHERE player = {other} AND name = {Messages.FriendRequest}
                ORDER BY id DESC LIMIT -1 OFFSET {(int)ConfigMisc._.FreindCountBase})
            """);
    }

    /// <summary>Whom a player did not want as friends. For a day those cannot ask again.</summary>
    static List<RefusedWish> RecentlyRefused(Request request, string player)
    {
        var refused = request.Server.Players.Get(player).Get<List<RefusedWish>>("refusedFriends");
        refused.RemoveAll(wish => (request.Now - wish.Time.Time!.Value).Duration() > TimeSpan.FromDays(1));
        return refused;
    }

    [Event("friend.refuse")]
    static void Refuse(Request request)
    {
        foreach (var asker in Messages.Take(request, Messages.FriendRequest))
            RecentlyRefused(request, request.PlayerId).Add(new RefusedWish(asker, request.Now));
    }

    [Event("friend.agree")]
    static void Agree(Request request)
    {
        var me = request.PlayerId;
        var asker = Messages.Take(request, Messages.FriendRequest).FirstOrDefault();
        // The wish may be gone by now, or one of the two may have made enough other friends.
        if (asker == null || IsFriend(request, asker) || Count(request, asker) >= ConfigMisc._.FreindCountBase ||
            Count(request, me) >= ConfigMisc._.FreindCountBase)
        {
            request.Answer("friends", Array.Empty<Friend>());
            return;
        }
        foreach (var (player, friend) in new[] { (me, asker), (asker, me) })
            request.Store.Run($"INSERT INTO friends (player, friend, since) VALUES ({player}, {friend}, {Moment.Unix(request.Now)})");
        request.Store.Run($"DELETE FROM messages WHERE player = {asker} AND sender = {me} AND name = {Messages.FriendRequest}");
        Messages.Send(request, asker, Messages.FriendAdded);
        request.Answer("friends", List(request).Where(f => f.Id == asker));
    }

    [Event("friend.remove")]
    static void Remove(Request request)
    {
        var me = request.PlayerId;
        var other = request.Read<Other>("friendRemove").Id;
        if (request.Store.Run($"DELETE FROM friends WHERE (player = {me} AND friend = {other}) OR (player = {other} AND friend = {me})") > 0)
            Messages.Send(request, other, Messages.FriendRemoved);
    }

    // ---- fuel ----

    [Event("friend.fuelSend")]
    static void SendFuel(Request request)
    {
        var friends = List(request);
        foreach (var gift in (request.Find<Gift[]>("friendFuelSends") ?? [request.Read<Gift>("friendFuelSend")]).DistinctBy(gift => gift.Id))
        {
            var friend = friends.Find(f => f.Id == gift.Id);
            var now = request.JustNow(gift.Fts);
            // A friendship that is younger than the last gift waits for the next day, too.
            if (friend == null || !friend.Fts.IsNone && !HasTurned(request, Moment.Later(friend.Fts, friend.Cts), now)) continue;
            var sent = Moment.Unix(now.Time!.Value);
            request.Store.Run($"UPDATE friends SET fuelSent = {sent} WHERE player = {request.PlayerId} AND friend = {gift.Id}");
            if (MayReceive(request, gift.Id, now)) Messages.Send(request, gift.Id, Messages.FuelSent);
        }
    }

    /// <summary>Fuel that somebody has sent to a player.</summary>
    public sealed class ReceivedGift
    {
        public string Giver = "";
        public Moment Time;
    }

    public static List<ReceivedGift> GiftsTo(Player player) => player.Get<List<ReceivedGift>>("fuelGifts");

    // Gifts are noted with the receiver, since a friendship can be ended and begun again: one gift a day from each, and no more givers
    // than friends.
    static bool MayReceive(Request request, string receiver, Moment now)
    {
        var gifts = GiftsTo(request.Server.Players.Get(receiver));
        // Once the next day has begun for one giver, it has for all.
        now = gifts.Aggregate(now, (latest, gift) => Moment.Later(latest, gift.Time));
        gifts.RemoveAll(gift => HasTurned(request, gift.Time, now));
        if (gifts.Count >= ConfigMisc._.FreindCountBase || gifts.Exists(gift => gift.Giver == request.PlayerId)) return false;
        gifts.Add(new ReceivedGift { Giver = request.PlayerId, Time = now });
        return true;
    }

    static bool HasTurned(Request request, Moment since, Moment now) =>
        request.Server.Calendar.HasTurned(since, ConfigMisc._.FriendFuelBoxSendRefreshHour, now);

    [Event("friend.fuelReceive", Records = "playerItemAdds")]
    static void ReceiveFuel(Request request)
    {
        var gifts = Messages.Take(request, Messages.FuelSent).Count;
        request.MayGain(new Allowance().Item(PlayerItemName.FuelBox, gifts * ConfigMisc._.FriendFuelBoxSendCount));
    }

    // ---- talk ----

    [Event("chat.person")]
    static void Say(Request request)
    {
        var friend = request.Read<string>("targetId");
        var text = request.Read<string>("msg");
        if (text.Length > longestChat) throw new Refusal("The message is too long.");
        if (!IsFriend(request, friend)) throw new Refusal("They are no friends.", RspCode.SocialError_IsNotFriend);
        if (!request.Server.Online.IsSeen(friend)) throw new Refusal("The player is not online.", RspCode.SocialError_UserIsOffline);
        var msg = request.Server.WordFilter.Polite(text);
        var said = new { senderId = request.PlayerId, msg, ts = request.JustNow(request.Read<Moment>("ts")) };
        request.AfterCommit(() => request.Server.Online.Push(friend, "chat.person", said));
    }
}
