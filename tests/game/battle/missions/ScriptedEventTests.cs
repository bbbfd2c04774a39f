using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class ScriptedEventTests
{
    [Fact]
    public void A_script_judges_stars_until_the_battle_stops_and_hears_nothing_afterwards()
    {
        using var scripts = new ScriptFolder("heard = ''", ("MissionEvent/Judge", """
            Judge = {}
            function Judge.New(class) return setmetatable({}, { __index = class }) end
            function Judge:OnStart(mission, line) self.least = mission.level heard = line end
            function Judge:QuestCompleteTest(quest, count) return quest == MissionQuestType.TowerLive and count >= self.least end
            function Judge:OnGamePause() heard = heard .. ' pause' end
            function Judge:OnGameStop() heard = heard .. ' stop' end
            """));
        var judge = new MELua("Judge");
        judge.OnStart(new KzMissionList.Mission { level = 3 }, "Lua_Judge,1");
        Assert.Equal((true, false, false), (HasWon(3), HasWon(2), judge.QuestCompleteTest(MissionQuestType.MerchantPass, 3)));

        judge.OnGamePause(true);
        judge.OnGameStop();
        judge.OnGamePause(false);
        Assert.False(HasWon(3));
        Assert.Equal("Lua_Judge,1 pause stop", scripts.Value<string>("heard"));

        bool HasWon(int towers) => judge.QuestCompleteTest(MissionQuestType.TowerLive, towers);
    }
}
