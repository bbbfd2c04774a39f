namespace Lampwarden.Game;

/// <summary>Where a characteristic acts.</summary>
public enum CharScope
{
    /// <summary>On the part that carries it, if it fits there.</summary>
    Self,

    /// <summary>Also on every other part of the unit that it fits.</summary>
    Global,

    /// <summary>On the carrying part without a test; never copied.</summary>
    DirectedChild,
}

public enum CharValueType { Int, Float, Bool }
