using System.Text.Json;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>How the meetings of cruise fleets differ from those of flagships.</summary>
/// <param name="Name">Its name in the store.</param>
/// <param name="Attacked">How the attacked side finds the record: cruise fleets are told at once.</param>
/// <param name="Type">What the game calls it, where it wants to know.</param>
sealed record DuelKind(string Name, RankType Rank, int Attacked, string? Type)
{
    public static readonly DuelKind Cruise = new("cruise", RankType.CruiseFleetPVPWeek, KzPVPRecordReadState.Notice,
        nameof(KzCruisePVPType.CruiseMatch));
    public static readonly DuelKind P5v5 = new("p5v5", RankType.P5v5WLScoreWeek, KzPVPRecordReadState.New, null);
}

/// <summary>
/// Battles between the fleets of two players. A record is opened at the start and closed once: by its result, or as lost
/// when none comes. Until then nobody sees it.
/// </summary>
static class Duels
{
    public const int Won = KzBattleResult.Win, Lost = KzBattleResult.Lose;
    const int open = 0, deleted = KzPVPRecordReadState.Delete, kept = 50;

    /// <summary>A battle whose result has not come by then counts as lost.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(30);

    // The columns of the two sides, and the member in which a game names records of its player on that side.
    static readonly (FormattableString Who, FormattableString Read, string Ids)[] sides =
    [
        ($"attacker", $"attackerRead", "offenceRecordIds"), ($"defender", $"defenderRead", "defenceRecordIds"),
    ];

    public sealed record Record(string Id, string UserId, int FleetId, string UserIdOpp, int FleetIdOpp,
        Moment TimeTS, JsonElement FleetData, JsonElement FleetDataOpp,
        int Result, int ReadState, int ReadStateOpp, string? PvpType);

    // ---- beginning and end ----

    public static long Open(Request request, DuelKind kind, int fleet, JsonElement mine, string opponent, int opponentFleet, JsonElement theirs)
    {
        CloseOpen(request, kind, fleet);
        request.Store.Run($"""
            INSERT INTO battles (mode, attacker, attackerFleet, defender, defenderFleet, time, defenderRead, attackerData, defenderData)
            VALUES ({kind.Name}, {request.PlayerId}, {fleet}, {opponent}, {opponentFleet}, {Moment.Unix(request.Now)}, {kind.Attacked},
                {mine.GetRawText()}, {theirs.GetRawText()})
            """);
        return request.Store.Value<long>($"SELECT last_insert_rowid()");
    }

    /// <summary>Closes the fleet's open battle as lost, because it was broken off.</summary>
    public static void CloseOpen(Request request, DuelKind kind, int fleet) =>
        CloseAsLost(request.Server, $"attacker = {request.PlayerId} AND mode = {kind.Name} AND attackerFleet = {fleet}");

    /// <summary>Closes as lost the battles whose result is overdue.</summary>
    public static void CloseOverdue(GameServer server) => CloseAsLost(server, $"time <= {Moment.Unix(server.Now - patience)}");

    /// <summary>Moves the beginning of open battles along with a clock that has leapt: nobody has fought in the time between.</summary>
    public static void MoveOpen(Store store, TimeSpan leap) =>
        store.Run($"UPDATE battles SET time = time + {(long)leap.TotalMilliseconds} WHERE result = {open}");

    static void CloseAsLost(GameServer server, FormattableString which)
    {
        foreach (var id in server.Store.Rows($"SELECT id FROM battles WHERE result = {open} AND {which}", row => row.GetInt64(0)))
            Close(server, id, Lost);
    }

    /// <returns>Whether it was open: the first end counts.</returns>
    public static bool Close(GameServer server, long id, int result)
    {
        if (server.Store.Run($"UPDATE battles SET result = {result} WHERE id = {id} AND result = {open}") == 0) return false;
        foreach (var battle in server.Store.Rows(
            $"SELECT mode = {DuelKind.Cruise.Name}, attacker, attackerFleet, defender, defenderFleet FROM battles WHERE id = {id}",
            row => (IsCruise: row.GetBoolean(0), Attacker: row.GetString(1), Fleet: row.GetInt32(2),
                Defender: row.GetString(3), DefenderFleet: row.GetInt32(4))))
        {
            if (Counts(server, battle.Attacker, battle.Defender))
            {
                var rank = (battle.IsCruise ? DuelKind.Cruise : DuelKind.P5v5).Rank;
                Ranks.Fight(server, rank, battle.Attacker, battle.Fleet, result == Won);
                Ranks.Fight(server, rank, battle.Defender, battle.DefenderFleet, result == Lost);
            }
            else server.Store.Run($"UPDATE battles SET defenderRead = {KzPVPRecordReadState.Normal} WHERE id = {id}");    // which pays nothing
            Forget(server, battle.Attacker);
            Forget(server, battle.Defender);
        }
        return true;
    }

    /// <summary>How often each player has attacked this one today.</summary>
    sealed class Attacks
    {
        public string Day = "";
        public Dictionary<string, int> ByPlayer = [];
    }

