using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A player's roster. It owns the hidden models of the ships and lends them to the screens.</summary>
public class Kz2GenericSourceList
{
    const float showDepth = 1500, showScale = 2;

    public readonly List<Kz2GenericSource> customUnits = [], prefabUnits = [], allUnits = [];
    protected PlayerData _playerData;

    protected virtual IEnumerable<Kz2GenericSource> everything => [.. customUnits, .. prefabUnits, .. allUnits];

    // ---- filling ----

    public virtual void Load(PlayerData player)
    {
        Clear();
        _playerData = player;
        foreach (var record in player.units?.allUnits ?? []) allUnits.Add(NewSource(GenericType.Unit, record.name));
        ReloadCustomUnits();
        foreach (var name in PrefabUnitDefine.GetAllPrefabUnitsName()) prefabUnits.Add(NewSource(GenericType.PrefabUnit, name));
    }

    protected Kz2GenericSource NewSource(GenericType type, string name) => new(ModelExhibitNode.nodeInvisible, _playerData, type, name);

    /// <summary>Takes in the designs that the player has gained since the list was loaded.</summary>
    public void ReloadCustomUnits()
    {
        foreach (var id in _playerData?.customUnits?.unitIdList ?? [])
            if (GetCustomUnitSource(id) == null) customUnits.Add(new Kz2GenericSource(ModelExhibitNode.nodeInvisible, _playerData, id));
    }

    public virtual void Clear()
    {
        foreach (var source in everything) source.Clear();
        customUnits.Clear();
        prefabUnits.Clear();
        allUnits.Clear();
    }

    public void Recalc()
    {
        foreach (var source in everything) source.Recalc();
    }

    public void AllUnitCreate() => CreateModels(allUnits);
    public void CustomUnitCreate() => CreateModels(customUnits);
    public void PrefabUnitCreate() => CreateModels(prefabUnits);

    static void CreateModels(List<Kz2GenericSource> sources)
    {
        foreach (var source in sources) _ = source.unit;
    }

    // ---- looking up ----

    public Kz2GenericSource GetCustomUnitSource(int id) => customUnits.Find(source => source.id == id);
    public Kz2GenericSource GetPrefabUnitSource(string name) => Named(prefabUnits, name);
    public Kz2GenericSource GetUnitSource(string name) => Named(allUnits, name);

    protected static Kz2GenericSource Named(List<Kz2GenericSource> sources, string name) => sources.Find(source => source.name == name);

    public CustomUnit GetCustomUnit(int id)
    {
        if (GetCustomUnitSource(id) is { } source) return source.unit as CustomUnit;
        TavoLog.Error("Kz2GenericSourceList: try to get a invalid unit id:" + id);
        return null;
    }

    /// <summary>The object of a part that is installed on one of these ships.</summary>
    public Part GetPart(DataPart record) =>
        GetCustomUnit(record.installOn).Lives(out var ship) ? Array.Find(ship.allParts, part => part.id == record.id) : null;

    // ---- one ship on show ----

    /// <summary>Shows one design, and puts all others away; id 0 puts away all.</summary>
    public void ShowCustomUnit(int id, SceneObject showNode) => ShowOne(customUnits, GetCustomUnitSource(id), showNode);
    public void ShowPrefabUnit(string name, SceneObject showNode) => ShowOne(prefabUnits, GetPrefabUnitSource(name), showNode);

    static void ShowOne(List<Kz2GenericSource> sources, Kz2GenericSource chosen, SceneObject showNode)
    {
        PutAway(sources.Where(source => source != chosen));
        if (chosen != null) Show(chosen, showNode, withShieldAnimation: true);
    }

    /// <summary>Layers with small slots take a closer look.</summary>
    public void ShowCustomUnitOnSlotLayerChange(int unitId, SlotLayer slotLayer)
    {
        if (GetCustomUnit(unitId) is not { isError: false } ship) return;
        ship.EditMode_ShowLayer(slotLayer);
        Place(ship, slotLayer switch { SlotLayer.Weapon => 1.75f, SlotLayer.None => showScale, _ => 2.5f });
    }

    // ---- all ships on show, each before a camera of its own ----

    public void ShowAllUnit(Dictionary<int, KzFleetViewRRTCamera> customUnitCameras, Dictionary<string, KzFleetViewRRTCamera> simpleUnitCameras)
    {
        const string module = nameof(Kz2GenericSourceList);
        foreach (var source in customUnits)
        {
            if (customUnitCameras.TryGetValue(source.id, out var camera)) Show(source, camera.point, withShieldAnimation: false);
            else TavoLog.MError(module, "ShowAllUnit: customUnit is not is dict, id=" + source.id);
        }
        foreach (var source in allUnits)
        {
            if (simpleUnitCameras.TryGetValue(source.name, out var camera)) Show(source, camera.point, withShieldAnimation: false);
            else TavoLog.MError(module, "ShowAllUnit: simpleUnit is not is dict, id=" + source.name);
        }
    }

    public void HideAllUnit() => PutAway([.. customUnits, .. allUnits]);

    // ---- moving models ----

    /// <summary>Stands an item's model at a node, with its engines burning.</summary>
    public static void Show(Kz2GenericSource source, SceneObject showNode, bool withShieldAnimation)
    {
        PutAway([source]);    // after an unlock, the stand-in leaves the stage
        if (!source.intactUnit.Lives(out var model)) return;
        model.Object.SetParent(showNode);
        Place(model, showScale);
        if (model is AssembleUnit ship)
        {
            ship.EditMode_ShowLayer(SlotLayer.None);    // a layer of slots may have been looked at last, without the guns
            ship.UnitHideFlag_Show(withShieldAnimation);
        }
        else ((SimpleUnit)model).UnitHideFlag_Show(null);
        model.mainFrame.flameCtrl.Start(FlameCtrl.MAIN);    // a ship gets its flames when it is first revealed
    }

    // The middle of a hull's picture is not where it turns. A child "Center" may name a better one.
    static void Place(Unit model, float scale)
    {
        model.Object.LocalScale = new Vector2(scale);
        model.Object.LocalPosition = Vector3.Zero;
        var center = model.mainFrame.Object.Find("Center") is { } mark ? mark.Position2 : HullBounds(model).Center;
        model.Object.LocalPosition = new Vector3(model.Object.Position2 - center, showDepth);
    }

    /// <summary>The room that the bare hull takes in the world, without flames and shield.</summary>
    public static Area HullBounds(Unit model) => model.mainFrame.Object.GetBelow<SpriteRenderer>(inactiveToo: true).Bounds;

    public static void PutAway(IEnumerable<Kz2GenericSource> sources)
    {
        foreach (var source in sources.Where(source => !source.error))
        {
            foreach (var model in source.createdUnits)
            {
                model.Object.SetParent(source.modelPos);
                model.Object.LocalPosition = Vector3.Zero;
                model.mainFrame.flameCtrl.Stop(FlameCtrl.MAIN);
                if (model is AssembleUnit ship) ship.UnitHideFlag_Hide();
                else ((SimpleUnit)model).UnitHideFlag_Hide();
            }
        }
    }
}
