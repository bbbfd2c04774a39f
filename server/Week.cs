using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// The week of the fleets is the one that the clock shows. When it comes to a later one, the week ends: fleets come home, nobody can be met
/// any more, and ranks are settled. When it goes back, the fleets go on with what they have.
/// </summary>
static class Week
{
    const string weekEnd = "weekEnd";

    /// <returns>Whether a week has ended.</returns>
    public static bool Turn(GameServer server)
    {
        var before = Moment.Parse(server.Facts[weekEnd]);
        var now = server.Calendar.WeekEnd;
        if (before == now || WrongClock.IsUnset(server.Now)) return false;    // a machine with an empty battery begins years ago
        server.Facts[weekEnd] = new Moment(now).ToString();
        if (before.IsNone || before.IsAfter(now)) return false;

        foreach (var id in PlayersWithFleets(server))
        {
            var player = server.Players.Read(id);
            CruiseBattles.EndWeek(player);
            player.P5v5Fleets.ForEach(P5v5Events.Reset);
        }
        server.Store.Run($"DELETE FROM targets");
        Ranks.Settle(server);
        return true;
    }

    // Most accounts are those of players who have left. To read them all would keep the others waiting.
    static List<string> PlayersWithFleets(GameServer server) => server.Store.Rows(
        $"""
        SELECT DISTINCT player FROM sections
        WHERE name IN ('cruiseFleets', 'p5v5Fleets') AND (data GLOB '*"t":"[0-9]*' OR data GLOB '*"[bpwy]":[1-9]*')
            OR name = 'cruiseEnemies' AND data <> '[]'
        """, row => row.GetString(0));
}
