using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Parts that are worth more together.</summary>
[XmlRoot("PartSet")]
public class InfoPartSet
{
    [XmlAttribute] public string name = "";
    [XmlAttribute] public int totalCount = 1;
    [XmlArray("PartNameList"), XmlArrayItem("PartName"), Names(typeof(PartDefine))] public List<TavoXmlField<string>> partNameList = [];
    [XmlArray("PartSetCountCharList"), XmlArrayItem("Characteristic")] public List<PartSetCountChar> charList = [];

    static InfoPartSetList _partSets = new();

    public static IReadOnlyCollection<string> Names => _partSets.Keys;
    public static bool Init() => TableFile.LoadEntries<InfoPartSetList>(nameof(InfoPartSet), "PartSet", t => _partSets = t);
    public static InfoPartSet Get(string name) => _partSets.GetValueOrDefault(name);
    public static InfoPartSet GetWithPartName(string partName) => Get(PartDefine.GetPartSetName(partName));
}

/// <summary>A bonus for carrying several members of a set.</summary>
public class PartSetCountChar
{
    [XmlAttribute] public CharType name;
    [XmlAttribute("base")] public float valueBase;

    /// <summary>What every star of the members adds.</summary>
    [XmlAttribute("levelUp")] public float valueLevelUp;
    [XmlAttribute] public string target = "";

    /// <summary>How many different members of the set it takes.</summary>
    [XmlAttribute] public int count;
    [XmlAttribute] public CharScope scope;
}

[XmlRoot("PartSetList")]
public class InfoPartSetList : TavoXmlDictionary_Item<InfoPartSet>
{
    public InfoPartSetList()
    {
        itemName = "PartSet";
        checkItemName = true;
    }
}
