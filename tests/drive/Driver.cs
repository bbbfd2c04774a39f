using System.Collections;
using System.Numerics;
using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using SkiaSharp;

namespace Lampwarden.Tests.Drive;

/// <summary>
/// Plays the real program from a script. It runs within the program, so that it can look for objects and texts, but
/// its hand moves the mouse of the display. README.md beside it lists the steps.
/// </summary>
sealed partial class Driver : Component
{
    static float Patience => listens ? 20 : 120;    // a machine may have much else to do
    const int ExtraStepsInAHurry = 2;
    const string WithoutWindow = "--no-window";

    sealed class StepFailed(string reason) : Exception(reason);

    static string[] lines;
    static string pictures;
    static string failure;
    static string translatedTo;    // null when it is played in the script's own language
    static bool isWaiting;
    static bool isPlayedThrough;

    readonly List<string> errors = [];    // logged, and not expected yet
    readonly HashSet<string> keysSeen = [];    // in place of texts
    readonly Hand hand = HasWindow ? new HandOnDisplay() : new HandWithoutWindow();
    (SceneObject Thing, Vector2 Place) lastSeen;

    /// <returns>0 when every step held and nothing unexpected was logged.</returns>
    public static int Play(string script, string outFolder, string[] options)
    {
        lines = File.ReadAllLines(script);
        pictures = Directory.CreateDirectory(outFolder).FullName;
        using var newPlayer = options.Contains("--data") ? null : new TempFolder();
        if (newPlayer != null) options = [.. options, "--data", newPlayer.Path];
        if (Setting("player") is { } kept && Directory.Exists(kept)) BringBack(kept, options[Array.IndexOf(options, "--data") + 1]);
        if (HasSeveralLives) return PlayLives(options);
        if (Setting("scene") is { } scene && !options.Contains("--scene")) options = [.. options, "--scene", scene];
        ChooseLanguage(ref options);
        if (options.Contains(WithoutWindow))
        {
            options = [.. options.Except([WithoutWindow])];
            Desktop.Play.RunWithoutWindow = RunWithoutWindow;
        }
        timesFrames = options.Contains(WithFrameTimes);
        options = [.. options.Except([WithFrameTimes])];
        Window.DrawsSeldom = !timesFrames;
        if (Setting("pace") == "hurried" && !timesFrames) Window.BetweenPictures = HurryWhileWaiting;
        PrepareServer(Setting("player"), Setting("server") == "shared");

        using var log = Log.Output = TextWriter.Synchronized(File.CreateText(Path.Combine(pictures, "log.txt")));
        var host = new SceneObject("Driver");
        Scene.Keep(host);
        var driver = host.Add<Driver>();
        var result = Desktop.Play.Run(options);
        if (result != 0) failure ??= $"The program ended with {result}.";
        if (driver.errors.Count > 0) failure ??= $"This was logged: {driver.errors[0]}";
        if (!isPlayedThrough) failure ??= "The program has ended in the middle of the script.";
        Console.WriteLine(failure == null ? "All steps held." : $"FAILED  {failure}\nThe game's log lies beside the pictures in {outFolder}.");
        return failure == null ? 0 : 1;
    }

    static bool HasWindow => Desktop.Play.RunWithoutWindow == null;

    static void RunWithoutWindow()
    {
        while (!GameLoop.IsQuitting) WholeGame.Frame();
        GameLoop.Close();
    }

    /// <summary>What a line at the top of the script says.</summary>
    static string Setting(string name) => lines.FirstOrDefault(l => l.StartsWith(name + " "))?[name.Length..].Trim();

    // The game follows the language of the machine.
    static void ChooseLanguage(ref string[] options)
    {
        var language = Setting("language") ?? "en";
        if (Array.IndexOf(options, "--language") is >= 0 and var at)
        {
            translatedTo = options[at + 1] != language ? options[at + 1] : null;
            language = options[at + 1];
            options = [.. options[..at], .. options[(at + 2)..]];
        }
        Environment.SetEnvironmentVariable("LC_ALL", language == "zh" ? "zh_CN" : "C");
    }

    protected override void Created() => Log.Entry += Hear;

    protected override void Start()
    {
        if (timesFrames) BeginToTimeFrames();
        Run(Follow());
    }

