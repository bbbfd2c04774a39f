using Lampwarden.Framework;

namespace Lampwarden.Game;

// Parts and the ships that carry them.
public partial class DataPartList
{
    /// <summary>
    /// Takes from tables and ships what a part's record does not store. A page or battle may look at a ship before the login has checked
    /// everything, and would otherwise find parts of no kind in its slots, and take them out.
    /// </summary>
    public void Recognise(DataCustomUnitList ships)
    {
        foreach (var part in _dict.Values) part.CalcMemoryData();
        foreach (var ship in ships.all.Values)
            foreach (var id in ship.partIds)
                if (_dict.TryGetValue(id, out var part)) part.installOn = ship.id;
    }

    public void Check(DataCustomUnitList dataCustomUnits, bool saveData) => CalcMemoryData(dataCustomUnits, true, saveData);

    /// <summary>
    /// Tells every part which ship carries it. A ship loses the parts that are gone, and is given up when its hull is.
    /// What these tables merely do not know stays as it is: a newer version of the game knows it.
    /// </summary>
    /// <param name="calcSubAndType">Begins anew, otherwise links are only added.</param>
    public void CalcMemoryData(DataCustomUnitList dataCustomUnits, bool calcSubAndType, bool sendServer)
    {
        if (calcSubAndType)
        {
            foreach (var part in _dict.Values)
            {
                part.installOn = 0;
                part.CalcMemoryData();
            }
        }
        var withoutHull = new List<DataCustomUnit>();
        foreach (var unit in dataCustomUnits.unitIdList.ConvertAll(dataCustomUnits.Get))
        {
            var lostParts = unit.slots.RemoveAll(slot => slot.id > 0 && IsGone(slot.id)) > 0;
            if (unit.rootId > 0 && !HasHull(unit))
            {
                unit.rootId = 0;
                withoutHull.Add(unit);
                continue;
            }
            foreach (var id in unit.partIds) _dict[id].installOn = unit.id;
            if (lostParts && sendServer) unit.DP_DirtySlot();
        }
        if (!sendServer) return;
        if (_dict.Values.FirstOrDefault(p => p.isInstalled && !p.isValid) is { } unknown) GameClient.SetClientVersionNoSupport(unknown.name);
        dataCustomUnits.LazyPush();
        if (withoutHull.Count > 0) DataAPI.CustomUnits_Remove(withoutHull);
    }

    bool IsGone(int id)
    {
        if (_dict.ContainsKey(id)) return false;
        TavoLog.Warning($"part in slot is missing or invalid, the part will be removed from unit: {id}");
        return true;
    }

    bool HasHull(DataCustomUnit unit)
    {
        var hull = _dict.GetValueOrDefault(unit.rootId);
        if (hull == null) TavoLog.Warning($"rootPart is missing, the customUnit will be removed from unit: {unit.rootId}");
        else if (hull.isValid && hull.type != PartType.MainFrame)
            TavoLog.Warning($"rootPart'sub is not MainFrame. the customUnit will be removed from unit: {unit.rootId}");
        else return true;
        return false;
    }
}
