namespace Lampwarden.Server;

/// <summary>
/// What the fleets of a player have gathered in one week. Each week has its own: when the clock turns to another, the fleets come home,
/// and what they had is put away. A clock that was wrong finds it again, once.
/// </summary>
sealed record WeekOfFleets(List<CruiseFleet> Cruises, List<P5v5Fleet> Flagships)
{
    public static bool IsKept(GameServer server, DateTime end) =>
        server.Store.Value<bool>($"SELECT EXISTS (SELECT * FROM fleetWeeks WHERE week = {Moment.Unix(end)})");

    /// <summary>Lets all fleets change over from one week to another, each named by its end.</summary>
    public static void Turn(GameServer server, DateTime from, DateTime to)
    {
        server.Store.Run($"DELETE FROM targets");
        foreach (var id in PlayersWithFleets(server)) PutAway(server, server.Players.Read(id), Moment.Unix(from));
        foreach (var (id, kept) in server.Store.Rows($"SELECT player, data FROM fleetWeeks WHERE week = {Moment.Unix(to)}",
            row => (row.GetString(0), WireFormat.Read<WeekOfFleets>(row.GetString(1))))) kept.GiveBack(server, server.Players.Get(id));
        server.Store.Run($"DELETE FROM fleetWeeks WHERE week = {Moment.Unix(to)}");
        Week.ForgetOld(server, $"fleetWeeks");
    }

    // Most accounts are those of players who have left. To read them all would keep the others waiting.
    static List<string> PlayersWithFleets(GameServer server) => server.Store.Rows(
        $"""
        SELECT DISTINCT player FROM sections
        WHERE name IN ('cruiseFleets', 'p5v5Fleets') AND (data GLOB '*"t":"[0-9]*' OR data GLOB '*"[bpwy]":[1-9]*')
            OR name = 'cruiseEnemies' AND data <> '[]'
        """, row => row.GetString(0));

    static void PutAway(GameServer server, Player player, long week)
    {
        var kept = WireFormat.Write(new WeekOfFleets(player.CruiseFleets, player.P5v5Fleets));
        server.Store.Run($"INSERT INTO fleetWeeks VALUES ({week}, {player.Id}, {kept})");
        CruiseBattles.EndWeek(player);
        player.P5v5Fleets.ForEach(P5v5Events.Reset);
    }

    void GiveBack(GameServer server, Player player)
    {
        foreach (var fleet in player.CruiseFleets)
            if (Cruises.Find(kept => kept.Id == fleet.Id) is { } cruise) CruiseEvents.GoOn(fleet, cruise);
        foreach (var fleet in player.P5v5Fleets)
            if (Flagships.Find(kept => kept.Id == fleet.Id) is { } published) P5v5Events.GoOn(fleet, published);
        TimesAhead.PutRight(player, server.Now);
        player.CruiseFleets.ForEach(fleet => CruiseEvents.LetBeMet(server, player, fleet));
        player.P5v5Fleets.ForEach(fleet => P5v5Events.LetBeMet(server, player, fleet));
    }
}
