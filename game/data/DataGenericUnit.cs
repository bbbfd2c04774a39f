using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>A kind of ship at a level and with stars.</summary>
public class DataGenericUnit
{
    [XmlAttribute] public string name { get; set; } = "";
    [XmlAttribute] public int star { get; set; }
    [XmlAttribute] public int level { get; set; }

    public DataGenericUnit() { }
    public DataGenericUnit(string name, int level, int star) => (this.name, this.level, this.star) = (name, level, star);
}
