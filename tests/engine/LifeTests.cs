using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class LifeTests
{
    static readonly List<string> heard = [];

    class Listener : Component
    {
        protected override void Created() => heard.Add("created " + Name);
        protected override void Enabled() => heard.Add("enabled " + Name);
        protected override void Start() => heard.Add("start " + Name);
        protected override void Frame() => heard.Add("frame " + Name);
        protected override void Disabled() => heard.Add("disabled " + Name);
        protected override void Destroyed() => heard.Add("destroyed " + Name);
    }

    [Order(-200)]
    sealed class Holder : Listener;

    public LifeTests() => heard.Clear();

    static void Expect(params string[] lines)
    {
        Assert.Equal(lines, heard);
        heard.Clear();
    }

    [Fact]
    public void A_tree_wakes_together_holders_first()
    {
        var root = new SceneObject("root") { IsOn = false };
        root.Add<Listener>();
        new SceneObject("child", root).Add<Holder>();
        Expect();

        root.IsOn = true;
        Expect("created child", "created root", "enabled child", "enabled root");
        GameLoop.Step(0.1f);
        Expect("start child", "start root", "frame child", "frame root");

        root.IsOn = false;
        root.IsOn = true;
        GameLoop.Step(0.1f);
        Expect("disabled root", "disabled child", "enabled child", "enabled root", "frame child", "frame root");

        root.Destroy();
        Expect("disabled root", "disabled child", "destroyed root", "destroyed child");
        Assert.True(root == null);
        GameLoop.Step(0.1f);
        Expect();
    }

    [Fact]
    public void A_task_runs_to_its_first_wait_at_once_and_ends_with_its_object()
    {
        var thing = new SceneObject("task");
        var host = thing.Add<Listener>();
        heard.Clear();
        host.Run(Outer());
        Expect("outer", "inner");
        GameLoop.Step(0.1f);
        Assert.Contains("inner ends", heard);
        Assert.Contains("outer goes on", heard);
        heard.Clear();
        thing.IsOn = false;
        thing.IsOn = true;
        for (var i = 0; i < 30; i++) GameLoop.Step(0.1f);
        Assert.DoesNotContain("never", heard);
        thing.Destroy();

        static IEnumerator Outer()
        {
            heard.Add("outer");
            yield return Inner();
            heard.Add("outer goes on");
            yield return Wait.Seconds(1);
            heard.Add("never");
        }

        static IEnumerator Inner()
        {
            heard.Add("inner");
            yield return Wait.Seconds(0);
            heard.Add("inner ends");
        }
    }

    [Fact]
    public void A_task_that_fails_ends_alone_and_whoever_waits_for_it_goes_on()
    {
        using var log = new LogWatch();
        var thing = new SceneObject("thing");
        var listener = thing.Add<Listener>();
        heard.Clear();
        IEnumerator Fails()
        {
            yield return null;
            throw new InvalidOperationException("no way");
        }
        IEnumerator WaitsFor(object work)
        {
            yield return work;
            heard.Add("went on");
        }

        listener.Run(WaitsFor(Fails()));
        listener.Run(WaitsFor(Wait.Until(() => throw new InvalidOperationException("no answer"))));
        listener.On = false;    // its tasks go on
        heard.Clear();
        GameLoop.Step(0.02f);
        GameLoop.Step(0.02f);
        Expect("went on");
        log.Expect("Listener of thing: InvalidOperationException: no way", "Listener of thing: InvalidOperationException: no answer");

        thing.IsOn = false;
        Assert.True(listener.Run(WaitsFor(null)).HasEnded);
        log.Expect("Listener of thing is inactive and cannot run a task.");
        thing.Destroy();
        heard.Clear();
    }

    [Fact]
    public void All_who_wait_for_a_task_go_on_when_it_ends_but_not_when_their_object_sleeps()
    {
        var thing = new SceneObject("task");
        var host = thing.Add<Listener>();
        Start("a", "b");
        GameLoop.Step(0.1f);
        Assert.Equal(["work ends", "a goes on", "b goes on"], heard.TakeLast(3));

        Start("c");
        thing.IsOn = false;
        Assert.Equal(["work ends", "disabled task"], heard);
        thing.Destroy();

        void Start(params string[] names)
        {
            var work = host.Run(Work());
            foreach (var name in names) host.Run(After(work, name));
            heard.Clear();
        }

        static IEnumerator Work()
        {
            try { yield return null; }
            finally { heard.Add("work ends"); }
        }

        static IEnumerator After(Routine work, string name)
        {
            yield return work;
            heard.Add(name + " goes on");
        }
    }

    [Order(-100)]
    sealed class Launcher : Component
    {
        public Action next;

        protected override void Frame()
        {
            next?.Invoke();
            next = null;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_comes_out_of_a_pool_waits_for_the_next_frame(bool wasFreedInThatFrame)
    {
        var launcher = new SceneObject("launcher").Add<Launcher>();
        var shot = new SceneObject("shot");
        shot.Add<Listener>();
        GameLoop.Step(0.02f);
        shot.IsOn = wasFreedInThatFrame;
        launcher.next = () =>
        {
            shot.IsOn = false;
            shot.IsOn = true;
            heard.Clear();
        };
        GameLoop.Step(0.02f);
        Expect();
        GameLoop.Step(0.02f);
        Expect("frame shot");
    }

    [Fact]
    public void Rewinding_repeats_the_dice_whatever_the_looks_have_thrown_and_leaves_no_task_waiting()
    {
        IEnumerator Sleep()
        {
            yield return Wait.Seconds(1);
            heard.Add("awake");
        }

        var first = Dice.Value;
        for (var i = 0; i < 100; i++) GameLoop.Step(0.1f);
        new SceneObject("sleeper").Add<Launcher>().Run(Sleep());
        GameLoop.Rewind(seed: 1);
        Assert.Equal((0, 0f), (Clock.FrameCount, Clock.Now));
        Dice.Looks.InsideCircle();
        Assert.Equal(first, Dice.Value);
        GameLoop.Step(0.02f);
        Expect("awake");
    }
}
