using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The catalogue of all parts, one document each, by name. What a part draws from is in PartDefine.Draws.cs.
/// </summary>
public static partial class PartDefine
{
    /// <summary>One part as it is written, with the elements that others make sense of.</summary>
    public class Item
    {
        public readonly XmlNode doc;
        public int powerCost, baseValue, quality, potential, ilvl, tonnage;
        public PartType partType;
        public PartSub partSub;
        public string partSet;

        /// <summary>The hulls that take the part; null for all.</summary>
        public string[] limitMainFrame;
        public string modelRefName;
        public float modelRefScale;
        public Color modelRefColor;
        public string icon;
        public XmlNode nodeInfo, nodeInfoEngine, nodeInfoAttrBase, nodeInfoAttrLevelUp, nodeInfoAttrStarUp, nodeStatPoint;
        public XmlNode nodeFixSkillList, nodeQualitySkillList, nodeStarUpUnlockSkillList;
        public XmlNode nodeFixCharList, nodeQualityCharList, nodeStarUpUnlockCharList;

        public Item(string name, XmlNode doc)
        {
            this.doc = doc;
            Read(name);
        }

        /// <summary>Reads the part's values again, when its document has taken something from its parent.</summary>
        public void Read(string name)
        {
            partType = KzUtils.ReadAttrEnum(doc, "type", PartType.MainFrame);
            partSub = KzUtils.ReadAttrEnum(doc, "sub", PartSub._Error);
            quality = KzUtils.ReadAttrInt(doc, "quality", 0);
            potential = KzUtils.ReadAttrInt(doc, "potential", 0);
            ilvl = KzUtils.ReadAttrInt(doc, "ilvl", 0);
            partSet = KzUtils.ReadAttrStr(doc, "partSet", "");

            var generic = doc.Child("Generic");
            powerCost = KzUtils.ReadAttrInt(generic, "powerCost", 0);
            baseValue = KzUtils.ReadAttrInt(generic, "baseValue", 0);
            tonnage = KzUtils.ReadAttrInt(generic, "tonnage", 0);
            limitMainFrame = TavoXmlUtils.ReadAttrStrList(generic, "limitMainFrame", ',', null);

            var model = doc.Child("ModelRef");
            modelRefName = KzUtils.ReadAttrStr(model, "name", "");
            modelRefScale = KzUtils.ReadAttrFloat(model, "scale", 0);
            var color = KzUtils.ReadAttrStr(model, "color", "");
            modelRefColor = color == "" ? Color.Clear : TavoColor.HexStrToColor(color);
            icon = KzUtils.ReadAttrStr(doc.Child("Icon"), "name", name);

            nodeInfo = doc.Child("Info");
            nodeInfoEngine = doc.Child("Info/Engine");
            nodeInfoAttrBase = doc.Child("Info/AttrBase");
            nodeInfoAttrLevelUp = doc.Child("Info/AttrLevelUp");
            nodeInfoAttrStarUp = doc.Child("Info/AttrStarUp");
            nodeStatPoint = doc.Child("StatPoint");
            nodeFixSkillList = doc.Child("FixSkillList");
            nodeQualitySkillList = doc.Child("QualitySkillList");
            nodeStarUpUnlockSkillList = doc.Child("StarUpUnlockSkillList");
            nodeFixCharList = doc.Child("FixCharList");
            nodeQualityCharList = doc.Child("QualityCharList");
            nodeStarUpUnlockCharList = doc.Child("StarUpUnlockCharList");
        }
    }

    // What a part takes whole from its parent when it has none of its own.
    static readonly string[] nodeDerive =
        ["ModelRef", "Info", "FixCharList", "FixSkillList", "QualityCharList", "QualitySkillList", "Generic"];

    static Dictionary<string, Item> m_Dict = [];

    public static bool Init() => TableFile.Load(nameof(PartDefine), () =>
    {
        m_Dict = [];
        ClearDraws();
        foreach (var (name, doc) in TavoResourceManager.instance.LoadAllXmlDoc("Data/Define/Part", true))
        {
            m_Dict.Add(name, new Item(name, doc));
            AddDraws(name, doc);
        }
        foreach (var (name, item) in m_Dict)
            if (Inherit(name, item.doc)) item.Read(name);
        return true;
    });

    static bool Inherit(string name, XmlNode doc)
    {
        if (doc.Child("Parent") is not { } link) return false;
        var parentName = TavoXmlUtils.ReadAttrStr(link, "name", "");
        if (!m_Dict.TryGetValue(parentName, out var parent))
        {
            TavoLog.Error($"Part.Load: part has parentPart,but cannot found it: {name}, parent={parentName}");
            return false;
        }
        var hasTaken = false;
        foreach (var node in nodeDerive)
        {
            if (doc.Child(node) != null || parent.doc.Child(node) is not { } given) continue;
            doc.Add(given.Copy());
            hasTaken = true;
        }
        return hasTaken;
    }

    // ---- by name; an unknown one has no values ----

    public static IReadOnlyCollection<string> Names => m_Dict.Keys;
    public static bool Exists(string name) => m_Dict.ContainsKey(name);
    public static Item GetItem(string partName) => m_Dict.GetValueOrDefault(partName);

    public static PartType GetType(string partName) => GetItem(partName)?.partType ?? PartType.Error;
    public static PartSub GetSub(string partName) => GetItem(partName)?.partSub ?? PartSub._Error;

    public static void GetPartTypeInfo(string partName, out PartType type, out PartSub sub)
    {
        type = GetType(partName);
        sub = GetSub(partName);
    }

    public static int GetDefaultQuality(string partName) => GetItem(partName)?.quality ?? 0;
    public static int GetDefaultPotential(string partName) => GetItem(partName)?.potential ?? 0;
    public static int GetDefaultIlvl(string partName) => GetItem(partName)?.ilvl ?? 0;
    public static int GetBaseValue(string partName) => GetItem(partName)?.baseValue ?? 0;
    public static int GetTonnage(string partName) => GetItem(partName)?.tonnage ?? 0;
    public static int GetPowerCost(string partName) => GetItem(partName)?.powerCost ?? 0;
    public static string GetPartSetName(string partName) => GetItem(partName)?.partSet ?? "";
    public static string GetIcon(string partName) => GetItem(partName)?.icon ?? "";
    public static string GetModelRefName(string partName) => GetItem(partName)?.modelRefName ?? "";

    public static void GetModelRef(string partName, out string name, out float scale, out Color color)
    {
        var item = GetItem(partName);
        name = item?.modelRefName ?? "";
        scale = item?.modelRefScale ?? 0;
        color = item?.modelRefColor ?? Color.Clear;
    }

    public static XmlNode GetInfo(string partName) => GetItem(partName)?.nodeInfo;
    public static XmlNode GetInfoEngine(string partName) => GetItem(partName)?.nodeInfoEngine;
    public static XmlNode GetInfoAttrBase(string partName) => GetItem(partName)?.nodeInfoAttrBase;
    public static XmlNode GetInfoAttrLevelUp(string partName) => GetItem(partName)?.nodeInfoAttrLevelUp;
    public static XmlNode GetInfoAttrStarUp(string partName) => GetItem(partName)?.nodeInfoAttrStarUp;
    public static XmlNode GetStatePoint(string partName) => GetItem(partName)?.nodeStatPoint;
}
