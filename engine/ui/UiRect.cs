using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// The rectangle of an interface object: it hangs between two anchors, given as shares of the parent's rectangle.
/// Everything is worked out when asked for, so a change shows at once to whoever reads it.
/// </summary>
public sealed class UiRect(SceneObject owner)
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchoredPosition, sizeDelta;

    public SceneObject Object { get; } = owner;

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>From the anchors' reference point to the pivot.</summary>
    public Vector2 AnchoredPosition { get => anchoredPosition; set => Set(ref anchoredPosition, value); }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    public Vector2 Size => ParentSize * (anchorMax - anchorMin) + sizeDelta;

    /// <summary>The lower left corner, seen from the pivot.</summary>
    public Vector2 Min => -pivot * Size;
    public Vector2 Max => (Vector2.One - pivot) * Size;

    public Vector2 LocalPosition
    {
        get => AnchorPoint + anchoredPosition;
        set => AnchoredPosition = value - AnchorPoint;
    }

    Vector2 ParentSize => Object.Parent?.Rect?.Size ?? Vector2.Zero;
    Vector2 AnchorPoint => (Object.Parent?.Rect?.Min ?? Vector2.Zero) + ParentSize * (anchorMin + (anchorMax - anchorMin) * pivot);

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Object.PlaceChanged();
    }
}
