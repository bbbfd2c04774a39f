using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class StoryTests
{
    [Theory]
    [InlineData("lamp", 0, "<color=#00000000>lamp</color>")]
    [InlineData("lamp", 4, "lamp")]
    [InlineData("a<color=red>bc</color>d", 1, "a<color=red><color=#00000000>bcd</color></color>")]
    [InlineData("a<color=red>bc</color>d", 3, "a<color=red>bc</color><color=#00000000>d</color>")]
    [InlineData("a<b>b</b><color=red>c</color>", 1, "a<b><color=#00000000>b</b>c</color>")]    // the rest keeps its width, not its colour
    [InlineData("1<2", 2, "1<<color=#00000000>2</color>")]
    public void Typing_never_cuts_a_tag(string text, int letters, string shown) =>
        Assert.Equal(shown, new TypedText(text) { Typed = letters }.ToString());

    [Fact]
    public void A_text_that_is_begun_anew_while_it_is_typed_comes_out_whole_and_in_time()
    {
        var label = UiRect.New("Label").Object.Add<Text>();
        var typewriter = label.Object.Add<TextKeyboardEffect>();
        var words = new string('o', 100);
        typewriter.Type(words, 0);
        for (var i = 0; i < 20; i++) GameLoop.Step(0.01f);
        typewriter.ShowWithMaxTime(2, -1, -1, -1);
        Assert.Equal(2 / 101f, typewriter.charDuration, 1e-5f);
        for (var i = 0; i < 210; i++) GameLoop.Step(0.01f);
        Assert.Equal((words, true), (label.Content, typewriter.isComplete));
    }

    [Fact]
    public void Slow_frames_do_not_slow_the_typing()
    {
        var label = UiRect.New("Label").Object.Add<Text>();
        var typewriter = label.Object.Add<TextKeyboardEffect>();
        typewriter.stopTimeWhenSectionEnd = 0;
        typewriter.Type(new string('o', 60), 0);
        for (var i = 0; i < 20; i++) GameLoop.Step(0.1f);
        Assert.True(typewriter.isComplete);
    }

    [Fact]
    public void All_enemies_of_an_endless_stage_are_told()
    {
        Tables.Load();
        KzWorldData.Init();
        KzWorldData.endless.enemyMsgList = "EnemyMsg_Force; ;EnemyMsg_Boss;";
        var help = MissionTexts.Help(KzGameMode.Endless, new KzMissionList.Mission { eventList = "MEWaves,1;MEEnDust,2;" });
        foreach (var (section, key) in new[] { ("MissionEndless", "EnemyMsg_Force"), ("MissionEndless", "EnemyMsg_Boss"), ("Mission", "MEEnDust") })
            Assert.Contains(TavoLocalization.GetScene(section, key), help);
    }

    [Theory]
    [InlineData(false, "GoBack", false)]
    [InlineData(false, "Shop", true)]
    [InlineData(true, "Shop", false)]
    public void A_lesson_locks_all_that_it_does_not_allow_until_the_course_is_over(bool isOver, string window, bool isLocked)
    {
        KzWorldData.userState = new DataUserState { tutorialMainFinish = isOver };
        GlobalTutorial.disableAllWindows = true;
        GlobalTutorial.enableWindowNames.Add("GoBack");
        var answer = GlobalTutorial.IsWindowDisable(window);
        GlobalTutorial.Reset();
        Assert.Equal((isLocked, false), (answer, GlobalTutorial.IsWindowDisable(window)));
    }
}
