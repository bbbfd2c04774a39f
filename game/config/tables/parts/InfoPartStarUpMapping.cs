using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Which part another one consumes when it gets a star, for costs that ask for "the one that belongs to it".</summary>
[XmlRoot("Mapping")]
public class InfoPartStarUpMapping
{
    [XmlAttribute, Names(typeof(PartDefine))] public string name = "", target = "";

    /// <summary>The quality of the consumed part; -1 leaves it to the cost.</summary>
    [XmlAttribute] public int quality = -1;
    [XmlElement("Sub")] public List<InfoPartStarUpMappingSub> subList = [];

    static InfoPartStarUpMappingList _list = new();

    public static IEnumerable<InfoPartStarUpMapping> All => _list.Values;
    public static bool Init() => TableFile.LoadEntries<InfoPartStarUpMappingList>(nameof(InfoPartStarUpMapping), "PartStarUpMapping", t => _list = t);

    public static InfoPartStarUpMapping GetInfo(string name)
    {
        if (_list.TryGetValue(name, out var mapping)) return mapping;
        TavoLog.Error("InfoPartStarUpMapping.Get: use mappping but no item found,name=" + name);
        return null;
    }

    public static string Get(string name, out int quality)
    {
        quality = -1;
        if (!_list.TryGetValue(name, out var mapping))
        {
            TavoLog.Error("InfoPartStarUpMapping.Get: use mappping but no item found, use source name, name=" + name);
            return name;
        }
        quality = mapping.quality;
        return mapping.target;
    }

    /// <param name="sub">With its "#", as the costs write it.</param>
    public static string Get(string name, string sub, out int quality)
    {
        if (_list.TryGetValue(name, out var mapping))
        {
            if (mapping.subList.Find(s => s.subName == sub) is { } special)
            {
                quality = special.quality;
                return special.target;
            }
            TavoLog.Warning($"InfoPartStarUpMapping.Get: mappping-sub no found and use default target, name={name}, sub={sub}");
        }
        return Get(name, out quality);
    }
}

public class InfoPartStarUpMappingSub
{
    [XmlAttribute] public string subName = "";
    [XmlAttribute, Names(typeof(PartDefine))] public string target = "";
    [XmlAttribute] public int quality = -1;
}

[XmlRoot("InfoPartStarUpMappingList")]
public class InfoPartStarUpMappingList : TavoXmlDictionary_Item<InfoPartStarUpMapping>
{
    public InfoPartStarUpMappingList()
    {
        itemName = "Mapping";
        checkItemName = true;
    }
}
