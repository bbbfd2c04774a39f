using System.Numerics;
using Lampwarden.Game;
using static Lampwarden.Game.KzCruisePlayerBuilding;

namespace Lampwarden.Tests.Game;

public class FormationTests
{
    [Theory]
    [InlineData(0, true, "")]
    [InlineData(1, true, "0,0")]
    [InlineData(2, true, "-150,0 150,0")]
    [InlineData(3, true, "0,150 -150,-150 150,-150")]
    [InlineData(3, false, "0,-150 -150,150 150,150")]
    public void The_front_row_comes_first_and_faces_the_enemy(int count, bool faceUp, string places) =>
        Assert.Equal(places, string.Join(' ', CreateArrayPosition(faceUp, count, 600).Select(place => $"{(int)place.X},{(int)place.Y}")));

    [Fact]
    public void Any_number_of_ships_gets_as_many_places_inside_the_square()
    {
        Assert.All(arrayLineCount.Index(), entry => Assert.Equal(entry.Index, entry.Item.Sum()));
        for (var count = 0; count <= 120; count++)
        {
            var places = CreateArrayPosition(true, count, 600);
            Assert.Equal(count, places.Distinct().Count());
            Assert.All(places, place => Assert.True(Math.Abs(place.X) < 300 && Math.Abs(place.Y) < 300, $"{count}: {place}"));
        }
    }

    [Fact]
    public void Beyond_the_table_short_and_long_rows_take_turns()
    {
        var places = CreateArrayPosition(true, 41, 700);
        Assert.Equal([6, 7, 6, 7, 6, 7, 2], places.GroupBy(place => place.Y).Select(row => row.Count()));
        Assert.Equal(new Vector3(-250, 300, 0), places[0]);
    }

    [Fact]
    public void A_slot_holds_its_count_or_what_its_points_buy_and_missing_slots_are_empty()
    {
        using var game = LiveGame.Begin();
        var computer = new PlayerData();
        computer.LoadCruiseFleetPVE(new()
        {
            faction = KzConst.rebelFaction,
            unitItems = [new() { unit = "Human_Fighter", count = 7 }, new() { unit = "Human_Cruiser" }, new() { prefabUnit = "Human_S0206_Boss" }],
        }, KzCruiseMode.Boss);
        var fleet = computer.cruiseFleets.Get(1);

        var building = CreateBuildling(computer, fleet);
        var bought = ConfigCruise._.ArrayBuildPointBase.Get(1, 0) / KzUnitConfigDefine.Get("Human_Cruiser").buildPoint;
        Assert.Equal([7, bought, 1, 0, 0], building.counts);
        Assert.Equal("Human_S0206_Boss", building.prefabUnits[2].name);
        Assert.True(GameClient.isClientSideNoError);

        // A ship that its owner does not have ends the reading.
        using var log = new LogWatch();
        fleet.units[1] = "Human_Tank";
        Assert.Equal([7, 0, 0, 0, 0], CreateBuildling(computer, fleet).counts);
        Assert.False(GameClient.isClientSideNoError);
    }
}
