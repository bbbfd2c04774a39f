using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Keeps an icon before a centred text, and both together in the middle, however long the text is.</summary>
public sealed class BesideText : UiElement
{
    float given;

    /// <summary>The text that the icon stands before: one of its siblings.</summary>
    public Text? Text { get; set; }
    public float Gap { get; set; } = 10;

    protected override void Late()
    {
        if (Text == null) return;
        var text = Text!.Rect;
        var needed = Rect.Width + Gap;
        if (needed != given) text.AnchoredPosition += new Vector2((needed - given) / 2, 0);
        given = needed;
        var middle = text.LocalPosition.X + text.Area.Center.X;
        Rect.LocalPosition = Rect.LocalPosition with { X = middle - Text.PreferredWidth / 2 - Gap - Rect.Max.X };
    }
}
