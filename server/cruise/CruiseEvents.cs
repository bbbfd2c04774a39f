using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Fleets that sail by themselves and gather battles.</summary>
static class CruiseEvents
{
    const int slots = 5;

    record Units(int Id, List<string> U, List<int> C, int R);
    record Score(int Id, int R);
    record Sailing(int Id, int Score, Moment SailTimeTS);
    record Refreshing(int Id, int OldBattle, int BattleAdd, Moment OldRefreshTimeTS, Moment RefreshTimeTS);
    record Return(int Id);

    internal static bool IsFull(CruiseFleet fleet) => Enumerable.Range(0, slots).All(slot => fleet.CustomUnits[slot] > 0 || fleet.Units[slot] != "");

    [Event("cruiseFleets.unlock", IsAutomatic = true)]
    static void Unlock(Request request)
    {
        var player = request.Player;
        var id = request.Read<CruiseRecords.OneFleet>("cruiseFleetUnlock").Id;
        if (id > ConfigCruise._.FleetCount || !Vip.Has(player, PrivilegeType.CruiseFleetUnlock, id))
            throw new Refusal($"Cruise fleet {id} is not granted.");
        if (!player.CruiseFleets.Exists(f => f.Id == id)) player.CruiseFleets.Add(new CruiseFleet { Id = id, Level = 1 });
    }

    [Event("cruiseFleets.pushOneUnits", IsAutomatic = true)]
    static void Man(Request request)
    {
        var player = request.Player;
        var wanted = request.Read<Units>("cruiseFleetUnits");
        var fleet = CruiseRecords.Fleet(player, wanted.Id);
        if (fleet.IsAtSea) throw new Refusal($"Cruise fleet {fleet.Id} is at sea.");
        Fleets.Fill(fleet.Units, wanted.U, slots, "",
            name => name == "" || Fleets.HasType(player, name, GenericType.Unit) && Fleets.MayJoin(player, fleet.Units, name, f => f.Units, ""));
        Fleets.Fill(fleet.CustomUnits, wanted.C, slots, 0, id => Fleets.MayJoin(player, fleet.CustomUnits, id));
        SetScore(request, fleet, wanted.R);
    }

    [Event("cruiseFleets.pushOneScore", IsAutomatic = true)]
    static void Rate(Request request)
    {
        var (id, score) = request.Read<Score>("cruiseFleetScore");
        SetScore(request, CruiseRecords.Fleet(request.Player, id), score);
    }

    static void SetScore(Request request, CruiseFleet fleet, int score)
    {
        var scores = request.Player.CruiseFleetScores;
        var known = scores.Find(s => s.Id == fleet.Id);
        if (known == null) scores.Add(known = new FleetScore { Id = fleet.Id });
        known.Score = Math.Max(0, score);
        LetBeMet(request, fleet);
    }

    /// <summary>A full fleet can be met for as long as it is at sea.</summary>
    static void LetBeMet(Request request, CruiseFleet fleet)
    {
        var server = request.Server;
        var player = request.Player;
        if (fleet.IsAtSea && IsFull(fleet)) Opponents.Enlist(server, DuelKind.Cruise, player.Id, fleet.Id, Opponents.Worth(player, fleet));
        else Opponents.Withdraw(server, DuelKind.Cruise, player.Id, fleet.Id);
    }

    /// <summary>What a fleet at sea is worth to those who meet it; null when it is no longer there, or not full.</summary>
    public static int? WorthToOthers(Player owner, int fleetId) =>
        owner.CruiseFleets.Find(f => f.Id == fleetId) is { IsAtSea: true } fleet && IsFull(fleet)
            ? Opponents.Worth(owner, fleet)
            : null;

    // ---- a voyage ----

    [Event("cruiseFleets.sail", Records = "cruiseEnemyClear")]
    static void Sail(Request request)
    {
        if (request.Server.CruiseSettle) return;
        var sailing = request.Read<Sailing>("cruiseSail");
        var fleet = CruiseRecords.Fleet(request.Player, sailing.Id);
        if (!IsFull(fleet)) throw new Refusal($"Cruise fleet {fleet.Id} is not full.");
        request.MustHaveLevel(ConfigMisc._.CruiseModeOpenLevelCondition, "Cruises");
        Reset(fleet);
        fleet.RefreshTime = fleet.SailTime = request.JustNow(sailing.SailTimeTS);
        SetScore(request, fleet, sailing.Score);
    }

    /// <summary>Puts a fleet back into the dock, with nothing gathered.</summary>
    public static void Reset(CruiseFleet fleet)
    {
        fleet.Battles = 0;
        fleet.WinPoints = 0;
        fleet.Wins = 0;
        fleet.PlayState = 0;
        fleet.RefreshTime = fleet.SailTime = Moment.None;
    }

    [Event("cruiseFleets.refresh", IsAutomatic = true)]
    static void Gather(Request request)
    {
        if (request.Server.CruiseSettle) return;
        var gathered = request.Read<Refreshing>("cruiseRefresh");
        var fleet = CruiseRecords.Fleet(request.Player, gathered.Id);
        request.Expect(fleet.Battles, gathered.OldBattle, $"battles of cruise fleet {fleet.Id}");
        if (fleet.RefreshTime.Time is not { } since) throw new Refusal($"Cruise fleet {fleet.Id} lies in the dock.");
        // The most battles that the fleet can have gathered by the game's own rule, if the game's clock is a little ahead.
        var most = DataCruiseFleet.Gathered(new DataCruiseFleet(fleet.Id) { refreshTime = since, battleCount = fleet.Battles },
            request.Now + Request.ClockDifference)?.Battles ?? 0;
        if (gathered.BattleAdd < 0 || gathered.BattleAdd > most)
            throw new Refusal($"{gathered.BattleAdd} battles for cruise fleet {fleet.Id} since {since}.");
        var until = request.NotAhead(gathered.RefreshTimeTS);
        var earliest = since.AddMinutes(gathered.BattleAdd * ConfigCruise.GetFleetInfo(fleet.Id).cruiseCostMinutes);
        fleet.Battles += gathered.BattleAdd;
        fleet.RefreshTime = Moment.Later(earliest, until);
    }

    [Event("cruiseFleets.return", Records = "cruiseEnemyClear")]
    static void Come(Request request)
    {
        if (request.Server.CruiseSettle) return;
        var fleet = CruiseRecords.Fleet(request.Player, request.Read<Return>("cruiseReturn").Id);
        if (fleet.SailTime.IsAfter(request.Now.AddDays(-ConfigCruise._.ReturnCooldownDays) + Request.ClockDifference))
            throw new Refusal($"Cruise fleet {fleet.Id} has been at sea since {fleet.SailTime.Time}.");
        Reset(fleet);
        LetBeMet(request, fleet);
    }

    /// <summary>Lets an enemy go, which costs some of the gathered battles.</summary>
    [Event("cruiseFleets.giveUp", Records = "cruiseBattleUse cruiseWinPointReduce cruiseEnemyClear")]
    static void GiveUp(Request request)
    {
        var use = request.Read<CruiseRecords.Use>("cruiseBattleUse");
        var range = ConfigCruise._.GiveUpPunishmentBattleReduceCount;
        if (use.BattleUseCount < Math.Min(range.min, use.Old)) throw new Refusal($"An enemy was let go for {use.BattleUseCount} battles.");
        CruiseBattles.NoteUse(request, use);
    }
}
