using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// The stars of every mission: nine texts, three for each difficulty, with a character for each mission. "#" is closed,
/// "0" open. The first text begins with mission 0, which does not exist.
/// </summary>
static class StarChart
{
    const int missionsInText = 120, missionThatOpensNext = 40;
    const char closed = '#';

    static readonly string[] difficulties = ["normal", "hard", "crazy"];

    static (string Key, int Place) Find(int difficulty, int mission)
    {
        if (mission < 1 || mission > KzMissionDefine.misssionCount || difficulty < 0 || difficulty >= difficulties.Length)
            throw new Refusal($"There is no mission {mission} of difficulty {difficulty}.");
        var text = (mission - 1) / missionsInText;
        return (difficulties[difficulty] + (text + 1), text == 0 ? mission : (mission - 1) % missionsInText);
    }

    static char Read(Player player, int difficulty, int mission)
    {
        var (key, place) = Find(difficulty, mission);
        return player.MissionPass[key].ElementAtOrDefault(place) is var star and not '\0' ? star : closed;
    }

    public static int Stars(Player player, int difficulty, int mission) => Math.Max(0, Read(player, difficulty, mission) - '0');
    public static bool IsPassed(Player player, int difficulty, int mission) => Stars(player, difficulty, mission) > 0;

    /// <summary>
    /// Whether a mission is open. The first of normal always is, and so is each one that follows a passed one. The game opens those by
    /// itself.
    /// </summary>
    public static bool IsOpen(Player player, int difficulty, int mission) =>
        Read(player, difficulty, mission) != closed || (mission == 1 ? difficulty == 0 : IsPassed(player, difficulty, mission - 1));

    /// <summary>The highest level of content that a player's sweeps can bring: they reach one planet beyond the last mission passed.</summary>
    public static int HighestContent(Player player)
    {
        var highest = 0;
        for (var difficulty = 0; difficulty < difficulties.Length; difficulty++)
            for (var mission = KzMissionDefine.misssionCount; mission > 0; mission--)
                if (IsPassed(player, difficulty, mission))
                {
                    highest = Math.Max(highest, ConfigCLevel.Get_MissionCLevel(mission + MissionNumbers.perPlanet, difficulty));
                    break;
                }
        return highest;
    }

    /// <summary>Stars only rise. Mission 40 opens the next difficulty.</summary>
    public static void Win(Player player, int difficulty, int mission, int stars)
    {
        if (stars <= Stars(player, difficulty, mission)) return;
        Write(player, difficulty, mission, (char)('0' + stars));
        if (mission == missionThatOpensNext && difficulty + 1 < difficulties.Length && Read(player, difficulty + 1, 1) == closed)
            Write(player, difficulty + 1, 1, '0');
    }

    static void Write(Player player, int difficulty, int mission, char star)
    {
        var (key, place) = Find(difficulty, mission);
        var text = player.MissionPass[key].PadRight(place + 1, closed).ToCharArray();
        text[place] = star;
        player.MissionPass[key] = new string(text);
    }

    /// <summary>
    /// Whether the game's text has the same stars as ours. The game also marks what it has opened by itself, and fills up what is
    /// missing.
    /// </summary>
    public static bool IsSame(string ours, string theirs)
    {
        for (var i = 0; i < Math.Max(ours.Length, theirs.Length); i++)
            if (Plain(ours, i) != Plain(theirs, i)) return false;
        return true;

        static char Plain(string text, int place) => place < text.Length && text[place] is not ('#' or '0') ? text[place] : '0';
    }
}
