using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What nobody can do, however well they play: win in a mode that is closed to them, or beat an enemy who is far too strong.</summary>
static class VictoryLimits
{
    /// <summary>
    /// Nobody beats an enemy who has this many times the player's own strength. The captain of tests/campaign wins against one and a half
    /// times its own, no matter how much better its guns are made. Without this limit, whoever climbed the endless stages without a fight
    /// would earn three times as much after some days.
    /// </summary>
    const float beyondReach = 2.5f;

    /// <summary>Strength is the level and this many more: a level adds a tenth of the first one's strength, a star as much as some levels.</summary>
    const int levelsBeforeFirst = 9;

    /// <summary>How many parts a flagship has, more or less.</summary>
    const int partsOfShip = 10;

    static int LevelOf(Player player) => DataPlayerBase.Rise(player.Base.Level, player.Base.Exp).Level;

    /// <summary>Doubts a victory in a mode that opens only at a higher level.</summary>
    public static void MustHaveLevel(this Request request, int level, string what)
    {
        if (LevelOf(request.Player) < level) request.Doubt(new Refusal($"{what} at level {LevelOf(request.Player)} instead of {level}."));
    }

    public static void MustBeWithinReach(this Request request, int enemyLevel, int enemyStars)
    {
        if (levelsBeforeFirst + WithStars(enemyLevel, enemyStars) > beyondReach * (levelsBeforeFirst + OwnStrength(request.Player)))
            request.Doubt(new Refusal($"A victory over level {enemyLevel} with {enemyStars} stars at level {LevelOf(request.Player)}."));
    }

    static float WithStars(int level, float stars) => level + stars * ConfigPartGrowth.starUpAddFactor;

    // The best parts count together: a single one full of stars wins no battle.
    static float OwnStrength(Player player) =>
        WithStars(LevelOf(player), player.Parts.Select(part => part.Star).OrderDescending().Take(partsOfShip).Sum() / (float)partsOfShip);
}
