namespace Lampwarden.Engine;

/// <summary>Where something stands in a larger rectangle.</summary>
public enum Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public static class AlignExtensions
{
    /// <summary>0 at the left or top, 1 at the right or bottom.</summary>
    public static float Share(this Align align, int axis) => (axis == 0 ? (int)align % 3 : (int)align / 3) * 0.5f;
}
