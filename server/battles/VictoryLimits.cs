using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What nobody can do, however well he plays: win in a moment, in a mode that is closed to him, or against anybody at all.</summary>
static class VictoryLimits
{
    /// <summary>
    /// Nobody beats an enemy who has so many times the player's own strength. The captain of tests/campaign has won against 1.6 times
    /// his.
    /// </summary>
    const float beyondReach = 1.9f;

    /// <summary>
    /// No fleet beats another player's that is worth so many times as much. Of a thousand random ones, the luckiest has beaten 1.9 times
    /// its own worth (tests/campaign/run --fleets).
    /// </summary>
    const float beyondFleet = 2.5f;

    /// <summary>
    /// The strength that a victory over pirates needs, for each difficulty with one, two and three stars. They must fall within two
    /// minutes, and faster for more stars, which takes more than their level tells. It is two thirds of what the captain needed.
    /// </summary>
    static readonly int[][] raidLevels = [[1, 7, 13], [1, 18, 36], [1, 29, 45], [28, 60, 80], [60, 80, 100]];

    /// <summary>
    /// Strength is the level and so many more: every level adds a tenth of the first level's strength, and a star as much as some
    /// levels.
    /// </summary>
    const int levelsBeforeFirst = 9;

    /// <summary>
    /// Nobody comes further into the endless mode than his strength to the power of 1.5, divided by this. Hulls with more guns, drivers and
    /// affixes come with the levels, so that he who is twice as strong comes nearly three times as far. The captain of tests/campaign, with a
    /// fleet 40 percent stronger than his own in place of skill, wins every second battle half that way, and none beyond five sixths of it.
    /// </summary>
    const float strengthForStage = 4.5f;

    /// <summary>How many parts a flagship has, more or less.</summary>
    const int partsOfShip = 10;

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

    public static void MustBeAbleToReach(this Request request, int stage)
    {
        var strength = levelsBeforeFirst + OwnStrength(request.Player);
        if (stage > MathF.Pow(strength, 1.5f) / strengthForStage)
            request.Doubt(new Refusal($"A victory at stage {stage} with a strength of {strength:0}."));
    }

    /// <param name="worth">Of the player's own fleet.</param>
    /// <param name="duel">The battle with another player's.</param>
    public static void MustBeAbleToBeat(this Request request, int worth, long duel)
    {
        if (Opponents.Threat(Duels.OpponentIn(request, duel)) is var threat && threat > beyondFleet * worth)
            request.Doubt(new Refusal($"A victory over a fleet of {threat} with one of {worth}."));
    }

    public static void MustBeAbleToRaid(this Request request, int difficulty, int stars)
    {
        if (OwnStrength(request.Player) < raidLevels[difficulty][stars - 1])
            request.Doubt(new Refusal($"{stars} stars against pirates of difficulty {difficulty} at level {LevelOf(request.Player)}."));
    }

    static float WithStars(int level, float stars) => level + stars * ConfigPartGrowth.starUpAddFactor;

    // His best parts count together: a single one full of stars wins no battle.
    static float OwnStrength(Player player) =>
        WithStars(LevelOf(player), player.Parts.Select(part => part.Star).OrderDescending().Take(partsOfShip).Sum() / (float)partsOfShip);
}
