using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What nobody can do, however well he plays: win in a moment, in a mode that is closed to him, or against anybody at all.</summary>
static class Feats
{
    /// <summary>
    /// Nobody beats an enemy who has so many times the player's own strength. Good captains have won against twice theirs.
    /// </summary>
    const float beyondReach = 2.3f;

    /// <summary>
    /// The strength that a victory over pirates needs, for each difficulty. They must fall within two minutes, which takes more than
    /// their level tells. For the two hardest a plain captain needs level 60 and 100, stars included.
    /// </summary>
    static readonly int[] raidLevels = [1, 1, 1, 35, 60];

    /// <summary>
    /// Strength is the level and so many more: every level adds a tenth of the first level's strength, and a star as much as some
    /// levels.
    /// </summary>
    const int levelsBeforeFirst = 9;

    static int LevelOf(Player player) => DataPlayerBase.Rise(player.Base.Level, player.Base.Exp).Level;

    /// <summary>Doubts a victory in a mode that opens only at a higher level.</summary>
    public static void MustHaveLevel(this Request request, int level, string what)
    {
        if (LevelOf(request.Player) < level) request.Doubt(new Refusal($"{what} at level {LevelOf(request.Player)} instead of {level}."));
    }

    public static void MustHaveLasted(this Request request, Moment since)
    {
        var seconds = (request.Now - (since.Time ?? default)).Duration().TotalSeconds;
        if (seconds < request.Server.Settings.ShortestVictory) request.Doubt(new Refusal($"A victory after {seconds:0.0} s."));
    }

    public static void MustBeWithinReach(this Request request, int enemyLevel, int enemyStars)
    {
        if (levelsBeforeFirst + WithStars(enemyLevel, enemyStars) > beyondReach * (levelsBeforeFirst + OwnStrength(request.Player)))
            request.Doubt(new Refusal($"A victory over level {enemyLevel} with {enemyStars} stars at level {LevelOf(request.Player)}."));
    }

    public static void MustBeAbleToRaid(this Request request, int difficulty)
    {
        if (OwnStrength(request.Player) < raidLevels[difficulty])
            request.Doubt(new Refusal($"A victory over pirates of difficulty {difficulty} at level {LevelOf(request.Player)}."));
    }

    static float WithStars(int level, int stars) => level + stars * ConfigPartGrowth.starUpAddFactor;
    static float OwnStrength(Player player) => WithStars(LevelOf(player), player.Parts.Select(part => part.Star).DefaultIfEmpty().Max());
}