    void Hear(string message, string stack, LogType type)
    {
        if (type is LogType.Error or LogType.Exception or LogType.Assert) errors.Add(message);
    }

    IEnumerator Follow()
    {
        foreach (var line in lines.SelectMany(line => line.Trim() == ListenStep ? Listen() : [line]))
        {
            if (line == null)    // nobody has typed anything
            {
                yield return null;
                continue;
            }
            var words = line.Trim().Split(' ', 2, StringSplitOptions.TrimEntries);
            if (words[0] is "" or "scene" or "player" or "server" or "language" or "pace" || words[0][0] == '#') continue;
            if (words[0] == "quit") break;
            currentStep = line.Trim();
            IEnumerator step = null;
            while (failure == null)
            {
                try
                {
                    step ??= Do(words[0], words.Length > 1 ? words[1] : "").GetEnumerator();
                    if (!step.MoveNext()) break;
                    if (monkey == null) ExpectNoSurprise();
                }
                catch (StepFailed problem) { failure = $"{line.Trim()}: {problem.Message}"; }
                catch (Exception error) { failure = $"{line.Trim()}: {error}"; }    // or the program would run on without a driver
                if (failure == null) yield return step.Current;
            }
            if (failure != null && listens) ForgiveFailure();
            else if (failure != null) break;
            else Console.WriteLine($"  {line.Trim()}");
        }
        isPlayedThrough = true;
        if (timesFrames) TellLongestFrames();
        if (failure != null)
        {
            Console.WriteLine("The screen shows: " + string.Join(" | ", TextsOnScreen()));
            TakePicture("failed");
            yield return null;
        }
        GameLoop.Quit();
    }

    // Errors that the script speaks of later on may come early.
    void ExpectNoSurprise()
    {
        foreach (var error in errors)
            if (!lines.Any(l => l.StartsWith("expect-error ") && error.Contains(l[13..].Trim()))) throw new StepFailed($"this was logged: {error}");
    }

    IEnumerable Do(string verb, string what) => verb switch
    {
        "wait" when float.TryParse(what, out var seconds) => Rest(seconds),
        "wait" => Until(() => Find(what) == null ? Missing(what) : null),
        "gone" => Until(() => Find(what) == null ? null : $"{what} is still there."),
        "tap" when what.Split(" twice") is [var target, ""] => Tap(target, times: 2),
        "tap" => Tap(what),
        "tap-away" => TapAway(),
        "coins" when what.Split(' ') is [var money, var bills] =>
            ChangePlayer(player => (player.Account.Money, player.Account.Bill) = (int.Parse(money), int.Parse(bills))),
        "rush" => Rush(what.Split(" then ")),
        "agree" => AgreeWithServer(),
        "line" when what == "drops" => DropLine(),
        "line" when what.Split(' ') is ["slows", var longest] => SlowLine(int.Parse(longest)),
        "spare" => NameSpare(what),
        "hold" => Hold(what),
        "press" => Press(what),
        "move" => Move(what),
        "follow" => FollowGuide(),
        "reach" => Reach(what),
        "collect" => Collect(what),
        "due" => MakeDue(what),
        "guide" => ShowGuide(what),
        "release" => Release(),
        "drag" when what.Split(" to ") is [var from, var to] => Drag(from, to),
        "scroll" when what.Split(" to ") is [var path, var goal] => ScrollTo(path, goal),
        "scroll" when what.Split(' ') is [var path, var notches] => Scroll(path, int.Parse(notches)),
        "type" => Type(what),
        "key" => Strike(what),
        "expect" when translatedTo != null && what.Split(" = ")[^1] is var words && words.Any(char.IsLetter) => AwaitTranslation(words),
        "expect" when what.Split(" = ") is [var path, var text] => Until(() => Find(path) == null ? Missing(path) : Reads(path, text)),
        "expect" => Until(() => TextsOnScreen().Any(text => text.Contains(what)) ? null : "it is not on the screen."),
        "expect-error" => Until(() => errors.RemoveAll(e => e.Contains(what)) > 0 ? null : "it was not logged."),
        "days" => LetPass(TimeSpan.FromDays(float.Parse(what))),
        "hours" => LetPass(TimeSpan.FromHours(float.Parse(what))),
        "rival" => LetRival(what),
        "meet" => Meet(what),
        "fleet-list" => ShowFleetList(),
        "week-ends" => EndWeek(),
        "fleets" => SendFleets(int.Parse(what)),
        "ranks" => OpenRanks(what),
        "announce" => Announce(what),
        "page" => OpenPage(what.Split(' ')),
        "dialog" => OpenDialog(what),
        "rare" => OpenRare(what),
        "close" => CloseDialogs(),
        "battle" => EnterBattle(what.Split(' ')),
        "endless" => GoIntoTheDark(what.Split(' ')),
        "captain" when what == "wins" => LetCaptainWin(),
        "captain" => LetCaptainPlay(what),
        "launch" => Launch(what.Split(' ')),
        "skill" => ShowSkill(what.Split(' ')),
        "sink" => Sink(what),
        "advance" => Advance(float.Parse(what)),
        "replay" => Replay(what.Split(' ')),
        KillStep => Die(),
        "win" => DecideBattle(0),
        "cheat" => ClaimTooMuch(),
        "lose" => DecideBattle(1),
        "errand" => NoteErrand(what),
        "leave" => LeaveBattle(),
        "muster" => MusterFleets(),
        "window" => ResizeWindow(what.Split(' ')),
        "minimise" => Minimise(float.Parse(what)),
        "monkey" => LetMonkeyPlay(what.Split(' ')),
        "picture" => Picture(what),
        "view" => View(what),
        _ => throw new StepFailed("what does that mean?"),
    };

