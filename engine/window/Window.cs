using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Lampwarden.Engine;

/// <summary>The window: keeps the frame rate, listens between the frames, and shows the picture.</summary>
public static class Window
{
    const int HurriedFrameRate = 250;

    /// <summary>Small enough for a laptop of 768 lines, which has a title and a taskbar to show besides.</summary>
    const int SmallestWidth = 300;

    static readonly List<KeyboardKey> heldKeys = [];
    static (Vector2 Corner, float Scale) picture = (Vector2.Zero, 1);
    static Vector2 pointer;
    static bool isPressed, isUnfocused;

    public static bool IsMinimised { get; private set; }

    /// <summary>Opens it; without a size as large as the monitor allows. False when there is nowhere to open it.</summary>
    public static unsafe bool Open(string title, (int Width, int Height)? size = null)
    {
        if (XServer.IsMissing) return false;
        // Without the last one, the native library keeps the whole game waiting while the window is minimised.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.HiddenWindow | ConfigFlags.AlwaysRunWindow);
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        Raylib.SetTraceLogCallback(&HearOfGraphics);
        var (width, height) = size ?? (540, 1080);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady()) return false;
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        if (size == null) FillMonitor();
        Raylib.SetWindowMinSize(SmallestWidth, 2 * SmallestWidth);
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        Raylib.SetExitKey(KeyboardKey.Null);
        // Drivers learn the size with the first picture.
        Gpu.Open();
        Gpu.ClearWindow();
        Raylib.SwapScreenBuffer();
        Speakers.Open();
        FitPicture();
        GameLoop.Draw = Stage.Draw;
        CostDisplay.Add();
        return true;
    }

    // The monitor is known only once there is a window. It grows from its corner, so it must move as well to stay there.
    static void FillMonitor()
    {
        var monitor = Raylib.GetCurrentMonitor();
        var space = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        var height = (int)(space.Y * 0.9f);
        if (height <= 0) return;
        var corner = Raylib.GetMonitorPosition(monitor) + (space - new Vector2(height / 2, height)) / 2;
        Raylib.SetWindowSize(height / 2, height);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
        Raylib.PollInputEvents();
    }

    // What the native library tells while the window opens: who draws, and that there is no OpenGL 3.3, which it does not survive.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe void HearOfGraphics(int level, sbyte* text, sbyte* arguments)
    {
        var line = Logging.GetLogMessage((nint)text, (nint)arguments);
        if (line.Contains("Renderer:") && (line.Contains("llvmpipe") || line.Contains("softpipe") || line.Contains("SwiftShader")))
            Gpu.IsSoftware = true;
        if (!line.Contains("Error: 65542") && !line.Contains("Error: 65543") && !line.Contains("Error: 65545")) return;
        Console.Error.WriteLine($"The game needs OpenGL 3.3, and this machine does not offer it. {line}");
        Environment.Exit(1);
    }

    /// <summary>
    /// Something loads. Frames follow each other quickly then, but a machine that draws slowly does not draw them all.
    /// </summary>
    public static bool IsInHurry { get; set; }

    /// <summary>For scripted play: called between two pictures, it may run further frames that are not drawn.</summary>
    internal static Action? BetweenPictures { get; set; }

    /// <summary>For scripted play as well: nobody watches, and without a graphics card drawing is most of the work.</summary>
    internal static bool DrawsSeldom { get; set; }

    /// <summary>Runs the game until it is quit or the window closed.</summary>
    public static void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);
        var last = Stopwatch.GetTimestamp();
        long due = last, pictureDue = 0, longFrame = Stopwatch.Frequency / 20;
        while (!GameLoop.IsQuitting)
        {
            var length = Stopwatch.Frequency / (IsInHurry ? HurriedFrameRate : Clock.TargetFrameRate);
            due = Math.Max(due + length, Stopwatch.GetTimestamp() - length);    // a late frame is not made up for by short ones
            ListenUntil(due);
            var now = Stopwatch.GetTimestamp();
            var passed = (float)Stopwatch.GetElapsedTime(last, now).TotalSeconds;
            last = now;

            if (Raylib.WindowShouldClose()) GameLoop.Quit();
            TellMinimised();
            FitPicture();
            ScreenSaver.Step();
            var draws = !IsMinimised && (!IsInHurry && !DrawsSeldom || now >= pictureDue);
            GameLoop.Draw = null;
            BetweenPictures?.Invoke();
            GameLoop.Draw = draws ? Stage.Draw : null;
            GameLoop.Step(passed);
            Speakers.Step();
            Listen();
            if (!draws) continue;
            UnfinishedPicture.Await(Listen);
            Raylib.SwapScreenBuffer();
            Costs.EndDrawing();
            var shown = Stopwatch.GetTimestamp();
            if (shown - now > longFrame) Tween.BeginAfterWait();
            pictureDue = Math.Max(shown + (DrawsSeldom ? 20 : 2) * (shown - now), now + Stopwatch.Frequency / Clock.TargetFrameRate);
        }
        GameLoop.Close();
        Close();
    }

    /// <summary>Shows nothing but these lines until the player closes the window. They need no font of the machine.</summary>
    public static void ShowOnly(string lines)
    {
        while (!Raylib.WindowShouldClose())
        {
            var size = Raylib.GetScreenWidth() / 20;
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            Raylib.BeginBlendMode(BlendMode.Additive);    // the library's letters are not made for the game's own way of drawing
            Raylib.DrawText(lines, size, size * 4, size, Raylib_cs.Color.RayWhite);
            Raylib.EndBlendMode();
            Raylib.EndDrawing();
        }
        Close();
    }

    internal static void Close()
    {
        GameLoop.Draw = null;
        Speakers.Close();
        Gpu.Close();
        Raylib.CloseWindow();
    }

    // The system shuts down, or somebody stops the program in its terminal or closes that: it says its last words all the same.
    // Whoever asks twice means it.
    static void Leave(PosixSignalContext signal)
    {
        signal.Cancel = !GameLoop.IsQuitting;
        GameLoop.Quit();
    }

    // The game goes on while the window is minimised, or its connections would starve. Only picture and sound rest.
    static void TellMinimised()
    {
        if (IsMinimised == Raylib.IsWindowMinimized()) return;
        IsMinimised = !IsMinimised;
        Speakers.Mute(IsMinimised);
        Life.TellPaused(IsMinimised);
    }

    // ---- listening ----

    // The native library forgets a button that went down and up between two looks, so there are many.
    static void ListenUntil(long due)
    {
        while (true)
        {
            Listen();
            var left = (due - Stopwatch.GetTimestamp()) * 1000 / Stopwatch.Frequency;
            if (left <= 0) return;
            Thread.Sleep((int)Math.Min(left, 3));
        }
    }

    static void Listen()
    {
        Raylib.PollInputEvents();
        var position = ToScreen(Raylib.GetMousePosition());
        if (position != pointer) Input.Move(pointer = position);
        // The native library lets go of all buttons when the player turns to another window.
        var hasLeft = !isUnfocused && !Raylib.IsWindowFocused();
        isUnfocused = !Raylib.IsWindowFocused();
        if (isPressed != Raylib.IsMouseButtonDown(MouseButton.Left))
        {
            isPressed = !isPressed;
            if (isPressed) Input.Press(position);
            else if (hasLeft) Input.Lose();
            else Input.Release(position);
        }
        if (Raylib.GetMouseWheelMove() is var notches and not 0) Input.Turn(notches);

        for (var i = heldKeys.Count - 1; i >= 0; i--)
        {
            var key = heldKeys[i];
            if (Raylib.IsKeyPressedRepeat(key)) Input.Press((Key)key, isRepeat: true);
            if (Raylib.IsKeyDown(key)) continue;
            heldKeys.RemoveAt(i);
            Input.Release((Key)key);
        }
        while (Raylib.GetKeyPressed() is var key and not 0)
        {
            heldKeys.Add((KeyboardKey)key);
            Input.Press((Key)key);
            // Keys and letters come apart; so they stay in the order in which they were typed.
            if (key < (int)Key.Escape) TakeLetter();
        }
        while (TakeLetter()) { }
    }

    static bool TakeLetter()
    {
        var letter = Raylib.GetCharPressed();
        if (letter != 0) Input.Type(char.ConvertFromUtf32(letter));
        return letter != 0;
    }

    // ---- the picture in the window ----

    static void FitPicture()
    {
        int width = Raylib.GetRenderWidth(), height = Raylib.GetRenderHeight();
        var scale = MathF.Min(width / Screen.Width, height / Screen.Height);
        var size = new Vector2(MathF.Round(Screen.Width * scale), MathF.Round(Screen.Height * scale));
        var corner = new Vector2(MathF.Floor((width - size.X) / 2), MathF.Floor((height - size.Y) / 2));
        picture = (corner, scale);
        Screen.PixelsPerUnit = scale;
        Stage.Port = ((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y);
    }

    static Vector2 ToScreen(Vector2 mouse)
    {
        var fromBottom = new Vector2(mouse.X, Raylib.GetRenderHeight() - mouse.Y);
        return (fromBottom - picture.Corner) / picture.Scale;
    }

    /// <summary>Where a point of the screen lies on the player's desktop, in its pixels from the top left.</summary>
    internal static Vector2 ToDesktop(Vector2 screenPoint)
    {
        var fromBottom = screenPoint * picture.Scale + picture.Corner;
        return Raylib.GetWindowPosition() + new Vector2(fromBottom.X, Raylib.GetRenderHeight() - fromBottom.Y);
    }
}
