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

    /// <summary>Such lines under their heading; nothing when there are none.</summary>
    public static string Aim(string lines) => string.IsNullOrWhiteSpace(lines) ? "" : $"{TavoLocalization.GetScene("Aim")} {lines}".Trim();

    /// <summary>Adds it to what the lane battle shows in this frame.</summary>
    public void Show(string key, int count, int goal = 0) => Kz2BattleMain.instance.meQuestInfo += Get(key, count, goal);
}
