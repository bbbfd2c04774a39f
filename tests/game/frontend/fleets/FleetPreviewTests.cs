using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Game.FleetPreview;

namespace Lampwarden.Tests.Game;

public sealed class FleetPreviewTests : IDisposable
{
    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    static void Pass(float seconds)
    {
        for (var frame = 0; frame < seconds / WholeGame.Step; frame++) GameLoop.Step(WholeGame.Step);
    }

    [Fact]
    public void Flagships_keep_their_rows_and_all_of_them_come_round_again()
    {
        game.MusterFlagships(1, 0, 2, 0, 0, 3);
        var preview = KzP5v5UnitShow.instance;
        preview.Init(1);
        Pass(0.2f);
        Assert.Equal(3, preview.nodeUnits.ChildCount);

        foreach (var (leg, skySpeed) in new[] { (Leg.Idle, 30), (Leg.Move1, 60), (Leg.Move2, 60) })
        {
            game.Until(() => preview.leg == leg, $"the leg is {leg}");
            Pass(0.1f);
            Assert.Equal(skySpeed, KzCruiseBackgroundMove.speed);
            var places = preview.flagships.ConvertAll(ship => ship.Object.Position2);
            var width = preview.nodeStartRight.Position2.X - preview.nodeStartLeft.Position2.X;
            Assert.InRange(Vector2.Distance(new(width, 0), places[1] - places[0]), 0, 30);
            Assert.InRange(Vector2.Distance(new(width, -preview.arraySize), places[2] - places[0]), 0, 30);
        }
        Assert.All(preview.flagships, ship => Assert.True(ship.Object.Position2.Y < preview.nodeStopMiddle.Position2.Y));

        game.Open("World");
        Assert.False(Common.enableUnitUpdate);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Escorts_of_a_cruise_come_group_after_group_and_never_of_one_slot_on_both_flanks()
    {
        game.MusterFlagships(0, 0, 0, 0, 0, 0);
        var fleet = new DataCruiseFleet(1) { level = 1, customUnits = [1, 0, 0, 0, 0], units = ["", "Human_Fighter", "", "", ""] };
        KzWorldData.cruiseFleets.fleets.Put(1, fleet);
        var preview = Resources.Load<Template>("Prefab/Lobby/CruiseWorld").Copy().GetBelow<KzCruiseUnitShow>();
        preview.Init(1);
        Assert.False(KzP5v5UnitShow.instance.Object.IsOn);
        Pass(3);
        Assert.InRange(preview.left.ships.Count, 8, 14);
        Assert.Empty(preview.right.ships);

        var first = preview.left.ships.ToArray();
        game.Until(() => first.All(ship => ship == null) && preview.left.ships.Count > 0, "the next group has come");

        fleet.units[3] = "Human_Cruiser";
        preview.Init(1);
        Pass(3);
        Assert.Equal(("Human_Cruiser", "Human_Fighter"), (preview.left.ships[0].unitName, preview.right.ships[0].unitName));
        Assert.Equal(1 + preview.left.ships.Count + preview.right.ships.Count, preview.nodeUnits.ChildCount);
        game.ExpectNoComplaint();
    }
}
