using Lampwarden.Bench;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>What a real lane battle costs: real ships with their pilots and skills, under their own fire, with all looks on.</summary>
static class BattleBench
{
    const float Step = 1f / 60;
    const int Frames = 900;

    readonly record struct Sample(double Median, double Slow, double Garbage, int FullCollections);

    static WholeGame Begin()
    {
        GameKinds.Register();
        Precompiler.Begin();    // as the program does
        if (!Window.Open("Bench", (486, 972))) throw new InvalidOperationException("There is no screen to draw on.");
        GameLoop.Draw = null;
        return new WholeGame();
    }

    /// <summary>
    /// The first minute of a real mission, as a player sees it: every kind of ship, shot and explosion comes for the first time. Only the
    /// game's own thread counts. Graphics in software are told to colour no pixels (LP_NO_RAST=1), or it would wait for them to get a core.
    /// </summary>
    public static int RunOpening()
    {
        using var game = Begin();
        game.Enter(mission: 100);
        Captain.Board<Captain>();
        for (var i = 0; i < 5; i++) StepAndDraw();    // the mask is still down
        var log = new FrameLog(1800);
        for (var i = 0; i < 1800; i++) log.Watch(() => StepAndDraw(WholeGame.Step));
        Goals.Report("battle: longest frame of the game's thread after the mask lifts", log.Longest, 16, " ms");
        log.TellTheLongest("battle: the first minute", 14);
        game.Quit();
        return Goals.IsAnyMissed ? 1 : 0;
    }

    public static int Run()
    {
        using var game = Begin();
        game.Drill();
        var emptyField = FrameWithPicture(0);
        Goals.Report("battle: frame with 90 ships against the empty field, software graphics", FrameWithPicture(90) / emptyField, 2, "x");
        var half = MeasureRules(150);
        var full = MeasureRules(300);
        Goals.Report("battle: step of the rules, 300 ships", full.Median, 2, " ms");
        Goals.Report("battle: 99 of 100 steps against the median", full.Slow / full.Median, 2, "x");
        Goals.Report("battle: 300 ships against 150", full.Median / half.Median, 2.6, "x");
        Goals.Report("battle: garbage of a frame, warm pools", full.Garbage / 1024, 1, " KB");
        Goals.Report("battle: full collections", full.FullCollections, 0);
        Goals.Report("battle: frame with 300 ships against the empty field, software graphics", FrameWithPicture(300) / emptyField, 4, "x");
        Goals.Report("battle: draw calls on a graphics card's path", DrawCallsOnACard(), 30);
        TellTheDearest(300);
        game.Quit();
        MeasureCruise(game, emptyField);
        return Goals.IsAnyMissed ? 1 : 0;
    }

    // Measures a cruise battle of ten formations of forty. The goals are those for 300 ships in the lanes, and a third more.
    static void MeasureCruise(WholeGame game, double emptyField)
    {
        const int ships = 400;
        const double share = ships / 300.0;
        game.EnterCruise(step: 3, playerLevel: 10);
        var full = MeasureRules(ships);
        Goals.Report("cruise: step of the rules, 400 ships", full.Median, 2 * share, " ms");
        Goals.Report("cruise: 99 of 100 steps against the median", full.Slow / full.Median, 2, "x");
        Goals.Report("cruise: garbage of a frame, warm pools", full.Garbage / 1024, share, " KB");
        Goals.Report("cruise: frame with 400 ships against the empty field, software graphics", FrameWithPicture(ships) / emptyField, 4 * share, "x");
        TellTheDearest(ships);
    }

    static Sample MeasureRules(int ships)
    {
        WarmUp(ships);
        var (garbage, collections) = (0L, GC.CollectionCount(2));
        var steps = Times(Frames, ofThisThread: true, before: () => Crowd.KeepUp(ships),
            work: () => garbage += Meter.Garbage(() => GameLoop.Step(Step)));
        return new Sample(steps[Frames / 2], steps[Frames * 99 / 100], (double)garbage / Frames, GC.CollectionCount(2) - collections);
    }

    static double FrameWithPicture(int ships)
    {
        WarmUp(ships);
        return Times(60, () => StepAndDraw(), before: () => Crowd.KeepUp(ships))[30];
    }

    // Software graphics take fewer textures in one call.
    static int DrawCallsOnACard()
    {
        var isSoftware = Gpu.IsSoftware;
        Gpu.IsSoftware = false;
        Stage.Draw();
        Gpu.IsSoftware = isSoftware;
        return Batch.DrawCalls;
    }

    static void TellTheDearest(int ships)
    {
        var log = new FrameLog(Frames);
        Times(Frames, () => log.Watch(() => GameLoop.Step(Step)), before: () => Crowd.KeepUp(ships));
        log.TellTheLongest($"steps with {ships} ships", 12);
        Costs.AreByClass = true;
        Times(Frames, () => GameLoop.Step(Step), before: () => Crowd.KeepUp(ships));
        Costs.AreByClass = false;
        foreach (var (name, cost) in Costs.TakeDearest(8)) Goals.Tell("battle: " + name, cost / Frames);
        Console.WriteLine($"     battle: bytes in {Frames} frames: {Costs.TakeLitterers(8)}");
    }

    // Plays until the fleets have met, and many ships have been through their pools.
    static void WarmUp(int ships) => Times(ships == 0 ? 10 : 1500, () => GameLoop.Step(WholeGame.Step), before: () => Crowd.KeepUp(ships));

    static void StepAndDraw(float step = Step)
    {
        if (TavoModalDialogManager.inModel) TavoModalDialogManager.ExitAllWindow();
        GameLoop.Step(step);
        Stage.Draw();
        Window.ShowPicture();
    }

    /// <param name="ofThisThread">Leaves out waiting for others. Not for pictures: graphics in software have threads of their own.</param>
    /// <returns>Milliseconds of each call, the shortest first.</returns>
    static double[] Times(int count, Action work, Action before = null, bool ofThisThread = false)
    {
        var times = new double[count];
        for (var i = 0; i < count; i++)
        {
            before?.Invoke();
            var start = FrameCost.Now;
            work();
            var cost = FrameCost.Now.Since(start);
            times[i] = ofThisThread ? cost.Own : cost.Passed;
        }
        Array.Sort(times);
        return times;
    }
}
