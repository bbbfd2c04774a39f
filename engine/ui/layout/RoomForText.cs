namespace Lampwarden.Engine;

/// <summary>
/// Makes its rectangle taller when a text in it needs more room than it was laid out with. The text keeps to top and
/// bottom, so it grows, too.
/// </summary>
public sealed class RoomForText : UiElement
{
    float added;

    /// <summary>The text that needs room; it may lie anywhere below.</summary>
    public Text? Text { get; set; }

    /// <summary>Through which the text is seen when it can be scrolled.</summary>
    public SceneObject? Window { get; set; }

    /// <summary>No taller than this; what remains is for the text to settle.</summary>
    public float Most { get; set; } = 1800;

    protected override void Late()
    {
        if (Text == null) return;
        var planned = Rect.Height - added;
        var room = UiRect.Of(Window != null ? Window : Text.Object).Height - added;
        var needed = Math.Clamp(Text.PreferredHeight - room, 0, MathF.Max(0, Most - planned));
        if (!UiLayout.Differs(needed, added)) return;
        added = needed;
        Rect.Height = planned + needed;
    }
}
