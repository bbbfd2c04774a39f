using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// A day of somebody who does nothing but play, with eight hours of sleep in the middle. He burns all the fuel that he can get, where it
/// pays him best, and spends the rest of the time on battles that cost none.
/// </summary>
sealed class EagerDay
{
    const int FallsAsleep = 8, GetsUp = 16;

    /// <summary>What a battle leaves beside the pay for its stars, as a share of one star's pay.</summary>
    const float LootOfMission = 0.65f, LootOfStage = 2.3f;

    /// <summary>The battle's own time comes on top.</summary>
    static readonly TimeSpan aroundBattle = TimeSpan.FromMinutes(1);

    readonly WholeGame game;
    readonly int seed;
    readonly Diary diary = new() { FirstDay = TavoNetworkTime.time.Date };
    readonly Lobby lobby;
    readonly Sortie sortie;
    readonly Days days;
    readonly Itinerary itinerary;
    readonly List<(KzGameMode Mode, bool IsWon)> battles = [];

    static ConfigMisc Rules => ConfigMisc._;
    static int Level => KzWorldData.playerBase.level;

    EagerDay(WholeGame game, int seed, int levelsBehind)
    {
        (this.game, this.seed) = (game, seed);
        lobby = new Lobby(game, diary, new BuysFuel());
        sortie = new Sortie(game, lobby, diary);
        days = new Days(game, lobby);
        itinerary = new Itinerary(levelsBehind);
    }

    /// <returns>0 when nothing was logged or refused.</returns>
    public static int Play(int level, int seed, int levelsBehind)
    {
        using var game = new WholeGame(isNew: level == 1, atMidnight: true);
        new EagerDay(game, seed, levelsBehind).Play(level);
        return CampaignRun.TellComplaints(game) ? 0 : 1;
    }

    /// <summary>Makes him the expected player of a level, who has claimed all quests so far and emptied his settlements.</summary>
    public static void Begin(Player player, int level, DateTime now)
    {
        if (level > 1) ExpectedPlayer.BecomeAtLevel(player, level);
        var next = Enumerable.Range(1, KzMissionDefine.misssionCount).First(id => !StarChart.IsPassed(player, 0, id));
        Purse.StateOf(player, "MajorQuestMission").Text = $"0,{next},0,0";
        Purse.StateOf(player, "MajorQuestBaseLevel").Text = $"{level + 1},0,0";
        player.Get<Settlements>("settlements").Since = now;
    }

    void Play(int level)
    {
        if (level == 1) Note(KzGameMode.Mission, sortie.BeginAsPupil());
        else game.Change(player => Begin(player, level, game.Server.Live.Now));

        itinerary.BeginSitting();
        while (diary.Day == 1)
        {
            if (TavoNetworkTime.time.Hour is >= FallsAsleep and < GetsUp)
            {
                days.PassUntil(GetsUp);
                itinerary.BeginSitting();
            }
            Dice.Seed(Luck);
            lobby.Visit();
            if (HasFuel() && Best() is { } battle) Note(battle.mode, sortie.Fly(battle, Luck));
            else if (!FightFree()) days.Pass(TimeSpan.FromMinutes(10));
            game.Log.All.Clear();
        }
        Console.WriteLine($"From level {level} to {Level} he has earned {diary.Earned.Values.Sum():N0}: " +
            string.Join(", ", diary.Earned.OrderByDescending(one => one.Value).Select(one => $"{one.Key} {one.Value:N0}")));
        Console.WriteLine("Parts found: " + string.Join(", ", Enumerable.Range(PartQuality.Epic3, 7).Select(quality =>
            $"{game.OnServer(player => FindsOf(player, quality)):0} of quality {quality}")));
        Console.WriteLine("Battles won: " + string.Join(", ", battles.GroupBy(battle => battle.Mode)
            .Select(mode => $"{mode.Key} {mode.Count(battle => battle.IsWon)} of {mode.Count()}")));
    }

    static double FindsOf(Player player, int quality) =>
        Lampwarden.Server.Luck.Of(player).Finds.GetValueOrDefault(Chance.KindOfPart(quality))?.Found ?? 0;

    int Luck => 10_000 * seed + battles.Count;

    void Note(KzGameMode mode, Outcome outcome)
    {
        Console.WriteLine($"{TavoNetworkTime.time:HH:mm}  level {Level,2}  {mode,-13}  {outcome}");
        battles.Add((mode, outcome.IsWon));
        days.Pass(TimeSpan.FromSeconds(outcome.Seconds) + aroundBattle);
    }

    // ---- for fuel ----

    bool HasFuel()
    {
        if (KzWorldData.playerInfo.fuel < Rules.BattleFuelCost) KzUIUtils.UseFuelBoxes();
        lobby.Settle();
        return KzWorldData.playerInfo.fuel >= Rules.BattleFuelCost;
    }

    BattleEnterInfo Best()
    {
        var mission = itinerary.Next();
        if (Level < Rules.EndlessModeOpenLevelCondition) return mission;
        var stage = new BattleEnterInfo { mode = KzGameMode.Endless, id = KzWorldData.endless.curLevel };
        return mission == null || Worth(stage) > Worth(mission) ? stage : mission;
    }

    // Money for each fuel. Pirates he fights only for a quest.
    static float Worth(BattleEnterInfo battle)
    {
        var pay = ConfigBattleDrop.GetQuestMoneyBase(battle.mode, battle.diffcult, battle.id);
        var firstVictory = battle.id == Itinerary.NextMission ? 1 : 0;
        return battle.mode switch
        {
            KzGameMode.Endless => pay * (2 + LootOfStage) / Rules.BattleEndlessFuelCost,
            KzGameMode.Mission => pay * (2 + LootOfMission + firstVictory) / Rules.BattleFuelCost,
            _ => float.MaxValue,
        };
    }

    // ---- for nothing ----

    bool FightFree()
    {
        if (battles.Count(battle => battle.Mode is KzGameMode.Cruise or KzGameMode.SimpleMission) >= PaidBattles.MostFreeBattles) return false;
        if (Level >= Rules.CruiseModeOpenLevelCondition && HasEnemyAtSea()) Note(KzGameMode.Cruise, sortie.Cruise(Luck));
        else if (Level >= Rules.ShopBlackMarketOpenLevelCondition) Note(KzGameMode.SimpleMission, sortie.BreakThrough(Luck));
        else return false;
        return true;
    }

    bool HasEnemyAtSea()
    {
        if (!KzWorldData.cruiseFleets.Has(1) || !WholeGame.FleetAtSea.isInCruising) game.Change(player => game.PutToSea(player, battles: 0));
        return WholeGame.FleetAtSea.battleCount > 0;
    }
}
