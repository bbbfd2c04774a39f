using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Fleets of own designs that fight those of other players, a few times a day.</summary>
static class P5v5Events
{
    // Without others, players meet an image of their own fleet.
    static readonly (string Id, string Name) image = ("npc-1", KzGlobalBattleP5v5.sparringPartner);

    record Units(int Id, List<int> C);
    record Score(int Id, int R);
    record Publishing(int Id, int Score);
    record Refreshing(int Id, int OldBattleCount, int BattleCount, Moment OldRefreshTimeTS, Moment RefreshTimeTS);
    record PlayState(int Id, int Old, int Value);

    /// <summary>Victories that have not been paid yet, of the day on which they were won.</summary>
    public sealed class Victories
    {
        public string Day = "";
        public int Count;
    }

    static P5v5Fleet Fleet(Player player, int id) =>
        player.P5v5Fleets.Find(f => f.Id == id && f.Level > 0) ?? throw new Refusal($"There is no fleet of flagships {id}.");

    static int Tonnage(Player player, IEnumerable<int> ships) => ships.Where(id => id > 0)
        .Select(id => Shipyard.Ship(player, id)!)
        .Sum(ship => PartDefine.GetTonnage(Shipyard.Part(player, ship.RootId).Name));

    static bool IsTooLight(Player player, P5v5Fleet fleet) => Tonnage(player, fleet.CustomUnits) <= ConfigP5v5._.TonnageMinRequire;
    static bool IsTooHeavy(Player player, P5v5Fleet fleet) => Tonnage(player, fleet.CustomUnits) > ConfigP5v5._.TonnageLimitBase;

    // ---- the fleet ----

    [Event("p5v5Fleet.pushOneUnit", IsAutomatic = true)]
    static void Man(Request request)
    {
        var player = request.Player;
        var wanted = request.Read<Units>("p5v5FleetUnit");
        var fleet = Fleet(player, wanted.Id);
        Fleets.Fill(fleet.CustomUnits, wanted.C, DataP5v5Fleet.SlotCount, 0, id => Fleets.MayJoin(player, fleet.CustomUnits, id));
        if (IsTooHeavy(player, fleet)) throw new Refusal("Too heavy.");
        LetBeMet(request, fleet);
    }

    [Event("p5v5Fleet.pushOneScore", IsAutomatic = true)]
    static void Rate(Request request)
    {
        LetBeMet(request, Fleet(request.Player, request.Read<Score>("p5v5FleetScore").Id));
    }

    /// <summary>A published fleet can be met for as long as it has a ship, however it is changed. What it is worth is counted here.</summary>
    static void LetBeMet(Request request, P5v5Fleet fleet)
    {
        if (fleet.RefreshTime.IsNone) return;
        if (HasShips(fleet)) Opponents.Enlist(request.Server, DuelKind.P5v5, request.PlayerId, fleet.Id, Worth(request.Player, fleet));
        else Opponents.Withdraw(request.Server, DuelKind.P5v5, request.PlayerId, fleet.Id);
    }

    static bool HasShips(P5v5Fleet fleet) => fleet.CustomUnits.Exists(ship => ship > 0);
    static int Worth(Player player, P5v5Fleet fleet) => Opponents.Worth(player, fleet.CustomUnits);

    /// <summary>Publishes a fleet: from now until the end of the week others can meet it.</summary>
    [Event("p5v5Fleet.publish")]
    static void Publish(Request request)
    {
        if (request.Server.CruiseSettle) return;
        var fleet = Fleet(request.Player, request.Read<Publishing>("p5v5Publish").Id);
        if (!fleet.RefreshTime.IsNone) throw new Refusal("It is published.");
        if (IsTooLight(request.Player, fleet)) throw new Refusal("Too light.");
        request.MustHaveLevel(ConfigMisc._.P5v5ModeOpenLevelCondition, "Flagships");
        Begin(request, fleet);
        LetBeMet(request, fleet);
    }

    [Event("p5v5Fleet.refresh", IsAutomatic = true)]
    static void Refresh(Request request)
    {
        if (request.Server.CruiseSettle) return;
        var refresh = request.Read<Refreshing>("p5v5Refresh");
        var fleet = Fleet(request.Player, refresh.Id);
        if (fleet.RefreshTime.IsNone ||
            !request.Server.Calendar.HasTurned(fleet.RefreshTime, ConfigP5v5._.DailyRefreshHour, request.JustNow(refresh.RefreshTimeTS)))
            throw new Refusal($"The battles of the day began at {fleet.RefreshTime.Time}.");
        Begin(request, fleet);
    }