    // ---- steps ----

    static IEnumerable Rest(float seconds)
    {
        isWaiting = true;
        yield return Wait.RealSeconds(seconds);
        isWaiting = false;
    }

    /// <param name="problem">What is not yet as it should be; null when all is well.</param>
    static IEnumerable Until(Func<string> problem)
    {
        for (var end = Clock.SinceStart + Patience; problem() is { } reason;)
        {
            if (Clock.SinceStart > end) throw new StepFailed(reason);
            foreach (var wait in Idle()) yield return wait;
        }
    }

    /// <summary>A frame in which the hand does nothing.</summary>
    static IEnumerable Idle()
    {
        isWaiting = true;
        yield return null;
        isWaiting = false;
    }

    // The hand's moves arrive only with real frames, and the server's answers would seem late.
    static void HurryWhileWaiting()
    {
        for (var i = 0; i < ExtraStepsInAHurry && isWaiting && GameClient.isLoginOK && !GameClient.isInWaiting; i++) GameLoop.Step(WholeGame.Step);
    }

    // A tap is over before a slow machine has drawn its next picture, and a touchpad reports a second one at the very moment in which the
    // first one ends.
    IEnumerable Tap(string target, int times = 1)
    {
        foreach (var wait in PointAt(target)) yield return wait;
        for (var i = 0; i < times; i++)
        {
            hand.Press(true);
            hand.Press(false);
        }
        var taps = 0;
        foreach (var wait in Felt(() => (taps += Input.Touches.Count(t => t.Phase == TouchPhase.Ended)) == times)) yield return wait;
        if (taps != times) throw new StepFailed($"{taps} taps arrived.");
    }

    IEnumerable Hold(string target)
    {
        foreach (var wait in Press(target)) yield return wait;
        yield return Wait.RealSeconds(1);
        foreach (var wait in Release()) yield return wait;
    }

    /// <summary>Taps one after the other, a frame each, whatever moves, waits or covers them.</summary>
    static IEnumerable Rush(string[] targets)
    {
        Vector2 place = default;
        foreach (var target in targets)
        {
            if (IsPoint(target, out _) || Find(target) != null) place = PlaceOf(target);    // what has gone is tapped where it was
            else if (place == default) throw new StepFailed(Missing(target));
            Input.Press(place);
            yield return null;
            Input.Release(place);
        }
        yield return null;
    }

    IEnumerable Press(string target)
    {
        foreach (var wait in PointAt(target)) yield return wait;
        hand.Press(true);
        foreach (var wait in Felt(() => Input.Touches.Count > 0)) yield return wait;
    }

