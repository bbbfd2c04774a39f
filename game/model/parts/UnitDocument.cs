using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The form in which whole ships are written: a root and its slots, each with the name of a part or of a part template.</summary>
static class UnitDocument
{
    /// <summary>Loads a folder of "Data/Define" with one document a ship. An empty one is no mistake.</summary>
    public static bool LoadAll(string folder, string tableName, Action<Dictionary<string, XmlNode>> take) => TableFile.Load(tableName, () =>
    {
        take(TavoResourceManager.instance.LoadAllXmlDoc("Data/Define/" + folder, true));
        return true;
    });

    /// <summary>The slots, wherever below the root element they are grouped.</summary>
    public static IEnumerable<XmlNode> Slots(XmlNode unit)
    {
        foreach (var child in unit.Children)
        {
            child.WasUsed = true;
            if (child.Name == "Slot") yield return child;
            foreach (var slot in Slots(child)) yield return slot;
        }
    }

    /// <param name="mayRoll">Whether a quality from 1 to 4 may ask for random affixes.</param>
    public static DataPart CreatePart(XmlNode entry, bool mayRoll = false)
    {
        var name = TavoXmlUtils.ReadAttrStr(entry, "name", "");
        if (TavoXmlUtils.ReadAttrBool(entry, "fromTemplate", false)) return InfoPartTemplate.CreatePartData(name);
        var quality = mayRoll ? TavoXmlUtils.ReadAttrInt(entry, "quality", -1) : -1;
        return quality is >= PartQuality.Common0 and <= PartQuality.Peerless4
            ? PartRandom.CreatePart_NameQuality(name, quality, -1)
            : PartRandom.CreatePart_DefaultQPI(name);
    }

    /// <summary>The part and quality that a slot's line names; no part after a warning.</summary>
    public static (string Part, int Quality) Describe(XmlNode slot)
    {
        var name = TavoXmlUtils.ReadAttrStr(slot, "name", "");
        if (!TavoXmlUtils.ReadAttrBool(slot, "fromTemplate", false))
        {
            if (PartDefine.Exists(name)) return (name, PartDefine.GetDefaultQuality(name));
            TavoLog.Warning("CustomUnitTemplateDefine：part is invalid,get info fail:" + name);
            return default;
        }
        if (InfoPartTemplate.Get(name) is { } template) return (template.n, template.q);
        TavoLog.Warning("CustomUnitTemplateDefine：part(design) is invalid,get info fail:" + name);
        return default;
    }
}
