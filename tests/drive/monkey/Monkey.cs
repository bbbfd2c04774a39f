using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Drive;

/// <summary>
/// A player who understands nothing and tries everything. Its touches go straight to <see cref="Input"/>, so that they also
/// arrive in steps that are not drawn. Its dice follow a seed, but the frames do not: what it did is in the log.
/// </summary>
/// <param name="errands">Steps that now and then bring it where it would seldom get by itself.</param>
/// <param name="cutLine">Cuts its connection, and lets that much time pass on the server.</param>
sealed class Monkey(int seed, float seconds, Dictionary<string, Func<IEnumerable>> errands, Action<TimeSpan> cutLine)
{
    const float SecondsWithNothingInReach = 120;    // real ones
    const int DeedsUntilCutIsFelt = 30;
    const float SecondsBetweenCuts = 30, SecondsBetweenBattles = 100;    // the game's
    const float SecondsOfBattle = 25;    // on its own clock; a battle whose clock stands is never ended for it
    const int DeedsRemembered = 12;

    static readonly string[] scribbles = ["a", "Aurora", "Mara", "0", "-1", "99999999999", "<b>{0}", "' OR 1=1 --", "灯", "   ", new('W', 200)];
    static readonly string[] waysOut = ["Close", "GoBack", "Quit", "Return", "Skip", "Later", "OK", "No", "MainLabel", "Guest", "Login"];

    // These throw away what the run is about, and are kept for its end. With every third seed it skips the first battle.
    readonly string[] lastOfAll = ["SignOut", "QuitTutorialBattle/Box/Quit", .. seed % 3 == 0 ? [] : new[] { "QuitTutorialBattle/Box/Skip" }];

    readonly Random whim = new(seed);
    readonly Curiosity curiosity = new(new Random(seed));
    readonly Whereabouts whereabouts = new();
    readonly Dictionary<string, int> timesSent = [];
    readonly Queue<string> lastDeeds = [];
    readonly float began = Clock.SinceStart;
    readonly float beganInGame = Clock.RealNow;
    float lastChoice = Clock.SinceStart, lastCut, lastBattle;
    int deeds, deedsAtLastCut, cuts;
    string lastRoom;
    bool mayRetreat;    // from this battle; a new player who always does would never get past the first mission

    /// <summary>Why it cannot go on, or null.</summary>
    public string Trap => whereabouts.Trap is { } trap ? $"{trap} has no way on."
        : Clock.SinceStart > lastChoice + SecondsWithNothingInReach ? $"nothing can be touched in {whereabouts.Place}." : null;

    /// <summary>Its time is up, and it has left any page or dialog that it was trying to leave.</summary>
    public bool IsDone => Age > seconds && (!whereabouts.IsBored || BattleMain.current != null);

    public bool IsBoredOfBattle => BattleMain.current != null && whereabouts.IsBoredOfRoom;

    /// <summary>At any other time a request without an answer is the server's fault.</summary>
    public bool HasLostLineOfLate => cuts > 0 && deeds <= deedsAtLastCut + DeedsUntilCutIsFelt;

    bool IsLeftToCaptain => IsBoredOfBattle && !KzBattle.isGameStop && !TavoModalDialogManager.inModel;
    bool MayBeSent => errands.Count > 0 && KzWorldData.missionPass.IsPassNormal(1);
    float Age => Clock.SinceStart - began;

    /// <summary>Its last deeds that have not been reported yet.</summary>
    public IEnumerable<string> TakeLastDeeds()
    {
        while (lastDeeds.TryDequeue(out var deed)) yield return deed;
    }

    public IEnumerable<string> Report() =>
    [
        $"seed {seed}: {Age:0} seconds, in which it played {(Clock.RealNow - beganInGame) / 60:0} minutes, " +
            $"{deeds} deeds, {cuts} cuts, {curiosity.Report}",
        .. whereabouts.Report(),
    ];

