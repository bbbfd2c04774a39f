using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How often the game asks, how long it keeps things, how much it shows at once.</summary>
[XmlRoot("System")]
public class ConfigSystem
{
    // Seconds between two questions for the server's time, and for a list of ranks.
    public TavoXmlField<float> NetworkTimeUpdateCircle, RankGetCircle;

    /// <summary>Seconds after which a pooled object that nobody took is destroyed.</summary>
    public TavoXmlField<float> RecycleRemoveTime;
    public TavoXmlField<int> MaxAudioSourceCount;

    // Floating numbers thin out: up to P1 in a place all are shown, from P4 on only the largest; between them
    // those above P2 times the largest or P3 times the average.
    public TavoXmlField<float> BattleTextPopGridP1, BattleTextPopGridP2, BattleTextPopGridP3, BattleTextPopGridP4;

    public static ConfigSystem _;
    public static float recycleRemoveTime = 900;

    public static bool Init() => TableFile.Load<ConfigSystem>("Data/Config", "System", table =>
    {
        recycleRemoveTime = table.RecycleRemoveTime;
        _ = table;
    });
}

/// <summary>The faces a player can choose, as they are shown.</summary>
[XmlRoot("UserAvatar")]
public class ConfigUserAvatar
{
    public class Avatar
    {
        [XmlAttribute] public string name = "", group = "";
    }

    [XmlElement("Avatar")] public List<Avatar> avatars = [];

    public static ConfigUserAvatar _;
    public static bool Init() => TableFile.Load<ConfigUserAvatar>("Data/Config", "UserAvatar", table => _ = table);
}