    IEnumerable PointAt(string target)
    {
        do
        {
            foreach (var wait in Until(() => WhyNotNow(target))) yield return wait;
            var place = PlaceOf(target);
            hand.MoveTo(place);
            foreach (var wait in Felt(() => Vector2.Distance(Input.Pointer, place) * Screen.PixelsPerUnit < 2)) yield return wait;
        }
        while (WhyNotNow(target) != null);
    }

    // When an answer is late, a sign covers the screen: a tap or a drop would end on it.
    static string WhyNotNow() => GameClient.isLoginOK && GameClient.isInWaiting ? "the game still waits for the server." : null;
    string WhyNotNow(string target) => Obstacle(target) ?? WhyNotNow();

    IEnumerable Release()
    {
        foreach (var wait in Until(WhyNotNow)) yield return wait;
        hand.Press(false);
        foreach (var wait in Felt(() => Input.Touches.Count == 0)) yield return wait;
    }

    // The display hands over a little later what the hand does. Outside the window the game feels nothing.
    static IEnumerable Felt(Func<bool> isFelt)
    {
        for (var end = Clock.SinceStart + 10; !isFelt() && Clock.SinceStart < end;) yield return null;
    }

    IEnumerable Move(string target)
    {
        hand.MoveTo(PlaceOf(target));
        yield return Wait.RealSeconds(0.2f);
    }

    IEnumerable Drag(string from, string to)
    {
        foreach (var wait in Press(from)) yield return wait;
        var start = PlaceOf(from);
        for (var i = 0; i <= 10; i++)
        {
            yield return Wait.RealSeconds(0.03f);
            if (Find(to) == null && !IsPoint(to, out _)) throw new StepFailed(Missing(to));
            hand.MoveTo(Vector2.Lerp(start, PlaceOf(to), i / 10f));
        }
        yield return Wait.RealSeconds(0.1f);
        foreach (var wait in Release()) yield return wait;
    }

    IEnumerable Scroll(string target, int notches)
    {
        foreach (var wait in Until(() => Obstacle(target))) yield return wait;
        hand.MoveTo(PlaceOf(target));
        for (var i = 0; i < Math.Abs(notches); i++)
        {
            yield return Wait.RealSeconds(0.05f);
            hand.Turn(up: notches > 0);
        }
        yield return Wait.RealSeconds(0.3f);
    }

    // Scrolls until the target lies on the screen as a whole, or as much of it as there is room for.
    IEnumerable ScrollTo(string target, string goal)
    {
        foreach (var wait in Until(() => Obstacle(target) ?? (Find(goal) == null ? Missing(goal) : null))) yield return wait;
        hand.MoveTo(PlaceOf(target));
        var last = new Area();
        for (var resting = 0; resting < 5;)
        {
            var area = Find(goal).Rect.Area.Placed(Find(goal).World);
            if (area.Min.Y >= 0 && area.Max.Y <= Screen.Height || area.Min.Y < 0 && area.Max.Y is > Screen.Height - 150 and <= Screen.Height)
                yield break;
            resting = area == last ? resting + 1 : 0;
            last = area;
            hand.Turn(up: area.Max.Y > Screen.Height);
            yield return Wait.RealSeconds(0.05f);
        }
        throw new StepFailed($"{goal} does not come nearer than {last}.");
    }

    IEnumerable Type(string text)
    {
        foreach (var letter in text)
        {
            if (!hand.Write(letter)) Input.Type(letter.ToString());    // as an input method would hand it over
            yield return Wait.RealSeconds(0.02f);
        }
        yield return Wait.RealSeconds(0.1f);
    }

    IEnumerable Strike(string key)
    {
        if (!hand.Strike(key)) throw new StepFailed("the keyboard has no such key.");
        yield return Wait.RealSeconds(0.1f);
    }

    static IEnumerable Picture(string name)
    {
        TakePicture(name);
        yield return null;
    }

    // ---- what is there ----

    static SceneObject Find(string path) => Scene.Find(path);

    static string Missing(string path)
    {
        if (timesFrames) return $"there is no {path}.";    // the search for a name like it would litter every frame that waits
        var names = Everywhere<Component>().Select(c => c.Name).Distinct();
        var name = path[(path.LastIndexOf('/') + 1)..];
        var near = names.Contains(name) ? name : Mistakes.Nearest(name, names);
        return $"there is no {path}." + (near == null ? "" : $" There is {Find(near)?.Path}.");
    }

