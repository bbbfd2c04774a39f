using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class LogTests : IDisposable
{
    readonly LogWatch log = new();
    readonly TavoLogLevel level = TavoLog.level;

    public void Dispose()
    {
        TavoLog.level = level;
        log.Dispose();
    }

    [Fact]
    public void Low_levels_keep_quiet_below_the_threshold()
    {
        TavoLog.level = TavoLogLevel.Info;
        TavoLog.Debug("a");
        TavoLog.Info2("b");
        TavoLog.MInfo("Net", "c");
        TavoLog.level = TavoLogLevel.NoLog;
        TavoLog.Info("d");
        TavoLog.Warning2("e");
        TavoLog.Warning("f", "at Lane");
        TavoLog.Log(TavoLogLevel.Assertion, "g");
        TavoLog.Log(TavoLogLevel.Exception, "h {0}");
        Assert.Equal([
            "Log: <color=#60FF60FF>[Info]</color><color=#D1F4FFFF>[Net]</color>c",
            "Log: <color=#FFFF00FF>[Warn]</color>e",
            "Warning: <color=#FF6200FF>[Warn]</color>f\n[StackTrace]\nat Lane",
            "Exception: <color=#FF0000FF>[Exception]</color>h {0}"], log.Written);
    }

    sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(string line) => throw new IOException("Input/output error");
    }

    [Fact]
    public void The_game_outlives_the_terminal_that_it_was_started_from()
    {
        Log.Output = new ClosedTerminal();
        TavoLog.Warning("There is no sound device.");
        Assert.Single(log.Lines);
        log.Lines.Clear();
    }

    [Fact]
    public void A_report_gets_its_call_stack_in_one_line()
    {
        var (message, trace) = ("gone [StackTrace]\n  at A\n at TavoLog.Error\nat B", "at T");
        TavoLog.HandleMessageAndTrace(ref message, ref trace);
        Assert.Equal(("gone", "at T [N] ------ [N] at A [N] at B [N] "), (message, trace));

        trace = "";
        TavoLog.HandleMessageAndTrace(ref message, ref trace);
        Assert.StartsWith("at Lampwarden.Tests.Framework.LogTests.A_report", trace);

        message = "<color=#FF0000FF>[Error]</color>it\t\"broke\"\\\r\n";
        TavoLog.HandleColorForPureText(ref message, ref trace);
        TavoLog.HandleCharForJSON(ref message);
        Assert.Equal("[Error]it *broke*/ [N] ", message);
        Assert.Equal("a\nc\n", TavoLog.SkipStack(" a\nxb\nc", ["x"]));
    }

    [Fact]
    public void Warnings_stand_on_the_screen_for_a_while_and_notes_only_when_asked_for()
    {
        var text = UiRect.New("Log").Object.Add<TavoLogUIText>().Get<Text>();
        Log.Info("a note");
        Log.Warning("torn");
        GameLoop.Step(0.1f);
        Assert.Matches("^<color=#[0-9A-F]+>torn</color>\n$", text.Content);
        for (var i = 0; i < 30; i++) GameLoop.Step(0.1f);
        Assert.Equal("", text.Content);
    }
}
