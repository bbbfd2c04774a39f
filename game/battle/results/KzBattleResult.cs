namespace Lampwarden.Game;

/// <summary>How a battle between two fleets stands. Client and server tell each other these numbers.</summary>
public static class KzBattleResult
{
    /// <summary>None is being fought; one has begun; the attacker has won it, or lost.</summary>
    public const int Init = 0, NoResult = 1, Win = 2, Lose = 3;
}
