using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Drive;

// Lets the monkey loose, and judges what comes of it.
sealed partial class Driver
{
    const int MonkeyStepsPerPicture = 5;

    // A shared server finds the monkey's victories too quick. The game says so and goes on.
    static readonly string doubt = $"rspCode={RspCode.Doubted}|";

    // How a request is logged that a cut has failed, or that found no line any more.
    static readonly string[] lostOnTheLine =
    [
        $"rspCode={RspCode.RspTimeout}|", $"rspCode={RspCode.NoConnection}|", "rspState ==Error, send error",
        $"SetServerRspError: rspCode={RspCode.RspTimeout},",
    ];

    readonly Dictionary<string, Func<IEnumerable>> errands = [];
    Monkey monkey;    // it goes on after an error, so that one run names them all

    IEnumerable NoteErrand(string step)
    {
        var (verb, rest) = step.Split(' ', 2) is [var first, var others] ? (first, others) : (step, "");
        errands[step] = () => Do(verb, rest);
        yield break;
    }

    /// <param name="words">For how many real seconds, and a seed.</param>
    IEnumerable LetMonkeyPlay(string[] words)
    {
        var seconds = float.Parse(Environment.GetEnvironmentVariable("MONKEY_SECONDS") ?? words[0]);
        monkey = new Monkey(int.Parse(Environment.GetEnvironmentVariable("MONKEY_SEED") ?? words[1]), seconds, errands, CutLine);
        var usualPace = Window.BetweenPictures;
        Window.BetweenPictures = HurryMonkey;
        Log.Entry += HearOfMonkey;
        while (monkey.Trap == null && !monkey.IsDone)
            foreach (var wait in monkey.DoAnything()) yield return wait;
        Log.Entry -= HearOfMonkey;
        Window.BetweenPictures = usualPace;

        TellWhereMonkeyWas();
        var (trap, lastDeeds) = (monkey.Trap, string.Join('\n', monkey.TakeLastDeeds()));
        monkey = null;
        if (trap != null) throw new StepFailed($"{trap} Its last deeds:\n{lastDeeds}");
        if (errors.Count > 0) throw new StepFailed("this was logged:\n" + string.Join('\n', errors.Distinct()));
    }

    // Not while the server is asked: its answers would seem late.
    void HurryMonkey()
    {
        var steps = monkey.IsBoredOfBattle ? HurriedStepsPerPicture : MonkeyStepsPerPicture;
        for (var i = 0; i < steps && monkey != null && WholeGame.isQuiet && !GameLoop.IsQuitting; i++) GameLoop.Step(WholeGame.Step);
    }

    // The game ends itself after an error that it cannot live with.
    protected override void Quit()
    {
        if (monkey != null) TellWhereMonkeyWas();
    }

    void TellWhereMonkeyWas()
    {
        foreach (var line in monkey.Report()) Console.WriteLine($"  {line}");
    }

    // The console shows all that is known of a fault, in case the log cannot be had.
    void HearOfMonkey(string message, string stack, LogType type)
    {
        if (!errors.Contains(message)) return;
        if (message.Contains(doubt) || monkey.HasLostLineOfLate && lostOnTheLine.Any(message.Contains)) errors.Remove(message);
        else if (errors.Count(error => error == message) == 1)
        {
            var ourCalls = stack.Split('\n').Where(call => call.Contains("Lampwarden.") && !call.Contains("Log.")).Take(12);
            Console.WriteLine(string.Join('\n', [.. monkey.TakeLastDeeds(), $"LOGGED  {message}", .. ourCalls, ""]));
        }
    }

    /// <summary>No monkey would fill five places: the veteran has a fleet at sea, and others ready for five against five and breakthroughs.</summary>
    static IEnumerable MusterFleets() => ChangePlayer(player =>
    {
        player.FleetSimpleInUse.Units = [.. player.FleetInUse.Units];
        player.FleetSimpleInUse.CustomUnits = [.. player.FleetInUse.CustomUnits];
        var atSea = player.CustomUnits[1].Id;    // a light one: without the heaviest, the others could not be published
        player.P5v5Fleets[0].CustomUnits = [.. player.CustomUnits.Select(ship => ship.Id).Where(id => id != atSea)];
        player.CruiseFleets.Clear();
        player.CruiseFleets.Add(new()
        {
            Id = 1, Level = 1, Battles = 20, SailTime = server.Now, RefreshTime = server.Now,
            CustomUnits = [atSea, 0, 0, 0, 0], Units = ["", "Human_Tank", "Human_Fighter", "Human_Flash", "Human_Cruiser"],
        });
    });
}
