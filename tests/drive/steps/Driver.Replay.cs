using System.Collections;
using System.Diagnostics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Drive;

// One battle twice: here, drawn and heard, and in a program without a window.
sealed partial class Driver
{
    /// <summary>Without a graphics card, drawing every step would take a quarter of an hour.</summary>
    const int ReplayStepsPerPicture = 10;

    /// <param name="words">A mission and a seed.</param>
    static IEnumerable Replay(string[] words)
    {
        var (mission, seed) = (int.Parse(words[0]), int.Parse(words[1]));
        using var blind = StartAnother("campaign", "--mission", words[0], "--seed", words[1]);
        var report = blind.StandardOutput.ReadToEndAsync();

        foreach (var wait in Until(LobbyIsBusy)) yield return wait;
        foreach (var wait in BecomeExpected(mission)) yield return wait;
        Battles.PayAndEnter(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission });

        Outcome? outcome = null;
        Window.BetweenPictures = () =>
        {
            outcome = FightOnFixedSteps(CampaignRun.DiceOf(mission, seed));
            Window.BetweenPictures = null;
        };
        while (outcome == null || !report.IsCompleted) yield return null;
        if (!report.Result.Contains(outcome.ToString())) throw new StepFailed($"here it was {outcome}, and without a window: {report.Result}");
        Console.WriteLine($"  both times: {outcome}");
    }

    static Outcome FightOnFixedSteps(int seed)
    {
        while (BattleMain.current == null) GameLoop.Step(WholeGame.Step);
        WholeGame.SeedOnceChecked(seed);
        while (!BattleMain.current.initBattleOK) GameLoop.Step(WholeGame.Step);
        TavoUIGuide.Close();
        TavoModalDialogManager.ExitAllWindow();

        GameLoop.Draw = () =>
        {
            if (Clock.FrameCount % ReplayStepsPerPicture == 0) Stage.Draw();
        };
        return WholeGame.Fight();
    }

    /// <summary>This very program once more, with other words.</summary>
    static Process StartAnother(params string[] words) =>
        Process.Start(new ProcessStartInfo("dotnet", [typeof(Driver).Assembly.Location, .. words]) { RedirectStandardOutput = true });
}
