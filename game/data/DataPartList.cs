using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A player's parts by id.</summary>
public class DataPartList
{
    // Part k lies at k; 0 stays empty, and so does the place of a part that was spent.
    readonly List<DataPart> _list = [null];
    readonly Dictionary<int, DataPart> _dict = [];

    public Dictionary<int, DataPart> all => _dict;

    public DataPart Get(int id)
    {
        if (_dict.TryGetValue(id, out var part)) return part;
        Log.Error($"part id no found : {id}");
        return null;
    }

    /// <summary>Gives the part the lowest free id.</summary>
    public void AddInList(DataPart partData)
    {
        var place = _list.FindIndex(1, p => p == null);
        if (place < 0)
        {
            place = _list.Count;
            _list.Add(null);
        }
        partData.id = place;
        partData.CalcMemoryData();
        _list[place] = partData;
        _dict[place] = partData;
    }
}