    /// <summary>Two numbers are a point, counted from the top left as the tables of the interface do.</summary>
    static bool IsPoint(string target, out Vector2 point)
    {
        var numbers = TextValue.Numbers(target);
        point = numbers is [var x, var y] ? new Vector2(x, Screen.Height - y) : default;
        return numbers is { Length: 2 };
    }

    static Vector2 PlaceOf(string target) => IsPoint(target, out var point) ? point : PlaceOf(Find(target));

    public static Vector2 PlaceOf(SceneObject thing) =>
        thing.Rect is { } rect ? rect.Area.Placed(thing.World).Center : Camera.Main.ToScreen(thing.Position);

    // Why a player could not tap it now, or null.
    string Obstacle(string target)
    {
        if (IsPoint(target, out _)) return null;
        if (Find(target) is not { } thing) return Missing(target);
        var place = PlaceOf(target);
        var hasMoved = lastSeen != (thing, place);
        lastSeen = (thing, place);
        if (!Screen.Area.Contains(place)) return $"it lies outside of the screen, at {place}.";
        if (hasMoved) return "it does not come to rest.";
        var top = Pointer.HitsAt(place).FirstOrDefault();
        if (top is not null && top.Get<TavoUIGuideMask>() is { } mask && mask.LetsThrough(place)) return null;
        if (top is null || top.IsOrIsBelow(thing) || thing.IsOrIsBelow(top)) return null;
        return $"{top.Path} lies over it.";
    }

    static string Reads(string path, string text)
    {
        var thing = Find(path);
        string[] found = [.. TextsSeen().Where(seen => seen.Of.IsOrIsBelow(thing)).Select(seen => seen.Text)];
        return found.Any(each => each.Contains(text)) ? null : $"it reads \"{string.Join(" | ", found)}\".";
    }

    public static IEnumerable<T> Everywhere<T>() where T : class => Scene.All.SelectMany(s => s.Roots).SelectMany(r => r.AllBelow<T>());

    static IEnumerable<string> TextsOnScreen() => TextsSeen().Select(seen => seen.Text);

    /// <summary>What a player can read: not what has faded with its panel, or was scrolled out of its list.</summary>
    static IEnumerable<(SceneObject Of, string Text)> TextsSeen()
    {
        const float readable = 0.1f;    // of its full colour
        foreach (var (graphic, shade, window, _) in UiView.Drawn)
            if (graphic is Text { Content: not "" } text && text != null && text.Color.A * shade.A > readable &&
                text.Rect.Area.Placed(text.Object.World).Overlaps(window is { } mask ? mask.Cut(Screen.Area) : Screen.Area))
                yield return (text.Object, text.Content);
        foreach (var text in Everywhere<WorldText>())
            if (text is { On: true, Content: not "" } && text.Color.A > readable && Camera.Main != null
                && Screen.Area.Contains(Camera.Main.ToScreen(text.Object.Position)))
                yield return (text.Object, text.Content);
    }

    /// <summary>Where a text is missing, the game shows its key between two signs: "%1-Harbor-Ships%".</summary>
    protected override void Late()
    {
        foreach (var text in TextsOnScreen())
            if (MissingText().Match(text) is { Success: true } key && keysSeen.Add(key.Value))
                Log.Error($"The screen shows {key} in place of a text.");
    }

    [GeneratedRegex("%[A-Za-z0-9]+[-/][^%]*%")]
    private static partial Regex MissingText();

    // ---- pictures ----

    /// <summary>Takes a picture of the frame that is just being made.</summary>
    static void TakePicture(string name)
    {
        if (!HasWindow || timesFrames) return;
        GameLoop.Draw = () =>
        {
            Stage.Draw();
            Save(Path.Combine(pictures, name + ".png"));
        };
    }

    static void Save(string file)
    {
        var (width, height) = Window.Size;
        var (pixels, rows) = (new byte[width * height * 4], new byte[width * height * 4]);
        Gpu.Read(width, height, pixels);
        for (var row = 0; row < height; row++)
            pixels.AsSpan(row * width * 4, width * 4).CopyTo(rows.AsSpan((height - 1 - row) * width * 4));
        using var picture = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), rows);
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, png.ToArray());
    }
}
