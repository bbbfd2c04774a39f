using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A thing of the player's account that the servers know by its number.</summary>
public interface INumbered
{
    int id { get; }
}

/// <summary>Such things by name and by number.</summary>
sealed class NumberedTable<T> where T : class, INumbered
{
    public Dictionary<string, T> byName = [];
    public Dictionary<int, T> byId = [];

    public bool Load<TList>(string document) where TList : TavoXmlDictionary_Item<T>, new() => TableFile.Load<TList>("Data/Define", document, table =>
    {
        // Two entries with one number would make the servers' answers ambiguous.
        if (!XmlReview.IsOn && table.GroupBy(entry => entry.Value.id).FirstOrDefault(same => same.Count() > 1) is { } twice)
            throw new FormatException($"{string.Join(" and ", twice.Select(entry => entry.Key))} in {document}.xml both have the id {twice.Key}.");
        byId = table.Values.DistinctBy(entry => entry.id).ToDictionary(entry => entry.id);
        byName = table;
    }, typeof(T).Name);
}

/// <summary>Something the player has a number of and can use up.</summary>
[XmlRoot("PlayerItem")]
public class InfoPlayerItem : INumbered
{
    [XmlAttribute] public string name;
    [XmlAttribute] public int id { get; set; }
    [XmlAttribute] public int quality;
    [XmlAttribute] public float sort;

    /// <summary>The item is not listed when the player has none.</summary>
    [XmlAttribute] public bool autoHide;
    [XmlAttribute] public bool luaUse;
    [XmlAttribute] public bool useEnable = true;
    [XmlAttribute] public int maxCount = 999999;

    static readonly NumberedTable<InfoPlayerItem> table = new();
    public static Dictionary<string, InfoPlayerItem> itemDict => table.byName;
    public static Dictionary<int, InfoPlayerItem> itemDictById => table.byId;

    public static bool Init() => table.Load<InfoPlayerItemList>("PlayerItem");
    public static InfoPlayerItem Get(string name) => itemDict.GetValueOrDefault(name);
    public static InfoPlayerItem Get(int id) => itemDictById.GetValueOrDefault(id);
}

/// <summary>Something that is only gathered and spent.</summary>
[XmlRoot("PlayerCollection")]
public class InfoPlayerCollection : INumbered
{
    [XmlAttribute] public string name;
    [XmlAttribute] public int id { get; set; }
    [XmlAttribute] public int quality;
    [XmlAttribute] public float sort;
    [XmlAttribute] public bool autoHide;
    [XmlAttribute] public bool luaUse = true;
    [XmlAttribute] public bool useEnable;
    [XmlAttribute] public int maxCount = 99999;

    static readonly NumberedTable<InfoPlayerCollection> table = new();
    public static Dictionary<string, InfoPlayerCollection> itemDict => table.byName;
    public static Dictionary<int, InfoPlayerCollection> itemDictById => table.byId;

    public static bool Init() => table.Load<InfoPlayerCollectionList>("PlayerCollection");
    public static InfoPlayerCollection Get(string name) => itemDict.GetValueOrDefault(name);
    public static InfoPlayerCollection Get(int id) => itemDictById.GetValueOrDefault(id);
}

/// <summary>A value that the servers keep for an account, such as its place in the growth quests.</summary>
[XmlRoot("PlayerState")]
public class InfoPlayerState : INumbered
{
    [XmlAttribute] public string name;
    [XmlAttribute] public int id { get; set; }
    [XmlAttribute] public int defaultInt;
    [XmlAttribute] public string defaultStr = "";

    static readonly NumberedTable<InfoPlayerState> table = new();
    public static Dictionary<string, InfoPlayerState> stateDict => table.byName;
    public static Dictionary<int, InfoPlayerState> stateDictById => table.byId;

    public static bool Init() => table.Load<InfoPlayerStateList>("PlayerState");
    public static InfoPlayerState Get(string name) => stateDict.GetValueOrDefault(name);
    public static InfoPlayerState Get(int id) => stateDictById.GetValueOrDefault(id);
}

[XmlRoot("PlayerItemList")] public class InfoPlayerItemList : TavoXmlDictionary_Item<InfoPlayerItem>;
[XmlRoot("PlayerCollectionList")] public class InfoPlayerCollectionList : TavoXmlDictionary_Item<InfoPlayerCollection>;
[XmlRoot("PlayerStateList")] public class InfoPlayerStateList : TavoXmlDictionary_Item<InfoPlayerState>;
