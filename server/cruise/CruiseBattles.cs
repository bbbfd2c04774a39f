using System.Text.Json;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>A cruise fleet's battle from its start to its result. It outlives the end of a week, which sets back the fleet.</summary>
public sealed class CruiseBattle
{
    public int Fleet;

    /// <summary>The kind of enemy; empty when the week has taken the enemy away a moment before the start.</summary>
    public string Mode = "";

    /// <summary>The number of the battle's record when the enemy is another player; otherwise 0.</summary>
    public long Duel;
}

/// <summary>The enemies of cruise fleets and the battles against them.</summary>
static class CruiseBattles
{
    const int longestDescription = 16 << 10;

    record ComputerEnemy(int Id, string Mode, JsonElement Pve);

    sealed class OthersFleet
    {
        public string Player = "";
        public int Id;
    }

    static List<CruiseBattle> Running(Player player) => player.Get<List<CruiseBattle>>("cruiseBattles");

    /// <summary>
    /// Whom each fleet has found since its last battle. It finds nobody else before the next one, or its player would ask until the weakest
    /// comes.
    /// </summary>
    static Dictionary<int, OthersFleet> Found(Player player) => player.Get<Dictionary<int, OthersFleet>>("foundFleets");

    /// <summary>Fleets that still had battles when the week ended: the start of such a battle may have been on its way.</summary>
    static List<int> Overtaken(Player player) => player.Get<List<int>>("overtakenFleets");

    // Whether the week has taken the fleet's battles away just before this request. That can happen once.
    static bool IsOvertaken(Request request, int fleet) => request.Server.CruiseSettle && Overtaken(request.Player).Remove(fleet);

    public static void EndWeek(Player player)
    {
        Overtaken(player).Clear();
        Overtaken(player).AddRange(player.CruiseFleets.Where(fleet => fleet.Battles > 0).Select(fleet => fleet.Id));
        player.CruiseFleets.ForEach(CruiseEvents.Reset);
        player.CruiseEnemies.Clear();
        Found(player).Clear();
    }

    // ---- enemies ----

    /// <summary>Keeps an enemy that the game has made up, only so that the game finds it again.</summary>
    [Event("cruiseEnemies.preparePVE", IsAutomatic = true)]
    static void MeetComputer(Request request)
    {
        if (request.Server.CruiseSettle) return;
        var (id, mode, description) = request.Read<ComputerEnemy>("cruisePreparePVE");
        if (MissionEvents.Word<KzCruiseMode>(mode) is not (KzCruiseMode.Guerrilla or KzCruiseMode.Normal or KzCruiseMode.Boss))
            throw new Refusal($"No enemy is a {mode}.");
        if (!IsSound(description)) throw new Refusal("Not an enemy.");
        Meet(request.Player, new CruiseEnemy { Id = CruiseRecords.Fleet(request.Player, id).Id, Mode = mode, Pve = description.Clone() });
    }

    // A description that the game cannot read would end its next login.
    static bool IsSound(JsonElement description)
    {
        if (description.ValueKind != JsonValueKind.Object || description.GetRawText().Length > longestDescription) return false;
        try { return Json.Parse(description.GetRawText()).To<KzCruiseFleetPVEInfo>().unitItems.TrueForAll(item => item != null); }
        catch (Exception) { return false; }
    }

    /// <summary>Finds another player's fleet as the enemy. When there is none, the game makes an enemy up.</summary>
    [Event("cruiseEnemies.preparePVP")]
    static void MeetPlayer(Request request)
    {
        var fleet = CruiseRecords.Fleet(request.Player, request.Read<CruiseRecords.OneFleet>("cruisePreparePVP").Id);
        if (request.Server.CruiseSettle || (FoundBefore(request, fleet.Id) ??
            Opponents.Find(request, DuelKind.Cruise, Opponents.Worth(request.Player, fleet), CruiseEvents.WorthToOthers)) is not var (player, theirs))
            throw new Refusal("Nobody is out there.", RspCode.PVPError_NoPlayerMatched);
        Found(request.Player)[fleet.Id] = new OthersFleet { Player = player, Id = theirs };
        var seen = Opponents.Show(request.Server, player, CruiseRecords.Fleet(request.Server.Players.Get(player), theirs));
        Meet(request.Player, new CruiseEnemy { Id = fleet.Id, Mode = nameof(KzCruiseMode.PVP), Pvp = seen });
        request.Answer("pvp", seen);
    }

