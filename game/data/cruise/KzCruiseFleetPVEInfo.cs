using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A computer's fleet that a cruise fleet meets: a script makes it, the server keeps it.</summary>
public class KzCruiseFleetPVEInfo
{
    public List<KzCruiseFleetPVEUnitItemInfo> unitItems = [];

    /// <summary>The key of its name.</summary>
    public string nameKey = "";
    public int faction, MFLevel;

    /// <summary>Whether the fleet names only what the tables have. The server may have kept it from another version of the game.</summary>
    public bool isKnown => Common.factions.ContainsKey(faction) && unitItems.TrueForAll(item => item.isKnown);

    public static KzCruiseFleetPVEInfo Load(Json data)
    {
        try { return data.To<KzCruiseFleetPVEInfo>(); }
        catch (Exception error)
        {
            GameClient.SetRspDataParseError("KzCruiseFleetPVEInfo.Load:", data, error.Message, error.StackTrace);
            return null;
        }
    }

    public Json ToJSONObject() => Json.Of(this);
}

/// <summary>A number of ships of one type, or of one ready-made ship.</summary>
public class KzCruiseFleetPVEUnitItemInfo
{
    public string unit = "", prefabUnit = "";
    public int count;
    public int level = 1;
    public int star;

    public bool isKnown => prefabUnit != ""
        ? PrefabUnitDefine.GetAllPrefabUnitsName().Contains(prefabUnit)
        : unit == "" || KzUnitConfigDefine.Has(unit);
}