    static void Begin(Request request, P5v5Fleet fleet)
    {
        fleet.Battles = ConfigP5v5._.DailyBattleCount;
        fleet.RefreshTime = request.JustNow(request.Read<Refreshing>("p5v5Refresh").RefreshTimeTS);
    }

    public static void Reset(P5v5Fleet fleet)
    {
        fleet.Battles = 0;
        fleet.PlayState = 0;
        fleet.RefreshTime = Moment.None;
    }

    // ---- battles ----

    [Event("p5v5Fleet.battlePlayStart", Records = Event.Price)]
    static void Start(Request request)
    {
        var player = request.Player;
        var server = request.Server;
        var (id, old, _) = request.Read<PlayState>("p5v5BattlePlayStart");
        var fleet = Fleet(player, id);
        // On this code the game takes back all that it has changed for the battle.
        if (server.CruiseSettle || fleet.RefreshTime.IsNone || !HasShips(fleet))
            throw new Refusal("Not published.", RspCode.PVPError_NoPlayerMatched);
        request.Expect(fleet.PlayState, old, $"battle of flagships {id}");
        request.Expect(fleet.Battles, request.Read<CruiseRecords.Use>("p5v5BattleUse").Old, $"battles of flagships {id}");
        if (fleet.Battles < 1)
            request.MustPay(new Price().Bill(DataP5v5Fleet.ExtraBattlePrice(fleet.Battles) ?? throw new Refusal("No more battles today.")));
        fleet.PlayState = 1;
        fleet.Battles--;

        LetBeMet(request, fleet);
        var mine = Opponents.Show(server, player.Id, fleet);
        var (opponent, theirs, seen) = Opponents.Find(request, DuelKind.P5v5, Worth(player, fleet), WorthToOthers) is var (other, number)
            ? (other, number, Opponents.Show(server, other, Fleet(server.Players.Get(other), number)))
            : (image.Id, id, Opponents.Show(server, player.Id, fleet, image));
        request.Answer("oppFleet", seen);
        request.Answer("p5v5RecordId", Duels.Open(request, DuelKind.P5v5, id, mine, opponent, theirs, seen).ToString());
    }

    // What a published fleet is worth to those who meet it; nothing when it has lost its ships since, or has got heavier hulls.
    static int? WorthToOthers(Player owner, int fleetId) =>
        owner.P5v5Fleets.Find(f => f.Id == fleetId && f.Level > 0) is { } fleet && HasShips(fleet) && !IsTooHeavy(owner, fleet)
            ? Worth(owner, fleet)
            : null;

    [Event("p5v5Fleet.battlePlayReset", IsAutomatic = true)]
    static void Leave(Request request)
    {
        var id = request.Read<PlayState>("p5v5BattlePlayReset").Id;
        Duels.CloseOpen(request, DuelKind.P5v5, id);
        Fleet(request.Player, id).PlayState = 0;
    }

    [Event("mission.p5v5Complete")]
    static void Win(Request request) => End(request, request.Read<PlayState>("p5v5BattlePlayWin"), Duels.Won);

    [Event("mission.p5v5Fail")]
    static void Lose(Request request) => End(request, request.Read<PlayState>("p5v5BattlePlayLose"), Duels.Lost);

    static void End(Request request, PlayState change, int result)
    {
        var fleet = Fleet(request.Player, change.Id);
        var battle = Duels.LastId(request, DuelKind.P5v5, fleet.Id);
        if (battle == 0) throw new Refusal($"Flagships {fleet.Id} have met nobody.");
        if (Duels.Close(request.Server, battle, result) && result == Duels.Won) Count(request);
        request.Answer("result", Duels.ResultOf(request, battle));    // lost, if it comes too late
        // When the line has broken, the result comes again, or after the end of the week.
        if (fleet.PlayState == change.Old) fleet.PlayState = result;
    }

    // ---- what victories are worth ----

    static void Count(Request request)
    {
        var won = request.Player.Get<Victories>("p5v5Victories");
        won.Day = request.Server.Calendar.Date;
        won.Count++;
    }

    /// <summary>Pays for the victories of days that are over.</summary>
    public static void PayVictories(GameServer server, Player player)
    {
        var won = player.Get<Victories>("p5v5Victories");
        if (won.Count == 0 || won.Day == server.Calendar.Date) return;
        var points = won.Count * DataP5v5Fleet.WinPointsOfVictory;
        var reward = new InfoReward { clazz = RewardClazz.PlayerItem, name = PlayerItemName.P5v5WinPoint, amount = points };
        Mails.Send(server, player.Id, "P5v5Wins", [reward], won.Count);
        won.Count = 0;
    }
}