    static (string Player, int Fleet)? FoundBefore(Request request, int fleet) =>
        Found(request.Player).TryGetValue(fleet, out var other) && Opponents.IsThere(request.Server, DuelKind.Cruise, other.Player, other.Id) &&
        CruiseEvents.WorthToOthers(request.Server.Players.Get(other.Player), other.Id) != null ? (other.Player, other.Id) : null;

    static void Meet(Player player, CruiseEnemy enemy)
    {
        player.CruiseEnemies.RemoveAll(other => other.Id == enemy.Id);
        player.CruiseEnemies.Add(enemy);
    }

    [Event("cruiseEnemies.clear", Records = "cruiseEnemyClear", IsAutomatic = true)]
    static void Clear(Request request) { }

    // ---- battles ----

    [Event("cruiseFleets.battlePlayStart", Records = "fuelCost cruiseBattleUse cruiseBattlePlaySet cruiseEnemyClear")]
    static void Start(Request request)
    {
        var player = request.Player;
        var fleet = CruiseRecords.Fleet(player, request.Read<CruiseRecords.PlayState>("cruiseBattlePlaySet").Id);
        var fuel = ConfigMisc._.BattleCruiseFuelCost;
        var enemy = player.CruiseEnemies.Find(e => e.Id == fleet.Id);
        if (fuel > 0 && request.Read<FuelTank.Cost>("fuelCost").FuelCost < fuel) throw new Refusal("Too little fuel.");
        if (enemy == null && !IsOvertaken(request, fleet.Id))
            throw new Refusal($"Cruise fleet {fleet.Id} has met nobody.");
        if (request.Read<CruiseRecords.Use>("cruiseBattleUse") is var use && use.Id != fleet.Id)
            throw new Refusal($"Cruise fleet {use.Id} cannot pay for a battle of cruise fleet {fleet.Id}.");
        NoteUse(request, use);

        var battle = new CruiseBattle { Fleet = fleet.Id, Mode = enemy?.Mode ?? "" };
        fleet.WasAgainstPlayer = enemy?.Pvp != null;
        if (enemy?.Pvp is { } opponent)
        {
            battle.Duel = Duels.Open(request, DuelKind.Cruise, fleet.Id, Opponents.Show(request.Server, player.Id, fleet),
                opponent.GetProperty("id").GetString()!, opponent.GetProperty("cruiseFleets")[0].GetProperty("id").GetInt32(), opponent);
            player.CruiseEnemies.Remove(enemy);
        }
        if (request.Read<bool>("isPVP")) request.Answer("pvpRecordId", battle.Duel.ToString());
        Running(player).RemoveAll(b => b.Fleet == fleet.Id);
        Running(player).Add(battle);
    }

    /// <summary>The player is back from the battle, whatever its result.</summary>
    [Event("cruiseFleets.battlePlayReset", Records = "cruiseBattlePlaySet", IsAutomatic = true)]
    static void Leave(Request request)
    {
        var fleet = request.Read<CruiseRecords.PlayState>("cruiseBattlePlaySet").Id;
        Duels.CloseOpen(request, DuelKind.Cruise, fleet);
        Running(request.Player).RemoveAll(b => b.Fleet == fleet);
    }

    /// <summary>The result of a battle that was played. It counts once.</summary>
    public static Allowance End(Request request, MissionEvents.Mission mission)
    {
        request.MayOnlySet("GoodLuckN_Battle_");
        var player = request.Player;
        var change = request.Read<CruiseRecords.PlayState>("cruiseBattlePlaySet");
        var isWon = mission.Star > 0;
        if (Running(player).Find(b => b.Fleet == change.Id) is not { } battle) throw PaidBattles.NoSuchBattle(request);
        var mode = MissionEvents.Word<KzCruiseMode>(mission.CruiseMode);
        if (battle.Mode != "" && battle.Mode != mission.CruiseMode || mission.Diffcult != (int)mode ||
            change.Value != (isWon ? Duels.Won : Duels.Lost))
            throw new Refusal($"Cruise fleet {battle.Fleet} has fought another battle.");
        Running(player).Remove(battle);
        if (battle.Duel > 0) Duels.Close(request.Server, battle.Duel, change.Value);

        var loot = Loot.Of(request, mission, ConfigCruiseDrop._, ConfigCruiseDrop.GetQuestMoneyBase(mode, player.Base.Level),
            new(ContentLevels.AtSea(mode, player), ConfigCruiseDrop._.FleetMFLevel[battle.Fleet]));
        var (wins, points) = isWon ? (1, ConfigCruise.GetWinPoint(mode)) : (0, 0);
        request.MayCount(wins, points);
        NotePoints(request, promised: 0, points);
        if (isWon && mode == KzCruiseMode.Boss) NoteBosses(request, promised: 0, 1);
        return loot.Item(PlayerItemName.CruiseWinPoint, points);
    }

