using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class PartListTests : Records
{
    static DataPartList parts => KzWorldData.parts;

    static string Entry(int id, string name = "WH_Cannon") => $$"""{"id":{{id}},"n":"{{name}}","q":0,"i":0,"l":1,"s":0,"p":0,"a":"","t":""}""";

    [Fact]
    public void New_parts_take_the_lowest_free_ids()
    {
        FillPages(parts, $"\"parts\":[{Entry(5)},\"2|SH_Plain|0|0|1|0|0||\"]", "\"other\":[]", $"\"parts\":[{Entry(1)}]");
        var added = new[] { Part("WH_Cannon"), Part("WH_Cannon"), Part("WH_Cannon") };
        var body = new Json();
        parts.AS_Add([.. added], false, body);
        Assert.Equal([3, 4, 6], added.Select(p => p.id));
        parts.AS_Add(Part("SH_Plain"), body);
        Assert.Equal(["", "", "", "1"], body["partAdds"].Select(p => p["f"].Text));
    }

    [Theory]
    [InlineData("5,3,5,4", "3,5")]
    [InlineData("5,0,4", "5")]
    [InlineData("5,-1", "5")]
    [InlineData("5,2000000000", "5")]
    public void What_cannot_be_an_id_ends_the_filling(string ids, string kept)
    {
        parts.FillData(Json.Parse($"{{\"parts\":[{string.Join(',', ids.Split(',').Select(id => Entry(int.Parse(id))))}]}}"));
        Assert.Equal(kept, string.Join(',', parts.all.Keys.Order()));
        Assert.False(parts.init);
    }

    [Fact]
    public void A_spent_part_is_gone_and_its_record_says_which_it_was()
    {
        FillPages(parts, $"\"parts\":[{Entry(1)},{Entry(2)}]");
        var (part, body) = (parts.Get(2), new Json());
        part.installOn = 4;
        Assert.True(parts.AS_Cost(part, body));
        Assert.Equal((0, 0, 2), (part.id, part.installOn, body["partCosts"][0]["id"].Int));
        Assert.False(parts.AS_Cost(part, body));
        Assert.Equal(1, body["partCosts"].Count);
        log.Expect("DataPartList.AS_Cost: Exception to data control");
    }

    [Fact]
    public void Levels_end_at_the_maximum()
    {
        FillPages(parts, $"\"parts\":[{Entry(1)},{Entry(2)}]");
        int most = ConfigCommon._.PartMaxLevel;
        var body = new Json();
        Assert.True(parts.AS_LevelUp(parts.Get(1), most - 1, body));
        Assert.Equal($$"""{"id":1,"oldLevel":1,"levelAdd":{{most - 1}}}""", body["partLevelUp"].ToString());
        Assert.False(parts.AS_LevelUp(parts.Get(1), 1, body));
        Assert.False(parts.AS_LevelUp([new(parts.Get(2), 3), new(parts.Get(1), 1)], body));
        Assert.Equal((most, 4), (parts.Get(1).level, parts.Get(2).level));
        Assert.True(parts.AS_LevelUp([new(parts.Get(2), 0)], body));
        Assert.Equal("[]", body["partLevelUps"].ToString());
    }

    [Fact]
    public void The_servers_copy_may_differ_in_flags_only()
    {
        FillPages(parts, $"\"parts\":[{Entry(1)}]");
        parts.Get(1).userFlag = "11";
        Assert.True(parts.Get(1).CheckData(Json.Parse(Entry(9)), out var difference));
        Assert.Equal("", difference);
        Assert.False(parts.Get(1).CheckData(Json.Parse(Entry(1).Replace("\"l\":1", "\"l\":2")), out difference));
        Assert.StartsWith("[check]: ", difference);
    }

    [Fact]
    public void Ships_lose_parts_that_are_gone_but_not_those_of_a_newer_game()
    {
        FillPages(parts, $"\"parts\":[{Entry(1, "MF_Warden")},{Entry(2)},{Entry(3, "FromTomorrow")},{Entry(4)}]");
        FillPages(KzWorldData.customUnits, """
            "customUnits":[
              {"id":1,"rootId":1,"nickName":"","spAdds":[0,0,0,0,0],"slots":[{"n":"A","id":2},{"n":"B","id":8},{"n":"C","id":3},{"n":"D","id":0}]},
              {"id":2,"rootId":9,"nickName":"","spAdds":[0,0,0,0,0],"slots":[{"n":"A","id":4}]}]
            """);
        parts.Check(KzWorldData.customUnits, false);
        Assert.Equal([2, 3, 0], KzWorldData.customUnits.Get(1).slots.Select(s => s.id));
        Assert.Equal([1, 1, 1, 0], new[] { 1, 2, 3, 4 }.Select(id => parts.Get(id).installOn));
        Assert.Equal((0, 1), (KzWorldData.customUnits.Get(2).rootId, parts.count));
    }
}
