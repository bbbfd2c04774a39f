namespace Lampwarden.Game;

/// <summary>A player's own designs by id.</summary>
public class DataCustomUnitList
{
    public readonly List<int> unitIdList = [];
    readonly Dictionary<int, DataCustomUnit> _dict = [];

    public Dictionary<int, DataCustomUnit> all => _dict;
    public int count => unitIdList.Count;
    public DataCustomUnit Get(int id) => _dict.GetValueOrDefault(id);

    /// <summary>Gives the unit the first free id.</summary>
    public void AddInList(DataCustomUnit unit)
    {
        var id = 1;
        while (_dict.ContainsKey(id)) id++;
        unit.id = id;
        _dict[id] = unit;
        unitIdList.Add(id);
    }
}
