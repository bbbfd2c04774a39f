using System.Collections;
using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Turns one side's cruise fleet into ships: each of its five slots becomes a block of rows around the slot's place.</summary>
public class KzCruisePlayerBuilding
{
    const int slotCount = KzConst.battleCruiseUnitArraySlotCount;
    const int shipsPerFrame = 3, jitter = 25;
    const float middleY = KzConst.battleCruiseStartPosY, stepY = KzConst.battleCruiseArrayDistanceY, wingX = KzConst.battleCruiseArrayDistanceX;

    /// <summary>The places of the five slots: the middle, the van, the left and the right wing, the rear.</summary>
    public static readonly Vector3[] fleetSlotPosition1 =
    [
        new(0, middleY, 0), new(0, middleY - stepY, 0),
        new(-wingX, middleY - stepY / 2, 0), new(wingX, middleY - stepY / 2, 0),
        new(0, middleY + stepY, 0),
    ];

    public static readonly Vector3[] fleetSlotPosition0 = Array.ConvertAll(fleetSlotPosition1, place => place with { Y = -place.Y });

    /// <summary>The lengths of the rows, front first, by the number of ships.</summary>
    public static readonly int[][] arrayLineCount =
    [
        [],
        [1], [2], [1, 2], [1, 2, 1], [2, 1, 2],
        [1, 2, 3], [2, 3, 2], [3, 2, 3], [2, 3, 4], [3, 4, 3],
        [4, 3, 4], [3, 4, 5], [4, 5, 4], [3, 4, 3, 4], [4, 5, 6],
        [3, 4, 5, 4], [3, 4, 3, 4, 3], [4, 3, 4, 3, 4], [3, 4, 5, 4, 3], [2, 3, 4, 5, 6],
        [3, 4, 5, 4, 5], [5, 6, 5, 6], [3, 4, 5, 6, 5], [4, 5, 6, 5, 4], [3, 4, 5, 6, 7],
        [4, 5, 6, 5, 6], [5, 6, 5, 6, 5], [6, 5, 6, 5, 6], [5, 6, 7, 6, 5], [6, 5, 6, 7, 6],
        [4, 5, 6, 5, 6, 5], [6, 7, 6, 7, 6], [5, 6, 5, 6, 5, 6], [3, 4, 5, 6, 5, 6, 5], [6, 5, 6, 5, 6, 7],
        [3, 4, 5, 6, 7, 6, 5], [5, 6, 7, 6, 7, 6], [5, 6, 5, 6, 5, 6, 5], [6, 7, 6, 7, 6, 7], [5, 6, 5, 6, 5, 6, 7],
    ];

    // What each slot holds. Where a slot names more than one, only the first of these is made: a ship of own design, a ready-made
    // ship, the ships of a type.
    public readonly int[] customUnits = new int[slotCount], counts = new int[slotCount];
    public readonly DataGenericUnit[] prefabUnits = new DataGenericUnit[slotCount], simpleUnits = new DataGenericUnit[slotCount];

    public int playerId, faction;

    /// <summary>How many bosses the fleet has; known when <see cref="CreateUnits"/> has ended.</summary>
    public int bossCount;

    int shipsCreated;

    static KzBattleCruiseMain battle => KzBattleCruiseMain.instance;

    // ---- reading the fleet ----

    public static KzCruisePlayerBuilding CreateBuildling(PlayerData player, DataCruiseFleet dataFleet)
    {
        var building = new KzCruisePlayerBuilding { playerId = player.playerId, faction = player.faction };
        try
        {
            for (var slot = 0; slot < slotCount; slot++) building.ReadSlot(player, dataFleet, slot);
        }
        catch (Exception error)
        {
            GameClient.SetClientDataLogicError("KzPlayerCruiseFleet:CreateBuildling fail : " + error.Message, error.StackTrace);
        }
        return building;
    }

