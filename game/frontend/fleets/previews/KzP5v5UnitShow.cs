using System.Collections;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A five-against-five fleet in the two rows of three in which it fights.</summary>
public class KzP5v5UnitShow : FleetPreview
{
    const float unitScale = 0.8f;

    public static KzP5v5UnitShow instance;

    /// <summary>Where each of the flagships starts.</summary>
    readonly List<Vector2> starts = [];

    protected override void Created()
    {
        base.Created();
        instance = this;
    }

    protected override void Build(int fleetId)
    {
        if (KzWorldData.player.p5v5Fleets.Get(fleetId) is not { } fleet) return;
        foreach (var slot in Filled(fleet, 1, 4)) Add(fleet, slot, nodeStartMiddle);
        Run(BuildWing(fleet, Filled(fleet, 0, 3), nodeStartLeft));
        Run(BuildWing(fleet, Filled(fleet, 2, 5), nodeStartRight));
    }

    static int[] Filled(DataP5v5Fleet fleet, params int[] slots) => Array.FindAll(slots, slot => fleet.customUnits[slot] > 0);

    // One ship a frame: six at once would make the picture stutter.
    IEnumerator BuildWing(DataP5v5Fleet fleet, int[] slots, SceneObject column)
    {
        foreach (var slot in slots)
        {
            yield return null;
            Add(fleet, slot, column);
        }
    }

    void Add(DataP5v5Fleet fleet, int slot, SceneObject column)
    {
        var start = column.Position2 - new Vector2(0, DataP5v5Fleet.IsBackRow(slot) ? arraySize : 0);
        AddFlagship(fleet.customUnits[slot], start, unitScale);
        starts.Add(start);

        // All fly at the pace of the slowest, or the back row would fly through the front.
        var pace = flagships.Min(ship => ship.engine.moveSpeed);
        foreach (var ship in flagships) ship.engine.moveSpeed = pace;

        // Without a middle column the first frame has found nobody to wait for.
        Restart();
    }

    protected override void Clear()
    {
        base.Clear();
        starts.Clear();
    }

    protected override bool HavePassed(float y)
    {
        foreach (var ship in flagships)
            if (HeightOf(ship) < y) return false;
        return true;
    }

    protected override void StartOver()
    {
        foreach (var (i, ship) in flagships.Index()) ship.ResetPosition(starts[i], 0);
    }
}
