namespace Lampwarden.Game;

/// <summary>One strip of a lane, and how crowded it is with the units of one side.</summary>
public class SubChlUse
{
    /// <summary>One of the largest ships stands there.</summary>
    public bool locked;
    public int count;

    public void Clear() => (locked, count) = (false, 0);
}
