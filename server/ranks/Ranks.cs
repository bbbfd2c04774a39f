using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>The lists of the present week: what players have gathered, and how their fleets fight. Of equals, the earlier stands first.</summary>
static class Ranks
{
    const int listed = 100;

    record PlayerRow(string Id, string Name, int Score, int Rank);
    record FleetRow(string UserId, string UserName, int FleetId, string FleetName, int Score, int Win, int Lose, int Rank);

    static bool IsOfFleets(RankType list) => list is RankType.CruiseFleetPVPWeek or RankType.P5v5WLScoreWeek;

    // ---- gathering ----

    /// <summary>Adds points to a player's score, or takes some away.</summary>
    public static void Add(Request request, RankType list, int points) =>
        Write(request.Server, list, request.PlayerId, 0, $"max(0, score + {points})");

    /// <summary>Notes a score that the player has reached; the best of the week counts.</summary>
    public static void Reach(Request request, RankType list, int score) => Write(request.Server, list, request.PlayerId, 0, $"max(score, {score})");

    /// <summary>Notes the result of a fleet's battle. Images of players are not ranked.</summary>
    public static void Fight(GameServer server, RankType list, string player, int fleet, bool isWon)
    {
        if (server.Store.Value<string>($"SELECT id FROM players WHERE id = {player}") == null) return;
        var (win, lose) = isWon ? (1, 0) : (0, 1);
        Write(server, list, player, fleet, $"max(0, score + {win - lose})");
        server.Store.Run(
            $"UPDATE ranks SET win = win + {win}, lose = lose + {lose} WHERE list = {list.ToString()} AND player = {player} AND fleet = {fleet}");
    }

    static void Write(GameServer server, RankType list, string player, int fleet, FormattableString score)
    {
        server.Store.Run(
            $"INSERT INTO ranks (list, player, fleet, score, reached) VALUES ({list.ToString()}, {player}, {fleet}, 0, 0) ON CONFLICT DO NOTHING");
        server.Store.Run($"""
            UPDATE ranks SET score = {score}, reached = {Moment.Unix(server.Now)}
            WHERE list = {list.ToString()} AND player = {player} AND fleet = {fleet} AND score <> {score}
            """);
    }

    // ---- reading ----

    static List<FleetRow> Read(GameServer server, RankType list, int count)
    {
        var rank = 0;
        return server.Store.Rows(
            $"""
            SELECT r.player, p.nickName, r.fleet, r.score, r.win, r.lose FROM ranks r JOIN players p ON p.id = r.player
            WHERE r.list = {list.ToString()} AND r.score > 0 ORDER BY r.score DESC, r.reached, r.player, r.fleet LIMIT {count}
            """,
            row => new FleetRow(row.GetString(0), row.GetString(1), row.GetInt32(2), "", row.GetInt32(3), row.GetInt32(4), row.GetInt32(5), ++rank));
    }

    [Event("userRank.getRankList")]
    static void GetList(Request request)
    {
        var list = MissionEvents.Word<RankType>(request.Read<string>("rankType"));
        var rows = Read(request.Server, list, listed);
        if (list == RankType.CruiseFleetPVPWeek) rows = rows.ConvertAll(row => row with { FleetName = FirstShipName(request.Server, row) });
        request.Answer("rewardSendTS", (Moment)request.Server.Calendar.WeekEnd);
        request.Answer("rankList", IsOfFleets(list) ? rows : rows.Select(ToPlayer));
    }

    // A cruise fleet is called after its first ship.
    static string FirstShipName(GameServer server, FleetRow row)
    {
        var first = Section<CruiseFleet>("cruiseFleets").Find(fleet => fleet.Id == row.FleetId)?.CustomUnits.Find(id => id != 0);
        return first == null ? "" : Section<CustomShip>("customUnits").Find(ship => ship.Id == first)?.NickName ?? "";

        // To read a hundred players whole would keep everybody waiting.
        List<T> Section<T>(string name) => server.Store.Value<string>(
            $"SELECT data FROM sections WHERE player = {row.UserId} AND name = {name}") is { } data ? WireFormat.Read<List<T>>(data) : [];
    }

    static PlayerRow ToPlayer(FleetRow row) => new(row.UserId, row.UserName, row.Score, row.Rank);

    [Event("userRank.getCruise")]
    static void GetCruise(Request request) =>
        request.Answer("userRankCruise", new { cruiseWinPointWeek = Mine(request, RankType.CruiseWinPointWeek) });

    [Event("userRank.getEndless")]
    static void GetEndless(Request request) =>
        request.Answer("userRankEndless", new { endlessWinPointWeek = Mine(request, RankType.EndlessWinPointWeek),
            endlessBestLevelWeek = Mine(request, RankType.EndlessBestLevelWeek) });

    [Event("userRank.getCruiseFleet")]
    static void GetCruiseFleets(Request request) =>
        request.Answer("userRankCruiseFleet",
            new { cruiseFleetPVPWeek = request.Player.CruiseFleets.Select(fleet => Mine(request, RankType.CruiseFleetPVPWeek, fleet.Id)) });

    [Event("userRank.getP5v5Fleet")]
    static void GetP5v5Fleets(Request request) =>
        request.Answer("userRankP5v5Fleet",
            new { p5v5WLScoreWeek = request.Player.P5v5Fleets.Select(fleet => Mine(request, RankType.P5v5WLScoreWeek, fleet.Id)) });

    static PlayerRow Mine(Request request, RankType list) => ToPlayer(Mine(request, list, 0));

    // The player's own row in a list; without points it has no rank.
    static FleetRow Mine(Request request, RankType list, int fleet)
    {
        var name = request.Store.Value<string>($"SELECT nickName FROM players WHERE id = {request.PlayerId}") ?? "";
        return request.Store.Rows(
            $"""
            SELECT score, win, lose, (SELECT count(*) FROM ranks
                WHERE list = r.list AND (-score, reached, player, fleet) < (-r.score, r.reached, r.player, r.fleet))
            FROM ranks r WHERE list = {list.ToString()} AND player = {request.PlayerId} AND fleet = {fleet}
            """,
            row => new FleetRow(request.PlayerId, name, fleet, "", row.GetInt32(0), row.GetInt32(1), row.GetInt32(2),
                row.GetInt32(0) > 0 ? row.GetInt32(3) + 1 : 0)).FirstOrDefault()
            ?? new FleetRow(request.PlayerId, name, fleet, "", 0, 0, 0, 0);
    }

    // ---- the end of the week ----

    /// <summary>Sends every rank's reward and begins new lists.</summary>
    public static void Settle(GameServer server)
    {
        foreach (var list in Enum.GetValues<RankType>())
        {
            var rewards = InfoRankRewardList.GetRewardList(list);
            foreach (var row in Read(server, list, rewards.GetMaxRewardRank()))
                Mails.Send(server, row.UserId, list.ToString(), rewards.GetRewards(row.Rank), row.Rank);
        }
        server.Store.Run($"DELETE FROM ranks");
    }
}
