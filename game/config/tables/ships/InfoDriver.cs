using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The kinds of drivers, and which of them may board what.</summary>
[XmlRoot("Item")]
public class InfoDriver
{
    const string onlyForSkills = "Skill", forNobody = "None", versionOfOthers = "N";

    [XmlAttribute] public string name, icon;
    [XmlAttribute] public float prob;
    [XmlAttribute] public CharType charType, charType2;
    [XmlAttribute] public float valueBase, valueLevelAdd, valueBase2, valueLevelAdd2;

    /// <summary>The categories of the driver, with "|" between them; a ship must take all of them.</summary>
    [XmlAttribute] public string category;

    /// <summary>The versions of ships that the driver suits. Empty suits every ship, a missing one none.</summary>
    [XmlAttribute] public string version;

    static TavoXmlDictionary_Item<InfoDriver> _drivers = [];
    static readonly Dictionary<string, List<string>> _driverAllows = [];

    public static bool Init() => TableFile.LoadEntries<TavoXmlDictionary_Item<InfoDriver>>(nameof(InfoDriver), "Driver", table => _drivers = table);

    public static ICollection<string> Names => _drivers.Keys;
    public static InfoDriver Get(string name) => _drivers[name];
    public static bool Has(string name) => _drivers.ContainsKey(name);

    public static List<string> GetAllowList(string unitName)
    {
        if (!_driverAllows.TryGetValue(unitName, out var allowed))
            _driverAllows[unitName] = allowed = FindAllowed(SimpleUnitDefine.GetAllowDrivers(unitName));
        return allowed;
    }

    /// <summary>
    /// The drivers that an allow list admits, worked out anew each time; the game itself asks <see cref="GetAllowList"/>.
    /// </summary>
    public static List<string> FindAllowed(XmlNode allowDrivers)
    {
        if (allowDrivers == null) return [];
        var versions = TavoXmlUtils.ReadAttrStrList(allowDrivers, "version", '|', [versionOfOthers]);
        var categories = allowDrivers.Children.Select(c => TavoXmlUtils.ReadAttrStr(c, "category", "")).Where(c => c != "").ToHashSet();
        return [.. _drivers.Values.Where(d => d.Suits(categories, versions)).Select(d => d.name)];
    }

    bool Suits(HashSet<string> categories, string[] versions) =>
        !string.IsNullOrEmpty(category) && category != forNobody && category.Split('|').All(categories.Contains) &&
        version != null && (version == "" || versions.Contains(version));

    /// <summary>The drivers whose category is made for skills.</summary>
    public static List<string> GetSkillAllowList(string name) => [.. _drivers.Values.Where(d => d.category == onlyForSkills).Select(d => d.name)];

    /// <summary>A driver for a ship, skill or turret, or null when none may board it.</summary>
    public static InfoDriver RandomDriver(GenericType type, string genericName)
    {
        var candidates = type is GenericType.Unit or GenericType.Turret ? GetAllowList(genericName) : GetSkillAllowList(genericName);
        var draw = new TavoWeightEvent<InfoDriver>();
        foreach (var name in candidates)
            if (Has(name)) draw.AddEvent(Get(name), Get(name).prob);
        return draw.Get();
    }
}

/// <summary>What drivers cost and how good they turn out.</summary>
[XmlRoot("Driver")]
public class ConfigDriver
{
    [Range(0, 3)] public TavoXmlField<int> InstallSlotCount;    // the screen has no place for more
    [XmlArrayItem("Quality")] public TavoXmlField<float>[] ValueFactor;
    [XmlArrayItem("Quality")] public TavoXmlProb<int>[] QualityProb;
    public TavoXmlField<float> SlotLevelUpAttrAdd;
    [XmlArrayItem("Slot")] public AmountChange[] SlotUnlockCost;
    [XmlArrayItem("Slot")] public TavoXmlField<int>[] SlotUnlockLevelRequire;
    public AmountChangeList CreateRandomCost;

    /// <summary>What a driver's next level costs, by the present level and the quality.</summary>
    public AmountGrowthList LevelUpCost;
    public AmountChange UninstallCost;

    TavoWeightEvent<int> weQualityProb;

    public static ConfigDriver _;
    public static bool Init() => TableFile.Load<ConfigDriver>("Data/Config", "Driver", table =>
    {
        table.weQualityProb = TavoXmlProb<int>.CreateWeightEvent(table.QualityProb);
        _ = table;
    });

    public static int RandomGet_Quality() => _.weQualityProb.Get();
}
