using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A kind of ship at a level and with stars.</summary>
public class DataGenericUnit
{
    [XmlAttribute, Names(typeof(KzUnitConfigDefine))] public string name { get; set; } = "";
    [XmlAttribute] public int star { get; set; }

    /// <summary>0 while it is locked.</summary>
    [XmlAttribute] public int level { get; set; }

    public DataGenericUnit() { }

    public DataGenericUnit(string name, int level, int star)
    {
        this.name = name;
        this.level = level;
        this.star = star;
    }

    public virtual int GetScore(PlayerData player, int count) => GetScore_(player, name, level, star);

    public static int GetScore_(PlayerData player, string name, int level, int star) =>
        (int)MathF.Ceiling(ConfigGenericUnit._.ScoreUnitBase * ((level - 1) * 0.1f + star * 0.1f * ConfigPartGrowth.starUpAddFactor + 1));
}