    public IEnumerable DoAnything()
    {
        whereabouts.Look();
        if (IsLeftToCaptain) ShortenBattle();
        var within = Touchables();
        if (within.Count > 0) lastChoice = Clock.SinceStart;
        if (BattleMain.current == null) mayRetreat = whim.Next(4) == 0;
        else lastBattle = Clock.RealNow;
        within.RemoveAll(IsShunned);
        foreach (var wait in Choose(within)) yield return wait;

        // Mostly the monkey waits to see what has come of it. Sometimes it does not.
        var isHasty = whim.Next(4) == 0;
        if (isHasty) curiosity.LoseTrack();
        yield return Wait.RealSeconds(isHasty ? Between(0, 0.2f) : Between(0.4f, 0.8f));
    }

    IEnumerable Choose(List<SceneObject> within)
    {
        // A new login closes every dialog, and would set the monkey free from one that has no way on.
        if (whim.Next(40) == 0 && Clock.RealNow > lastCut + SecondsBetweenCuts && !whereabouts.IsBored) return CutLine(within);
        if (within.Count > 0 && HasJustChangedPage() && MayBeSent && whim.Next(3) == 0) return RunErrand();
        if (Lights() is { Count: > 0 } lights && whim.Next(3) > 0) return FollowGuide(lights);
        if (within.Count == 0) return whim.Next(3) == 0 ? Fumble() : Array.Empty<Wait>();
        if (Pointer.Selected?.Get<TextField>() != null && whim.Next(2) == 0) return Type();
        if (within.Find(LeadsToBattle) is { } start && whim.Next(6) == 0) return Tap("is keen on", start);
        if (whereabouts.IsBored && !IsLeftToCaptain && whim.Next(3) > 0) return Tap("looks for a way out at", WayOut(within));
        return whim.Next(100) switch
        {
            < 58 => Tap("taps", Pick(within)),
            < 66 => TapTwo(Pick(within), null),
            < 74 => TapTwo(Pick(within), OneOf(within)),
            < 76 => Tap("holds", Pick(within), held: 1),
            < 88 => DragSomething(within),
            _ => Fumble(),
        };
    }

    // An errand takes the monkey only from pages that it does not yet have to find its way out of.
    bool HasJustChangedPage()
    {
        var (before, now) = (lastRoom, lastRoom = whereabouts.Room);
        return before != now && $"{before} {now}".Split(' ') is ["page", _, "page", _] && whereabouts.IsInBareRoom && WholeGame.isQuiet;
    }

    // A battle is one thing to try among hundreds, but it is how the monkey gets on.
    bool LeadsToBattle(SceneObject thing) => (thing.Parent?.Name, thing.Name) switch
    {
        (_, "Start" or "Fight") => true,
        ("Missions", var name) => int.TryParse(name, out var mission) && IsNext(mission),
        ("MainLabels", "World") => Clock.RealNow > lastBattle + SecondsBetweenBattles && LobbyMainLabelInfo.curMainLabel != LobbyMainLabel.World,
        ("World", "Chapter1") => Clock.RealNow > lastBattle + SecondsBetweenBattles,
        _ => false,
    };

    static bool IsNext(int mission) => KzWorldData.missionPass.IsOpen(mission, 0) && !KzWorldData.missionPass.IsPassNormal(mission);

    bool IsShunned(SceneObject thing) =>
        Age < 0.85f * seconds && lastOfAll.Any(thing.Path.Contains) || !mayRetreat && thing.Path.Contains("QuitBattle/Box/Quit");

    // Curiosity would keep it in the pause, where the battle does not get on.
    SceneObject Pick(List<SceneObject> within) => IsLeftToCaptain ? OneOf(within) : curiosity.Choose(whereabouts.Place, within);

    SceneObject WayOut(List<SceneObject> within)
    {
        curiosity.LoseTrack();
        var likely = within.FindAll(thing => waysOut.Any(thing.Path.Contains));
        return OneOf(likely.Count > 0 && whim.Next(3) > 0 ? likely : within);
    }