    /// <summary>
    /// The game's dice decide which enemy a fleet meets. Those that bring much are rare, though a player may let others go, which uses up
    /// battles, too.
    /// </summary>
    public static void NoteUse(Request request, CruiseRecords.Use use)
    {
        var fleet = CruiseRecords.Fleet(request.Player, use.Id).Id;
        var battles = use.BattleUseCount;
        Found(request.Player).Remove(fleet);
        NotePoints(request, battles * UsualPoints(fleet), found: 0);
        NoteBosses(request, battles * ConfigCruise.GetFleetInfo(fleet).battleBossProb / 100, found: 0);
    }

    static void NoteBosses(Request request, double promised, int found) =>
        Luck.Of(request.Player).Note(request, "bosses of cruise fleets", promised, found, most: 1);

    static void NotePoints(Request request, double promised, int found) =>
        Luck.Of(request.Player).Note(request, "points of cruise fleets", promised, found, ConfigCruise.GetWinPoint(KzCruiseMode.Boss));

    static double UsualPoints(int fleet)
    {
        var rules = ConfigCruise.GetFleetInfo(fleet);
        (KzCruiseMode Mode, float Percent)[] rare =
            [(KzCruiseMode.Normal, rules.battleNormalProb), (KzCruiseMode.Boss, rules.battleBossProb), (KzCruiseMode.PVP, rules.battlePVPProb)];
        return ConfigCruise.GetWinPoint(KzCruiseMode.Guerrilla) + rare.Sum(enemy => ConfigCruise.GetWinPoint(enemy.Mode) * enemy.Percent / 100);
    }

    /// <summary>Whom the player beats without playing.</summary>
    public static List<KzCruiseMode> EnemiesOfSweeps(Player player)
    {
        var enemies = new List<KzCruiseMode> { KzCruiseMode.Guerrilla };
        if (Vip.Has(player, PrivilegeType.CruiseNormalModeFastBattle)) enemies.Add(KzCruiseMode.Normal);
        if (Vip.Has(player, PrivilegeType.CruiseBossModeFastBattle)) enemies.Add(KzCruiseMode.Boss);
        return enemies;
    }

    /// <summary>What battles against the computer bring when they are won without being played.</summary>
    public static Allowance Sweep(Request request, int count)
    {
        var misc = ConfigMisc._;
        var tables = ConfigCruiseDrop._;
        var level = request.Player.Base.Level;
        Sweeps.MustPay(request, count, misc.BattleCruiseFastFightTokenCost, misc.BattleCruiseFuelCost);
        if (request.Read<CruiseRecords.Use>("cruiseBattleUse") is var use && use.BattleUseCount != count)
            throw new Refusal($"{use.BattleUseCount} battles in place of {count}.");
        if (CruiseRecords.Fleet(request.Player, use.Id).Battles < count && !IsOvertaken(request, use.Id))
            throw new Refusal($"Cruise fleet {use.Id} does not have {count} battles.");
        var fleet = ConfigCruise.GetFleetInfo(use.Id);
        var modes = EnemiesOfSweeps(request.Player);
        request.MayCount(count, count * modes.Max(ConfigCruise.GetWinPoint));
        var points = request.Find<CruiseRecords.Step>("cruiseWinPointAdd")?.Amount ?? 0;
        NoteUse(request, use);
        NotePoints(request, promised: 0, points);
        return Loot.OfSweep(tables, count, stars: 1, modes.Max(mode => ConfigCruiseDrop.GetQuestMoneyBase(mode, level)),
            new(ContentLevels.Any, tables.FleetMFLevel[use.Id]), modes.Select(Finds)).Item(PlayerItemName.CruiseWinPoint, points);

        (ConfigRewardRandom, float) Finds(KzCruiseMode enemy) => enemy switch
        {
            KzCruiseMode.Boss => (tables.FastRewardBossRandom, fleet.battleBossProb / 100),
            KzCruiseMode.Normal => (tables.FastRewardNormalRandom, fleet.battleNormalProb / 100),
            _ => (tables.FastRewardRandom, 1),
        };
    }
}
