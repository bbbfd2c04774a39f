using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// The counters of cruise fleets. When a week ends they are set back here and in the games at nearly the same moment;
/// what a game still says of the old ones is passed over.
/// </summary>
static class CruiseRecords
{
    /// <summary>The records that the result of a battle changes.</summary>
    public const string Counters = "cruiseWinPointAdd cruiseWinCountAdd cruiseBattleUse cruiseBattlePlaySet";

    internal record Step(int Id, int Old, int Amount);
    internal record Use(int Id, int Old, int BattleUseCount);
    internal record PlayState(int Id, int Old, int Value);
    internal record OneFleet(int Id);

    public static CruiseFleet Fleet(Player player, int id) =>
        player.CruiseFleets.Find(f => f.Id == id) ?? throw new Refusal($"There is no cruise fleet {id}.");

    /// <summary>Refuses the result of a battle that counts for more than this.</summary>
    public static void MayCount(this Request request, int wins, int points)
    {
        if (request.Find<Step>("cruiseWinCountAdd")?.Amount > wins || request.Find<Step>("cruiseWinPointAdd")?.Amount > points)
            throw new Refusal($"More than {wins} victories or {points} points for a cruise fleet.");
    }

    /// <summary>False for a change that the end of the week has overtaken. When the line breaks, the result of a battle comes late.</summary>
    static bool Stands(this Request request, int stored, int old, string what)
    {
        if (stored != old && (request.Server.CruiseSettle || request.Event.Mark.IsResult)) return false;
        request.Expect(stored, old, what);
        return true;
    }

    [Record("cruiseBattleUse")]
    static void Spend(Request request, Use use)
    {
        var fleet = Fleet(request.Player, use.Id);
        if (!request.Stands(fleet.Battles, use.Old, $"battles of cruise fleet {use.Id}")) return;
        fleet.Battles -= ChangeRecords.CheckedAmount(use.BattleUseCount) <= fleet.Battles
            ? use.BattleUseCount
            : throw new Refusal($"{use.BattleUseCount} battles of {fleet.Battles}.");
    }

    [Record("cruiseBattlePlaySet")]
    static void SetPlayState(Request request, PlayState change)
    {
        var fleet = Fleet(request.Player, change.Id);
        if (request.Stands(fleet.PlayState, change.Old, $"battle of cruise fleet {change.Id}"))
            fleet.PlayState = change.Value is >= 0 and <= 3 ? change.Value : throw new Refusal($"A battle in state {change.Value}.");
    }

    [Record("cruiseWinCountAdd")]
    static void Win(Request request, Step gain)
    {
        var fleet = Fleet(request.Player, gain.Id);
        if (request.Stands(fleet.Wins, gain.Old, $"victories of cruise fleet {gain.Id}"))
            fleet.Wins = Gains.Sum(fleet.Wins, ChangeRecords.CheckedAmount(gain.Amount));
    }

    [Record("cruiseWinPointAdd")]
    static void GainPoints(Request request, Step gain) =>
        ChangePoints(request, gain, gain.Amount >= 0 ? gain.Amount : throw new Refusal($"{gain.Amount} points."));

    [Record("cruiseWinPointReduce")]
    static void LosePoints(Request request, Step loss) => ChangePoints(request, loss, -ChangeRecords.CheckedAmount(loss.Amount));

    static void ChangePoints(Request request, Step step, int change)
    {
        var fleet = Fleet(request.Player, step.Id);
        if (!request.Stands(fleet.WinPoints, step.Old, $"points of cruise fleet {step.Id}")) return;
        fleet.WinPoints = Math.Max(0, Gains.Sum(fleet.WinPoints, change));
        Ranks.Add(request, RankType.CruiseWinPointWeek, change);
    }

    [Record("cruiseEnemyClear")]
    static void Clear(Request request, OneFleet fleet) => request.Player.CruiseEnemies.RemoveAll(enemy => enemy.Id == fleet.Id);
}
