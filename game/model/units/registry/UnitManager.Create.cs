using Lampwarden.Engine;

namespace Lampwarden.Game;

// Whoever asks for a unit places it. Those made "NoReg" are for previews, buttons and bases: in no list and in no pool.
public partial class UnitManager
{
    const int sortingSlots = 10_000;

    static int unitCounter, unitIdCounter = 1;

    // ---- in one piece ----

    public static SimpleUnit CreateSimpleUnit(PlayerData player, string name, int level, int star, bool useAttackDistance2) =>
        Register(Simple(player, name, level, star, useAttackDistance2, null));

    public static SimpleUnit CreateSimpleUnitSummoned(PlayerData player, string name, int level, int star, Unit summoner) =>
        Register(Simple(player, name, level, star, summoner != null && summoner.useAttackDistance2, summoner));

    public static SimpleUnit CreateSimpleUnitNoReg(PlayerData player, string name, int level, int star, UnitHideFlag unitHideFlag)
    {
        var unit = NewSimple(name, player.faction);
        unit.unmanager = true;
        unit.Init(player, name, level, star, false, unitHideFlag);
        return unit;
    }

    static SimpleUnit Simple(PlayerData player, string name, int level, int star, bool useAttackDistance2, Unit summoner)
    {
        if (TakeFromPool(UnitClass.Simple, name, player) is not SimpleUnit unit)
        {
            unit = NewSimple(name, player.faction);
            unit.Init(player, name, level, star, useAttackDistance2, UnitHideFlag.Normal, summoner);
            return unit;
        }
        // Gifts by name follow the summoner, even one that is destroyed by now.
        var hasOtherGifts = NameOf(unit.summoner) != NameOf(summoner);
        unit.summoner = summoner;
        Revive(unit, level, star, useAttackDistance2, hasOtherGifts || (level, star) != (unit.part.levelBase, unit.part.star));
        return unit;

        static string NameOf(Unit summoner) => ReferenceEquals(summoner, null) ? "" : summoner.unitName;
    }

    static SimpleUnit NewSimple(string name, int faction)
    {
        SimpleUnitDefine.GetModelRef(name, out var modelName, out var scale, out var color);
        var info = modelName == "" ? null : InfoModel.GetIfHas(modelName);
        var template = info?.modelBasic.model ?? InfoModel.LoadModelType("SimpleUnit/" + (modelName == "" ? name : modelName));
        var thing = template != null ? template.Copy(m_UnitNode) : new SceneObject(name, m_UnitNode);

        var model = thing.GetOrAdd<Model>();
        model.New(info, null, color.A > 0 ? color : Common.factions[faction].mainColor, faction, scale, "");
        var unit = thing.GetOrAdd<SimpleUnit>();
        unit.New(model);
        unit.id = NextId();

        // Each unit has a range of drawing orders to itself, so that the pieces of two ships never mix.
        foreach (var renderer in thing.AllBelow<Renderer>(inactiveToo: true))
            if (renderer.SortingLayer == SortingLayer.Unit) renderer.Order += unitCounter * KzConst.sortLayerUnitRange;
        unitCounter = (unitCounter + 1) % sortingSlots;
        return unit;
    }

    // ---- from parts ----

    public static PrefabUnit CreatePrefabUnit(PlayerData player, string name, int level, int star, bool useAttackDistance2)
    {
        if (TakeFromPool(UnitClass.Prefab, name, player) is PrefabUnit unit)
        {
            var isOtherLevel = level > 0 && star >= 0 && (level, star) != (unit.rootPart.levelBase, unit.rootPart.star);
            Revive(unit, level, star, useAttackDistance2, isOtherLevel);
            return Register(unit);
        }
        unit = NewAssembled<PrefabUnit>(isRegistered: true);
        unit.Init(player, name, level, star, useAttackDistance2, UnitHideFlag.Normal);
        return Register(unit);
    }

    public static PrefabUnit CreatePrefabUnitNoReg(PlayerData player, string name, int level, int star, UnitHideFlag unitHideFlag)
    {
        var unit = NewAssembled<PrefabUnit>(isRegistered: false);
        unit.Init(player, name, level, star, false, unitHideFlag);
        return unit;
    }

    public static CustomUnit CreateCustomUnit(PlayerData player, int id, bool useAttackDistance2)
    {
        var unit = NewAssembled<CustomUnit>(isRegistered: true);
        unit.Init(player, id, useAttackDistance2, UnitHideFlag.Normal);
        return Register(unit);
    }

    public static CustomUnit CreateCustomUnitNoReg(PlayerData player, int id, UnitHideFlag unitHideFlag)
    {
        var unit = NewAssembled<CustomUnit>(isRegistered: false);
        unit.Init(player, id, false, unitHideFlag);
        return unit;
    }

    static T NewAssembled<T>(bool isRegistered) where T : AssembleUnit, new()
    {
        var unit = new SceneObject("", m_UnitNode).Add<T>();
        unit.id = NextId();
        unit.unmanager = !isRegistered;
        return unit;
    }

    // ---- for both ----

    static void Revive(Unit unit, int level, int star, bool useAttackDistance2, bool needsRecalc)
    {
        unit.SetUseAttackDistance2(useAttackDistance2, recalc: !needsRecalc);
        if (needsRecalc) unit.SetLevel(level, star, true);
        unit.Reinit();
    }

    static int NextId()
    {
        var id = unitIdCounter;
        unitIdCounter = (unitIdCounter + 1) % ID_RANGE;
        return id;
    }
}
