namespace Lampwarden.Game;

/// <summary>The ready-made ships that a participant of a battle has called up, by name.</summary>
public class DataPrefabUnitList
{
    public readonly Dictionary<string, DataPrefabUnit> dict = [];

    /// <summary>The first of a name stays.</summary>
    public void AddInList(DataPrefabUnit unit) => dict.TryAdd(unit.prefabUnitName, unit);
    public DataPrefabUnit Get(string prefabUnitName) => dict.GetValueOrDefault(prefabUnitName);
    public DataPrefabUnit GetOrCreate(PlayerData player, string prefabUnitName, int level, int star) =>
        Get(prefabUnitName) ?? PrefabUnitDefine.CreateUnitAndParts(player, prefabUnitName, level, star);
    public void Clear() => dict.Clear();
}
