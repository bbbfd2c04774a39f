using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;
using static Lampwarden.Tests.Game.Pupil;

namespace Lampwarden.Tests.Game;

public sealed class MissionLessonTests : IDisposable
{
    readonly WholeGame game = new();
    readonly Pupil pupil;

    public MissionLessonTests() => pupil = new Pupil(game);

    public void Dispose() => game.Dispose();

    /// <summary>As one who has not had this mission's lesson, with the fleet of another mission.</summary>
    void Enter(int mission, int fleetOf)
    {
        game.Change(player =>
        {
            ExpectedPlayer.Become(player, fleetOf);
            player.UserState.Tutorial.Clear();
            player.UserState.Tutorial.AddRange(["T1", "M1T", "_TMF"]);
        });
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission });
    }

    [Fact]
    public void Mission_two_holds_the_skill_points_and_then_speaks_of_the_medics()
    {
        Enter(2, fleetOf: 2);
        Run(30);
        Assert.Equal(0, Battle.player0Building.skillPoint);
        Run(32);
        Assert.True(Battle.player0Building.skillPoint > 0);
        Assert.StartsWith("Medics", Scene.Find("DialogMain/Words").Get<Text>().Content.Replace("<color=#00000000>", ""));
        Battle.GameWin();
        Assert.True(LobbyLessons.HasSeen(TutorialStateName.Mission2Tutorial));
        Assert.False(IsThere("DialogMain") || TavoUIGuide.InWorking());
    }

    [Fact]
    public void Mission_six_teaches_the_commander_and_is_left_out_without_one()
    {
        Enter(6, fleetOf: 2);
        Run(10);
        Assert.False(IsThere("DialogMain"));
        game.Quit();

        Enter(6, fleetOf: 8);
        var button = "Unit" + (LaneLesson.skillUnitSlots.First() + 1);
        foreach (var overlay in (string[])["SkillPoint", "UnitSkillPoint"])
        {
            pupil.Await(() => IsThere("PanelTutorial/" + overlay) && IsThere("TouchTips"), overlay + " is explained");
            Assert.Equal(0, Clock.Scale);
            Tap("Clock");
        }
        pupil.Await("Pointers/Drag");
        Launch(button);
        Pass(1);
        Assert.Equal(3, Battle.missionEvents.OfType<METutorial_Mission6>().Single()._state);
        ExpectFreeHands();
    }

    [Theory]
    [InlineData(1, "Custom")]
    [InlineData(2, "Skill")]
    [InlineData(3, null)]
    public void The_plain_lessons_ask_for_one_thing_and_end_when_it_is_done(int mission, string button)
    {
        game.Change(player => ExpectedPlayer.Become(player, 8));
        var data = KzMissionDefine.Get(KzGameMode.Mission, mission, 0);
        var script = data.eventList;
        data.eventList = nameof(METutorial_Mission_Old);
        try { game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission }); }
        finally { data.eventList = script; }

        Run(40);
        Assert.True(IsThere("DialogMain") && IsThere("Pointers/Drag"));
        Launch(button ?? "Unit" + (LaneLesson.skillUnitSlots.Last() + 1));
        Pass(1);
        Assert.False(IsThere("DialogMain") || IsThere("Pointers/Drag"));
    }
}
