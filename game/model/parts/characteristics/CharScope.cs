namespace Lampwarden.Game;

/// <summary>Where a characteristic acts.</summary>
public enum CharScope
{
    /// <summary>The characteristic acts on the part that carries it, if it fits there.</summary>
    Self,

    /// <summary>The characteristic also acts on every other part of the unit that it fits.</summary>
    Global,

    /// <summary>The characteristic acts on the carrying part without a test, and is never copied.</summary>
    DirectedChild,
}

public enum CharValueType { Int, Float, Bool }
