namespace Lampwarden.Game;

/// <summary>The battle that is on.</summary>
public static class KzBattle
{
    /// <summary>It is fought in three lanes.</summary>
    public static bool isBattleKz;

    /// <summary>It is decided, and nothing moves any more.</summary>
    public static bool isGameStop;
}