    // A computer's fleet lacks some of the lists, and may have fewer than five entries in the others.
    void ReadSlot(PlayerData player, DataCruiseFleet fleet, int slot)
    {
        var design = fleet.customUnits?.ElementAtOrDefault(slot) ?? 0;
        var prefab = fleet.prefabUnits?.ElementAtOrDefault(slot);
        var type = fleet.units?.ElementAtOrDefault(slot);
        var count = fleet.counts?.ElementAtOrDefault(slot) ?? 0;

        if (design > 0)
        {
            customUnits[slot] = design;
            counts[slot] = 1;
        }
        if (!string.IsNullOrEmpty(prefab))
        {
            prefabUnits[slot] = player.prefabUnits.Get(prefab)?.ToGenericData()
                ?? throw new InvalidDataException("Get dataPrefabUnit fail,name=" + prefab);
            counts[slot] = Math.Max(count, 1);
        }
        else if (!string.IsNullOrEmpty(type))
        {
            simpleUnits[slot] = player.units.Get(type) ?? throw new InvalidDataException("Get dataGenericUnit fail,name=" + type);
            counts[slot] = fleet.ShipCount(slot);
        }
    }

    // ---- making its ships ----

    /// <summary>Takes some frames, so that a large fleet stalls none of them.</summary>
    public IEnumerator CreateUnits()
    {
        bossCount = shipsCreated = 0;
        for (var slot = 0; slot < slotCount; slot++)
        {
            var middle = (playerId == 1 ? fleetSlotPosition1 : fleetSlotPosition0)[slot];
            var places = CreateArrayPosition(playerId == 0, counts[slot], KzConst.battleCruiseArraySize).ConvertAll(offset => middle + offset);
            if (customUnits[slot] > 0 || prefabUnits[slot] != null) CreateFlagship(slot, places.FirstOrDefault(middle));
            else if (simpleUnits[slot] is { } type)
            {
                if (KzUtils.IsBoss(type.name)) bossCount += counts[slot];
                foreach (var place in places)
                {
                    CreateShip(type, place);
                    if (++shipsCreated % shipsPerFrame == 0) yield return null;
                }
            }
        }
    }

    void CreateFlagship(int slot, Vector3 place)
    {
        bossCount++;
        var design = customUnits[slot];
        var prefab = prefabUnits[slot];
        if (design > 0) Attempt("CreateCustomUnit", "id=" + design, () => battle.CreateCustomUnit(playerId, faction, design, place));
        else Attempt("CreatePrefabUnit", "prefabName=" + prefab.name, () => battle.CreatePrefabUnit(playerId, faction, prefab, place));
    }

    void CreateShip(DataGenericUnit type, Vector3 place)
    {
        place += new Vector3(TavoRandom.Range(-jitter, jitter), TavoRandom.Range(-jitter, jitter), 0);
        Attempt("CreateUnit", "simpleName=" + type.name, () => battle.CreateUnit(playerId, faction, type, place));
    }

    /// <summary>The battle goes on without a ship that cannot be made.</summary>
    void Attempt(string step, string ship, Action create)
    {
        try { create(); }
        catch (Exception error)
        {
            TavoLog.Error($"KzCruisePlayerBuilding.{step} error:playerId={playerId} {ship}:{error.Message}\n{error.StackTrace}");
        }
    }

    // ---- rows ----

    /// <summary>Where this many ships stand in a square around the origin: row by row from the front, each from left to right.</summary>
    public static List<Vector3> CreateArrayPosition(bool faceUp, int count, float size)
    {
        if (count < 1) return [];
        var rows = count < arrayLineCount.Length ? arrayLineCount[count] : GridRows(count);
        var (columnStep, rowStep) = (size / rows.Max(), size / rows.Length);
        List<Vector3> offsets = [];
        foreach (var (row, length) in rows.Index())
        {
            var ahead = rowStep * ((rows.Length - 1) / 2f - row);
            for (var place = 0; place < length && offsets.Count < count; place++)
                offsets.Add(new Vector3(columnStep * (place - (length - 1) / 2f), faceUp ? ahead : -ahead, 0));
        }
        return offsets;
    }

    /// <summary>For more ships than the table knows: short and long rows by turns. The last may have places to spare.</summary>
    static int[] GridRows(int count)
    {
        var longRow = (int)MathF.Ceiling(MathF.Sqrt(count));
        List<int> rows = [];
        while (rows.Sum() < count) rows.Add(rows.Count % 2 == 0 ? longRow - 1 : longRow);
        return [.. rows];
    }
}
