using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Server;

namespace Lampwarden.Tests.Players;

/// <summary>A second player on the same server, without a window. She says what a game would, and throws when she is refused.</summary>
public sealed class Rival(GameServer server, RawGame game) : IDisposable
{
    public const string Name = "Mara";

    // The server lets go of a game that is silent for a minute.
    readonly Timer pings = new(_ => _ = game.Send("2"), null, TimeSpan.Zero, TimeSpan.FromSeconds(5));

    public string Id => game.Id;

    /// <param name="past">What she has; see <see cref="Veteran"/>.</param>
    public static async Task<Rival> Arrive(GameServer server, Veteran past)
    {
        using var http = new HttpClient();
        var reply = await http.PostAsync(new Uri(new Uri(server.Address), "/user/newGuest"), new StringContent("""{"deviceId":"the rival's"}"""));
        var guest = Json.Parse(await reply.Content.ReadAsStringAsync());
        var game = await RawGame.Connect(server.Address);
        await game.Login(guest["id"].Text, TavoSecurity.Decrypt(server.Settings.MainKey, guest["loginToken"].Text));
        var rival = new Rival(server, game);
        await rival.Change(player => past.Become(server, player));
        await rival.Say("user.nickNameModify", new Json { { "nickName", Name } });
        await rival.Say("user.online");
        return rival;
    }

    public Task AskToBeFriends(string player) => Say("friend.require", new Json { { "friendRequire", new Json { { "id", player } } } });

    /// <summary>Agrees to the player's wish to be friends.</summary>
    public async Task Agree()
    {
        var wish = (await Say("message.get"))["messages"].First(message => message["name"].Text == Messages.FriendRequest);
        await Say("friend.agree", new Json { { "messageAckId", wish["id"].Text } });
    }

    public Task EndFriendship(string player) => Say("friend.remove", new Json { { "friendRemove", new Json { { "id", player } } } });

    public Task GiveFuel(string player) =>
        Say("friend.fuelSend", new Json { { "friendFuelSend", new Json { { "id", player }, { "fts", "" }, { "oldFts", "" } } } });

    public Task Write(string player, string text) => Say("chat.person", new Json { { "targetId", player }, { "msg", text }, { "ts", Now } });

    /// <summary>Puts to sea with five flagships, where the player's cruise fleet can meet her.</summary>
    public async Task Sail(int score)
    {
        await Say("cruiseFleets.unlock", new Json { { "cruiseFleetUnlock", FirstFleet } });
        await Change(player => player.CruiseFleets[0].CustomUnits = [.. player.CustomUnits.Take(5).Select(ship => ship.Id)]);
        var sailing = new Json { { "id", 1 }, { "score", score }, { "sailTimeTS", Now } };
        await Say("cruiseFleets.sail", new Json { { "cruiseSail", sailing }, { "cruiseEnemyClear", FirstFleet } });
    }

    /// <summary>The fleet that she has at sea becomes a flagship and four squadrons.</summary>
    public Task TakeSquadrons() => Change(player =>
    {
        player.CruiseFleets[0].CustomUnits = [player.CustomUnits[0].Id, 0, 0, 0, 0];
        player.CruiseFleets[0].Units = ["", "Human_SmallTank", "Human_Fighter", "Human_Cruiser", "Human_Flash"];
    });

    /// <summary>Publishes her six flagships, for five against five.</summary>
    public async Task Publish(int score)
    {
        await Change(player => player.P5v5Fleets[0].CustomUnits = [.. player.CustomUnits.Select(ship => ship.Id)]);
        await Say("p5v5Fleet.publish", Json.Parse($$"""
            {"p5v5Publish":{"id":1,"score":{{score}}},
             "p5v5Refresh":{"id":1,"oldBattleCount":0,"battleCount":3,"oldRefreshTimeTS":"","refreshTimeTS":"{{Now}}"} }
            """));
    }

    /// <summary>Attacks a cruise fleet that is at sea and runs away, so that its owner has defended themselves.</summary>
    public async Task AttackAndLose(int score)
    {
        await Change(player => player.CruiseFleets[0].Battles = 5);
        await Say("cruiseEnemies.preparePVP",
            Json.Parse($$"""{"cruisePreparePVP":{"id":1,"playerLevel":{{Veteran.Level}},"mode":"PVP","score":{{score}}} }"""));
        await Say("cruiseFleets.battlePlayStart", Json.Parse("""
            {"cruiseBattleUse":{"id":1,"old":5,"battleUseCount":1},"cruiseBattlePlaySet":{"id":1,"old":0,"value":1},
             "isPVP":true,"cruisePVPRecordAdd":{"id":1,"enemyUserId":""} }
            """));
        await Say("cruiseFleets.battlePlayReset", Json.Parse("""{"cruiseBattlePlaySet":{"id":1,"old":1,"value":0} }"""));
    }

    /// <summary>Gives her a place in every ranking of the week; in that of the cruise fleets, five.</summary>
    public Task Score() => Change(_ =>
    {
        foreach (var list in new[] { RankType.CruiseWinPointWeek, RankType.EndlessWinPointWeek, RankType.EndlessBestLevelWeek })
            Ranks.Fight(server, list, Id, 0, isWon: true);
        Ranks.Fight(server, RankType.P5v5WLScoreWeek, Id, 1, isWon: true);
        for (var fleet = 1; fleet <= 5; fleet++) Ranks.Fight(server, RankType.CruiseFleetPVPWeek, Id, fleet, isWon: true);
    });

    public void Dispose()
    {
        pings.Dispose();
        game.Dispose();
    }

    static Json FirstFleet => new() { { "id", 1 } };
    string Now => new Moment(server.Now).ToString();

    async Task<Json> Say(string name, Json body = null)
    {
        var answer = await game.Ask(name, body);
        return answer["rspCode"].Int == 0 ? answer : throw new InvalidOperationException($"{Name}'s {name} was refused: {answer}");
    }

    Task Change(Action<Player> change) => server.Worker.Ask(() =>
    {
        change(server.Players.Get(Id));
        return true;
    });
}
