/*
 * Checks tweens by moving the game loop in fixed steps, a quarter of a second unless told
 * otherwise, and comparing what moved and which callbacks spoke. Callbacks write into heard and
 * values, whose order and content the tests then compare. These lists and thing are new for each
 * test, but the clock's scale and the running tweens are static, so Dispose must reset them or
 * they would reach into the next test.
 */
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class TweenTests : IDisposable
{
    readonly SceneObject thing = new("thing");
    readonly List<string> heard = [];
    readonly List<float> values = [];

    public void Dispose()
    {
        Clock.Scale = 1;
        // KillAll spares the tweens of kept objects, and one test keeps thing, so the object has
        // to go as well.
        thing.Destroy();
        Tween.KillAll();
    }

    static void Step(int frames, float delta = 0.25f)
    {
        for (var i = 0; i < frames; i++) GameLoop.Step(delta);
    }

    /// <summary>
    /// Each share can be worked out by hand. OutQuad at 0.5 is 1 - 0.5² = 0.75, InOutQuad at 0.25
    /// is 2 · 0.25² = 0.125, and OutBack may pass 1 on its way.
    /// </summary>
    [Theory]
    [InlineData(Ease.Linear, 0.25f, 0.25f)]
    [InlineData(Ease.OutExpo, 0.1f, 0.5f)]      // what all do by themselves: 1 - 2^(-10p)
    [InlineData(Ease.OutQuad, 0.5f, 0.75f)]
    [InlineData(Ease.InOutQuad, 0.25f, 0.125f)]
    [InlineData(Ease.OutSine, 0.5f, 0.70710677f)]
    [InlineData(Ease.OutBack, 0.5f, 1.0876975f)]
    [InlineData(Ease.OutElastic, 0.075f, 1f)]
    [InlineData(Ease.InOutBounce, 0.75f, 0.8828125f)]
    public void Easings_follow_their_formulas(Ease ease, float time, float share) => Assert.Equal(share, Easing.At(ease, time), 1e-3f);

    [Fact]
    public void Every_easing_begins_and_ends_where_it_should()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, Easing.At(ease, 0), 1e-6f);
            // Punch swings out and comes home, so it ends at 0 where the others reach 1.
            Assert.Equal(ease == Ease.Punch ? 0 : 1, Easing.At(ease, 1), 1e-6f);
        }
    }

    [Fact]
    public void A_tween_reads_its_start_after_the_delay_and_tells_of_each_stage()
    {
        thing.MoveLocalX(10, 0.5f).Ease(Ease.Linear).Delay(0.5f)
            .OnBegin(() => heard.Add("begin")).OnStep(_ => heard.Add("" + thing.LocalPosition.X)).OnDone(() =>
                heard.Add("done")).OnKill(() => heard.Add("killed"));
        Step(1);
        // Moved during the delay: the tween must start from this 2, not from the 0 it had when it
        // was made.
        thing.LocalPosition = new Vector3(2, 0, 0);
        Assert.Empty(heard);
        Step(4);
        // The delay ends in the second frame, which shows the start, 2; two more frames of half
        // the way each give 6 and 10. A tween that runs to its end is done, not killed.
        Assert.Equal(["begin", "2", "6", "10", "done"], heard);
    }

    [Theory]
    [InlineData(LoopKind.Restart, new[] { 0.5f, 0, 0.5f, 0, 0.5f, 1 })]
    [InlineData(LoopKind.BackAndForth, new[] { 0.5f, 1, 0.5f, 0, 0.5f, 1 })]
    [InlineData(LoopKind.Onward, new[] { 0.5f, 1, 1.5f, 2, 2.5f, 3 })]
    public void Loops(LoopKind kind, float[] expected)
    {
        Tween.Number(0, 1, 0.5f, v => values.Add(v)).Ease(Ease.Linear).Loop(kind, 3);
        for (var i = 0; i < 8; i++)
        {
            GameLoop.Step(0.25f);
            // Only the last value of a frame counts, and it stays when a frame brings none.
            if (values.Count > 1) values.RemoveRange(0, values.Count - 1);
            heard.Add("" + values[0]);
        }
        // Three rounds of two steps fill six frames; in the two frames after them the final value
        // has to stand. Restart shows 0 at the seams between rounds but ends on 1.
        Assert.Equal(expected.Append(expected[^1]).Append(expected[^1]).Select(v => "" + v), heard);
    }

    [Fact]
    public void Game_time_stands_while_real_time_goes_on()
    {
        Tween.After(0.2f, () => heard.Add("game"));
        Tween.After(0.2f, () => heard.Add("real")).OnRealTime();
        Clock.Scale = 0;
        Step(2);
        Assert.Equal(["real"], heard);
        Clock.Scale = 1;
        Step(1);
        Assert.Equal(["real", "game"], heard);
    }

    [Fact]
    public void What_begins_in_a_long_frame_is_seen_from_its_start()
    {
        var older = new SceneObject("older", thing);
        older.MoveLocalX(10, 1).Ease(Ease.Linear);
        Step(1);
        thing.MoveLocalX(10, 1).Ease(Ease.Linear);
        Tween.BeginAfterWait();
        Step(1);
        // The new tween is held at its start for this step, while the older one, already under
        // way, goes on from 2.5 to 5.
        Assert.Equal((0, 5), (thing.LocalPosition.X, older.LocalPosition.X));
        Step(1);
        Assert.Equal((2.5f, 7.5f), (thing.LocalPosition.X, older.LocalPosition.X));
    }

    [Fact]
    public void Where_every_frame_is_long_a_tween_goes_on_all_the_same()
    {
        thing.MoveLocalX(10, 1).Ease(Ease.Linear);
        for (var i = 0; i < 3; i++)
        {
            Tween.BeginAfterWait();
            Step(1);
        }
        // Only the first of the three steps is held back; if each call held the tween again, it
        // would never leave 0.
        Assert.Equal(5, thing.LocalPosition.X);
    }

    [Fact]
    public void Killing_stops_where_it_is_and_cancels_what_was_to_come()
    {
        Tween.Number(0, 4, 1, v => values.Add(v)).Ease(Ease.Linear).Tag(this).OnDone(() => heard.Add("done")).OnKill(() => heard.Add("killed"));
        // Tagged with thing, the killer is neither counted nor killed under this. It runs in the
        // first frame after the number has reached 1, and before the next timer, due in the same
        // frame, can speak.
        Tween.After(0.2f, () => Tween.Kill(this)).Tag(thing);
        Tween.After(0.2f, () => heard.Add("never")).Tag(this);
        Assert.Equal(2, Tween.Count(this));
        Step(3);
        Assert.Equal(["killed"], heard);
        Assert.Equal([1], values);
        Assert.Equal(0, Tween.Count(this));

        Tween.Number(0, 4, 1, v => values.Add(v)).Tag(this).OnDone(() => heard.Add("done"));
        // Unlike Kill, Complete jumps to the end value and calls OnDone.
        Tween.Complete(this);
        Assert.Equal((4, "done"), (values[^1], heard[^1]));
    }

    [Fact]
    public void Tweens_of_what_is_gone_end_silently_and_those_of_kept_objects_survive_the_great_killing()
    {
        var gone = new SceneObject("gone");
        gone.MoveLocalX(1, 1).OnKill(() => heard.Add("killed")).OnDone(() => heard.Add("done"));
        gone.Destroy();
        Scene.Keep(thing);
        thing.IsOn = false;
        // Neither the switched-off object nor KillAll stops this tween, because its owner is kept;
        // the ownerless one ends at once.
        var mask = thing.ScaleTo(2, 0.25f);
        var ownerless = Tween.Number(0, 1, 0.25f, _ => { });
        Tween.KillAll();
        Assert.True(ownerless.IsOver);
        Step(1);
        Assert.Empty(heard);
        Assert.True(mask.IsOver);
        Assert.Equal(new Vector2(2), thing.LocalScale);
    }

    [Fact]
    public void Speeds_turns_and_arrivals()
    {
        thing.LocalAngle = 350;
        // With BySpeed the 20 means degrees per second. The short way from 350 to 10 is 20
        // degrees, so the turn takes one second and passes 0 halfway.
        thing.TurnTo(10, 20).BySpeed().Ease(Ease.Linear);
        // FromThere turns the way round: it starts at -100 and arrives at the present Y of 0.
        thing.MoveLocalY(-100, 1).FromThere().Ease(Ease.Linear);
        Step(2);
        Assert.Equal((0f, -50f), (thing.LocalAngle, thing.LocalPosition.Y));
        Step(2);
        Assert.Equal((10f, 0f), (thing.LocalAngle, thing.LocalPosition.Y));
    }

    [Fact]
    public void A_sequence_runs_in_order_loops_and_begins_again()
    {
        // One round lasts a second: 0.5 for X with Y alongside, 0.25 idle, 0.25 back. Two rounds
        // are eight steps, and each calls at X = 4.
        var sequence = new TweenSequence()
            .Then(thing.MoveLocalX(4, 0.5f).Ease(Ease.Linear))
            .And(thing.MoveLocalY(8, 0.25f).Ease(Ease.Linear))
            .Call(() => heard.Add("call at " + thing.LocalPosition.X))
            .Idle(0.25f)
            .Then(thing.MoveLocalX(0, 0.25f))
            .Loop(count: 2).OnDone(() => heard.Add("done"));
        Step(1);
        Assert.Equal(new Vector3(2, 8, 0), thing.LocalPosition);
        Step(1);
        Assert.Equal(["call at 4"], heard);
        Step(6);
        Assert.Equal(["call at 4", "call at 4", "done"], heard);
        Step(1);
        // A sequence that is done can start over, and Rewind later puts everything back to where
        // it began.
        sequence.Restart();
        Step(1);
        Assert.Equal(new Vector3(2, 8, 0), thing.LocalPosition);
        sequence.IsPaused = true;
        Step(1);
        Assert.Equal(2, thing.LocalPosition.X);
        sequence.Rewind();
        Assert.Equal(Vector3.Zero, thing.LocalPosition);
    }
}
