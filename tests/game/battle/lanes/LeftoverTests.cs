using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class LeftoverTests : IDisposable
{
    /// <summary>The heap swings by two megabytes with what the pools last held. Keeping every battle would add more than twenty.</summary>
    const long MemoryAllowance = 4_000_000;

    /// <summary>Shots and effects are kept for the next battle, as many as the busiest one has needed.</summary>
    const int PoolAllowance = 100;

    // Two fleets that meet at once, under weather, with a boss for its loot and a script.
    const string Script = """
        MEEnDust; MEWaves_Line,Alien_Fighter,3,0,yes,2,0,-1,yes,F; Lua_MEPrefabUnit,Human_S0308_Boss,1,0,2,10,1,1,yes,F;
        MEWaves_Tutorial_Unit,1,Alien_Cruiser,1,0,200,0,0; MEWaves_Tutorial_Unit,1,Alien_Boss1a,1,100,200,0,0;
        MEWaves_Tutorial_Unit,0,Human_Carrier,1,0,-300,0,0; MEWaves_Tutorial_Unit,0,Human_Boss1,1,-100,-300,0,0;
        """;

    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Twenty_battles_leave_memory_objects_and_time_as_the_first_did_however_they_end()
    {
        game.Change(player =>
        {
            ExpectedPlayer.Become(player, DrillMission + 1);
            player.Info.Fuel = 999;
        });
        game.PrepareDrill(Script);
        Action[] ends = [Win, Lose, Quit];

        // Each kind of end loads its dialogs once, and those stay.
        foreach (var end in ends) Fight(end);
        var first = Measure();
        List<WeakReference> battles = [];
        for (var i = 1; i < 20; i++) battles.Add(Fight(ends[(i + 1) % ends.Length]));
        var last = Measure();

        Assert.Equal(0, battles.SkipLast(1).Count(battle => battle.IsAlive));
        Assert.InRange(last.Objects - first.Objects, int.MinValue, PoolAllowance);
        Assert.InRange(last.Bytes - first.Bytes, long.MinValue, MemoryAllowance);
        game.ExpectNoComplaint();
    }

    // Dice and pools are not wound back as for other tests: a player's game never does that.
    WeakReference Fight(Action end)
    {
        game.Load(new BattleEnterInfo { mode = KzGameMode.Mission, id = DrillMission });
        game.Until(() => Battle.initBattleOK, "the battle is built");
        var battle = new WeakReference(Battle);
        Battle.player0Building.customUnitCreateCDTimer = Battle.uiPlay.buttonSkill.firstCDTimer = 0;
        Captain.Board<Captain>();
        Run(2);
        Sink(Ships(1).Take(3));
        Run(2);
        end();
        Assert.Equal((1, false), (Clock.Scale, Common.pause));
        return battle;
    }

    void Win() => End(0);
    void Lose() => End(1);

    void End(int winner)
    {
        Battle.GameEnd(winner);
        game.Return();
    }

    void Quit()
    {
        Battle.BattlePause();
        game.Quit();
    }

    (long Bytes, int Objects) Measure()
    {
        var restedAt = Clock.RealNow + 10;    // what scrolls and fades in the lobby is gone by then
        game.Until(() => Clock.RealNow > restedAt && !GameClient.isInWaiting, "the lobby rests");
        game.Log.All.Clear();
        return (GC.GetTotalMemory(forceFullCollection: true), Scene.All.SelectMany(scene => scene.Roots).Sum(Count));

        static int Count(SceneObject thing) => 1 + thing.Children.Sum(Count);
    }
}
