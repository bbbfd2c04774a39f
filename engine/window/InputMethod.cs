using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lampwarden.Engine;

/// <summary>
/// The program in which players on X11 compose words, such as fcitx or ibus. It may end, start again or hang while the game is open.
/// SDL does not survive its end: so it is kept from that program. Xlib waits for its answers, for ever if none comes: so a thread speaks
/// with it, on an X connection of its own. When that gets stuck, letters go straight to the game, and the next text field begins another.
/// </summary>
sealed unsafe class InputMethod
{
    const string Setting = "XMODIFIERS", Xlib = "libX11.so.6";
    const int Patience = 1000, Pause = 4, Rest = 100;    // milliseconds

    // In Xlib's numbers: the game shows the word that is being composed, or else the program does.
    const int ShownByGame = 0x402, ShownByProgram = 0x408;
    const int KeyPress = 2, KeyRelease = 3, BadWindow = 3;

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct XEvent    // as far as it matters here
    {
        [FieldOffset(0)] public int Kind;
        [FieldOffset(8)] public nint Number;
        [FieldOffset(16)] public int IsSent;    // by the thread
        [FieldOffset(24)] public nint Display;
        [FieldOffset(84)] public int Key;
    }

    static readonly string program = Environment.GetEnvironmentVariable(Setting) ?? "";    // "@im=ibus"
    static readonly ConcurrentQueue<Action> said = [];
    static nint window, keys;
    static delegate* unmanaged[Cdecl]<nint, byte*, int> otherErrors;
    static InputMethod? current;
    static TextField? served;
    static SDL_Rect place;
    static bool hasWritten;

    static bool IsNamed => program.StartsWith("@im=");

    /// <summary>Before SDL starts. X takes the first name; on Wayland SDL finds the player's own behind it.</summary>
    public static void Hide()
    {
        if (IsNamed) SDL_setenv_unsafe(Setting, "@im=none" + program, 1);
    }

