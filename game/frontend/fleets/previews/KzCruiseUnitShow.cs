using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A cruise fleet under way: its flagship in the middle, and group after group of its ships to the left and right.</summary>
public class KzCruiseUnitShow : FleetPreview
{
    const float unitScale = 1, unitMiddleScale = 1.3f;

    /// <summary>Escorts fly this far beyond the flagship's end.</summary>
    const float leftRightEndOffset = 300;

    /// <summary>A group is no larger than this many build points buy.</summary>
    const int groupBudget = 20;
    const int smallestGroup = 8, largestGroup = 14, jitterX = 30, jitterY = 75;

    public static KzCruiseUnitShow instance;

    /// <summary>One side of the flagship. It sends the next group when the last has left.</summary>
    public class Flank(float firstWait)
    {
        public readonly float firstWait = firstWait;
        public readonly List<Unit> ships = [];

        /// <summary>The fleet's slot whose ships it has sent last.</summary>
        public int slot = -1;
    }

    public readonly Flank left = new(0.2f), right = new(2);

    protected override void Created()
    {
        base.Created();
        instance = this;
    }

    protected override void Build(int fleetId)
    {
        if (KzWorldData.player.cruiseFleets.Get(fleetId) is not { } fleet) return;
        Run(Escort(fleet, left, right, nodeStartLeft));
        Run(Escort(fleet, right, left, nodeStartRight));
        foreach (var id in fleet.GetCustomUnitIds()) AddFlagship(id, nodeStartMiddle.Position2, unitMiddleScale);
    }

    protected override void Clear()
    {
        base.Clear();
        FreeAbove(float.MinValue);
    }

    protected override bool HavePassed(float y)
    {
        foreach (var ship in flagships)
            if (HeightOf(ship) > y) return true;
        return false;
    }

    protected override void StartOver() => flagships.MaxBy(HeightOf).ResetPosition(nodeStartMiddle.Position2, 0);

    // ---- escorts ----

    IEnumerator Escort(DataCruiseFleet fleet, Flank flank, Flank other, SceneObject start)
    {
        yield return Wait.RealSeconds(flank.firstWait);
        while (true)
        {
            while (flank.ships.Count > 0) yield return null;
            if (NextType(fleet.units, flank, other) is not { } type) yield break;

            var count = Math.Min(Dice.Looks.Range(smallestGroup, largestGroup + 1), KzUtils.GetArrayCount(type, groupBudget));
            foreach (var offset in KzCruisePlayerBuilding.CreateArrayPosition(true, count, arraySize))
            {
                AddEscort(flank, type, start.Position2 + offset.AsVector2());
                yield return null;
            }
            foreach (var ship in flank.ships) ship.MoveTo(ship.Object.Position2 with { Y = endY + leftRightEndOffset });
            yield return null;    // a type too dear for even one ship has taken no frame yet
        }
    }

    /// <summary>The next ship type of the fleet that the other flank is not showing; null when there is none.</summary>
    static string NextType(List<string> types, Flank flank, Flank other)
    {
        for (var tried = 0; tried < types.Count; tried++)
        {
            var slot = (flank.slot + 1 + tried) % types.Count;
            if (slot == other.slot || string.IsNullOrEmpty(types[slot])) continue;
            flank.slot = slot;
            return types[slot];
        }
        return null;
    }

    void AddEscort(Flank flank, string type, Vector2 place)
    {
        try
        {
            var ship = UnitManager.CreateSimpleUnitNoReg(KzWorldData.player, type, 1, 0, UnitHideFlag.ShowButNoBattle);
            Place(ship, place + new Vector2(Dice.Looks.Range(-jitterX, jitterX), Dice.Looks.Range(-jitterY, jitterY)), unitScale);
            ship.Halt();
            ship.UnitHideFlag_Show(sceneCamera);
            flank.ships.Add(ship);
        }
        catch (Exception error) { TavoLog.Error($"KzCruiseUnitShow.CreateUnit error:  simpleName={type}:{error.Message}"); }
    }

    protected override void Frame()
    {
        base.Frame();
        FreeAbove(endY + leftRightEndOffset - endMargin);
    }

    void FreeAbove(float y)
    {
        FreeAbove(y, left.ships);
        FreeAbove(y, right.ships);
    }

    static void FreeAbove(float y, List<Unit> ships)
    {
        for (var i = ships.Count - 1; i >= 0; i--)
        {
            if (HeightOf(ships[i]) <= y) continue;
            ships[i].Free();
            ships.RemoveAt(i);
        }
    }
}
