using SDL;

namespace Lampwarden.Engine;

/// <summary>What the player has copied, here or in another program. Without a window it is ours alone.</summary>
public static class Clipboard
{
    static string own = "";

    public static string Text
    {
        get => Gpu.IsOpen ? SDL3.SDL_GetClipboardText() ?? "" : own;
        set
        {
            own = value;
            if (Gpu.IsOpen) SDL3.SDL_SetClipboardText(value);
        }
    }
}
