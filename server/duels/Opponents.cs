using System.Text.Json;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Fleets that other players can meet, and how those see them.</summary>
static class Opponents
{
    const int nearest = 10;

    /// <summary>A squadron fights like this many times its score, which is that of a single ship. Battles of mixed fleets have shown it.</summary>
    const int worthOfSquadron = 12;

    /// <summary>A player with one fleet and all that belongs to it.</summary>
    sealed record Opponent(string Id, Standing PlayerBase, string TalentTech, IEnumerable<OwnedPart> Parts, IEnumerable<CustomShip> CustomUnits,
        IEnumerable<ShipType>? GenericUnits = null, CruiseFleet[]? CruiseFleets = null, P5v5Fleet[]? P5v5Fleets = null);

    // ---- being met ----

    /// <summary>What a fleet is worth, by the game's scores. Games report a score, too, but who meets whom must not depend on their word.</summary>
    public static int Worth(Player player, List<int> ships) => Worth(Parts(player, ships));

    public static int Worth(Player player, CruiseFleet fleet) => Worth(player, fleet.CustomUnits) + Worth(Types(player, fleet));

    static int Worth(IEnumerable<OwnedPart> parts) => parts.Sum(part => PartRules.Record(part).score);

    static int Worth(IEnumerable<ShipType> squadrons) =>
        squadrons.Sum(type => worthOfSquadron * DataGenericUnit.GetScore_(null, type.Name, type.Level, type.Star));

    public static void Enlist(GameServer server, DuelKind kind, string player, int fleet, int score) => server.Store.Run(
        $"INSERT INTO targets VALUES ({kind.Name}, {player}, {fleet}, {score}) ON CONFLICT DO UPDATE SET score = excluded.score");

    public static void Withdraw(GameServer server, DuelKind kind, string player, int fleet) =>
        server.Store.Run($"DELETE FROM targets WHERE mode = {kind.Name} AND player = {player} AND fleet = {fleet}");

    public static bool IsThere(GameServer server, DuelKind kind, string player, int fleet) => server.Store.Value<bool>(
        $"SELECT EXISTS (SELECT * FROM targets WHERE mode = {kind.Name} AND player = {player} AND fleet = {fleet})");

    /// <summary>Finds a fleet to fight; null when nobody is there.</summary>
    /// <param name="worthNow">
    /// What a player's fleet is worth by now, since its ships can be refitted at any time; null when it can be met no more.
    /// </param>
    public static (string Player, int Fleet)? Find(Request request, DuelKind kind, int score, Func<Player, int, int?> worthNow)
    {
        while (FindEnlisted(request, kind, score) is var (player, fleet, worth))
        {
            var now = worthNow(request.Server.Players.Get(player), fleet);
            if (now == worth) return (player, fleet);
            if (now != null) Enlist(request.Server, kind, player, fleet, now.Value);
            else Withdraw(request.Server, kind, player, fleet);
        }
        return null;
    }

    // One of those nearest in score, but rather not the one of last time.
    static (string Player, int Fleet, int Score)? FindEnlisted(Request request, DuelKind kind, int score)
    {
        var me = request.PlayerId;
        var last = Duels.LastOpponent(request, kind);
        var found = request.Store.Rows(
            $"""
            SELECT player, fleet, score FROM (
                SELECT * FROM (SELECT player, fleet, score FROM targets
                    WHERE mode = {kind.Name} AND player <> {me} AND score >= {score} ORDER BY score LIMIT {nearest})
                UNION ALL
                SELECT * FROM (SELECT player, fleet, score FROM targets
                    WHERE mode = {kind.Name} AND player <> {me} AND score < {score} ORDER BY score DESC LIMIT {nearest}))
            ORDER BY abs(score - {score}) LIMIT {nearest}
            """, row => (row.GetString(0), row.GetInt32(1), row.GetInt32(2)));
        if (found.Exists(f => f.Item1 != last)) found.RemoveAll(f => f.Item1 == last);
        return found.Count == 0 ? null : found[Random.Shared.Next(found.Count)];
    }

    // ---- what is seen: a copy, so that later changes do not reach it ----

    public static JsonElement Show(GameServer server, string id, CruiseFleet fleet)
    {
        var player = server.Players.Get(id);
        return Show(new(id, Named(player, NickName(server, id)), player.TalentTech, Parts(player, fleet.CustomUnits),
            Ships(player, fleet.CustomUnits), Types(player, fleet).Select(Manned), CruiseFleets: [fleet]));
    }

    /// <param name="as">Another id and name, for an image of the player.</param>
    public static JsonElement Show(GameServer server, string id, P5v5Fleet fleet, (string Id, string Name)? @as = null)
    {
        var player = server.Players.Get(id);
        return Show(new(@as?.Id ?? id, Named(player, @as?.Name ?? NickName(server, id)), player.TalentTech,
            Parts(player, fleet.CustomUnits), Ships(player, fleet.CustomUnits), P5v5Fleets: [fleet]));
    }

    static JsonElement Show(Opponent opponent) => JsonSerializer.SerializeToElement(opponent, WireFormat.Options);

    static string NickName(GameServer server, string id) => server.Store.Value<string>($"SELECT nickName FROM players WHERE id = {id}") ?? "";
    static Standing Named(Player player, string name) =>
        new() { Level = player.Base.Level, Exp = player.Base.Exp, TalentTechPoint = player.Base.TalentTechPoint, NickName = name };
    static IEnumerable<ShipType> Types(Player player, CruiseFleet fleet) => player.ShipTypes.Where(type => fleet.Units.Contains(type.Name));

    // Only the drivers who have a seat fight. The others may be thousands, and each battle would be kept with all of them.
    static ShipType Manned(ShipType type) => new()
    {
        Id = type.Id, Name = type.Name, Level = type.Level, Star = type.Star, Installed = type.Installed, SlotLevels = type.SlotLevels,
        Drivers = type.Drivers.FindAll(driver => type.Installed.Contains(driver.Id)),
    };
    static IEnumerable<CustomShip> Ships(Player player, List<int> ids) => player.CustomUnits.Where(ship => ids.Contains(ship.Id));

    public static IEnumerable<OwnedPart> Parts(Player player, List<int> ships)
    {
        var built = Ships(player, ships).SelectMany(ship => ship.Slots.Select(slot => slot.Part).Append(ship.RootId)).ToHashSet();
        return player.Parts.Where(part => built.Contains(part.Id));
    }
}
