using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Drive;

// A player who understands nothing and tries everything. His dice follow a seed, but the frames do not: what he did is in the log.
sealed partial class Driver
{
    const float MonkeyPause = 0.12f, SecondsUntilTrapped = 30;
    const int DeedsUntilBored = 40;    // of a battle, which is hurried from then on
    const string LostOnTheLine = "|rsp=null|rspCode=-3|";    // how a request is logged that a cut has failed

    static readonly string[] scribbles = ["a", "Aurora", "0", "-1", "99999999999", "<b>{0}", "' OR 1=1 --", "灯", "   "];

    readonly Dictionary<string, int> timesTouched = [];
    Random whim;
    bool isMonkeyAtWork;    // he goes on after an error, so that one run names them all

    /// <param name="words">For how many seconds, and a seed.</param>
    IEnumerable LetMonkeyPlay(string[] words)
    {
        whim = new Random(int.Parse(Environment.GetEnvironmentVariable("MONKEY_SEED") ?? words[1]));
        var deedsInBattle = 0;
        Window.BetweenPictures = () =>
        {
            for (var i = 0; i < HurriedStepsPerPicture && deedsInBattle > DeedsUntilBored && !KzBattle.isGameStop; i++) GameLoop.Step(WholeGame.Step);
        };
        var lastChoice = Clock.RealNow;
        isMonkeyAtWork = true;
        for (var end = Clock.RealNow + float.Parse(words[0]); Clock.RealNow < end;)
        {
            deedsInBattle = BattleIsNotBuilt() == null ? deedsInBattle + 1 : 0;
            var within = Touchables();
            if (within.Count > 0) lastChoice = Clock.RealNow;
            if (Clock.RealNow - lastChoice > SecondsUntilTrapped) throw new StepFailed("this screen has no way on.");
            foreach (var wait in DoAnything(within)) yield return wait;
            yield return Wait.RealSeconds(MonkeyPause);
        }
        Window.BetweenPictures = null;
        isMonkeyAtWork = false;
        Console.WriteLine($"  ({timesTouched.Values.Sum()} touches of {timesTouched.Count} things)");
        errors.RemoveAll(error => error.Contains(LostOnTheLine));
        if (errors.Count > 0) throw new StepFailed("this was logged:\n" + string.Join('\n', errors.Distinct()));
    }

    IEnumerable DoAnything(List<SceneObject> within) => whim.Next(100) switch
    {
        < 30 when Pointer.Selected?.Get<TextField>() != null => Type(Noted("types", scribbles[whim.Next(scribbles.Length)])),
        < 75 when within.Count > 0 => Tap(Touch(within)),
        < 85 when within.Count > 0 => Drag(Touch(within), AnyPoint()),
        < 90 => Tap(Noted("taps", AnyPoint())),
        < 93 => Drag(Noted("drags from", AnyPoint()), AnyPoint()),
        < 96 => Scroll(AnyPoint(), whim.Next(-5, 3)),
        96 => CutTheLine(),
        _ => Strike(Noted("strikes", "Escape")),
    };

    static IEnumerable CutTheLine()
    {
        var player = Noted("cuts the line of", DataUser.instance?.id ?? "nobody");
        return Await(server.Worker.Ask(() =>
        {
            server.Online.Find(player)?.Close();
            return true;
        }));
    }

    /// <summary>Curiosity: of the things within reach, one of those he has touched least.</summary>
    string Touch(List<SceneObject> within)
    {
        var thing = within.MinBy(each => timesTouched.GetValueOrDefault(KindOf(each)) + whim.NextDouble() * 1.5);
        timesTouched[KindOf(thing)] = timesTouched.GetValueOrDefault(KindOf(thing)) + 1;
        Noted("touches", thing.Path);
        var place = PlaceOf(thing);
        return $"{place.X:0} {Screen.Height - place.Y:0}";
    }

    // Sixty missions on a map are one thing to try, not sixty.
    static string KindOf(SceneObject thing) => string.Concat(thing.Path.Where(letter => !char.IsDigit(letter)));

    string AnyPoint() => $"{whim.Next((int)Screen.Width)} {whim.Next((int)Screen.Height)}";

    static string Noted(string verb, string what)
    {
        Log.Output.WriteLine($"The monkey {verb} {what}");
        return what;
    }

    static List<SceneObject> Touchables() =>
        [.. Everywhere<Component>().Where(c => c.On && c is IPointerDown or IPointerClick).Select(c => c.Object).Distinct().Where(IsWithinReach)];

    static bool IsWithinReach(SceneObject thing)
    {
        if (thing.Rect == null && Camera.Main == null || !Screen.Area.Contains(PlaceOf(thing))) return false;
        var top = Pointer.HitsAt(PlaceOf(thing)).FirstOrDefault();
        return top == null ? thing.Rect == null : top.IsOrIsBelow(thing);
    }
}