    // Whether an attack counts for ranks and pays its defender. A player's other accounts could attack and lose all day long.
    static bool Counts(GameServer server, string attacker, string defender)
    {
        const int mostOfOne = 10, mostOfAll = 50;
        if (server.Store.Value<string>($"SELECT id FROM players WHERE id = {defender}") == null) return true;    // an image of the attacker
        var attacks = server.Players.Get(defender).Get<Attacks>("attacks");
        if (attacks.Day != server.Calendar.Date) (attacks.Day, attacks.ByPlayer) = (server.Calendar.Date, []);
        attacks.ByPlayer[attacker] = attacks.ByPlayer.GetValueOrDefault(attacker) + 1;
        return attacks.ByPlayer[attacker] <= mostOfOne && attacks.ByPlayer.Values.Sum(count => Math.Min(count, mostOfOne)) <= mostOfAll;
    }

    // Each player keeps only the newest records.
    static void Forget(GameServer server, string player)
    {
        foreach (var (who, read, _) in sides)
            server.Store.Run($"""
                UPDATE battles SET {read} = {deleted} WHERE {who} = {player} AND id IN
                    (SELECT id FROM battles WHERE attacker = {player} OR defender = {player} ORDER BY id DESC LIMIT -1 OFFSET {kept})
                """);
        DropUnread(server, player);
    }

    // Deletes records that neither side keeps any more. The image that stands in for a missing opponent keeps none.
    static void DropUnread(GameServer server, string player) => server.Store.Run($"""
        DELETE FROM battles WHERE result <> {open} AND (attacker = {player} OR defender = {player})
            AND attackerRead = {deleted} AND (defenderRead = {deleted} OR defender NOT IN (SELECT id FROM players))
        """);

    // ---- reading ----

    /// <summary>The number of the fleet's last battle; 0 when there was none.</summary>
    public static long LastId(Request request, DuelKind kind, int fleet) => request.Store.Value<long>($"""
        SELECT id FROM battles WHERE attacker = {request.PlayerId} AND mode = {kind.Name} AND attackerFleet = {fleet}
        ORDER BY id DESC LIMIT 1
        """);

    public static int ResultOf(Request request, long battle) => request.Store.Value<int>($"SELECT result FROM battles WHERE id = {battle}");

    public static string? LastOpponent(Request request, DuelKind kind) =>
        request.Store.Value<string>(
            $"SELECT defender FROM battles WHERE attacker = {request.PlayerId} AND mode = {kind.Name} ORDER BY id DESC LIMIT 1");

    /// <summary>The fleet's last battle. The player who asks for it has left it, so it has ended, whatever was reported.</summary>
    public static Record LastOf(Request request, DuelKind kind)
    {
        var fleet = request.Read<int>("fleetId");
        CloseOpen(request, kind, fleet);
        return Read(request, kind, $"id = {LastId(request, kind, fleet)}").FirstOrDefault() ??
            throw new Refusal($"Fleet {fleet} has met nobody.", RspCode.PVPError);
    }

    public static List<Record> Kept(Request request, DuelKind kind) =>
        Read(request, kind,
            $"(attacker = {request.PlayerId} AND attackerRead <> {deleted} OR defender = {request.PlayerId} AND defenderRead <> {deleted})");

    public static List<Record> Notices(Request request) => Read(request, DuelKind.Cruise, IsNotice(request));
    public static int NoticeCount(Request request) => request.Store.Value<int>($"SELECT count(*) FROM battles WHERE {IsNotice(request)}");

    static FormattableString IsNotice(Request request) =>
        $"defender = {request.PlayerId} AND defenderRead = {KzPVPRecordReadState.Notice} AND result <> {open}";

    static List<Record> Read(Request request, DuelKind kind, FormattableString which) => request.Store.Rows(
        $"""
        SELECT id, attacker, attackerFleet, defender, defenderFleet, time, attackerData, defenderData, result, attackerRead, defenderRead
        FROM battles WHERE mode = {kind.Name} AND result <> {open} AND {which} ORDER BY id DESC LIMIT {kept}
        """,
        row => new Record(row.GetInt64(0).ToString(), row.GetString(1), row.GetInt32(2), row.GetString(3), row.GetInt32(4),
            Moment.At(row.GetInt64(5)), WireFormat.Read<JsonElement>(row.GetString(6)), WireFormat.Read<JsonElement>(row.GetString(7)),
            row.GetInt32(8), row.GetInt32(9), row.GetInt32(10), kind.Type));

    /// <summary>Whether the asking player came out of it as the winner.</summary>
    public static bool IsWonBy(this Record record, string player) => record.Result == (record.UserId == player ? Won : Lost);

    // ---- taking note ----

    /// <returns>How many of the notices tell of a won defence.</returns>
    public static int TakeNote(Request request)
    {
        var won = 0;
        foreach (var id in request.Read<string[]>("recordIds").Select(WireFormat.Id))
        {
            won += request.Store.Value<int>($"SELECT result = {Lost} FROM battles WHERE id = {id} AND {IsNotice(request)}");
            request.Store.Run($"UPDATE battles SET defenderRead = {KzPVPRecordReadState.Normal} WHERE id = {id} AND {IsNotice(request)}");
        }
        return won;
    }

    public static void Delete(Request request, DuelKind kind)
    {
        foreach (var (who, read, ids) in sides)
            foreach (var id in request.Read<string[]>(ids).Select(WireFormat.Id))
                request.Store.Run($"""
                    UPDATE battles SET {read} = {deleted}
                    WHERE id = {id} AND {who} = {request.PlayerId} AND mode = {kind.Name} AND result <> {open}
                    """);
        DropUnread(request.Server, request.PlayerId);
    }
}
