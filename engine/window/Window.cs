using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_GLAttr;
using static SDL.SDL3;

namespace Lampwarden.Engine;

/// <summary>The window: keeps the frame rate, hands on what the player does, and shows the picture.</summary>
public static unsafe class Window
{
    const int HurriedFrameRate = 250;

    /// <summary>Small enough for a laptop of 768 lines, which has a title and a taskbar to show besides.</summary>
    const int SmallestWidth = 300;

    static SDL_Window* window;
    static (Vector2 Corner, float Scale) picture = (Vector2.Zero, 1);
    static TextField? writtenIn;
    static SDL_Rect caretArea;

    public static bool IsMinimised { get; private set; }

    /// <summary>Opens it, as large as the monitor allows unless a size is given. False when it cannot, and the player has been told why.</summary>
    public static bool Open(string title, (int Width, int Height)? size = null)
    {
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);             // they are in Run
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);       // the click that turns to the game counts as well
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);    // text fields show the word that is being composed
        // Window managers such as openbox, Xfce's and i3 look at each click first, and with this extension a short tap then arrives twice.
        // Without it touchpads scroll in steps.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8);
        // On GNOME only X11 says that the window is minimised.
        var desktop = Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP") ?? "";
        if (desktop.Contains("GNOME")) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8);
        SDL_SetAppMetadata(title, null, title);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return Refuse(title, $"{title} found no screen to open its window on.");
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        var (width, height) = size ?? MonitorAllows();
        window = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE |
            SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (window == null || SDL_GL_CreateContext(window) == null)
            return Refuse(title, $"{title} needs OpenGL 3.3, and this machine does not offer it. {SDL_GetError()}");
        SDL_GL_SetSwapInterval(0);
        if (size == null) SDL_SetWindowPosition(window, (int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
        // On a very low screen this makes it grow at its lower end: the title stays in reach.
        SDL_SetWindowMinimumSize(window, SmallestWidth, 2 * SmallestWidth);
        SDL_ShowWindow(window);

        Gpu.Open(static name => SDL_GL_GetProcAddress(name));
        // Drivers learn the size with the first picture.
        Gpu.ClearWindow();
        ShowPicture();
        Speakers.Open();
        FitPicture();
        GameLoop.Draw = Stage.Draw;
        CostDisplay.Add();
        return true;
    }

    /// <summary>What stands for the game in the window's corner and among the open programs.</summary>
    public static void ShowIcon(Texture icon)
    {
        var pixels = new byte[icon.Width * icon.Height * 4];
        icon.Paint!(pixels);
        fixed (byte* data = pixels)
        {
            var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PIXELFORMAT_RGBA32, (nint)data, icon.Width * 4);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    static bool Refuse(string title, string reason)
    {
        Tell(title, reason, Console.Error);
        return false;
    }

    /// <summary>Writes to the terminal. On Windows the game has none, and a box shows the lines.</summary>
    public static void Tell(string title, string lines, TextWriter terminal)
    {
        terminal.WriteLine(lines);
        if (OperatingSystem.IsWindows()) SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, lines, null);
    }

    static (int, int) MonitorAllows()
    {
        SDL_Rect monitor;
        SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &monitor);    // without the taskbar, or the title would leave the screen
        var height = (int)(monitor.h * 0.9f);
        return (height / 2, height);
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
            if (due - Stopwatch.GetTimestamp() is > 0 and var early) SDL_DelayNS((ulong)(early * 1_000_000_000 / Stopwatch.Frequency));
            Listen();
            var now = Stopwatch.GetTimestamp();
            var passed = (float)Stopwatch.GetElapsedTime(last, now).TotalSeconds;
            last = now;

            TellMinimised();
            var draws = !IsMinimised && (!IsInHurry && !DrawsSeldom || now >= pictureDue);
            GameLoop.Draw = null;
            BetweenPictures?.Invoke();
            GameLoop.Draw = draws ? Stage.Draw : null;
            GameLoop.Step(passed);
            Speakers.Step();
            FollowCaret();
            if (!draws) continue;
            ShowPicture();
            Costs.EndDrawing();
            var shown = Stopwatch.GetTimestamp();
            if (shown - now > longFrame) Tween.BeginAfterWait();
            pictureDue = Math.Max(shown + (DrawsSeldom ? 20 : 2) * (shown - now), now + Stopwatch.Frequency / Clock.TargetFrameRate);
        }
        GameLoop.Close();
        Close();
    }

    /// <summary>The picture that was drawn last comes to the screen.</summary>
    internal static void ShowPicture() => SDL_GL_SwapWindow(window);

    /// <summary>Tells the player in the system's own letters why there is no game.</summary>
    public static void ShowOnly(string title, string lines)
    {
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, lines, window);
        Close();
    }

    internal static void Close()
    {
        GameLoop.Draw = null;
        Speakers.Close();
        Gpu.Close();
        SDL_DestroyWindow(window);    // the rest ends with the program: one driver, told to end, waited for itself for ever
    }

    // When the system shuts down, or somebody stops the program in its terminal or closes that, the game still says its last words.
    // Whoever asks twice means it.
    static void Leave(PosixSignalContext signal)
    {
        signal.Cancel = !GameLoop.IsQuitting;
        GameLoop.Quit();
    }

    // The game goes on while the window is minimised, or its connections would starve. Only picture and sound rest.
    static void TellMinimised()
    {
        // Wayland only says that nobody can see the window.
        const SDL_WindowFlags hidden = SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;
        if (IsMinimised == ((SDL_GetWindowFlags(window) & hidden) != 0)) return;
        IsMinimised = !IsMinimised;
        // The monitor would go dark when nobody touches anything, which in a battle may be for minutes.
        if (IsMinimised) SDL_EnableScreenSaver();
        else SDL_DisableScreenSaver();
        Speakers.AreMuted = IsMinimised;
        Life.TellPaused(IsMinimised);
    }

    // ---- listening ----

    static void Listen()
    {
        SDL_Event happened;
        while (SDL_PollEvent(&happened)) HandOn(happened);
    }

    static void HandOn(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EVENT_QUIT: Input.Leave(); break;
            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: FitPicture(); break;
            case SDL_EVENT_WINDOW_FOCUS_LOST: Input.Lose(); break;
            case SDL_EVENT_MOUSE_MOTION: Input.Move(ToScreen(happened.motion.x, happened.motion.y)); break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Input.Press(ToScreen(happened.button.x, happened.button.y));
                break;
            case SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Input.Release(ToScreen(happened.button.x, happened.button.y));
                break;
            case SDL_EVENT_MOUSE_WHEEL: Input.Turn(happened.wheel.y); break;
            case SDL_EVENT_KEY_DOWN: Input.Press((Key)happened.key.key, happened.key.repeat); break;
            case SDL_EVENT_KEY_UP: Input.Release((Key)happened.key.key); break;
            case SDL_EVENT_TEXT_INPUT: Input.Type(happened.text.GetText()!); break;
            case SDL_EVENT_TEXT_EDITING: Input.Compose(happened.edit.GetText()!); break;
            case SDL_EVENT_AUDIO_DEVICE_REMOVED: Speakers.Lose(); break;
        }
    }

    // Only in a text field are words composed out of letters; the system shows its suggestions where the word begins.
    static void FollowCaret()
    {
        var field = Pointer.Selected?.Get<TextField>();
        if (field != writtenIn || Input.HasLeftWord)
        {
            SDL_StopTextInput(window);
            Input.Compose("");
            if (field != null) SDL_StartTextInput(window);
            writtenIn = field;
        }
        if (field == null || Input.Composed != "") return;
        var area = field.CaretArea;
        var (corner, end) = (ToWindow(new Vector2(area.Min.X, area.Max.Y)), ToWindow(new Vector2(area.Max.X, area.Min.Y)));
        var place = new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)(end.X - corner.X), h = (int)(end.Y - corner.Y) };
        if (place.Equals(caretArea)) return;
        caretArea = place;
        SDL_SetTextInputArea(window, &place, 0);
    }

    // ---- the picture in the window ----

    /// <summary>In pixels, of which a fine screen has several where the system counts one.</summary>
    internal static (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (width, height);
        }
    }

    static void FitPicture()
    {
        var (width, height) = Size;
        var scale = MathF.Min(width / Screen.Width, height / Screen.Height);
        var size = new Vector2(MathF.Round(Screen.Width * scale), MathF.Round(Screen.Height * scale));
        var corner = new Vector2(MathF.Floor((width - size.X) / 2), MathF.Floor((height - size.Y) / 2));
        picture = (corner, scale);
        Screen.PixelsPerUnit = scale;
        Stage.Port = ((int)corner.X, (int)corner.Y, (int)size.X, (int)size.Y);
    }

    static Vector2 ToScreen(float x, float y)
    {
        var mouse = new Vector2(x, y) * SDL_GetWindowPixelDensity(window);
        var fromBottom = new Vector2(mouse.X, Size.Height - mouse.Y);
        return (fromBottom - picture.Corner) / picture.Scale;
    }

    static Vector2 ToWindow(Vector2 screenPoint)
    {
        var fromBottom = screenPoint * picture.Scale + picture.Corner;
        return new Vector2(fromBottom.X, Size.Height - fromBottom.Y) / SDL_GetWindowPixelDensity(window);
    }

    /// <summary>Where a point of the screen lies on the player's desktop, from the top left.</summary>
    internal static Vector2 ToDesktop(Vector2 screenPoint)
    {
        int x, y;
        SDL_GetWindowPosition(window, &x, &y);
        return new Vector2(x, y) + ToWindow(screenPoint);
    }
}
