using System.Diagnostics;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Plays the steps of the modes beside the missions, as the player who has just reached the level at which each opens.</summary>
static class ModesRun
{
    /// <param name="Enter">Takes the step, the player's level and the seed.</param>
    record Mode(string Name, int OpenLevel, int FirstStep, int LastStep, Action<int, int, int> Enter, Func<Outcome> Fight);

    static Mode[] ModesOf(WholeGame game) =>
    [
        new("simple", ConfigMisc._.ShopBlackMarketOpenLevelCondition, 1, KzMissionSimpleDefine.misssionCount,
            game.EnterBreakthrough, WholeGame.FightBreakthrough),
        new("endless", ConfigMisc._.EndlessModeOpenLevelCondition, 1, 100, game.EnterStage, WholeGame.Fight),
        new("pirates", ConfigMisc._.PirateModeOpenLevelCondition, 0, 4, game.EnterPirates, WholeGame.Fight),
        new("cruise", ConfigMisc._.CruiseModeOpenLevelCondition, 1, WholeGame.CruiseEnemies.Length, game.EnterCruise, WholeGame.WatchFleets),
        new("five", ConfigMisc._.P5v5ModeOpenLevelCondition, 0, 5, game.EnterFive, WholeGame.WatchFleets),
    ];

    /// <param name="names">None for all modes.</param>
    /// <param name="steps">None for all steps.</param>
    public static void Play(WholeGame game, string[] names, int[] steps, int[] seeds, int levelsAhead)
    {
        foreach (var mode in ModesOf(game).Where(mode => names?.Contains(mode.Name) ?? true))
        {
            var level = mode.OpenLevel + levelsAhead;
            foreach (var step in Enumerable.Range(mode.FirstStep, mode.LastStep - mode.FirstStep + 1).Where(step => steps?.Contains(step) ?? true))
            {
                foreach (var seed in seeds)
                {
                    mode.Enter(step, level, seed);
                    var purse = Deals.money;
                    var watch = Stopwatch.StartNew();
                    var outcome = mode.Fight();
                    var pace = outcome.Seconds / watch.Elapsed.TotalSeconds;
                    game.Return();
                    game.Until(() => WholeGame.FleetAtSea is null or { battlePlayState: KzBattleResult.Init }, "the page has told of a defeat");
                    Console.WriteLine($"{mode.Name} {step,3}  at level {level}  seed {seed}  {outcome}  " +
                        $"earned {Deals.money - purse:N0}  ({pace:0} times real time)");
                }
            }
        }
    }
}
