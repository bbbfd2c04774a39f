using Lampwarden.Engine;
using Lampwarden.Framework;
using CatchUp = Lampwarden.Framework.TavoRepeatExecutor.CatchUpMode;

namespace Lampwarden.Tests.Framework;

public class ClockworkTests : IDisposable
{
    readonly List<string> heard = [];

    public ClockworkTests() => Clear();
    public void Dispose() => Clear();

    static void Clear()
    {
        Clock.WindBack();
        TavoTimeScaleManager.Clear(1);
        TavoPauseManager.Clear(false);
    }

    void Expect(params string[] lines)
    {
        Assert.Equal(lines, heard);
        heard.Clear();
    }

    static void Pass(float seconds, float step = 0.25f)
    {
        for (var time = 0f; time < seconds; time += step) GameLoop.Step(step);
    }

    [Fact]
    public void The_newest_wish_for_the_time_scale_counts()
    {
        var stop = TavoTimeScaleManager.Pause();
        var slow = TavoTimeScaleManager.Set(0.5f);
        Assert.Equal(0.5f, Clock.Scale);
        Assert.False(TavoTimeScaleManager.Unset(stop));
        TavoTimeScaleManager.gameTimeScale = 2;
        Assert.Equal(0.5f, Clock.Scale);
        Assert.True(TavoTimeScaleManager.Resume(slow));
        Assert.Equal(2, Clock.Scale);

        stop = TavoTimeScaleManager.Pause();
        TavoTimeScaleManager.Clear(1);
        TavoTimeScaleManager.Pause();
        Assert.False(TavoTimeScaleManager.Unset(stop));
        Assert.False(TavoTimeScaleManager.Unset(null));
        Assert.Equal(0, Clock.Scale);
    }

    [Fact]
    public void A_wish_to_run_lifts_an_older_pause()
    {
        var pause = TavoPauseManager.Pause();
        var run = TavoPauseManager.Set(false);
        Assert.False(TavoGlobal.pause);
        TavoPauseManager.Unset(run);
        Assert.True(TavoGlobal.pause);
        TavoPauseManager.Unset(pause);
        Assert.False(TavoGlobal.pause);
    }

    [Fact]
    public void Shown_numbers_run_after_the_real_ones()
    {
        var money = new TavoGradientNumber(0, 10, 1);
        money.Set(5);
        money.Update(0.25f);
        Assert.Equal((2.5f, 5f), (money.Get(), money.GetReal()));
        money.Update(1);
        money.Set(105);
        money.Update(0.5f);
        Assert.Equal(55, money.Get());
        money.Set(60);          // nearer now, yet no slower
        money.Update(0.01f);
        Assert.Equal(56, money.Get(), 0.001);

        var shield = new TavoTrailNumber(100, 1000, 1, 1000, 1);
        shield.Set(50);
        shield.Update(0.06f);
        Assert.Equal((50f, 100f), (shield.Value(), shield.Trail()));
        shield.Update(0.05f);
        Assert.Equal(50, shield.Trail());
    }

    [Fact]
    public void A_cooldown_runs_once_a_period()
    {
        var runs = 0;
        var notice = new TavoCooldown(2, () => runs++);
        notice.Do().Update(1).Do();
        Assert.Equal(1, runs);
        notice.Update(1).Do();
        Assert.Equal(2, runs);

        var auto = new TavoCooldownMulti();
        auto.Set(3, 1, () => heard.Add("now"));
        auto.SetAuto(3, true);
        for (var i = 0; i < 7; i++)
        {
            heard.Add(i.ToString());
            auto.OnUpdate(0.4f);
        }
        Expect("0", "now", "1", "2", "3", "now", "4", "5", "6", "now");
        Assert.ThrowsAny<ArgumentException>(() => auto.Do(4));
    }

    TavoStateMachine<string> Machine()
    {
        var machine = new TavoStateMachine<string>();
        foreach (var state in new[] { "Idle", "Move" })
            machine.AddState(state, null, (float _, int run, object data, ref object own, ref object next) =>
                {
                    heard.Add($"{state} {run} {data}");
                    next = "from " + state;
                    return (string)data == "go" ? "Move" : state;
                },
                (from, to, e, data) => heard.Add($"{from}>{to} {e} {data}"), (_, _, _, _) => heard.Add("leave " + state));
        machine.initState = "Idle";
        return machine;
    }

    [Fact]
    public void States_lead_on_by_function_event_or_timer()
    {
        var machine = Machine();
        machine.AddEvent("Idle", "call", "Move", () => heard.Add("called"));
        Assert.False(machine.TriggerEvent("other"));
        machine.Update(1);
        machine.Update(1);
        Assert.True(machine.TriggerEvent("call", "me"));
        Expect("Idle 0 ", "Idle 1 ", "leave Idle", "called", "Idle>Move call me");

        machine.Reset("Idle", "go");
        machine.Update(1);
        machine.Update(1);
        Expect("Idle 0 go", "leave Idle", "Idle>Move  from Idle", "Move 0 from Idle");

        machine.SetStateAutoNextOnce("Move", "Idle", 2);
        machine.Update(1);
        Assert.Equal(1, machine.leftTime);
        machine.Update(1);
        Assert.Equal("Idle", machine.curState);
        machine.Reset("Move", null);
        Assert.Equal(0, machine.duration);
    }

