using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Makes every part, ship and unit once: much of what is written about a thing is read only then.</summary>
static class Roster
{
    public static IEnumerable<Action<Mistakes>> Makers =>
    [
        _ => Each(PartDefine.Names, name => Part.CreateSinglePartForShow(new DataPart { name = name, level = 1 })?.Object.Destroy()),
        _ => Each(PrefabUnitDefine.GetAllPrefabUnitsName(), name => UnitManager.CreatePrefabUnitNoReg(Owner, name, 1, 0, UnitHideFlag.Normal).Free()),
        _ => Each(SimpleUnitDefine.Names, name => Try(name, 1, _ => true)),
        _ => Each(InfoModel.types, name => InfoModel.Get(name).modelBasic.model?.Copy().Destroy()),
        // A weapon reads some words of its projectile, the others are read in flight.
        _ => Each(InfoBullet.types, name => { foreach (var (word, _) in InfoBullet.Get(name).param) InfoBullet.Get(name).param.GetStr(word, ""); }),
    ];
    static PlayerData Owner => new() { faction = 1, parts = new(), prefabUnits = new() };

    // One that fails does not hide the others.
    static void Each(IEnumerable<string> names, Action<string> make)
    {
        var failures = new List<Exception>();
        foreach (var name in names)
            try { make(name); }
            catch (Exception error) { failures.Add(new InvalidOperationException($"\"{name}\" cannot be made.", error)); }
        if (failures.Count > 0) throw failures[0];
    }

    /// <summary>Has a look at a unit of this level, if it has a body.</summary>
    public static T Try<T>(string name, int level, Func<SimpleUnit, T> look)
    {
        if (SimpleUnitDefine.GetItem(name) == null || !Resources.Has("Model/SimpleUnit/" + name, ".xml")) return default;
        var unit = UnitManager.CreateSimpleUnitNoReg(Owner, name, level, 0, UnitHideFlag.Normal);
        var seen = look(unit);
        unit.Free();
        return seen;
    }
}
