using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Whole ships that players are given: a hull and what is in its slots, by name.</summary>
public static class CustomUnitTemplateDefine
{
    static Dictionary<string, XmlNode> _dict = [];

    public static IReadOnlyCollection<string> Names => _dict.Keys;

    public static bool Init() => UnitDocument.LoadAll("CustomUnitTemplate", nameof(CustomUnitTemplateDefine), ships => _dict = ships);

    public static int GetQuality(string name)
    {
        var own = KzUtils.ReadAttrInt(_dict.GetValueOrDefault(name)?.Child("Meta"), "quality", -1);
        return own >= 0 ? own : PartDefine.GetDefaultQuality(GetMainFrameName(name));
    }

    public static string GetMainFrameName(string name) => TavoXmlUtils.ReadAttrStr(_dict.GetValueOrDefault(name)?.Child("Root"), "name", "");

    // ---- texts ----

    public static string GetNameText(string name)
    {
        var hull = GetMainFrameName(name);
        return hull == "" ? "" : TavoLocalization.FormatType("Default", "RewardCustomUnitNameTextFormat", GetAgent(hull));
    }

    public static string GetDescText(string name)
    {
        var hull = GetMainFrameName(name);
        if (hull == "") return "";
        var lines = new List<string>();
        foreach (var slot in UnitDocument.Slots(_dict[name]))
        {
            var (part, quality) = UnitDocument.Describe(slot);
            if (part == null) continue;
            var kind = TavoLocalization.Get("PartSub", PartDefine.GetSub(part).ToString());
            lines.Add(QColor($"{TavoLocalization.GetCore(PartDefine.GetType(part).ToString(), part)}({kind})", quality));
        }
        return TavoLocalization.FormatType("Default", "RewardCustomUnitDescTextFormat", GetAgent(hull),
            QColor(TavoLocalization.GetCore("MainFrame", hull), PartDefine.GetDefaultQuality(hull)), string.Join("\n", lines));
    }

    static string GetAgent(string hull) => TavoLocalization.GetCore("MainFrameDefaultUnitAgent", hull);
    public static string QColor(string text, int q) => KzUtils.QualityColor(text, q);

    // ---- ships ----

    /// <summary>The hull alone, for a preview.</summary>
    public static DataPart CreateMainFrameData(string name)
    {
        if (_dict.GetValueOrDefault(name)?.Child("Root") is not { } root) return null;
        var data = UnitDocument.CreatePart(root);
        if (data == null) WarnNoPart(root);
        return data;
    }

    /// <summary>New parts for a whole ship, the hull first and in no slot; none when there is no hull.</summary>
    public static List<(string Slot, DataPart Part)> CreateParts(string name)
    {
        // Without its hull a ship would be a ghost in the player's list.
        if (CreateMainFrameData(name) is not { } hull) return [];
        List<(string, DataPart)> parts = [("", hull)];
        foreach (var slot in UnitDocument.Slots(_dict[name]))
        {
            if (UnitDocument.CreatePart(slot) is { } part) parts.Add((TavoXmlUtils.ReadAttrStr(slot, "slotName", ""), part));
            else WarnNoPart(slot);
        }
        return parts;
    }

    /// <summary>Gives the player the ship with all its parts. The caller tells the server.</summary>
    public static DataCustomUnit CreateUnit(string name, out List<DataPart> newParts)
    {
        var parts = CreateParts(name);
        newParts = parts.Count == 0 ? null : parts.ConvertAll(p => p.Part);
        if (parts.Count == 0) return null;
        var unit = new DataCustomUnit { nickName = GetAgent(GetMainFrameName(name)) };
        KzWorldData.customUnits.AddInList(unit);
        foreach (var (slot, part) in parts)
        {
            KzWorldData.parts.AddInList(part);
            part.installOn = unit.id;
            if (part == newParts[0]) unit.rootId = part.id;
            else unit.slots.Add(new SSlot(slot, part.id));
        }
        return unit;
    }

    static void WarnNoPart(XmlNode entry) =>
        TavoLog.Warning("CustomUnitTemplateDefine：part is invalid,create fail:" + TavoXmlUtils.ReadAttrStr(entry, "name", ""));
}
