using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What it takes to own a ship, a base skill or a turret, and how often its blueprints turn up.</summary>
[XmlRoot("Research")]
public class InfoGenericUnitResearch
{
    [XmlAttribute] public string name;
    [XmlAttribute] public int id;
    [XmlAttribute] public GenericType genericType;

    // How many blueprints and how much money it takes.
    [XmlAttribute] public int unlockCount, cost;
    [XmlAttribute] public float prob;
    [XmlAttribute] public float levelCostFactor = 1;
    [XmlAttribute] public float sort;
    [XmlAttribute] public UnitRarity rarity;

    public static InfoGenericUnitResearchList researchDict;
    public static TavoWeightEvent<string> weAllRandom = new(), weNormalRandom = new(), weRadiantRandom = new(), weEliteRandom = new();

    public static bool Init() => TableFile.Load<InfoGenericUnitResearchList>("Data/Define", "GenericUnitResearch", table =>
    {
        weAllRandom = Weigh(table, null);
        weNormalRandom = Weigh(table, UnitRarity.Normal);
        weRadiantRandom = Weigh(table, UnitRarity.Radiant);
        weEliteRandom = Weigh(table, UnitRarity.Elite);
        researchDict = table;
    }, nameof(InfoGenericUnitResearch));

    static TavoWeightEvent<string> Weigh(InfoGenericUnitResearchList table, UnitRarity? rarity)
    {
        var pool = new TavoWeightEvent<string>();
        foreach (var entry in table.Values)
            if (rarity == null || entry.rarity == rarity) pool.AddEvent(entry.name, entry.prob);
        return pool;
    }

    public static bool Has(string name) => researchDict.ContainsKey(name);

    public static InfoGenericUnitResearch Get(string name, bool showDebug = true)
    {
        if (researchDict.TryGetValue(name, out var entry)) return entry;
        if (showDebug) TavoLog.Error("Get InfoGenericUnitResearch fail: " + name);
        return null;
    }

    public static string GetNameText(string name) => Get(name).genericType switch
    {
        GenericType.Unit or GenericType.Turret => GetUnitText(name),
        GenericType.BaseSkill => TavoLocalization.GetCore("Skill", name),
        _ => "",
    };

    /// <summary>The text that names a ship. Some go by another name than their kind.</summary>
    internal static string GetUnitText(string name) =>
        TavoLocalization.GetNullIfNull(TavoLocalization.Core, "UnitAgent", name) is { Length: > 0 } agent
            ? agent
            : TavoLocalization.GetCore("Unit", name);

    public static string GetInfoDesc(string name) =>
        Get(name).genericType is GenericType.Unit or GenericType.BaseSkill or GenericType.Turret ? TavoLocalization.GetCore("UnitDesc", name) : "";
}

[XmlRoot("GenericUnitResearchList")]
public class InfoGenericUnitResearchList : TavoXmlDictionary_Item<InfoGenericUnitResearch>;

/// <summary>A growing number inside another table.</summary>
public class InfoNumberGrowth
{
    [XmlAttribute] public GrowthFormula formula;
    [XmlAttribute] public int align;
    [XmlAttribute] public float basic, addition, addition2;
    [XmlAttribute] public float addition1 { get => addition; set => addition = value; }

    public int Calc(int x, int y) => (int)TavoGrowthFormulaCalc.CalcAlign(formula, basic, addition, addition2, (float)x, y, (float)align);
}
