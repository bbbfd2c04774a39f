using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class MissionRecordTests : Records
{
    static DataMissionPass pass => KzWorldData.missionPass;

    public MissionRecordTests()
    {
        var missions = KzMissionDefine.missionList.missions;
        while (missions.Count < 241) missions.Add(new KzMissionList.Mission { id = missions.Count });
    }

    public override void Dispose()
    {
        KzMissionDefine.Init();
        base.Dispose();
    }

    void Passed(string normal1, string normal2 = "", string hard1 = "") => pass.FillDataFromRsp(Reply($$"""
        "missionPass":{"normal1":"{{normal1}}","normal2":"{{normal2}}","normal3":"","hard1":"{{hard1}}","hard2":"{{new string('1', 130)}}",
        "hard3":"","crazy1":"","crazy2":"","crazy3":""}
        """));

    [Fact]
    public void Stars_travel_as_texts()
    {
        Passed("#32");
        Assert.Equal([-1, 3, 2, -1], pass.normal[..4]);
        Assert.Equal([1, -1], pass.hard[240..242]);
        pass.Check();
        Assert.Equal((true, false, true), (pass.IsOpen(3, 0), pass.IsPass(3, 0), pass.IsPassNormal(2)));
    }

    [Fact]
    public void New_stars_rewrite_the_text_of_their_chapter()
    {
        Passed("", "###01");
        pass.normal[125] = 1;
        var body = new Json();
        Assert.True(pass.AS_SetStar(125, 0, 2, body));
        var star = body["missionPassStar"];
        Assert.Equal(("normal2", "###01", 120, "###02" + "0"),
            (star["diffcult"].Text, star["old"].Text, star["value"].Text.Length, star["value"].Text[..6]));

        Assert.True(pass.AS_SetStar(125, 0, 2, body = new Json()));
        Assert.False(pass.AS_SetStar(0, 0, 3, body) || pass.AS_SetStar(361, 0, 3, body));
        Assert.Equal("{}", body.ToString());
    }

    [Fact]
    public void The_hardest_missions_have_stars_of_their_own()
    {
        Passed("#33");
        var body = new Json();
        pass.AS_SetStar(2, 2, 1, body);
        Assert.Equal(("crazy1", 3, 1), (body["missionPassStar"]["diffcult"].Text, pass.GetStarCount(2, 0), pass.GetStarCount(2, 2)));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(60, 1)]
    [InlineData(61, 2)]
    [InlineData(120, 2)]
    public void A_chapter_has_sixty_missions(int passed, int chapter)
    {
        KzSetting.diffcultShown.value = 0;
        Passed("#" + new string('1', passed));
        Assert.Equal(chapter, pass.GetChapter());
    }

    [Theory]
    [InlineData("#333333222", "", true, 0, 9)]
    [InlineData("#333", "", false, 0, 1)]
    [InlineData("all", "#331", true, 1, 3)]
    public void The_first_planet_that_lacks_stars(string normal, string hard, bool isFound, int diffcult, int mission)
    {
        Passed(normal == "all" ? "" : normal, hard1: hard);
        if (normal == "all") Array.Fill(pass.normal, 3);
        Assert.Equal((isFound, diffcult, mission), (pass.GetFirstNo3Star(out var d, out var m), d, m));
    }

    // ---- how often today ----

    [Fact]
    public void A_free_counter_serves_the_next_mission_and_tells_what_the_server_knows()
    {
        var counters = KzWorldData.missionCounters;
        counters.FillData(Reply("\"missionCounters\":[]"));
        var body = new Json();
        counters.AS_Set(7, 1, body);
        counters.AS_Set(7, 2, body);
        Assert.Equal(3, counters.Get(7));
        Assert.Equal("""{"id":0,"m":7,"oldm":-1,"c":1,"oldc":0}""", Without(body["missionCounterSets"][0], "t", "oldt"));
        Assert.Equal("""{"id":0,"c":3,"oldc":1}""", Without(body["missionCounterSets"][1], "t", "oldt"));

        counters.FillData(Reply("""
            "missionCounters":[{"id":1,"m":10005,"t":"1000","c":4}]
            """));
        counters.AS_Set(10005, 1, body = new Json());       // from another day
        counters.AS_Set(8, 1, body);
        Assert.Equal((1, 1), (counters.Get(10005), counters.Get(8)));
        Assert.Equal("""{"id":1,"c":1,"oldc":4} {"id":0,"m":8,"oldm":-1,"c":1,"oldc":0}""",
            $"{Without(body["missionCounterSets"][0], "t", "oldt")} {Without(body["missionCounterSets"][1], "t", "oldt")}");
    }

    static string Without(Json json, params string[] names)
    {
        var rest = new Json();
        foreach (var name in json.Names.Except(names)) rest.Add(name, json[name]);
        return rest.ToString();
    }

    [Fact]
    public void Simple_missions_only_go_forward()
    {
        var simple = KzWorldData.missionSimplePass;
        simple.FillDataFromRsp(Reply("\"missionSimplePass\":{\"levelPass\":5}"));
        var body = new Json();
        Assert.True(simple.AS_Set(4, body));
        Assert.False(simple.AS_Set(0, body) || body.Has("missionSimplePassSet"));
        Assert.True(simple.AS_Set(6, body));
        Assert.Equal("""{"levelPass":6,"oldLevelPass":5}""", body["missionSimplePassSet"].ToString());
    }
}
