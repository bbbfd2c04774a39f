using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The catalogue of one-piece units, one document each.</summary>
public static class SimpleUnitDefine
{
    static Dictionary<string, XmlNode> documents = [];

    public static IReadOnlyCollection<string> Names => documents.Keys;

    public static bool Init()
    {
        documents = TavoResourceManager.instance.LoadAllXmlDoc("Data/Define/SimpleUnit", true);
        return true;
    }

    public static DefenceType GetDefenceType(string unitName) => KzUtils.ReadAttrEnum(documents.GetValueOrDefault(unitName)?.Child("MainFrame"), "defenceType", DefenceType.Light);
    public static XmlNode GetFixSkillListNode(string unitName) => documents.GetValueOrDefault(unitName)?.Child("FixSkillList");
    public static XmlNode GetFixCharListNode(string unitName) => documents.GetValueOrDefault(unitName)?.Child("FixCharList");
    public static XmlNode GetAllowDrivers(string unitName) => documents.GetValueOrDefault(unitName)?.Child("AllowDrivers");
}
