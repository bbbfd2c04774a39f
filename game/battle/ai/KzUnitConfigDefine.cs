using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A ship's place in the computer's fleet.</summary>
public enum KzUnitPosition { Main, Tank, Carry, Speed, Support, Loner }

/// <summary>What a unit costs in a lane battle, who steers it, and what it is good for.</summary>
[XmlRoot("Unit")]
public class KzUnitConfig
{
    [XmlAttribute] public string name;
    [XmlAttribute] public int buildPoint, buildSkillPoint;
    [XmlAttribute] public bool isBoss;

    /// <summary>The class of the ship's pilot, or with "Lua_" in front a script.</summary>
    [XmlAttribute] public string ai = "KzUnitAI";
    [XmlAttribute] public KzUnitPosition position, position2;
    [XmlAttribute] public float strength = 1;

    /// <summary>How many of these ships may live at once; 0 for any number.</summary>
    [XmlAttribute] public int limitCount;
}

public static class KzUnitConfigDefine
{
    public const int PositionCount = 6;
    static KzUnitConfigList _units = [];

    public static bool Init() =>
        TableFile.Load<KzUnitConfigList>("Data/Define", "KzUnitConfigDefine", table => _units = table, nameof(KzUnitConfigDefine));

    public static ICollection<string> Names => _units.Keys;
    public static KzUnitConfig Get(string name) => _units.GetValueOrDefault(name);
    public static bool Has(string name) => _units.ContainsKey(name);
}

[XmlRoot("KzUnitConfigDefine")]
public class KzUnitConfigList : TavoXmlDictionary_Item<KzUnitConfig>;
