using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A line of the battle's aim, such as "bosses 1/3". It is asked for in every frame and written only when it changes.</summary>
public class QuestLine
{
    (string Key, int Count, int Goal) written;
    string text = "";

    public string Get(string key, int count, int goal = 0)
    {
        if (written != (key, count, goal)) text = TavoLocalization.FormatScene(key, count, goal) + "\n";
        written = (key, count, goal);
        return text;
    }

    /// <summary>Adds the line to what the lane battle shows in this frame.</summary>
    public void Show(string key, int count, int goal = 0) => Kz2BattleMain.instance.meQuestInfo += Get(key, count, goal);
}

/// <summary>The whole aim: such lines under their heading, or nothing when there are none. It too is written only when it changes.</summary>
public class AimText
{
    (string Bosses, string Events) written = ("", "");
    string text = "";

    public string Get(string bossLine, string eventLines)
    {
        if (written == (bossLine, eventLines)) return text;
        written = (bossLine, eventLines);
        var lines = (bossLine + eventLines).Trim();
        return text = lines == "" ? "" : TavoLocalization.FormatScene("Aim", lines);
    }
}