    // Not in the middle of a lesson, which does not reckon with an end out of the blue.
    void ShortenBattle()
    {
        if (BattleMain.current is Kz2BattleMain) Captain.Board<Captain>();
        if (KzBattle.gameTimer < SecondsOfBattle || TavoUIGuide.InWorking() || NetProblemGameStop.isInError) return;
        var isWon = whim.Next(4) > 0;
        Note(isWon ? "is given the battle" : "is beaten");
        BattleMain.current.GameEnd(isWon ? 0 : 1);
    }

    // ---- deeds ----

    IEnumerable Tap(string verb, SceneObject thing, float held = 0)
    {
        Note($"{verb} {thing.Path}");
        return Tap(BarePlaceOf(thing), held);
    }

    /// <param name="second">Null for the same again.</param>
    IEnumerable TapTwo(SceneObject first, SceneObject second)
    {
        Note(second == null ? $"taps twice {first.Path}" : $"taps {first.Path} and at once {second.Path}");
        var (here, there) = (Driver.PlaceOf(first), Driver.PlaceOf(second ?? first));
        foreach (var wait in Tap(here)) yield return wait;
        yield return Wait.RealSeconds(Between(0, 0.2f));
        foreach (var wait in Tap(there)) yield return wait;
    }

    IEnumerable DragSomething(List<SceneObject> within)
    {
        curiosity.LoseTrack();
        var (loose, sockets) = (within.FindAll(thing => thing.Get<IBeginDrag>() != null), within.FindAll(thing => thing.Get<IDrop>() != null));
        var dragged = OneOf(loose.Count > 0 ? loose : within);
        var socket = sockets.Count > 0 && whim.Next(4) > 0 ? OneOf(sockets) : null;
        var goal = socket != null ? Driver.PlaceOf(socket) : whim.Next(3) == 0 ? Screen.Center : AnyPoint();    // lessons want the middle lane
        Note($"drags {dragged.Path} to {socket?.Path ?? goal.ToString()}");
        return Drag(Driver.PlaceOf(dragged), goal);
    }

    IEnumerable FollowGuide(List<Vector2> lights)
    {
        curiosity.LoseTrack();
        Note($"follows the guide to {string.Join(", ", lights)}: {TavoUIGuide.instance.textMain.Content}");
        return lights is [var from, var to] ? Drag(from, to) : Tap(lights[0]);
    }

    IEnumerable RunErrand()
    {
        var step = errands.Keys.MinBy(each => timesSent.GetValueOrDefault(each) + whim.NextDouble());
        timesSent[step] = timesSent.GetValueOrDefault(step) + 1;
        Note($"is sent: {step}");
        curiosity.LoseTrack();
        lastRoom = null;
        return errands[step]();
    }

    IEnumerable Fumble()
    {
        var (point, other) = (AnyPoint(), AnyPoint());
        var under = Pointer.HitsAt(point).FirstOrDefault()?.Path ?? "the world";
        var (what, deed) = whim.Next(10) switch
        {
            < 4 => ($"taps {point} on {under}", Tap(point)),
            < 6 => ($"drags {point} on {under} to {other}", Drag(point, other)),
            < 8 => ($"turns the wheel over {under}", TurnWheel(point)),
            _ => ("strikes Escape", Strike(Key.Escape)),
        };
        Note(what);
        return deed;
    }

    IEnumerable Type()
    {
        var (text, key) = (OneOf(scribbles), OneOf([Key.Enter, Key.Tab, Key.Backspace, Key.Left]));
        Note($"types \"{text}\" and {key}");
        Input.Type(text);
        yield return null;
        foreach (var wait in Strike(key)) yield return wait;
    }

