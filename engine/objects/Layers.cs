namespace Lampwarden.Engine;

/// <summary>The object layers that everybody counts on.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Drawn by no camera.</summary>
    public const int Hidden = 4;
    public const int UI = 5;

    /// <summary>Units of side 0; those of the others follow, and so do the projectiles.</summary>
    public const int FirstUnits = 8, FirstProjectiles = 18, SideCount = 6;
    public const int AllUnits = (1 << SideCount) - 1 << FirstUnits, AllProjectiles = (1 << SideCount) - 1 << FirstProjectiles;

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
