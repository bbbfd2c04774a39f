namespace Lampwarden.Engine;

/// <summary>Names of object layers, for content files. The other numbers are given out by the battles.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Drawn by no camera.</summary>
    public const int Hidden = 4;
    public const int UI = 5;

    public static bool TryParse(string text, out int layer)
    {
        layer = text switch
        {
            "Default" => Default,
            "Hidden" => Hidden,
            "UI" => UI,
            _ => int.TryParse(text, out var number) && number is >= 0 and < 32 ? number : -1,
        };
        return layer >= 0;
    }
}
