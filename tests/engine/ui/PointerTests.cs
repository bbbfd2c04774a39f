using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

/// <summary>An interface under test, with a finger.</summary>
public abstract class InterfaceTest : IDisposable
{
    protected readonly UiRect Screen = UiRect.New("Root");

    protected InterfaceTest() => Screen.Object.Add<UiRoot>();

    public virtual void Dispose()
    {
        Screen.Object.Destroy();
        GameLoop.Step(0.02f);
    }

    /// <summary>A picture that catches hits. x and y count from the parent's top left corner.</summary>
    protected static SceneObject Box(string name, UiRect parent, float x, float y, float width, float height)
    {
        var rect = UiRect.New(name, parent.Object);
        rect.Place(x, y, width, height);
        rect.Object.Add<Image>();
        return rect.Object;
    }

    // Points of the plan, y down, as in Box.
    protected static Vector2 At(float x, float y) => new(x, 2160 - y);

    protected static void Press(float x, float y) => Frame(() => Input.Press(At(x, y)));
    protected static void Drag(float x, float y) => Frame(() => Input.Move(At(x, y)));
    protected static void Release(float x, float y) => Frame(() => Input.Release(At(x, y)));
    protected static void Lose() => Frame(() => Input.Lose());

    protected static void Tap(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    protected static void Keys(params Key[] keys)
    {
        foreach (var key in keys) Input.Press(key);
        GameLoop.Step(0.02f);
        foreach (var key in keys) Input.Release(key);
        GameLoop.Step(0.02f);
    }

    protected static void Type(string text) => Frame(() => Input.Type(text));

    static void Frame(Action happens)
    {
        happens();
        GameLoop.Step(0.02f);
    }
}

public class PointerTests : InterfaceTest
{
    static readonly List<string> heard = [];

    // Hears what its subclass has an interface for.
    abstract class Ear : Component
    {
        protected void Hear(string what, PointerEvent data) => heard.Add($"{Name} {what}");
        public void OnPointerDown(PointerEvent data) => Hear("down", data);
        public void OnPointerUp(PointerEvent data) => Hear("up", data);
        public void OnPointerClick(PointerEvent data) => Hear("click", data);
        public void OnPointerEnter(PointerEvent data) => Hear("enter", data);
        public void OnPointerExit(PointerEvent data) => Hear("exit", data);
        public void OnDrag(PointerEvent data) => Hear("drag", data);
        public void OnEndDrag(PointerEvent data) => Hear("end", data);
        public void OnDrop(PointerEvent data) => Hear("takes " + data.Dragged!.Name, data);
    }

    sealed class Pushed : Ear, IPointerDown, IPointerUp, IPointerClick;
    sealed class Hovered : Ear, IPointerEnter, IPointerExit;
    sealed class Slot : Ear, IDrop;

    sealed class Carried : Ear, IBeginDrag, IDrag, IEndDrag
    {
        public bool Refuses;

        public void OnBeginDrag(PointerEvent data)
        {
            Hear("begin", data);
            if (Refuses) data.Dragged = null;
        }
    }

    public PointerTests() => heard.Clear();

    static void Expect(string lines)
    {
        Assert.Equal(lines, string.Join(", ", heard));
        heard.Clear();
    }

    [Fact]
    public void What_a_finger_holds_is_neither_clicked_nor_dropped_when_the_player_turns_to_another_window()
    {
        Box("button", Screen, 0, 0, 100, 100).Add<Pushed>();
        Press(50, 50);
        Lose();
        Expect("button down, button up");

        Box("ship", Screen, 0, 200, 100, 100).Add<Carried>();
        Box("lane", Screen, 0, 400, 100, 100).Add<Slot>();
        Press(50, 250);
        Drag(50, 450);
        Lose();
        Expect("ship begin, ship drag, ship end");
        Release(50, 450);    // it was already taken for gone
        Expect("");
    }

    [Fact]
    public void The_nearest_handler_above_the_topmost_picture_hears_it()
    {
        var panel = Box("panel", Screen, 0, 0, 400, 400);
        panel.Add<Pushed>();
        var icon = Box("icon", panel.Rect!, 100, 100, 50, 50);
        Tap(120, 120);
        Expect("panel down, panel up, panel click");

        icon.Add<Pushed>();
        Press(120, 120);
        Release(20, 20);    // still on the panel, but no longer on the icon
        Expect("icon down, icon up");

        var veil = Box("veil", Screen, 0, 0, 1080, 2160);
        veil.Get<Image>()!.Alpha = 0;
        Clock.Scale = 0;
        Tap(120, 120);
        Expect("");
        veil.Add<CanvasGroup>().CatchesHits = false;
        Tap(120, 120);
        Expect("icon down, icon up, icon click");
        Clock.Scale = 1;
    }

    [Fact]
    public void A_drag_takes_the_click_and_ends_in_a_drop()
    {
        var part = Box("part", Screen, 0, 0, 100, 100);
        part.Add<Pushed>();
        part.Add<Carried>();
        Box("slot", Screen, 500, 0, 100, 100).Add<Slot>();

        Press(50, 50);
        Drag(56, 50);
        Release(56, 50);
        Expect("part down, part up, part click");

        Press(50, 50);
        Drag(70, 50);
        part.LocalPosition += new Vector3(450, 0, 0);    // it follows the finger and covers the slot
        part.MakeLast();
        Drag(550, 50);
        Release(550, 50);
        Expect("part down, part begin, part drag, part drag, part up, slot takes part, part end");

        part.Get<Carried>()!.Refuses = true;
        Press(550, 50);
        Drag(600, 50);
        Release(550, 50);
        Expect("part down, part begin, part up");
    }

    [Fact]
    public void Masks_cut_hits_and_parents_know_of_a_pointer_over_their_children()
    {
        var window = Box("window", Screen, 100, 100, 200, 200);
        window.Add<RectMask>();
        window.Add<Hovered>();
        Box("row", window.Rect!, 0, 150, 200, 200).Add<Hovered>();
        Drag(150, 280);
        Drag(150, 120);
        Drag(150, 350);    // the row's lower part is not seen
        Expect("row enter, window enter, row exit, window exit");
        Assert.Equal(["row", "window"], Pointer.HitsAt(new Vector2(150, 2160 - 280)).Select(h => h.Name));
    }

    [Fact]
    public void Where_no_interface_is_hit_the_world_hears_it_through_its_camera()
    {
        var camera = new SceneObject("camera", Screen.Object).Add<Camera>();
        camera.Object.Position = new Vector3(0, 0, -100);
        camera.Size = 2160;    // two world units a screen unit
        var box = World("box", 5);
        box.Add<Pushed>();
        World("ship", 0);
        Tap(540 + 50, 1080);
        Expect("box down, box up, box click");

        box.Get<Collider>()!.On = false;
        Tap(540 + 50, 1080);
        Expect("");

        SceneObject World(string name, float depth)
        {
            var thing = new SceneObject(name, camera.Object);
            thing.Position = new Vector3(100, 0, depth);
            thing.Add<CircleCollider>().radius = 20;
            return thing;
        }
    }

    [Fact]
    public void Events_can_be_handed_to_one_object()
    {
        var target = Box("target", Screen, 0, 0, 10, 10);
        target.Add<Pushed>();
        Assert.True(Pointer.Deliver(target, PointerAction.Click, new PointerEvent()));
        Assert.False(Pointer.Deliver(target, PointerAction.Drop, new PointerEvent()));
        target.IsOn = false;
        Assert.False(Pointer.Deliver(target, PointerAction.Click, new PointerEvent()));
        Expect("target click");
    }
}