    public static void Open(SDL_Window* ofGame)
    {
        if (!IsNamed) return;
        SDL_setenv_unsafe(Setting, program, 1);    // the browser, which the game may open, inherits it
        window = (nint)SDL_GetNumberProperty(SDL_GetWindowProperties(ofGame), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        if (window == 0) return;
        setlocale(0, "");    // or its letters arrive as nothing
        XSetLocaleModifiers("");
        otherErrors = XSetErrorHandler(&Forgive);
        SDL_SetX11EventHook(&Hear, 0);
    }

    /// <summary>The player writes in this field, or in none. A word that he has left is over, and suggestions stand at the caret.</summary>
    public static void Serve(TextField? field, SDL_Rect caret)
    {
        if (window == 0) return;
        if (current is { IsStuck: true }) current = null;
        if (SDL_GetKeyboardFocus() == null) field = null;
        var turns = field != served || Input.HasLeftWord;
        if (!turns && (!hasWritten || caret.Equals(place))) return;
        (served, place, hasWritten) = (field, caret, false);
        if (current == null && field != null)
            new Thread((current = new()).Speak) { IsBackground = true, Name = nameof(InputMethod) }.Start();
        if (current is not { } method) return;
        if (turns) method.tasks.Add(() => method.TurnTo(field != null, caret));
        else method.tasks.Add(() => method.Place(caret));
    }

    // In a text field the program has the first say about each key. The thread sends back those that it leaves, and a key 0 for whatever it
    // says itself: so all of it keeps its order.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Hear(nint data, nint happened)
    {
        var next = *(XEvent*)happened;
        if (next.Kind is not (KeyPress or KeyRelease)) return true;
        if (next.IsSent != 0)
        {
            if (next.Key != 0) return true;
            var turn = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
            SDL_PushEvent(&turn);
            return false;
        }
        if (served == null || current is not { context: not 0 } method) return true;
        // By the number Xlib knows what the program has had already. Keys that follow each other quickly arrive with the same one.
        next.Number = ++keys;
        method.tasks.Add(() => method.Filter(next));
        return false;
    }

    /// <summary>What the program said next: it has its turn among all that the player does.</summary>
    public static void HandOn()
    {
        if (said.TryDequeue(out var next)) next();
    }

    // ---- the thread that speaks with the program ----

    readonly BlockingCollection<Action> tasks = [];
    nint display, context;    // there is a context as long as the program answers
    string word = "";
    long begun = long.MaxValue;    // with the task at hand

    bool IsStuck => Environment.TickCount64 - begun > Patience;

    void Speak()
    {
        display = XOpenDisplay(0);
        if (display == 0) return;    // so many programs are open that X takes no other
        while (current == this)
        {
            // While the player writes, the program's answers are wanted at once.
            var isAsked = tasks.TryTake(out var task, served == null ? Rest : Pause);
            XEvent next;
            while (XPending(display) > 0)
            {
                XNextEvent(display, &next);
                Filter(next);
            }
            if (!isAsked) continue;
            begun = Environment.TickCount64;
            task!();
            begun = long.MaxValue;
        }
    }

    // A finished word comes as the press of a key 0.
    void Filter(XEvent next)
    {
        next.Display = display;
        if (XFilterEvent(&next, 0) != 0 || next.Kind is not (KeyPress or KeyRelease)) return;
        if (next.Key == 0) Write(&next);
        else XSendEvent(display, window, 0, 0, &next);
    }

    void TurnTo(bool isField, SDL_Rect caret)
    {
        if (word != "") XFree(Xutf8ResetIC(context));
        word = "";
        if (context != 0) XUnsetICFocus(context);
        if (!isField) return;
        if (context == 0) Connect();
        if (context == 0) return;
        Place(caret);
        XSetICFocus(context);
    }

    void Connect()
    {
        var method = XOpenIM(display, 0, 0, 0);
        if (method == 0) return;
        var change = stackalloc void*[] { null, (delegate* unmanaged[Cdecl]<nint, nint, int*, int>)&Change };
        var end = stackalloc void*[] { null, (delegate* unmanaged[Cdecl]<nint, nint, nint, void>)&End };
        var attributes = XVaCreateNestedList(0, Name("preeditStartCallback"u8), change, Name("preeditDrawCallback"u8), change,
            Name("preeditDoneCallback"u8), change, 0);
        foreach (var style in (int[])[ShownByGame, ShownByProgram])
            if (context == 0)
                context = XCreateIC(method, Name("inputStyle"u8), style, Name("clientWindow"u8), window,
                    Name("destroyCallback"u8), (nint)end, Name("preeditAttributes"u8), attributes, 0);
        XFree(attributes);
    }

    // Letters that come meanwhile can change places. So the program hears of the caret only when the player turns to a field and after its
    // own words, never while he types letters.
    void Place(SDL_Rect caret)
    {
        if (context == 0) return;
        var corner = stackalloc[] { (short)caret.x, (short)(caret.y + caret.h) };
        var attributes = XVaCreateNestedList(0, Name("spotLocation"u8), corner, null, null, null, null, 0);
        XSetICValues(context, Name("preeditAttributes"u8), attributes, 0);
        XFree(attributes);
    }

    // Xlib keeps the pointer; a literal stays where it is.
    static byte* Name(ReadOnlySpan<byte> literal) => (byte*)Unsafe.AsPointer(ref MemoryMarshal.GetReference(literal));

    // ---- what the program says ----

    void Say(Action action)
    {
        said.Enqueue(action);
        var turn = new XEvent { Kind = KeyPress };
        XSendEvent(display, window, 0, 0, &turn);
    }

    void Compose(string letters)
    {
        word = letters;
        Say(() => Input.Compose(letters));
    }

    // Null where a word begins or ends; else the caret, where letters go, how many, and which come instead.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Change(nint ofContext, nint data, int* change)
    {
        if (current is not { } method || method.context != ofContext) return -1;
        var (first, count, text) = change == null ? (0, method.word.Length, 0) : (change[1], change[2], *(nint*)(change + 4));
        var added = (text == 0 ? null : Marshal.PtrToStringUTF8(*(nint*)(text + 24))) ?? "";
        var letters = method.word.EnumerateRunes();
        method.Compose(string.Concat([.. letters.Take(first), .. added.EnumerateRunes(), .. letters.Skip(first + count)]));
        return -1;    // it may have any length
    }

    // Who has turned to another window has left the word, and it was typed as it stood.
    void Write(XEvent* word)
    {
        var letters = stackalloc byte[1000];
        Xutf8LookupString(context, word, letters, 999, 0, 0);
        var text = Marshal.PtrToStringUTF8((nint)letters)!;
        Say(() =>
        {
            if (SDL_GetKeyboardFocus() != null) Input.Type(text);
            hasWritten = true;
        });
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void End(nint ofContext, nint data, nint nothing)
    {
        if (current is not { } method || method.context != ofContext) return;
        method.context = 0;
        method.Compose("");
    }

    // What was said to it when it had just ended went to a window that is no more. Xlib would end the game for that.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Forgive(nint ofDisplay, byte* error) => error[32] == BadWindow ? 0 : otherErrors(ofDisplay, error);

    [DllImport("libc")] static extern nint setlocale(int category, string name);
    [DllImport(Xlib)] static extern nint XSetLocaleModifiers(string modifiers);
    [DllImport(Xlib)]
    static extern delegate* unmanaged[Cdecl]<nint, byte*, int> XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, byte*, int> handler);
    [DllImport(Xlib)] static extern nint XOpenDisplay(nint name);
    [DllImport(Xlib)] static extern int XPending(nint display);
    [DllImport(Xlib)] static extern int XNextEvent(nint display, XEvent* happened);
    [DllImport(Xlib)] static extern int XSendEvent(nint display, nint window, int propagates, nint mask, XEvent* happened);
    [DllImport(Xlib)] static extern nint XOpenIM(nint display, nint database, nint name, nint kind);
    [DllImport(Xlib)] static extern void XSetICFocus(nint context);
    [DllImport(Xlib)] static extern void XUnsetICFocus(nint context);
    [DllImport(Xlib)] static extern nint Xutf8ResetIC(nint context);
    [DllImport(Xlib)] static extern int Xutf8LookupString(nint context, XEvent* happened, byte* text, int size, nint key, nint status);
    [DllImport(Xlib)] static extern int XFilterEvent(XEvent* happened, nint window);
    [DllImport(Xlib)] static extern int XFree(nint memory);

    // These take any number of names and values, and a 0 at the end.
    [DllImport(Xlib)] static extern nint XSetICValues(nint context, byte* name, nint value, nint end);
    [DllImport(Xlib)]
    static extern nint XVaCreateNestedList(int unused, byte* name1, void* value1, byte* name2, void* value2, byte* name3, void* value3, nint end);
    [DllImport(Xlib)]
    static extern nint XCreateIC(nint method, byte* name1, nint value1, byte* name2, nint value2, byte* name3, nint value3,
        byte* name4, nint value4, nint end);
}
