namespace Lampwarden.Engine;

/// <summary>Room to keep free inside the sides of a group.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    /// <summary>One number for all sides, or left, top, right and bottom.</summary>
    public static bool TryParse(string text, out Padding padding)
    {
        var numbers = TextValue.Numbers(text);
        padding = numbers switch
        {
            [var all] => new Padding(all),
            [var left, var top, var right, var bottom] => new Padding(left, top, right, bottom),
            _ => default,
        };
        return numbers is { Length: 1 or 4 };
    }

    internal float Before(int axis) => axis == 0 ? Left : Top;
    internal float Along(int axis) => axis == 0 ? Left + Right : Top + Bottom;
}
