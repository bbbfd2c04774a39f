namespace Lampwarden.Engine;

/// <summary>
/// How finely pictures are drawn; the choice is kept over restarts. "Low" takes them from their copies of half the
/// size, which a weak graphics card reads faster.
/// </summary>
public static class Quality
{
    const string key = "Engine_Quality", low = "Low", normal = "Normal";

    public static IReadOnlyList<string> Names { get; } = [low, normal];

    /// <summary>One of <see cref="Names"/>.</summary>
    public static string Name
    {
        get => IsLow ? low : normal;
        set => Preferences.Set(key, value);
    }

    internal static bool IsLow => Preferences.Text(key, normal) == low;
}
