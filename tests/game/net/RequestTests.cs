using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class RequestTests
{
    /// <summary>A request that is on its way without a connection.</summary>
    sealed class Sent : TavoRequest
    {
        public readonly List<string> heard = [];

        public Sent()
        {
            Begin("test.ask", new Json { { "token", "secret" } });
            AddRspSucc(_ => heard.Add("first"));
            AddRspSucc(_ => heard.Add("second"));
            AddRspFail(r => heard.Add($"failed {r.rspCode}"));
        }
    }

    [Theory]
    [InlineData("""[{"rspCode":0}]""", RspState.RspSucc, 0, "first second")]
    [InlineData("""[{"rspCode":106}]""", RspState.RspFail, 106, "failed 106")]
    [InlineData("""[{"rspCode":2.9}]""", RspState.RspFail, 2, "failed 2")]
    [InlineData("""[{"rspCode":-2.9}]""", RspState.RspFail, -2, "failed -2")]
    [InlineData("[{}]", RspState.Error, -2, "failed -2")]
    [InlineData("[]", RspState.Error, -3, "failed -3")]
    [InlineData(null, RspState.Error, -3, "failed -3")]
    public void The_answer_decides_code_state_and_who_is_called(string answer, RspState state, int code, string heard)
    {
        var request = new Sent();
        request.OnRsp(answer == null ? null : Json.Parse(answer));
        Assert.Equal((state, code, heard), (request.rspState, request.rspCode, string.Join(' ', request.heard)));
        Assert.DoesNotContain("secret", request.ToString());
    }

    [Fact]
    public void Giving_up_is_heard_once_and_no_answer_later()
    {
        var request = new Sent();
        request.GiveUp();
        request.OnRsp(Json.Parse("""[{"rspCode":0}]"""));
        request.GiveUp();
        Assert.Equal(["failed -4"], request.heard);
    }

    [Fact]
    public void One_listeners_fault_does_not_silence_the_others()
    {
        using var log = new LogWatch();
        var request = new Sent();
        request.AddRspFail(_ => throw new InvalidOperationException("broken overlay"));
        request.AddRspFail(_ => request.heard.Add("last"));
        request.OnRsp(null);
        Assert.Equal(["failed -3", "last"], request.heard);
        Assert.Contains("broken overlay", log.Lines.Single());
    }

    [Fact]
    public void Without_a_connection_the_failure_comes_a_frame_later()
    {
        using var log = new LogWatch();
        var client = TavoSocketIOClient.Create("Nowhere", null);
        var request = new TavoRequest(client).Start("test.ask", new Json());
        var heard = 0;
        request.AddRspFail(r => heard = r.rspCode);
        Assert.Equal((RspState.Error, -5, 0), (request.rspState, request.rspCode, heard));
        GameLoop.Step(0.1f);
        Assert.Equal(-5, heard);
        client.Object.Destroy();
    }

    [Theory]
    [InlineData("ok ok ok", 4, "done")]
    [InlineData("ok wait:3 ok", 6, "done")]
    [InlineData("ok no ok", 3, "failed 1 -9")]
    [InlineData("ok throw ok", 3, "failed 1 -9")]
    public void Steps_run_one_after_another_until_one_fails(string plan, int frames, string end)
    {
        using var log = new LogWatch();
        using var game = new LiveGame();
        game.Connect();
        LiveGame.Until(() => GameClient.isConnectionOK);
        var queue = new LoadTaskQueue();
        var outcome = "";
        foreach (var (step, at) in plan.Split(' ').Select((s, i) => (s, i)))
        {
            var left = step.StartsWith("wait") ? int.Parse(step[5..]) : 0;
            queue.AddTask(left > 0
                ? new LoadTaskSimpleUpdateSync($"{at}",
                    () => --left > 0 ? LoadTaskSimpleUpdateSync.State.Doing : LoadTaskSimpleUpdateSync.State.Complete)
                : new LoadTaskSimpleSync($"{at}", () => step == "throw" ? throw new InvalidDataException("odd") : step == "ok"));
        }
        queue.SetFinish(() => outcome = "done", (name, code) => outcome = $"failed {name} {code}");
        for (var i = 1; i < frames; i++) queue.OnUpdate();
        Assert.Equal("", outcome);
        queue.OnUpdate();
        queue.OnUpdate();
        Assert.Equal(end, outcome);
    }

    [Theory]
    [InlineData("user.online", "first, second, done")]
    [InlineData("no.suchThing", "first, failed")]
    public void A_list_of_requests_runs_in_turn_until_one_fails(string second, string expected)
    {
        using var log = new LogWatch();
        using var game = new LiveGame();
        game.Login();
        List<string> heard = [];
        var list = new TavoRequestTaskList(GameClient.IOClient);
        list.AddTask("user.online", () => GameClient.GenReqJson(), _ => heard.Add("first"));
        list.AddTask(second, () => GameClient.GenReqJson(), _ => heard.Add("second"));
        list.SetFinish(() => heard.Add("done"), _ => heard.Add("failed"));
        LiveGame.Until(() =>
        {
            list.OnUpdate();
            return list.isDone || list.isErrorOrFail;
        });
        list.OnUpdate();
        Assert.Equal(expected, string.Join(", ", heard));
    }
}