    enum Skill { Casting, Cooldown, Ready }

    [Fact]
    public void A_skill_cools_down_in_game_time()
    {
        var skill = new StateMachine<Skill>();
        foreach (var state in Enum.GetValues<Skill>()) skill.AddState(state, null, (from, to, e) => heard.Add($"{from}>{to} {e}"));
        skill.AddEvent(Skill.Ready, "Cast", Skill.Casting);
        skill.SetStateAutoNext(Skill.Casting, Skill.Cooldown, 0.5f);
        skill.SetStateAutoNext(Skill.Cooldown, Skill.Ready, 1);
        skill.initState = Skill.Ready;

        void Step(int times)
        {
            for (; times > 0; times--)
            {
                GameLoop.Step(0.25f);
                skill.OnUpdate();
            }
        }
        Assert.True(skill.TriggerEvent("Cast"));
        Assert.False(skill.TriggerEvent("Cast"));
        Step(3);
        Clock.Scale = 0;
        Step(9);
        Expect("Ready>Casting Cast", "Casting>Cooldown ");
        Clock.Scale = 1;
        Step(3);
        Expect("Cooldown>Ready ");

        skill.ResetCurState(Skill.Ready, true);
        skill.ResetCurState(Skill.Cooldown, true);
        Assert.Equal(1, skill.leftTime);
        Expect("Ready>Cooldown ");
    }

    [Theory]
    [InlineData(CatchUp.Simple, "1")]
    [InlineData(CatchUp.OneExecuteInOneFrame, "1111")]
    [InlineData(CatchUp.LoopExcueteInOneFrame, "4")]
    public void A_periodic_job_catches_up_as_told(CatchUp mode, string runsOfEachCall)
    {
        var jobs = new TavoRepeatExecutor(true, mode);
        var runs = 0;
        void Call() => jobs.Update(1, 2, () => runs++);
        GameLoop.Step(0.1f);
        Call();
        GameLoop.Step(0.9f);
        Call();
        Assert.Equal(0, runs);

        GameLoop.Step(3.5f);
        foreach (var expected in runsOfEachCall + "0")
        {
            runs = 0;
            Call();
            Assert.Equal(expected - '0', runs);
        }
    }

    [Fact]
    public void A_repeated_job_goes_on_when_the_clock_is_wound_back()
    {
        var jobs = new TavoRepeatExecutor(true, CatchUp.Simple);
        GameLoop.Step(100);
        jobs.Touch();
        Clock.WindBack();
        for (var frame = 0; frame < 3; frame++)
        {
            GameLoop.Step(0.6f);
            jobs.Update(1, () => heard.Add("run"));
        }
        Expect("run");
    }

    [Fact]
    public void Queued_items_keep_their_distance()
    {
        var queue = new TavoQueueExecutor<string>(false);
        void Step(float seconds)
        {
            Pass(seconds);
            queue.Update(2, item =>
            {
                heard.Add(item);
                if (item == "b") queue.StartParallelAction(3);
            });
        }
        foreach (var item in new[] { "a", "b", "c" }) queue.Enqueue(item);
        Step(1);
        Step(2);
        Expect("a");
        Step(0.25f);
        Expect("b");
        Step(3);
        Step(0.25f);        // b's own time is over, and the pause begins
        Step(2);
        Expect();
        Step(0.25f);
        Step(3);
        queue.Enqueue("d");     // after a lull nobody waits
        Step(0);
        Expect("c", "d");
        Assert.Null(queue.Peek());
    }

    [Fact]
    public void An_item_may_hold_the_queue_until_it_is_ended()
    {
        var queue = new TavoQueueExecutor<string>(false);
        queue.Enqueue("film");
        queue.Enqueue("news");
        queue.UpdatePeek(0, heard.Add);
        queue.Update(0, item =>
        {
            heard.Add(item);
            queue.StartParallelAction();
        });
        GameLoop.Step(100);
        queue.Update(0, heard.Add);
        Expect("film", "film");
        queue.EndParallelAction();
        queue.Update(0, heard.Add, () => true);
        queue.isBlock = true;
        queue.Update(0, heard.Add);
        Expect();
        queue.isBlock = false;
        queue.Update(0, heard.Add);
        Expect("news");
    }

    [Fact]
    public void A_sorted_list_keeps_its_nodes_and_the_order_of_equals()
    {
        var list = new TavoLinkedList<string>();
        foreach (var word in new[] { "b1", "c", "a", "b2" }) list.AddLast(word);
        var node = list.Find("c");
        list.Sort((x, y) => x[0] - y[0]);
        Assert.Equal(["a", "b1", "b2", "c"], list);
        Assert.Same(node, list.Last);
        list.ForEach(word =>
        {
            heard.Add(word);
            if (word == "b1") list.Remove(word);
        });
        Expect("a", "b1");
        list.RemoveIf(_ => true);
        Assert.Empty(list);
    }
}
