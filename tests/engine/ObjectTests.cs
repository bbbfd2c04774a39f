using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class ObjectTests : IDisposable
{
    static readonly List<string> heard = [];
    readonly SceneObject root = new("root");

    public ObjectTests() => heard.Clear();
    public void Dispose() => root.Destroy();

    static void Expect(params string[] lines)
    {
        Assert.Equal(lines, heard);
        heard.Clear();
    }

    // ---- places ----

    [Fact]
    public void Children_follow_at_once_and_keep_their_place_or_not()
    {
        root.LocalPosition = new Vector3(100, 0, 5);
        root.LocalAngle = 90;
        root.LocalScale = new Vector2(2, 2);
        var muzzle = new SceneObject("muzzle", root) { LocalPosition = new Vector3(0, 10, 1) };
        Assert.Equal(new Vector3(80, 0, 6), Round(muzzle.Position));
        Assert.Equal(new Vector2(-1, 0), Vector2.Round(muzzle.Up));
        root.LocalPosition = Vector3.Zero;
        Assert.Equal(new Vector3(-20, 0, 1), Round(muzzle.Position));

        muzzle.SetParent(null);
        Assert.Equal((new Vector3(-20, 0, 1), 90f, new Vector2(2, 2)), (Round(muzzle.Position), MathF.Round(muzzle.LocalAngle), muzzle.LocalScale));
        muzzle.SetParent(root, keepPlace: false);
        Assert.Equal(new Vector3(-20, 0, 1), Round(muzzle.LocalPosition));
        muzzle.Position = new Vector3(7, 8, 9);
        muzzle.Angle = 350;
        Assert.Equal((new Vector3(7, 8, 9), 350f), (Round(muzzle.Position), MathF.Round(muzzle.Angle)));
        Assert.Equal(new Vector2(3, 4), Vector2.Round(root.ToWorld(root.ToLocal(new Vector2(3, 4)))));

        static Vector3 Round(Vector3 v) => new(MathF.Round(v.X), MathF.Round(v.Y), MathF.Round(v.Z));
    }

    [Fact]
    public void A_mirrored_ship_still_knows_where_its_nose_is()
    {
        root.LocalAngle = 30;
        root.LocalScale = new Vector2(-1, 1);
        var part = new SceneObject("part", root) { LocalAngle = 20 };
        Assert.Equal(10, part.Angle, 0.001f);
        part.Angle = 77;
        Assert.Equal(77, part.Angle, 0.001f);
    }

    // ---- hooks in odd moments ----

    class Told : Component
    {
        protected override void Created() => heard.Add(Name + " created");
        protected override void Enabled() => heard.Add(Name + " on");
        protected override void Start() => heard.Add(Name + " starts");
        protected override void Disabled() => heard.Add(Name + " off");
        protected override void Destroyed() => heard.Add(Name + " gone");
        protected override void Paused(bool isPaused) => heard.Add(Name + (isPaused ? " paused" : " resumed"));
        protected override void Quit() => heard.Add(Name + " quits");
    }

    [Order(-1)]
    sealed class Switcher : Told
    {
        protected override void Created()
        {
            base.Created();
            foreach (var sibling in Object.Parent.Children.Where(c => c != Object)) sibling.IsOn = false;
        }
    }

    [Fact]
    public void What_is_switched_off_before_its_turn_waits_for_its_first_activation()
    {
        root.IsOn = false;
        var panel = new SceneObject("panel", root);
        panel.Add<Told>();
        new SceneObject("pages", root).Add<Switcher>();
        root.IsOn = true;
        Expect("pages created", "pages on");
        panel.IsOn = true;
        Expect("panel created", "panel on");
        GameLoop.Step(0.1f);
        Expect("pages starts", "panel starts");
    }

    sealed class Faulty : Component
    {
        public static bool IsTroubled;
        protected override void Frame()
        {
            if (IsTroubled) throw new InvalidOperationException("no fuel");
            heard.Add(Name);
        }
    }

    [Fact]
    public void An_error_stops_one_call_and_names_the_object()
    {
        foreach (var name in new[] { "a", "b" }) new SceneObject(name, root).Add<Faulty>();
        using var log = new LogWatch();
        Faulty.IsTroubled = true;
        GameLoop.Step(0.1f);
        log.Expect("Faulty of root/a: InvalidOperationException: no fuel", "Faulty of root/b: InvalidOperationException: no fuel");
        Faulty.IsTroubled = false;
        GameLoop.Step(0.1f);
        Expect("a", "b");
    }

    [Fact]
    public void Components_come_and_go_alone_and_the_last_words_are_heard()
    {
        var told = root.Add<Told>();
        told.On = false;
        GameLoop.Step(0.1f);
        told.Destroy();
        Expect("root created", "root on", "root off", "root gone");
        Assert.True(told == null && root.Get<Told>() == null);
        root.Add<Told>();
        heard.Clear();
        GameLoop.Close();
        Expect("root paused", "root quits");
    }

    // ---- messages and searches ----

    interface IPaint { void MC_ChangeSkin(int skin); }

    sealed class Painted : Component, IPaint
    {
        public void MC_ChangeSkin(int skin)
        {
            heard.Add($"{Name} {skin}");
            if (Name == "gone") Object.Destroy();
        }
    }

    [Fact]
    public void Messages_reach_the_living_parents_first()
    {
        var names = new[] { "left", "gone", "right", "asleep" };
        root.Add<Painted>().On = false;
        foreach (var name in names) new SceneObject(name, root).Add<Painted>();
        root.Find("asleep").IsOn = false;
        root.Tell<IPaint, int>(3, static (part, skin) => part.MC_ChangeSkin(skin), below: true);
        Expect("root 3", "left 3", "gone 3", "right 3");
        root.Tell<IPaint, int>(4, static (part, skin) => part.MC_ChangeSkin(skin));
        Expect("root 4");
        Assert.Equal(["left", "right", "asleep"], root.OfChildren<Painted>().Select(p => p.Name));
        Assert.Equal(["root", "left", "right"], root.AllBelow<IPaint>().Select(p => ((Component)p).Name));
    }
}