    // Right after a tap, whose request may be on its way. Now and then it is because its machine has slept.
    IEnumerable CutLine(List<SceneObject> within)
    {
        if (within.Count > 0)
            foreach (var wait in Tap("taps", Pick(within))) yield return wait;
        var sleep = TimeSpan.FromHours(whim.Next(3) == 0 ? whim.Next(1, 30) : 0);
        Note($"loses the line, and {sleep.TotalHours} hours pass");
        curiosity.LoseTrack();
        (lastCut, deedsAtLastCut, cuts) = (Clock.RealNow, deeds, cuts + 1);
        cutLine(sleep);
    }

    void Note(string deed)
    {
        var line = $"{Age:0.0} [{whereabouts.Place}] The monkey {deed}";
        Log.Output.WriteLine(line);
        Log.Output.Flush();
        lastDeeds.Enqueue(line);
        if (lastDeeds.Count > DeedsRemembered) lastDeeds.Dequeue();
        whereabouts.CountDeed();
        deeds++;
    }

    // ---- its hand ----

    IEnumerable Tap(Vector2 point, float held = 0)
    {
        Input.Press(point);
        yield return null;
        if (held > 0) yield return Wait.RealSeconds(held);
        LetGo(point);
        yield return null;
    }

    IEnumerable Drag(Vector2 from, Vector2 to)
    {
        const int steps = 6;
        Input.Press(from);
        for (var i = 1; i <= steps; i++)
        {
            yield return null;
            Input.Move(Vector2.Lerp(from, to, (float)i / steps));
        }
        yield return null;
        LetGo(to);
    }

    // What it shuns may have slid under its finger.
    void LetGo(Vector2 point) => Input.Release(Pointer.Selected is { } pressed && IsShunned(pressed) ? Vector2.Zero : point);

    IEnumerable TurnWheel(Vector2 point)
    {
        Input.Move(point);
        Input.Turn(whim.Next(-8, 5));
        yield return null;
    }

    static IEnumerable Strike(Key key)
    {
        Input.Press(key);
        Input.Release(key);
        yield return null;
    }

    // ---- its eyes ----

    static List<Vector2> Lights() => TavoUIGuide.instance != null ? [.. TavoUIGuide.instance.focusMask.Asked] : [];

    static List<SceneObject> Touchables()
    {
        return [.. Driver.Everywhere<Component>().Where(IsListener).Select(each => each.Object).Distinct().Where(IsWithinReach)];
    }

    static bool IsWithinReach(SceneObject thing)
    {
        if (thing.Rect == null && Camera.Main == null || !Screen.Area.Contains(Driver.PlaceOf(thing))) return false;
        var top = Pointer.HitsAt(Driver.PlaceOf(thing)).FirstOrDefault();
        return top == null ? thing.Rect == null : top.IsOrIsBelow(thing);
    }

    // The middle of a dialog is covered by what stands in it, and a tap there would not be one on the dialog.
    Vector2 BarePlaceOf(SceneObject thing)
    {
        var middle = Driver.PlaceOf(thing);
        if (thing.Rect == null) return middle;
        var area = thing.Rect.Area.Placed(thing.World);
        var places = Enumerable.Range(0, 10).Select(_ => new Vector2(Between(area.Min.X, area.Max.X), Between(area.Min.Y, area.Max.Y)));
        return places.Prepend(middle).Where(Screen.Area.Contains).FirstOrDefault(place => ListenerAt(place) == thing, middle);
    }

    static SceneObject ListenerAt(Vector2 place)
    {
        var thing = Pointer.HitsAt(place).FirstOrDefault();
        while (thing != null && !thing.Components.Any(IsListener)) thing = thing.Parent;
        return thing;
    }

    static bool IsListener(Component component) => component.On && component is IPointerDown or IPointerClick or IBeginDrag;

    // ---- its dice ----

    T OneOf<T>(IReadOnlyList<T> things) => things[whim.Next(things.Count)];
    float Between(float least, float most) => least + whim.NextSingle() * (most - least);
    Vector2 AnyPoint() => new(whim.Next((int)Screen.Width), whim.Next((int)Screen.Height));
}
