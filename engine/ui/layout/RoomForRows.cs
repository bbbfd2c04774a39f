namespace Lampwarden.Engine;

/// <summary>
/// Makes its rectangle shorter while the rows in it need less room than their window has. The window keeps to top and
/// bottom, so it shrinks, too; what lies below it keeps to the bottom.
/// </summary>
public sealed class RoomForRows : UiElement
{
    float unused;

    /// <summary>A group, somewhere below. Its parent is the window through which it is seen.</summary>
    public SceneObject? Rows { get; set; }

    /// <summary>The window gets no shorter than this: an empty one may have to say why.</summary>
    public float Least { get; set; } = 240;

    protected override void Late()
    {
        if (Rows?.Rect is not { Parent: { } window } rows) return;
        var room = window.Height + unused;
        var spare = MathF.Max(0, room - MathF.Max(Least, rows.Wanted.Y));
        if (!UiLayout.Differs(spare, unused)) return;
        var planned = Rect.Height + unused;
        unused = spare;
        Rect.Height = planned - spare;
    }
}
