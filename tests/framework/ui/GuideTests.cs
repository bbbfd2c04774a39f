/*
 * Checks the guide that leads a player through lessons by darkening the screen, lighting areas and
 * letting only certain input through. Teach writes a table with the lesson "Lesson" and an empty
 * one called "Next", has it read anew and starts the first; the tests then play it with taps,
 * drags and passing time. done collects the names of pressed buttons and "end" when a lesson is
 * over. The later tests hand in broken tables, missing targets and failing code, where the lesson
 * must still let the player go.
 */
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public sealed class GuideTests : DialogTest
{
    readonly ContentFolder content = new(onTop: true);
    readonly LogWatch log = new();
    readonly List<string> done = [];
    readonly TavoUIGuide guide;

    public GuideTests()
    {
        // Each button is 200 by 100, so the taps at 500, 650 and 500, 1050 hit the middle of Start
        // and of Map.
        Button("Start", 400, 600);
        Button("Map", 400, 1000);
        // The guide is added after the buttons so that it lies over them. A test that adds boxes
        // later has to bring it to the front again with MakeLast.
        guide = Resources.Load<Template>("GUI/Controls/Guide").Copy<TavoUIGuide>(Screen.Object);
    }

    public override void Dispose()
    {
        base.Dispose();
        // The table is held in a static field and would outlive this test's folder, so it is
        // dropped for whoever comes next.
        TavoUIGuideInfo.instance = null;
        log.Dispose();
        content.Dispose();
    }

    void Button(string name, float x, float y) => Box(name, Screen, x, y, 200, 100).Add<Button>().Click += () => done.Add(name);

    void Teach(string steps, bool isClean = true)
    {
        content.Write("Data/Info/UIGuide.xml", $"<UIGuide><Stage name='Lesson'>{steps}</Stage><Stage name='Next'/></UIGuide>");
        // Init reads the new file only if the old table is gone. The log is checked before Show,
        // so a complaint there comes from reading, not from playing.
        TavoUIGuideInfo.instance = null;
        TavoUIGuide.Init();
        if (isClean) log.Expect();
        TavoUIGuide.Show("Lesson", () => done.Add("end"));
        Pass(0.1f);
    }

    /// <summary>
    /// The empty enter condition lets a step begin at once; the leave condition ends it with the
    /// input that its mask asks for.
    /// </summary>
    const string enter = "<EnterCondition/>", leave = "<LeaveCondition condition='InputAction'/>";
    const string clickStart = $"<Item pause='true'><Mask mode='Focus' inputAction='Click'/>{enter}{leave}<Focus target='Start'/></Item>";

    [Fact]
    public void A_step_lets_through_only_what_it_asks_for()
    {
        Teach(clickStart + $"<Item><Mask mode='All' inputAction='TouchAnywhere'/>{enter}{leave}</Item>");
        Tap(500, 650);    // before the light has found its place
        // The area takes touches only when the light has settled. 0.6 s is enough for that, and
        // the other tests wait as long for the same reason.
        Pass(0.6f);
        Assert.True(IsPaused);
        Tap(500, 1050);
        Assert.Empty(done);
        Tap(500, 650);
        Pass(0.1f);
        Assert.Equal(["Start"], done);
        Assert.False(IsPaused);
        // The second step takes this touch for itself: the lesson ends, but Map is not pressed.
        // Once the guide is gone, the same touch reaches Map.
        Tap(500, 1050);
        Pass(0.2f);
        Assert.Equal(["Start", "end"], done);
        Assert.False(guide.isShown);
        Tap(500, 1050);
        Assert.Equal("Map", done[^1]);
    }

    [Fact]
    public void Lessons_wait_for_each_other_and_closing_forgets_them_all()
    {
        Teach(clickStart);
        // "Next" has no steps and ends as soon as its turn comes, so its missing word shows that
        // it is waiting. Close drops the running and the waiting lesson without calling either
        // back.
        TavoUIGuide.Show("Next", () => done.Add("next"));
        Assert.True(TavoUIGuide.InWorking() && IsPaused);
        TavoUIGuide.Close();
        Pass(0.2f);
        Assert.Empty(done);
        Assert.False(TavoUIGuide.InWorking() || IsPaused || guide.isShown);
        // An unknown lesson never calls back, and it must not hold up the one asked for after it.
        TavoUIGuide.Show("Nowhere", () => done.Add("never"));
        TavoUIGuide.Show("Next", () => done.Add("next"));
        Pass(0.2f);
        Assert.Equal(["next"], done);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("<Mask mode='All' inputAction='None'/>", true)]
    public void Popups_stay_only_under_a_step_that_covers_the_screen(string mask, bool stays)
    {
        // Start stays active, so this step lasts for the whole test.
        Teach($"<Item>{mask}{enter}<LeaveCondition condition='GameObjectUnactive' value='Start'/></Item>");
        var template = Box("Popup", Dialogs.panelPrefab.Rect, 0, 0, 300, 400);
        template.IsOn = false;
        template.Add<TavoModalDialogPopup>();
        Dialogs.Show("Popup").Get<TavoModalDialogPopup>().Show(new(100, 2000), true);
        Pass(0.5f);
        // The tap falls beside the popup, which normally closes it. Under a mask over the whole
        // screen it must not get that far.
        Tap(900, 1800);
        Assert.Equal(stays, Dialogs.IsInShown("Popup"));
    }

    sealed class Carried : Component, IBeginDrag, IDrag, IEndDrag
    {
        /// <summary>
        /// The list is static because Slot writes into it too; it outlives a test and has to be
        /// cleared first.
        /// </summary>
        public static readonly List<string> Told = [];
        public void OnBeginDrag(PointerEvent data) => Told.Add("begin");
        public void OnDrag(PointerEvent data) { }
        public void OnEndDrag(PointerEvent data) => Told.Add("back");
    }

    sealed class Slot : Component, IDrop
    {
        public void OnDrop(PointerEvent data) => Carried.Told.Add("takes " + data.Dragged.Name);
    }

    [Fact]
    public void A_drag_goes_from_one_area_to_the_other_and_may_be_tried_again()
    {
        Carried.Told.Clear();
        Box("Part", Screen, 0, 200, 100, 100).Add<Carried>();
        Box("Slot", Screen, 800, 200, 100, 100).Add<Slot>();
        guide.Object.MakeLast();
        Teach($"<Item><Mask mode='Focus' inputAction='Drag'/>{enter}{leave}<Focus target='Part'/><Focus target='Slot'/></Item>");
        Pass(0.6f);
        // The darkness at rest is noted here, to check at the end that a lesson shown again after
        // the drags starts with the same.
        var darkness = guide.focusMask.Get<Image>().Alpha;
        // The first drag ends at 400, between the two areas: the part goes back and the step goes
        // on. The second ends at 850, within the slot from 800 to 900, and nothing is told after
        // the slot has taken the part.
        foreach (var x in new[] { 400, 850 })
        {
            Press(50, 250);
            Drag(80, 250);
            Drag(x, 250);
            Pass(0.3f);
            Release(x, 250);
        }
        Pass(0.2f);
        Assert.Equal(["begin", "back", "begin", "takes Part"], Carried.Told);
        Assert.Equal(["end"], done);

        TavoUIGuide.Show("Lesson", null);
        Pass(0.6f);
        Assert.Equal(darkness, guide.focusMask.Get<Image>().Alpha);
    }

    /// <summary>
    /// The table finds this class by the name after "Function_". It gives the step's first area its
    /// target from the attribute "at", so the step needs at least one Focus element.
    /// </summary>
    sealed class Function_Patience : TavoUIGuideFunction
    {
        public static bool MayLeave;
        public override bool LeaveCondition() => MayLeave;
        public override void OnFocusCheck(TavoUIGuideFocus[] focus)
        {
            focus[0].target = Scene.Find(infoFunction.GetStr("at", ""));
            focus[0].UpdatePosition();
        }
    }

    [Fact]
    public void The_game_joins_in_by_name()
    {
        // A static value outlives a test, so it is set before the step can ask for it.
        Function_Patience.MayLeave = false;
        Teach(
            $"<Item><Mask mode='Focus' inputAction='Click'/>{enter}<LeaveCondition condition='Function'/>" +
            "<Function name='Patience' at='Map'/><Focus/></Item>");
        Pass(0.6f);
        Tap(500, 1050);
        Assert.Equal(["Map"], done);
        // The click was taken but LeaveCondition still says no. After this second the area has to
        // be open for another try.
        Pass(1.1f);
        Tap(500, 1050);    // it led nowhere: once more
        Function_Patience.MayLeave = true;
        Pass(0.2f);
        Assert.Equal(["Map", "Map", "end"], done);
    }

    // ---- whatever is wrong in the table, the player gets on ----

    [Theory]
    [InlineData("<Item><EnterCondition/></Item>", "A step needs an EnterCondition and a LeaveCondition.")]
    [InlineData($"<Item><Mask mode='All' inputAction='Click'/><EnterCondition condition='InputAction'/>{leave}</Item>",
        "Nobody can do anything before a step begins")]
    [InlineData($"<Item><Mask mode='All'/>{enter}{leave}</Item>", "It waits for an input that its mask does not take.")]
    [InlineData($"<Item><Mask mode='All'/>{enter}<LeaveCondition/></Item>", "It stops the player and never ends.")]
    [InlineData($"<Item><Mask mode='Focuss' inputAction='Click'/>{enter}{leave}</Item>", "Focuss")]
    [InlineData($"<Item>{enter}<LeaveCondition condition='WaitingTime' value='soon'/></Item>", "should be a number")]
    public void A_step_that_could_never_end_is_left_out(string step, string complaint)
    {
        // The faulty step stands before a good one. That Start answers after 0.6 s, as if the
        // lesson began there, shows that only the faulty step was dropped.
        Teach(step + clickStart, isClean: false);
        Assert.Contains(complaint, Assert.Single(log.Lines));
        Assert.Contains("UIGuide.xml:1  ", log.Lines[0]);
        Pass(0.6f);
        Tap(500, 650);
        Pass(0.1f);
        Assert.Equal(["Start", "end"], done);
    }

    [Theory]
    [InlineData("<Focus target='Nowhere'/>", "Click", "InputAction")]
    [InlineData("<Focus target='Nowhere'/><Focus target='Map'/>", "Drag", "InputAction")]
    [InlineData("<Focus target='Start'/>", "Click", "GameObjectActive")]
    [InlineData("", "None", "GameObjectActive")]
    public void A_step_that_waits_in_vain_ends_by_a_touch_or_by_itself(string areas, string input, string condition)
    {
        // GameObjectActive waits for an object called Nowhere, which never comes; InputAction
        // needs no value.
        var value = condition == "InputAction" ? "" : "Nowhere";
        Teach(
            $"<Item pause='true'><Mask mode='Focus' inputAction='{input}'/>{enter}" +
            $"<LeaveCondition condition='{condition}' value='{value}'/>{areas}</Item>", isClean: false);
        // The player keeps trying, once beside the area and once on Start in each round. The limit
        // of 50 rounds makes a stuck step fail the test instead of running forever.
        for (var i = 0; i < 50 && guide.isShown; i++)
        {
            Pass(1);
            Tap(540, 2000);
            Tap(500, 650);
        }
        Assert.Contains("end", done);
        Assert.False(IsPaused || guide.isShown);
    }

    [Theory]
    [InlineData("")]
    [InlineData("<Mask mode='Focus' inputAction='Click'/>")]
    public void A_player_may_walk_away_for_an_hour(string mask)
    {
        Teach($"<Item pause='true'>{mask}{enter}<LeaveCondition condition='GameObjectActive' value='Later'/><Focus target='Start'/></Item>");
        Pass(0.6f);
        Tap(500, 650);
        // Time alone must not make the guide give up: 60 frames of 60 s pass without a touch, and
        // the step still stands with nothing in the log.
        for (var minute = 0; minute < 60; minute++) GameLoop.Step(60);
        Assert.True(TavoUIGuide.InWorking());
        log.Expect();
    }

    /// <summary>
    /// Both the condition and the clearing up throw, which makes the two log lines expected below.
    /// The pause has to end in spite of the second failure.
    /// </summary>
    sealed class Function_Broken : TavoUIGuideFunction
    {
        public override bool LeaveCondition() => throw new InvalidOperationException("torn");
        public override void Hide() => throw new InvalidOperationException("torn");
    }

    [Fact]
    public void A_step_whose_code_fails_ends_and_lets_the_game_run()
    {
        Teach($"<Item pause='true'><Mask mode='All'/>{enter}<LeaveCondition condition='Function'/><Function name='Broken'/></Item>", isClean: false);
        Pass(0.2f);
        Assert.Equal(["end"], done);
        Assert.False(IsPaused || guide.isShown);
        Assert.Equal(2, log.Lines.Count);
    }

    [Fact]
    public void A_lesson_that_cannot_be_read_leaves_the_others()
    {
        // The text closes "Lesson" at once, leaving it empty. Then come a stage without a name, a
        // misspelt tag and a "Next" that Teach writes again, which makes three complaints. Teach's
        // own end tag closes "Last".
        Teach("</Stage><Stage/><Stagee name='Typo'/><Stage name='Next'/><Stage name='Last'>" + clickStart, isClean: false);
        Assert.Equal(["end"], done);
        Assert.Equal(3, log.Lines.Count);
        TavoUIGuide.Show("Last", null);
        Pass(0.1f);
        Assert.True(TavoUIGuide.InWorking());
    }

    [Fact]
    public void An_area_without_a_target_is_touched_where_it_is_lit()
    {
        // y counts from the lower edge here, while taps count from the upper one: 2160 - 1510 =
        // 650, which lies on Start.
        Teach($"<Item><Mask mode='Focus' inputAction='Click'/>{enter}{leave}<Focus x='500' y='1510' w='100' h='50'/></Item>");
        Pass(0.6f);
        Tap(500, 1050);
        Tap(550, 670);
        Pass(0.1f);
        Assert.Equal(["Start", "end"], done);
    }

    [Fact]
    public void The_pointer_stands_at_its_target_as_long_as_the_step_lasts()
    {
        Teach($"<Item><Mask mode='Focus' inputAction='Click'/><Pointer name='Click'/>{enter}{leave}<Focus target='Start'/></Item>");
        Pass(0.6f);
        var pointer = guide.nodePointer.Find("Click");
        Assert.True(pointer.IsActive);
        // The pointer may stand up to 60 outside the button, since it only has to point at it.
        Assert.True(Scene.Find("Start") is var start && start.Rect.Area.Placed(start.World).Grown(60).Contains(pointer.Position2),
            $"It stands at {pointer.Position2}.");
        Tap(500, 650);
        Assert.False(pointer.IsOn);
    }
}
