using System.Security.Cryptography;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>How players log in, stay connected and leave.</summary>
static class LoginEvents
{
    static readonly DateTime zoneCheck = new(2020, 1, 2, 0, 0, 0, DateTimeKind.Utc);

    [Event("user.login", Needs = Needs.Nothing)]
    static void Login(Request request)
    {
        var store = request.Store;
        var id = request.Read<string>("id");
        var account = store.Rows($"SELECT frozen FROM accounts WHERE id = {id} AND removed IS NULL", row => row.GetBoolean(0));
        if (account.Count == 0) throw new Refusal("No such account.", RspCode.UserError_NoUser);
        if (Logins.Check(request.Server, request.Read<string>("loginToken")) != id) throw new Refusal("Wrong login token.", RspCode.TokenError);
        if (account[0]) throw new Refusal("The account is frozen.", RspCode.UserError_Freeze);
        if (!request.Server.Online.HasRoomFor(id)) throw new Refusal("The server is full.", RspCode.ServerFull);

        if (store.Value<string>($"SELECT id FROM players WHERE id = {id}") == null)
            store.Run($"INSERT INTO players (id, nickName) VALUES ({id}, {FreeName(store)})");
        request.Server.Upkeep.CatchUp();
        DailyMail.Deliver(request.Server, id);
        var token = Secret.NewToken();
        request.Connection.Login = Secret.Digest(request.Read<string>("loginToken"));
        request.AfterCommit(() =>
        {
            request.Server.Online.Enter(id, request.Connection, token);
            request.Server.Online.EndIfSignedOut(id);    // the login token may have been taken back in the same moment
        });
        request.Answer("token", token);
        foreach (var (name, avatar, changes) in store.Rows($"SELECT nickName, avatar, nickNameModifyCount FROM players WHERE id = {id}",
            row => (row.GetString(0), row.GetString(1), row.GetInt32(2))))
        {
            request.Answer("nickName", name);
            request.Answer("avatar", avatar);
            request.Answer("nickNameModifyCount", changes);
        }
    }

    static string FreeName(Store store)
    {
        while (true)
        {
            var name = "Player" + RandomNumberGenerator.GetInt32(10_000, 100_000_000);
            if (store.Value<string>($"SELECT id FROM players WHERE nickName = {name}") == null) return name;
        }
    }

    [Event("common.heart", IsAutomatic = true)]
    static void Heart(Request request)
    {
        request.Answer("time", (Moment)request.Now);
        // The moment at which the clocks of the server's zone showed this date: from it the game learns the zone.
        request.Answer("zoneCheckTime", (Moment)(zoneCheck - request.Server.Facts.ZoneOffset));
        request.Answer("newMailCount", request.Store.Value<int>($"SELECT count(*) FROM mails WHERE player = {request.PlayerId} AND NOT open"));
        request.Answer("pvpDefenceNoticeCount", Duels.NoticeCount(request));
    }

    [Event("user.dataComplete", IsAutomatic = true)]
    static void DataComplete(Request request) { }

    [Event("user.online", IsAutomatic = true)]
    static void Online(Request request) => request.Connection.IsSeen = true;

    [Event("user.logout", Needs = Needs.Login)]
    static void Logout(Request request) => request.Server.Online.Leave(request.Connection);

    [Event("serverState.get", IsAutomatic = true)]
    static void State(Request request) => request.Answer("serverState", new { request.Server.CruiseSettle });
}
