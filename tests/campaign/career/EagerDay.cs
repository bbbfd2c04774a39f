using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// A day of somebody who does nothing but play, with eight hours of sleep in the middle. They burn all the fuel that they can get, where it has paid
/// best so far, and spend the rest of the time on battles that cost none.
/// </summary>
sealed class EagerDay
{
    const int FallsAsleep = 8, GetsUp = 16;

    /// <summary>The weight of a mode's latest battle in its average gain.</summary>
    const float Impression = 0.15f;

    /// <summary>The battle's own time comes on top.</summary>
    static readonly TimeSpan aroundBattle = TimeSpan.FromMinutes(1);

    readonly WholeGame game;
    readonly int seed;
    readonly Diary diary = new() { FirstDay = TavoNetworkTime.time.Date };
    readonly Lobby lobby;
    readonly Sortie sortie;
    readonly Days days;
    readonly Itinerary itinerary;
    readonly List<Battle> battles = [];

    /// <summary>The last breakthrough that was lost, and the player's level then.</summary>
    (int Id, int Level) tooHard;

    /// <param name="Money">With its doubling and the chest.</param>
    readonly record struct Battle(KzGameMode Mode, bool IsWon, int Money);

    /// <summary>How many times the pay of one star a battle has brought lately, lost ones included. Hopes are high at first.</summary>
    readonly Dictionary<KzGameMode, float> gains = new() { [KzGameMode.Mission] = 6, [KzGameMode.Endless] = 6 };

    static ConfigMisc Rules => ConfigMisc._;
    static int Level => KzWorldData.playerBase.level;

    EagerDay(WholeGame game, int seed, int levelsBehind)
    {
        (this.game, this.seed) = (game, seed);
        lobby = new Lobby(game, diary, new BuysFuel());
        sortie = new Sortie(game, lobby, diary) { GoesForStars = true };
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

    /// <summary>
    /// Makes somebody the expected player of a level, with all quests so far claimed and the settlements emptied: the day brings no more than others.
    /// </summary>
    public static void Begin(Player player, int level, DateTime now)
    {
        if (level > 1)
        {
            ExpectedPlayer.BecomeAtLevel(player, level);
            Purse.StateOf(player, "MajorQuestGrowth").Text = "14,0,0";    // later steps wait for things that are hard to find
            Purse.StateOf(player, "NewUserMailGift").Number = InfoNewUserGift.all.Count;    // the gifts for the first levels have come
        }
        var next = Enumerable.Range(1, KzMissionDefine.misssionCount).First(id => !StarChart.IsPassed(player, 0, id));
        Purse.StateOf(player, "MajorQuestMission").Text = $"0,{next},0,0";
        Purse.StateOf(player, "MajorQuestBaseLevel").Text = level < ConfigCommon._.PlayerBaseMaxLevel ? $"{level + 1},0,0" : $"{level},1,1";
        player.Get<Settlements>("settlements").Since = now;
    }

    void Play(int level)
    {
        if (level == 1) Fight(KzGameMode.Mission, sortie.BeginAsPupil);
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
            if (HasFuel() && Best() is { } battle) Fly(battle);
            else if (!FightFree()) days.Pass(TimeSpan.FromMinutes(10));
            game.Log.All.Clear();
        }
        diary.Earned.Remove(nameof(ClearsWarehouse));    // anybody can sell the parts that they find
        Console.WriteLine($"From level {level} to {Level} the player has earned {diary.Earned.Values.Sum():N0}: " +
            string.Join(", ", diary.Earned.OrderByDescending(one => one.Value).Select(one => $"{one.Key} {one.Value:N0}")));
        Console.WriteLine("Parts found: " + string.Join(", ", Enumerable.Range(PartQuality.Epic3, 7).Select(quality =>
            $"{game.OnServer(player => FindsOf(player, quality)):0} of quality {quality}")));
        Console.WriteLine("Battles won: " + string.Join(", ", battles.GroupBy(battle => battle.Mode)
            .Select(mode => $"{mode.Key} {mode.Count(battle => battle.IsWon)} of {mode.Count()} " +
                $"for {mode.Sum(battle => battle.Money):N0}")));
    }

