using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lampwarden.Engine;

/// <summary>
/// The program in which players on X11 compose words, such as fcitx or ibus. It may end and start again while the game is open. SDL does
/// not survive that: so it is kept from that program, and the game speaks with it here.
/// </summary>
static unsafe class InputMethod
{
    const string Setting = "XMODIFIERS", Xlib = "libX11.so.6";

    // In Xlib's numbers: the game shows the word that is being composed, or else the program does.
    const int ShownByGame = 0x402, ShownByProgram = 0x408;
    const int KeyPress = 2, BadWindow = 3;

    static readonly string program = Environment.GetEnvironmentVariable(Setting) ?? "";    // "@im=ibus"
    static readonly Queue<Action> said = [];
    static nint display, window, context;    // there is a context as long as the program answers
    static delegate* unmanaged[Cdecl]<nint, byte*, int> otherErrors;
    static TextField? served;
    static SDL_Rect place;
    static bool hasWritten;
    static string word = "";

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
        var properties = SDL_GetWindowProperties(ofGame);
        window = (nint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        if (window == 0) return;
        display = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        setlocale(0, "");    // or its letters arrive as nothing
        XSetLocaleModifiers("");
        otherErrors = XSetErrorHandler(&Forgive);
        SDL_SetX11EventHook(&Hear, 0);
    }

    /// <summary>The player writes in this field, or in none. A word that he has left is over, and suggestions stand at the caret.</summary>
    public static void Serve(TextField? field, SDL_Rect caret)
    {
        if (display == 0) return;
        if (SDL_GetKeyboardFocus() == null) field = null;
        if (field != served || Input.HasLeftWord) TurnTo(field, caret);
        else if (context != 0 && hasWritten && !caret.Equals(place)) Place(caret);
    }

    static void TurnTo(TextField? field, SDL_Rect caret)
    {
        served = field;
        if (word != "") XFree(Xutf8ResetIC(context));
        word = "";
        if (context != 0) XUnsetICFocus(context);
        if (field == null) return;
        if (context == 0) Connect();
        if (context == 0) return;
        Place(caret);
        XSetICFocus(context);
    }

    static void Connect()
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

    // The game waits until the program has heard it: for ever, if that ends just then, and letters that come meanwhile can change places.
    // So it hears of the caret only when the player turns to a field and after its own words, never while he types letters.
    static void Place(SDL_Rect caret)
    {
        (place, hasWritten) = (caret, false);
        var corner = stackalloc[] { (short)caret.x, (short)(caret.y + caret.h) };
        var attributes = XVaCreateNestedList(0, Name("spotLocation"u8), corner, null, null, null, null, 0);
        XSetICValues(context, Name("preeditAttributes"u8), attributes, 0);
        XFree(attributes);
    }

    // Xlib keeps the pointer; a literal stays where it is.
    static byte* Name(ReadOnlySpan<byte> literal) => (byte*)Unsafe.AsPointer(ref MemoryMarshal.GetReference(literal));

    // ---- what the program says ----

    /// <summary>What it said next: it has its turn among all that the player does.</summary>
    public static void HandOn() => said.Dequeue()();

    static void Say(Action action)
    {
        said.Enqueue(action);
        var turn = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&turn);
    }

    static void Compose(string letters)
    {
        word = letters;
        Say(() => Input.Compose(letters));
    }

    // Null where a word begins or ends; else the caret, where letters go, how many, and which come instead.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Change(nint ofContext, nint data, int* change)
    {
        var (first, count, text) = change == null ? (0, word.Length, 0) : (change[1], change[2], *(nint*)(change + 4));
        var added = (text == 0 ? null : Marshal.PtrToStringUTF8(*(nint*)(text + 24))) ?? "";
        var letters = word.EnumerateRunes();
        Compose(string.Concat([.. letters.Take(first), .. added.EnumerateRunes(), .. letters.Skip(first + count)]));
        return -1;    // it may have any length
    }

    // A finished word comes as the press of a key 0. Who has turned to another window has left it, and it was typed as it stood.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Hear(nint data, nint happened)
    {
        var (kind, key) = (*(int*)happened, *(int*)(happened + 84));
        if (context == 0 || kind != KeyPress || key != 0) return true;
        XFilterEvent(happened, 0);
        var letters = stackalloc byte[1000];
        Xutf8LookupString(context, happened, letters, 999, 0, 0);
        var text = Marshal.PtrToStringUTF8((nint)letters)!;
        if (SDL_GetKeyboardFocus() != null) Say(() => Input.Type(text));
        hasWritten = true;
        return false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void End(nint ofContext, nint data, nint nothing)
    {
        context = 0;
        Compose("");
    }

    // What was said to it when it had just ended went to a window that is no more. Xlib would end the game for that.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Forgive(nint ofDisplay, byte* error) => error[32] == BadWindow ? 0 : otherErrors(ofDisplay, error);

    [DllImport("libc")] static extern nint setlocale(int category, string name);
    [DllImport(Xlib)] static extern nint XSetLocaleModifiers(string modifiers);
    [DllImport(Xlib)]
    static extern delegate* unmanaged[Cdecl]<nint, byte*, int> XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, byte*, int> handler);
    [DllImport(Xlib)] static extern nint XOpenIM(nint display, nint database, nint name, nint kind);
    [DllImport(Xlib)] static extern void XSetICFocus(nint context);
    [DllImport(Xlib)] static extern void XUnsetICFocus(nint context);
    [DllImport(Xlib)] static extern nint Xutf8ResetIC(nint context);
    [DllImport(Xlib)] static extern int Xutf8LookupString(nint context, nint happened, byte* text, int size, nint key, nint status);
    [DllImport(Xlib)] static extern int XFilterEvent(nint happened, nint window);
    [DllImport(Xlib)] static extern int XFree(nint memory);

    // These take any number of names and values, and a 0 at the end.
    [DllImport(Xlib)] static extern nint XSetICValues(nint context, byte* name, nint value, nint end);
    [DllImport(Xlib)]
    static extern nint XVaCreateNestedList(int unused, byte* name1, void* value1, byte* name2, void* value2, byte* name3, void* value3, nint end);
    [DllImport(Xlib)]
    static extern nint XCreateIC(nint method, byte* name1, nint value1, byte* name2, nint value2, byte* name3, nint value3,
        byte* name4, nint value4, nint end);
}
