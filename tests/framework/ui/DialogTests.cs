/*
 * Checks how modal dialogs open, stack, answer and hold the game. DialogTest sets the stage, also
 * for GuideTests: it loads the English texts, puts a dialog manager on the screen and lets time
 * run through Pass. The tests open windows through the static manager, end them by Exit or a tap,
 * and compare what the callbacks from Tell wrote into told. The game counts as paused only when
 * the global flag and the clock agree.
 */
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Tests.Engine;
using static Lampwarden.Framework.ModalDialogExitCode;

namespace Lampwarden.Tests.Framework;

/// <summary>A scene with a global dialog manager and the game's own templates.</summary>
public abstract class DialogTest : InterfaceTest
{
    protected readonly TavoModalDialogManager Dialogs;

    protected DialogTest()
    {
        TavoLocalization.Load("en");
        Dialogs = Resources.Load<Template>("GUI/Controls/Dialogs").Copy<TavoModalDialogManager>(Screen.Object);
    }

    protected static void Pass(float seconds)
    {
        // Time runs in frames of 0.05 s instead of one jump, so that whatever moves or waits from
        // frame to frame gets its steps.
        for (var time = 0f; time < seconds; time += 0.05f) GameLoop.Step(0.05f);
    }

    protected static bool IsPaused => TavoGlobal.pause && Clock.Scale == 0;
}

public class DialogTests : DialogTest
{
    readonly List<string> told = [];

    TavoModalDialog Open(string name = "MessageBoxOK") => TavoModalDialogManager.ShowWindow(name);

    /// <summary>
    /// The exit code is read when the answer comes, not when the callback is made.
    /// </summary>
    ModalDialogExitCallback Tell(string what) => dialog => told.Add($"{what} {dialog.exitCode}");

    [Fact]
    public void An_answer_may_open_the_same_dialog_for_somebody_else()
    {
        // The window is shown again while its first answer is still being passed round. "first"
        // was registered earlier and must still hear Ok; "second" belongs to the new show and must
        // hear only Close.
        var box = Open().SetExitCallback(Ok, _ => Open().SetExitCallback(Tell("second"))).SetExitCallback(Tell("first"));
        box.Exit(Ok);
        box.Exit(Close);
        Assert.Equal(["first Ok", "second Close"], told);
    }

    [Fact]
    public void An_answer_reaches_those_who_asked_for_it_and_the_next_show_starts_afresh()
    {
        var box = Open("MessageBoxYesNo");
        Assert.True(IsPaused);
        box.SetExitCallback(Yes, Tell("first")).SetExitCallback([Yes, No], Tell("second")).SetExitCallback(Tell("any"))
            .OnHide(d => d.Object.IsOn = false);
        box.id = "ship";
        Assert.True(box.Exit(Yes));
        Assert.Equal(["first Yes", "second Yes", "any Yes"], told);
        Assert.False(IsPaused || box.Object.IsActive);

        // The hidden window is used again, so id and callbacks must be cleared, or the second Yes
        // would add to the three answers already told.
        Assert.Same(box, Open("MessageBoxYesNo"));
        Assert.Null(box.id);
        Assert.True(box.shown);
        box.Exit(Yes);
        Assert.Equal(3, told.Count);
    }

    [Fact]
    public void Only_the_top_closes_and_the_game_waits_for_all()
    {
        var lower = Open().SetExitCallback(Tell("lower"));
        var middle = Open("MessageBoxYesNo").SetExitCallback(Tell("middle"));
        var upper = Open().SetExitCallback(Tell("upper"));
        Assert.NotSame(lower, upper);    // the same name once more is another window
        upper.defaultExitCode = Cancel;
        // A separate string object with the same letters, to tell equality from identity: below,
        // IsTop accepts an equal id, while Exit with yet another copy closes nothing.
        upper.id = new string("part");

        Assert.False(lower.Exit(Ok) || Dialogs.Exit((object)new string("part"), Ok) || Dialogs.Exit("MessageBoxYesNo"));
        Assert.True(Dialogs.IsTop((object)"part") && upper.isTop && Dialogs.IsInShown("MessageBoxYesNo"));
        // The window above goes first and with its own default code, Cancel; No is only for the
        // middle one. The lower one still stands, so the pause stays.
        Assert.True(middle.ExitIncludeAbove(No));
        Assert.Equal(["upper Cancel", "middle No"], told);
        Assert.True(IsPaused);
        Assert.False(Dialogs.ExitIncludeAbove("MessageBoxYesNo"));

        Open("MessageBoxYesNo").SetExitCallback(Tell("again"));
        Dialogs.ExitAll(enableCallback: false);
        Assert.Equal(2, told.Count);
        Assert.False(IsPaused || TavoModalDialogManager.inModel || Dialogs.Exit("MessageBoxOK"));
    }

