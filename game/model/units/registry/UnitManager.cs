using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Knows the units of a scene, and keeps freed ones for another life. They are made in UnitManager.Create.cs and
/// searched in UnitManager.Search.cs.
/// </summary>
public partial class UnitManager : Component
{
    public const int ID_RANGE = 10_000_000;

    // Longer than any shot flies: nobody still aims at a unit when its next life begins.
    const float restSeconds = 3;

    /// <summary>Units that can stand in for each other.</summary>
    readonly record struct PoolKey(UnitClass Class, string Name, int PlayerId)
    {
        public override string ToString() => $"{(Class == UnitClass.Simple ? "S" : "P")}.{Name}.{PlayerId}";
    }

    public static UnitManager manager { get; private set; }

    /// <summary>The units that are neither dying nor freed, in the order in which they came.</summary>
    public static LinkedList<Unit> allUnits { get; private set; } = [];
    public static Dictionary<int, LinkedList<Unit>> playerUnits { get; private set; } = [];

    static SceneObject m_UnitNode, m_DieNode, m_RecycleNode;
    static readonly Dictionary<PoolKey, Queue<Unit>> m_Recycle = [];
    static readonly Queue<Unit> m_RecycleDelay = [];

    /// <summary>Makes the scene's registry, which begins empty.</summary>
    public static void Init()
    {
        Forget();
        manager = new SceneObject("UnitManager").Add<UnitManager>();
        m_UnitNode = new SceneObject("Units", manager.Object);
        m_RecycleNode = new SceneObject("UnitsRecycle", manager.Object);
        m_DieNode = new SceneObject("UnitsDie", manager.Object);
        unitCounter = 0;
        unitIdCounter = 1;
    }

    /// <summary>After a battle: frees every unit, so that skills, buffs and effects go back to their pools.</summary>
    public static void Clear()
    {
        foreach (var unit in allUnits.ToArray()) unit.ForceFree();
        FreeChildren(m_DieNode);
        FreeChildren(m_UnitNode);
        Forget();
    }

    public static void FreeAll() { }

    static void FreeChildren(SceneObject node)
    {
        if (node == null) return;
        foreach (var unit in node.OfChildren<Unit>().Reverse()) unit.ForceFree();
    }

    static void Forget()
    {
        if (manager != null) manager.Object.Destroy();
        manager = null;
        allUnits = [];
        playerUnits = [];
        m_Recycle.Clear();
        m_RecycleDelay.Clear();
    }

    // ---- the lists ----

    public static LinkedList<Unit> GetUnits(int playerId)
    {
        if (!playerUnits.TryGetValue(playerId, out var units)) playerUnits[playerId] = units = [];
        return units;
    }

    static T Register<T>(T unit) where T : Unit
    {
        GetUnits(unit.playerId).AddLast(unit.nodeInSide ??= new(unit));
        allUnits.AddLast(unit.nodeInAll ??= new(unit));
        return unit;
    }

    internal static void Unregister(Unit unit)
    {
        unit.nodeInSide?.List?.Remove(unit.nodeInSide);
        unit.nodeInAll?.List?.Remove(unit.nodeInAll);
    }

    // ---- called by the units themselves ----

    public static void Die(Unit unit)
    {
        Unregister(unit);
        if (m_DieNode != null) unit.Object.SetParent(m_DieNode);
    }

    public static void Free(Unit unit)
    {
        if (PutAway(unit)) m_RecycleDelay.Enqueue(unit);
    }

    public static void ForceFree(Unit unit)
    {
        if (PutAway(unit)) Recycle(unit);
    }

    /// <summary>Takes a freed unit out of sight. False when it has been destroyed instead.</summary>
    static bool PutAway(Unit unit)
    {
        Unregister(unit);
        if (unit.unmanager || manager == null)
        {
            unit.Object.Destroy();
            return false;
        }
        unit.Object.IsOn = false;
        unit.Object.SetParent(m_RecycleNode, keepPlace: false);
        unit.Object.Position = Const.FAR_AWAY;
        return true;
    }

    // ---- the pools ----

    protected override void Frame()
    {
        while (m_RecycleDelay.TryPeek(out var unit) && unit.freeTime + restSeconds < Clock.Now) Recycle(m_RecycleDelay.Dequeue());
    }

    // A player's own design may have changed by the next time, so it is always built anew.
    static void Recycle(Unit unit)
    {
        if (unit is PrefabUnit { isError: false } ship) Pool(UnitClass.Prefab, ship.prefabUnitName, unit.playerId).Enqueue(unit);
        else if (unit is SimpleUnit) Pool(UnitClass.Simple, unit.unitName, unit.playerId).Enqueue(unit);
        else unit.Object.Destroy();
    }

    static Queue<Unit> Pool(UnitClass unitClass, string name, int playerId)
    {
        var key = new PoolKey(unitClass, name, playerId);
        if (!m_Recycle.TryGetValue(key, out var pool)) m_Recycle[key] = pool = [];
        return pool;
    }

    /// <summary>The unit of that name that has waited longest, back on the field; or none.</summary>
    static Unit TakeFromPool(UnitClass unitClass, string name, PlayerData player)
    {
        var pool = Pool(unitClass, name, player.playerId);
        while (pool.TryDequeue(out var unit))
        {
            if (unit == null) continue;    // deleted while it waited
            unit.Object.SetParent(m_UnitNode, keepPlace: false);
            unit.Object.LocalPosition = default;
            unit.Object.LocalAngle = 0;
            unit.Object.IsOn = true;
            return unit;
        }
        return null;
    }
}
