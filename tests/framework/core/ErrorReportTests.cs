using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class ErrorReportTests : IDisposable
{
    readonly SceneObject scene = new("scene");
    readonly LogWatch log = new();
    readonly List<string> sent = [];

    public ErrorReportTests()
    {
        TavoErrorMask.Forget();
        TavoErrorCatch.logSendAPI = (type, message, _) => sent.Add($"{type}: {message}");
    }

    public void Dispose()
    {
        TavoErrorCatch.logSendAPI = null;
        TavoDebugMsg.logFile = false;
        TavoErrorMask.Forget();
        scene.Destroy();
        log.Dispose();
    }

    // The call stack is part of a report, so the same fault comes from the same line.
    static void Fail(string message, string stack = "at Lane") => Log.Write(message, stack, LogType.Error);

    [Fact]
    public void Each_fault_is_reported_once()
    {
        scene.Add<TavoErrorCatch>();
        for (var i = 0; i < 12; i++) Fail("torn");
        Assert.Equal(["Error: torn"], sent);
        for (var i = 0; i < 10; i++) Fail("other " + i);
        Fail("torn");
        Assert.Equal(12, sent.Count);

        TavoLog.Warning2("a note");
        TavoLog.Warning("a warning");
        Assert.Equal("Warning: [Warn]a warning", sent[^1]);
        Assert.Equal(13, sent.Count);
    }

    [Fact]
    public void A_report_that_fails_to_go_out_is_not_reported_in_turn()
    {
        scene.Add<TavoErrorCatch>();
        var tries = 0;
        TavoErrorCatch.logSendAPI = (_, _, _) =>
        {
            tries++;
            Fail("no connection");
            throw new IOException("no connection");
        };
        try { Fail("torn"); }
        catch (IOException) { }
        TavoErrorCatch.logSendAPI = (_, _, _) => tries++;
        Fail("torn");
        Assert.Equal(1, tries);
    }

    [Fact]
    public void The_tip_stays_ten_seconds_after_the_last_fault()
    {
        var panel = new SceneObject("Tip", scene) { IsOn = false };
        var text = panel.Add<Text>();
        var tips = scene.Add<TavoErrorCatch>();
        tips.errorTips = panel;
        tips.textErrorMsg = text;
        Fail(new string('x', 200));
        Assert.Equal((true, 150), (panel.IsActive, text.Content.Length));
        Pass(6);
        Fail("y");
        Pass(8);
        Assert.Equal((true, "Bug found: Error,y"), (panel.IsActive, text.Content));
        Pass(3);
        Assert.Equal((false, ""), (panel.IsActive, text.Content));
    }

    static void Pass(float seconds)
    {
        for (var time = 0f; time < seconds; time += 0.25f) GameLoop.Step(0.25f);
    }

    [Fact]
    public void Harmless_faults_are_masked()
    {
        TavoErrorMask.Read("  # note\nabc\r\nW:  NullRef\nE:--Lost \n");
        Assert.True(TavoErrorMask.IsMaskError("abcdef") && TavoErrorMask.IsMaskError("Lost it") && TavoErrorMask.IsMaskWarning("NullRef!"));
        Assert.False(TavoErrorMask.IsMaskError("ab") || TavoErrorMask.IsMaskError("NullRef") ||
            TavoErrorMask.IsMaskWarning("abc") || TavoErrorMask.IsMaskError("# note"));
        scene.Add<TavoErrorCatch>();
        Fail("Lost it");
        Assert.Empty(sent);
        Assert.Equal("ErrorMask:2  \"E:\" names nothing.", Assert.Throws<FormatException>(() => TavoErrorMask.Read("xyz\nE:\nnever")).Message);
        Assert.True(TavoErrorMask.IsMaskError("xyz") && !TavoErrorMask.IsMaskError("never"));
    }

    [Fact]
    public void The_debug_file_is_moved_aside_when_it_is_long()
    {
        using var home = new TempFolder();
        var before = DataFolder.Path;
        DataFolder.Path = home.Path;
        try
        {
            TavoDebugMsg.logFile = true;
            scene.Add<TavoDebugMsg>();
            TavoLog.Error("torn", "at Lane");
            var entry = File.ReadAllText(home.Path + "/debug.log");
            Assert.StartsWith("Error :[Error]torn\n\nStack Trace: \n", entry);
            Assert.EndsWith("at Lane [N] \n========\n", entry);

            File.WriteAllBytes(home.Path + "/debug.log", new byte[10 * 1024 * 1024]);
            TavoLog.Info("a");
            Assert.Single(Directory.GetFiles(home.Path));
            TavoLog.Info("b");
            Assert.Equal(2, Directory.GetFiles(home.Path).Length);
        }
        finally { DataFolder.Path = before; }
    }

    [Fact]
    public void Lines_on_the_screen_grow_old()
    {
        var list = scene.Add<TavoTextList>();
        for (var i = 0; i < 12; i++) list.Add(i.ToString(), Color.White);
        GameLoop.Step(0.25f);
        Assert.StartsWith("<color=#FFFFFFFF>2</color>\n", list.ToRichText());
        Pass(3);
        Assert.Equal("", list.ToRichText());
    }

    [Fact]
    public void A_long_press_shows_the_end_of_the_error_file_which_can_be_cleared_there()
    {
        TavoLocalization.Load("en");
        File.WriteAllText(DataFolder.File("error.log"), new string('.', 30_000) + "torn");
        var button = scene.Add<TavoErrorLogButton>();
        foreach (var (seconds, opens) in new[] { (1, false), (3, true) })
        {
            button.OnPointerDown(null);
            Pass(seconds);
            button.OnPointerUp(null);
            Pass(1);
            Assert.Equal(opens, Scene.Find("ErrorLog") != null);
        }

        var text = Scene.Find("ErrorLog/Page/Content/Text").Get<Text>();
        Assert.Equal((20_000, true), (text.Content.Length, text.Content.EndsWith("torn")));
        Scene.Find("ErrorLog/Clear").Get<Button>().Click();
        Assert.Equal("No Error Log", text.Content);

        static void Pass(int seconds)
        {
            for (var i = 0; i < 10 * seconds; i++) GameLoop.Step(0.1f);
        }
    }
}
