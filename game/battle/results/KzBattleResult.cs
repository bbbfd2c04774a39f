namespace Lampwarden.Game;

/// <summary>How a battle between two fleets stands. Client and server tell each other these numbers.</summary>
public static class KzBattleResult
{
    /// <summary>None is being fought; one has begun; the attacker has won it, or lost.</summary>
    public const int Init = 0, NoResult = 1, Win = 2, Lose = 3;

    /// <summary>The server counts a battle with another player's fleet as lost when its result has not come by then.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(30);
}
