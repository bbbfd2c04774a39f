using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Ready-made ships under fixed names, for fleets, tutorials and bosses.</summary>
public static class PrefabUnitDefine
{
    static Dictionary<string, XmlNode> _dict = [];

    public static bool Init() => UnitDocument.LoadAll("PrefabUnit", "PrefabUnit", ships => _dict = ships);
    public static List<string> GetAllPrefabUnitsName() => [.. _dict.Keys];

    public static string GetMainFrameName(string prefabUnitName)
    {
        if (_dict.TryGetValue(prefabUnitName, out var doc)) return TavoXmlUtils.ReadAttrStr(doc.Child("Root"), "name", "");
        TavoLog.Warning("PrefabUnitDefine.GetMainFrameName: define is not found: " + prefabUnitName);
        return "";
    }

    /// <summary>Adds the ship and its parts to a participant of a battle, all at one level and star.</summary>
    public static DataPrefabUnit CreateUnitAndParts(PlayerData player, string prefabUnitName, int level, int star)
    {
        if (!_dict.TryGetValue(prefabUnitName, out var doc))
        {
            TavoLog.Warning("PrefabUnitDefine.CreateUnitAndParts: define is not found: " + prefabUnitName);
            return null;
        }
        var unit = new DataPrefabUnit { prefabUnitName = prefabUnitName, level = level, star = star };
        player.prefabUnits.AddInList(unit);
        foreach (var entry in doc.ChildrenNamed("Root").Concat(UnitDocument.Slots(doc)))
        {
            if (UnitDocument.CreatePart(entry, mayRoll: true) is not { } part) continue;
            part.level = level;
            part.star = star;
            player.parts.AddInList(part);
            part.installOn = Const.PREFAB_UNIT_ID;
            if (entry.Name == "Root") unit.rootId = part.id;
            else unit.slots.Add(new SSlot(TavoXmlUtils.ReadAttrStr(entry, "slotName", ""), part.id));
        }
        return unit;
    }
}
