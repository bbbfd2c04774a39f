using Lampwarden.Framework;

namespace Lampwarden.Game;

// Which ships the computer buys for a budget. A budget is a plan: the purse pays what it can.
public partial class Kz3PlayerAI
{
    const int noSlot = -1, noUpperBound = -1;

    // Slots of the roster by role: as first role, as second, as either.
    ILookup<KzUnitPosition, int> positionUnitIdx, position2UnitIdx, positionAllUnitIdx;

    void SortRosterByRole()
    {
        var roster = building.unitInfos.Select((ship, slot) => (Slot: slot, Config: KzUnitConfigDefine.Get(ship.name) ?? new())).ToArray();
        positionUnitIdx = roster.ToLookup(ship => ship.Config.position, ship => ship.Slot);
        position2UnitIdx = roster.ToLookup(ship => ship.Config.position2, ship => ship.Slot);
        positionAllUnitIdx = roster
            .SelectMany(ship => new[] { ship.Config.position, ship.Config.position2 }.Distinct(), (ship, role) => (role, ship.Slot))
            .ToLookup(entry => entry.role, entry => entry.Slot);
    }

    static int OneOf(IEnumerable<int> slots) => slots.Any() ? slots.ElementAt(TavoRandom.Range(0, slots.Count())) : noSlot;

    /// <summary>A slot whose ship has this as its first role, else one that has it as its second; or -1.</summary>
    public int GetUnit(KzUnitPosition position) => OneOf(positionUnitIdx.Contains(position) ? positionUnitIdx[position] : position2UnitIdx[position]);
    public int GetUnitFromAll(KzUnitPosition position) => OneOf(positionAllUnitIdx[position]);
    public bool HasUnit(KzUnitPosition position, bool onlyMainPosition) =>
        (onlyMainPosition ? positionUnitIdx : positionAllUnitIdx).Contains(position);

    int AnySlot() => OneOf(Enumerable.Range(0, building.unitInfos.Count));
    int SlotOrAny(KzUnitPosition position) => HasUnit(position, false) ? GetUnit(position) : AnySlot();
    int PriceOf(int slot) => Math.Max(building.unitBuildPoint[slot], 1);
    int Buy(int slot, int lane, int count) => building.CreateUnit(slot, lane, count, 0);

    public int BuildUnit(KzUnitPosition position, int channel, int countMin, int countMax) =>
        Buy(SlotOrAny(position), channel, countMax == noUpperBound ? countMin : Roll(countMin, countMax));

    public int BuildUnitPoints(KzUnitPosition position, int channel, int point, int pointMax)
    {
        var slot = SlotOrAny(position);
        if (slot == noSlot) return 0;
        var least = point / PriceOf(slot);
        return Buy(slot, channel, pointMax == noUpperBound ? least : Roll(least, pointMax / PriceOf(slot)));
    }

    public int BuildUnitMax(KzUnitPosition position, int channel)
    {
        var slot = SlotOrAny(position);
        return slot == noSlot ? 0 : Buy(slot, channel, building.MaxBuildCount(slot));
    }

    public int RandomBuildUnitMax(int point, int channel)
    {
        var slot = AnySlot();
        return slot == noSlot ? 0 : Buy(slot, channel, point / PriceOf(slot));
    }

    /// <summary>A mixed group: up to half of the budget for support, the rest in equal shares for the fighting roles.</summary>
    public int BuildGroup(int point, int chl, bool allowBuildSupport = true)
    {
        var bought = 0;
        var support = GetUnitFromAll(KzUnitPosition.Support);
        if (support != noSlot && PriceOf(support) <= point / 2)
        {
            var least = point switch { >= 13 => 2, >= 6 => 1, _ => 0 };
            bought = Buy(support, chl, Roll(least, Math.Max(least, point / 2 / PriceOf(support))));
            point -= PriceOf(support) * bought;
        }

        List<int> fighters = [GetUnitFromAll(KzUnitPosition.Main), GetUnitFromAll(KzUnitPosition.Carry), GetUnitFromAll(KzUnitPosition.Tank)];
        fighters.RemoveAll(slot => slot == noSlot);
        if (fighters.Count == 0) return RandomBuildUnitMax(point, chl);

        var share = point / fighters.Count + 1;
        if (fighters.Count == 3 && Chance(40)) fighters.RemoveAt(Roll(0, 2));
        foreach (var slot in fighters) bought += Buy(slot, chl, share / PriceOf(slot));
        return bought;
    }
}