    static double FindsOf(Player player, int quality) =>
        Lampwarden.Server.Luck.Of(player).Finds.GetValueOrDefault(Chance.KindOfPart(quality))?.Found ?? 0;

    int Luck => 10_000 * seed + battles.Count;

    int Fight(KzGameMode mode, Func<Outcome> fight)
    {
        var purse = Deals.money;
        var outcome = fight();
        var money = Deals.money - purse;
        Console.WriteLine($"{TavoNetworkTime.time:HH:mm}  level {Level,2}  {mode,-13}  {outcome}  earned {money:N0}");
        battles.Add(new(mode, outcome.IsWon, money));
        days.Pass(TimeSpan.FromSeconds(outcome.Seconds) + aroundBattle);
        return money;
    }

    // ---- for fuel ----

    bool HasFuel()
    {
        if (KzWorldData.playerInfo.fuel < Rules.BattleFuelCost) KzUIUtils.UseFuelBoxes();
        lobby.Settle();
        return KzWorldData.playerInfo.fuel >= Rules.BattleFuelCost;
    }

    void Fly(BattleEnterInfo battle)
    {
        var pay = PayOf(battle);
        var money = Fight(battle.mode, () => sortie.Fly(battle, Luck));
        if (gains.TryGetValue(battle.mode, out var usual)) gains[battle.mode] = Maths.Lerp(usual, money / pay, Impression);
    }

    // In the endless mode each victory leads on, and a stage that cannot be won leads back to the first.
    BattleEnterInfo Best()
    {
        var mission = itinerary.Next();
        if (Level < Rules.EndlessModeOpenLevelCondition) return mission;
        var stage = new BattleEnterInfo { mode = KzGameMode.Endless, id = KzWorldData.endless.curLevel };
        return mission == null || Worth(stage) > Worth(mission) ? stage : mission;
    }

    static float PayOf(BattleEnterInfo battle) => ConfigBattleDrop.GetQuestMoneyBase(battle.mode, battle.diffcult, battle.id);

    // The money to expect for each fuel. Pirates are fought only for a quest.
    float Worth(BattleEnterInfo battle)
    {
        var firstVictory = battle.id == Itinerary.NextMission ? 1 : 0;
        return battle.mode switch
        {
            KzGameMode.Endless => PayOf(battle) * gains[battle.mode] / Rules.BattleEndlessFuelCost,
            KzGameMode.Mission => PayOf(battle) * (gains[battle.mode] + firstVictory) / Rules.BattleFuelCost,
            _ => float.MaxValue,
        };
    }

    // ---- for nothing ----

    bool FightFree()
    {
        if (Level >= Rules.CruiseModeOpenLevelCondition && HasEnemyAtSea()) Fight(KzGameMode.Cruise, () => sortie.Cruise(Luck));
        else if (CanBreakThrough()) BreakThrough();
        else return false;
        return true;
    }

    static bool CanBreakThrough() => Level >= Rules.ShopBlackMarketOpenLevelCondition;

    // One that was lost waits for the player's next level; until then the one before it is flown again.
    void BreakThrough()
    {
        var next = Math.Min(KzWorldData.missionSimplePass.levelPass + 1, KzMissionSimpleDefine.misssionCount);
        if (tooHard == (next, Level)) next = Math.Max(next - 1, 1);
        Fight(KzGameMode.SimpleMission, () => sortie.BreakThrough(next, Luck));
        if (!battles[^1].IsWon) tooHard = (next, Level);
    }

    bool HasEnemyAtSea()
    {
        if (!KzWorldData.cruiseFleets.Has(1) || !WholeGame.FleetAtSea.isInCruising) game.Change(player => game.PutToSea(player, battles: 0));
        return WholeGame.FleetAtSea.battleCount > 0;
    }
}
