using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The catalogue of one-piece units, one document each.</summary>
public static class SimpleUnitDefine
{
    /// <summary>One unit as it is written. Its elements lie by the part that makes sense of them: hull, weapon, shield, armour.</summary>
    public class Item
    {
        const int partCount = (int)PartType.Armor + 1;

        public readonly XmlNode doc;
        public readonly DefenceType defenceType;
        public readonly bool hasShield;
        public readonly string modelRefName = "", icon;
        public readonly float modelRefScale;
        public readonly Color modelRefColor = Color.Clear;
        public readonly XmlNode nodeMainFrameEngine, nodeFixSkillList, nodeFixCharList, nodeAllowDrivers;
        public readonly XmlNode[] nodeInfo = new XmlNode[partCount];
        public readonly XmlNode[] nodeInfoAttrBase = new XmlNode[partCount];
        public readonly XmlNode[] nodeInfoAttrLevelUp = new XmlNode[partCount];
        public readonly XmlNode[] nodeInfoAttrStarUp = new XmlNode[partCount];

        public XmlNode nodeMainFrame => nodeInfo[(int)PartType.MainFrame];
        public XmlNode nodeWeapon => nodeInfo[(int)PartType.Weapon];
        public XmlNode nodeShieldGen => nodeInfo[(int)PartType.ShieldGen];
        public XmlNode nodeArmor => nodeInfo[(int)PartType.Armor];

        public Item(string name, XmlNode doc)
        {
            this.doc = doc;
            for (var type = PartType.MainFrame; type <= PartType.Armor; type++)
            {
                if (doc.Child(type.ToString()) is not { } part) continue;
                nodeInfo[(int)type] = part;
                nodeInfoAttrBase[(int)type] = part.Child("AttrBase");
                nodeInfoAttrLevelUp[(int)type] = part.Child("AttrLevelUp");
                nodeInfoAttrStarUp[(int)type] = part.Child("AttrStarUp");
            }
            defenceType = KzUtils.ReadAttrEnum(nodeMainFrame, "defenceType", DefenceType.Light);
            nodeMainFrameEngine = nodeMainFrame?.Child("Engine");
            hasShield = TavoXmlUtils.ReadAttrBool(doc.Child("Info"), "shield", false);
            nodeFixSkillList = doc.Child("FixSkillList");
            nodeFixCharList = doc.Child("FixCharList");
            nodeAllowDrivers = doc.Child("AllowDrivers");

            icon = name;
            if (doc.Child("ModelRef") is not { } model) return;
            modelRefName = KzUtils.ReadAttrStr(model, "name", "");
            modelRefScale = KzUtils.ReadAttrFloat(model, "scale", 0);
            var color = KzUtils.ReadAttrStr(model, "color", "");
            if (color != "") modelRefColor = TavoColor.HexStrToColor(color);
            icon = KzUtils.ReadAttrStr(model, "icon", modelRefName[(modelRefName.LastIndexOf('/') + 1)..]);
        }
    }

    static Dictionary<string, Item> m_Dict = [];

    public static IReadOnlyCollection<string> Names => m_Dict.Keys;

    public static bool Init() => TableFile.Load(nameof(SimpleUnitDefine), () =>
    {
        var documents = TavoResourceManager.instance.LoadAllXmlDoc("Data/Define/SimpleUnit", true);
        m_Dict = documents.ToDictionary(d => d.Key, d => new Item(d.Key, d.Value));
        return true;
    });

    // ---- by name; an unknown one has nothing ----

    public static Item GetItem(string name) => m_Dict.GetValueOrDefault(name);
    public static DefenceType GetDefenceType(string name) => GetItem(name)?.defenceType ?? DefenceType.Light;
    public static bool GetHasShield(string name) => GetItem(name)?.hasShield ?? false;

    public static void GetModelRef(string unitName, out string name, out float scale, out Color color)
    {
        var item = GetItem(unitName);
        name = item?.modelRefName ?? "";
        scale = item?.modelRefScale ?? 0;
        color = item?.modelRefColor ?? Color.Clear;
    }

    public static XmlNode GetInfoWeapon(string name) => GetItem(name)?.nodeWeapon;
    public static XmlNode GetEngineInfo(string name) => GetItem(name)?.nodeMainFrameEngine;
    public static XmlNode GetFixSkillListNode(string name) => GetItem(name)?.nodeFixSkillList;
    public static XmlNode GetFixCharListNode(string name) => GetItem(name)?.nodeFixCharList;
    public static XmlNode GetAllowDrivers(string name) => GetItem(name)?.nodeAllowDrivers;

    public static XmlNode GetInfo(string name, PartType partType) => GetItem(name)?.nodeInfo[(int)partType];
    public static XmlNode GetInfoAttrBase(string name, PartType partType) => GetItem(name)?.nodeInfoAttrBase[(int)partType];
    public static XmlNode GetInfoAttrLevelUp(string name, PartType partType) => GetItem(name)?.nodeInfoAttrLevelUp[(int)partType];
    public static XmlNode GetInfoAttrStarUp(string name, PartType partType) => GetItem(name)?.nodeInfoAttrStarUp[(int)partType];
}
