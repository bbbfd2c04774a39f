using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class PoolTests : IDisposable
{
    readonly SceneObject stage = new("stage");

    public void Dispose() => stage.Destroy();

    [Fact]
    public void Dropped_copies_come_back()
    {
        var cell = new SceneObject("Cell", stage);
        Assert.Null(TavoInstancePool.Get(cell));
        var pool = new SceneObject("pool", stage).Add<TavoInstancePool>();
        var first = TavoInstancePool.Get(cell);
        var second = TavoInstancePool.Get(cell);
        Assert.Equal(("Cell", true, false), (first.Name, first.IsActive, first == second));

        TavoInstancePool.Free(first);
        TavoInstancePool.Free(first);
        Assert.Equal((false, pool.Object), (first.IsActive, first.Parent));
        Assert.Same(first, TavoInstancePool.Get(cell));
        Assert.NotSame(first, TavoInstancePool.Get(cell));

        TavoInstancePool.Free(second);
        second.Destroy();
        Assert.True(TavoInstancePool.Get(cell).IsActive);
    }

    [Fact]
    public void An_effect_comes_back_by_itself()
    {
        new SceneObject("pool", stage).Add<TavoInstancePool>();
        var flash = new SceneObject("Flash") { IsOn = false };
        new SceneObject("Sparks", flash).Add<ParticleSystem>().Duration = 2;
        flash.Add<TavoInstancePool_PSAutoFree>();
        flash.IsOn = true;
        for (var i = 0; i < 8; i++) GameLoop.Step(0.25f);
        Assert.True(flash.IsActive);
        GameLoop.Step(0.25f);
        Assert.False(flash.IsActive);
        Assert.Same(flash, TavoInstancePool.Get(flash));
        GameLoop.Step(0.25f);
        Assert.True(flash.IsActive);
    }

    sealed class Beeper : TavoBehaviour;

    [Fact]
    public void An_action_is_put_off_and_repeated()
    {
        var beeper = new SceneObject("beeper", stage).Add<Beeper>();
        Clock.WindBack();
        var beeps = new List<float>();
        beeper.StartActionTask(() => beeps.Add(Clock.Now), 1, 0.5f, 3);
        for (var i = 0; i < 12; i++) GameLoop.Step(0.25f);
        Assert.Equal([1, 1.5f, 2], beeps);
    }

    [Fact]
    public void All_of_a_name_are_found_from_the_top_down()
    {
        var gun = new SceneObject("Gun", new SceneObject("Wing", stage));
        List<SceneObject> guns = [gun, new SceneObject("Gun", gun), new SceneObject("Gun", stage)], found = [];
        TavoTransformFind.FindChildren(stage, "Gun", found);
        Assert.Equal(guns, found);
    }

    sealed class Shell(string name) : ITavoRecyclableObject_Named<string>
    {
        public string GetName() => name;
    }

    sealed class Magazine : TavoRecyclableObjectPool_MB_MultiName<Shell, string>
    {
        public readonly List<string> Log = [];
        protected override Shell New(string name)
        {
            Log.Add("new " + name);
            return new Shell(name);
        }
        protected override void Reuse(Shell obj) => Log.Add("reuse " + obj.GetName());
        protected override void Unuse(Shell obj) => Log.Add("rest " + obj.GetName());
    }

    [Fact]
    public void The_longest_rested_comes_first()
    {
        var magazine = new SceneObject("magazine", stage).Add<Magazine>();
        var (a, b) = (magazine.Get("he"), magazine.Get("he"));
        magazine.Free(a);
        magazine.Free(b);
        magazine.Get("ap");
        Assert.Same(a, magazine.Get("he"));
        Assert.Equal(["new he", "new he", "rest he", "rest he", "new ap", "reuse he"], magazine.Log);

        var stack = new Lampwarden.Framework.TavoFramework.ObjectPool<Shell>(null, null);
        stack.Release(a);
        stack.Release(b);
        using (var log = new LogWatch())
        {
            stack.Release(b);
            log.Expect("Internal error. Trying to destroy object that is already released to pool.");
        }
        Assert.Equal((2, b, a), (stack.countInactive, stack.Get(), stack.Get()));
    }

    sealed record Round(int Calibre) : ITavoRecyclableObject_Id
    {
        public int GetTypeId() => Calibre;
    }

    sealed class Rack : TavoRecyclableObjectPool_MB_MultiId<Round>
    {
        protected override Round New(string typeId) => new(int.Parse(typeId));
        protected override void Reuse(Round obj) { }
        protected override void Unuse(Round obj) { }
    }

    [Fact]
    public void Numbered_shelves_keep_their_kinds_apart_and_know_no_other_number()
    {
        var rack = new SceneObject("rack", stage).Add<Rack>();
        rack.Init(2);
        var spent = rack.Get(1);
        rack.Free(spent);
        Assert.Equal([0, null, null], Array.ConvertAll([0, 2, -1], number => rack.Get(number)?.Calibre));
        Assert.Same(spent, rack.Get(1));
        Assert.NotSame(spent, rack.Get(1));
    }
}
