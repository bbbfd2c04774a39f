using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Makes every part, ship and unit once: much of what is written about a thing is read only then.</summary>
static class Roster
{
    public static void MakeAll()
    {
        var player = new PlayerData { faction = 1, parts = new(), prefabUnits = new() };
        foreach (var name in PartDefine.Names) Part.CreateSinglePartForShow(new DataPart { name = name, level = 1 })?.Object.Destroy();
        foreach (var name in PrefabUnitDefine.GetAllPrefabUnitsName())
            Make<PrefabUnit>(new SceneObject(name), s => s.Init(player, name, 1, 0, false, UnitHideFlag.Normal));
        foreach (var name in SimpleUnitDefine.Names) Try(name, 1, _ => true);

        foreach (var name in InfoModel.types) InfoModel.Get(name).modelBasic.model?.Copy().Destroy();
        // A weapon reads some words of its projectile, the others are read in flight.
        foreach (var word in InfoBullet.types.Select(InfoBullet.Get).SelectMany(b => b.param.Keys.Select(key => (b.param, key)))) word.param.GetStr(word.key, "");
    }

    /// <summary>Has a look at a unit of this level, if it has a body.</summary>
    public static T Try<T>(string name, int level, Func<SimpleUnit, T> look)
    {
        var seen = default(T);
        if (TavoResourceManager.instance.LoadAsset<Template>("Model/SimpleUnit", name) is { } model)
            Make<SimpleUnit>(model.Copy(), unit =>
            {
                unit.Init(new PlayerData { faction = 1, parts = new(), prefabUnits = new() }, name, level, 0, false, UnitHideFlag.Normal);
                seen = look(unit);
            });
        return seen;
    }

    static void Make<T>(SceneObject thing, Action<T> init) where T : Unit, new()
    {
        init(thing.GetOrAdd<T>());
        thing.Destroy();
    }
}
