using System.Diagnostics.CodeAnalysis;

namespace Lampwarden.Engine;

/// <summary>
/// What can be destroyed while others still point to it: scene objects and their components.
/// A destroyed one equals null, so game code tests <c>unit != null</c>. <c>is null</c>, <c>?.</c>, <c>??</c>
/// and comparisons through an interface bypass that; interfaces ask <see cref="Alive"/>.
/// </summary>
public abstract class Mortal
{
    public bool IsDestroyed { get; internal set; }

    public static bool Alive([NotNullWhen(true)] object? thing) => thing is Mortal mortal ? !mortal.IsDestroyed : thing is not null;

    public static bool operator ==(Mortal? a, Mortal? b)
    {
        if (a is null || a.IsDestroyed) return b is null || b.IsDestroyed;
        return ReferenceEquals(a, b);
    }

    public static bool operator !=(Mortal? a, Mortal? b) => !(a == b);

    public override bool Equals(object? other) => other is null ? IsDestroyed : ReferenceEquals(this, other);
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}

public static class Living
{
    /// <summary>
    /// Whether there is such an object, and which: <c>if (RowOf(name).Lives(out var row)) ScrollTo(row)</c>.
    /// <c>is { }</c> would take a destroyed one for alive.
    /// </summary>
    public static bool Lives<T>([NotNullWhen(true)] this T? thing, [NotNullWhen(true)] out T? alive) where T : Mortal =>
        (alive = thing != null ? thing : null) != null;
}