    [Fact]
    public void A_dialog_that_is_seen_going_keeps_the_game_waiting_until_it_is_gone()
    {
        var box = Open().SetExitCallback(Tell("end"));
        box.hideAnimDelay = 0.5f;
        box.Exit();
        Assert.False(TavoModalDialogManager.inModel);
        // 0.3 s lies within the delay of 0.5 s, the second 0.3 s beyond it. inModel ends at once,
        // the pause only with the window.
        Pass(0.3f);
        Assert.True(IsPaused);
        Pass(0.3f);
        Assert.Equal(["end Close"], told);
        Assert.False(IsPaused);

        // The window may go with its scene instead.
        Open();
        // Without its manager an open window must not leave the game paused, and showing another
        // gives null.
        Dialogs.Object.Destroy();
        Assert.False(IsPaused);
        Assert.Null(Open());
    }

    [Fact]
    public void A_missing_dialog_is_told_and_changes_nothing()
    {
        using var log = new LogWatch();
        Assert.Null(Open("MessageBoxNowhere"));
        log.Expect("Load MessageBox fail: MessageBoxNowhere");
        Assert.False(IsPaused);
    }

    [Fact]
    public void Buttons_answer_and_message_boxes_forget_their_last_words()
    {
        var box = TavoModalDialogManager.ShowWindow_MessageBoxYesNo().ShowLabelWithText("Sell?").ShowYesWithText("Sell").ShowLabel("");
        Assert.Equal(("", "Sell", "No"), (box.textLabel.Content, box.textYes.Content, box.textNo.Content));
        box.SetExitCallback(Yes, Tell("sold"));
        GameLoop.Step(0.02f);
        // This point lies on the Yes button, so the test depends on the layout of the template.
        Tap(700, 1230);
        Assert.Equal(["sold Yes"], told);
        Assert.Equal("Yes", TavoModalDialogManager.ShowWindow_MessageBoxYesNo().textYes.Content);
        // Asking for a button that the window lacks still returns the window, so a chain of calls
        // does not break.
        Assert.Same(box, box.ShowOKWithText("There is no such button"));
    }

    [Fact]
    public void A_touch_beside_the_window_closes_it_but_not_the_one_that_opened_it()
    {
        var box = Open();
        var plate = box.Object.Find("Box");
        plate.Add<TavoModalDialogAutoExit>().defaultExitCode = Cancel;
        box.SetExitCallback(Tell("end"));
        Pass(0.5f);
        // The first touch beside the plate closes nothing, even half a second after opening. The
        // touch at 540, 1000 is on the plate and must not close it either; only the next one
        // outside does.
        Tap(20, 20);
        Pass(0.3f);
        Tap(540, 1000);
        Assert.Empty(told);
        Tap(20, 20);
        Assert.Equal(["end Cancel"], told);
    }

    [Fact]
    public void A_dialog_can_be_prepared_before_it_is_seen()
    {
        // Get keeps the window switched off and hands out the same one until it is shown, so
        // preparing it twice builds no second copy.
        var waiting = Dialogs.Get("MessageBoxOK", inShown: false);
        Assert.Same(waiting, Dialogs.Get("MessageBoxOK", inShown: false));
        Assert.False(waiting.IsActive || IsPaused);
        Assert.Same(waiting, Open().Object);
    }
}
