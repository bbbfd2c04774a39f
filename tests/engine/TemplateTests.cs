/*
 * Checks how XML files become living objects and how living trees are copied. A test writes files
 * through content or builds a tree by hand, copies the result below field, and looks at what the
 * copy holds and does. The small components and the Barrel class play the part of game code:
 * between them they take numbers, lists, an enum, a curve, object references, nested elements and
 * event handlers. xUnit makes a new instance for each test, so content and field start fresh, and
 * Dispose clears both away afterwards.
 */
using System.Numerics;
using Lampwarden.Engine;

#pragma warning disable CS0649    // the templates below fill these fields

namespace Lampwarden.Tests.Engine;

public sealed class TemplateTests : IDisposable
{
    readonly ContentFolder content = new();
    readonly SceneObject field = new("field");

    public void Dispose()
    {
        field.Destroy();
        content.Dispose();
    }

    // ---- a ship that fires ----

    enum Side { Human, Alien }

    sealed class Shell : Component
    {
        public float speed = 100;
        protected override void Frame() => Object.Position2 += Object.Up * speed * Clock.Delta;
    }

    /// <summary>
    /// Not a component, so it has no element of its own name: each barrels element inside Gun fills
    /// one item of the array. An attribute left out keeps the initializer, so the first barrel in
    /// the test does damage 1 and the second 3.
    /// </summary>
    [Authored]
    sealed class Barrel
    {
        public SceneObject muzzle;
        public int damage = 1;
    }

    sealed class Gun : Component
    {
        public Template shell;
        public Barrel[] barrels = [];
        public List<int> ranges = [];
        public Side side;
        public Curve heat;
        public float interval = 0.5f;
        float wait;

        protected override void Frame()
        {
            wait -= Clock.Delta;
            if (wait > 0) return;
            // Adding the interval, rather than setting it, keeps the time by which the shot came
            // late. wait begins at 0, so with steps of 0.1 it falls to -0.1, fires and becomes
            // 0.4; the next step leaves 0.3 and no shot.
            wait += interval;
            // Shells hang below the ship's parent, not below the ship, so they don't turn or move
            // along with it.
            foreach (var barrel in barrels) shell.Copy(barrel.muzzle.Position, barrel.muzzle.Angle, Object.Parent);
        }
    }

    [Fact]
    public void A_ship_from_a_file_fires_shells_from_a_file()
    {
        content.Write("Model/Shell.xml", """<Object tag="Shot" layer="18"><Shell speed="50"/></Object>""");
        // The repeat makes two points 40 apart and counts the name on: FirePoint1 at (-20, 10) and
        // FirePoint2 at (20, 10). Gun names both before the file has described them, so such names
        // can only be resolved once the whole tree is there.
        content.Write("Model/Fighter.xml", """
            <Object at="0 100" angle="90">
              <Gun shell="Model/Shell" ranges="100 250" side="Alien" heat="0:0 1:5">
                <barrels muzzle="FirePoint1"/>
                <barrels muzzle="FirePoint2" damage="3"/>
              </Gun>
              <Object name="FirePoint1" at="-20 10" repeat="2 40 0"/>
            </Object>
            """);
        var ships = new[] { Resources.Load<Template>("Model/Fighter").Copy(field), Resources.Load<Template>("Model/Fighter").Copy(field) };
        var guns = ships.Select(s => s.Get<Gun>()).ToArray();
        Assert.Equal("Fighter", ships[1].Name);
        // The curve climbs from 0 to 5 between 0 and 1, which makes 2.5 halfway.
        Assert.Equal((Side.Alien, 2.5f, 250), (guns[1].side, guns[1].heat.At(0.5f), guns[1].ranges[1]));
        Assert.Same(ships[1].Find("FirePoint2"), guns[1].barrels[1].muzzle);
        // Lists and barrels must be made anew for each copy; if two ships shared them, a change to
        // one gun would show in the other.
        Assert.NotSame(guns[0].ranges, guns[1].ranges);
        Assert.NotSame(guns[0].barrels[1], guns[1].barrels[1]);

        ships[1].Destroy();
        GameLoop.Step(0.1f);
        GameLoop.Step(0.1f);
        var shells = field.AllBelow<Shell>();
        // Only ships[0] is left, and it fires once in the two steps. Turned by 90 degrees about
        // (0, 100), its points lie at (-10, 80) and (-10, 120). Up is now -X, and one frame of 0.1
        // at the file's speed of 50 carries the shells 5 further, to -15.
        Assert.Equal([new Vector2(-15, 80), new Vector2(-15, 120)], shells.Select(s => Vector2.Round(s.Object.Position2)));
        Assert.Equal(("Shell", "Shot", 18), (shells[0].Name, shells[0].Object.Tag, shells[0].Object.Layer));
    }

    // ---- a dialog with a list ----

    sealed class TextLine : UiElement
    {
        public string words = "";
        public float size = 30;
    }

    sealed class Press : UiElement
    {
        public event Action<int> Click;
        public void Down() => Click?.Invoke(7);
    }

    sealed class ShipRow : Component
    {
        public TextLine line;
        public void Show(string name) => line.words = name;
    }

    sealed class ShipDialog : Component
    {
        public ShipRow row;
        public SceneObject rows;
        public int lastClick;

        public void Show(params string[] names)
        {
            // The sample row lives inside the dialog and serves as the template itself, so a row
            // needs no file of its own.
            foreach (var name in names) row.Object.AsTemplate.Copy<ShipRow>(rows).Show(name);
        }

        public void OnPick(int value) => lastClick = value;
        public void OnClose() => Object.Destroy();
    }

    /// <summary>
    /// An element named after a file in GUI/Controls places that control; attributes and inner
    /// objects with a known name then change its parts. A bare OnClose is found on the dialog above
    /// the button, /Ships.OnPick gives the path to its object, and a dot as reference means the
    /// object itself.
    /// </summary>
    void WriteDialog()
    {
        content.Write("GUI/Controls/Caption.xml", """<Object rect="0 0 200 40"><TextLine size="26"/></Object>""");
        content.Write("GUI/Controls/MainButton.xml", """
            <Object rect="0 0 370 112">
              <Press/>
              <Caption name="Text" rect="20 36 330 40" anchor="LR"/>
              <Object name="Light" on="false"/>
            </Object>
            """);
        content.Write("GUI/ShipDialog.xml", """
            <Object name="Ships">
              <ShipDialog row="Sample" rows="Box/Rows"/>
              <Object name="Box" rect="120 840 840 480" anchor="C">
                <Object name="Rows"/>
                <MainButton name="OK" rect="235 332 400 112" words="Fine" click="OnClose"><Object name="Text" size="34"/></MainButton>
                <MainButton name="Pick" rect="0 332" click="/Ships.OnPick"><Object name="Light" on="true"/><ShipRow line="Text"/></MainButton>
              </Object>
              <Caption name="Sample" on="false"><ShipRow line="."/></Caption>
            </Object>
            """);
    }

    [Fact]
    public void A_dialog_places_controls_changes_them_and_hears_them()
    {
        WriteDialog();
        var root = UiRect.New("root", field);
        (root.Pivot, root.Size) = (Vector2.Zero, new Vector2(1080, 2160));
        var dialog = Resources.Load<Template>("GUI/ShipDialog").Copy<ShipDialog>(root.Object);
        dialog.Show("Fighter", "Medic");
        // The sample row sleeps, and so do its copies, until somebody switches them on.
        Assert.Equal(["Fighter", "Medic"], dialog.rows.AllBelow<TextLine>(inactiveToo: true).Select(l => l.words));

        var (ok, pick) = (dialog.Object.Find("Box/OK"), dialog.Object.Find("Box/Pick"));
        Assert.Equal(("Fine", 34f), (ok.GetBelow<TextLine>().words, ok.GetBelow<TextLine>().size));
        Assert.Equal(("", 26f), (pick.GetBelow<TextLine>().words, pick.GetBelow<TextLine>().size));
        Assert.Equal((false, true), (ok.Find("Light").IsActive, pick.Find("Light").IsActive));
        // The button is 30 wider than its file says; its text follows both sides.
        Assert.Equal(new Vector2(360, 40), ok.Find("Text").Rect.Size);
        // Files count Y down from the top, the world counts up from the bottom, hence the
        // subtraction from 2160. Corner 1 is the upper left one, here (375, 952).
        Assert.Equal(new Vector2(120 + 235 + 20, 2160 - 840 - 332 - 36), ok.Find("Text").Rect.WorldCorners()[1]);

        // Press sends 7 to OnPick(int), while OnClose, which takes no argument, can hear the same
        // event.
        pick.Get<Press>().Down();
        Assert.Equal(7, dialog.lastClick);
        // Handlers of a copy must lead into the copy: closing the first dialog leaves the twin
        // standing, and the twin's own button closes the twin.
        var twin = dialog.Object.Copy(root.Object);
        ok.Get<Press>().Down();
        // The variable still holds its reference; the comparison with null is what tells that the
        // object was destroyed.
        Assert.True(dialog == null);
        Assert.True(twin.IsActive);
        twin.Find("Box/OK").Get<Press>().Down();
        Assert.True(twin == null);
    }

    [Fact]
    public void All_mistakes_of_a_file_are_told_with_their_lines()
    {
        content.Write("Bad.xml", """
            <Object on="perhaps">
              <Gun shell="Nowhere" side="Aline" rnges="3"/>
              <Gum/>
              <Object name="A"><Press click="OnFire"/></Object>
            </Object>
            """);
        using var log = new LogWatch();
        // Mistakes don't stop the copy: the Gun is made all the same, and each mistake costs one
        // line in the log.
        Assert.NotNull(Resources.Load<Template>("Bad").Copy(field).Get<Gun>());
        // Not in the order of the file: wrong names of attributes and elements come before
        // references, enum values and handlers that don't fit.
        log.Expect(
            "content/Bad.xml:1  \"perhaps\" is no Boolean.",
            "content/Bad.xml:2  Attribute of <Gun> \"rnges\" is unknown. Did you mean \"ranges\"?",
            "content/Bad.xml:3  Component or control \"Gum\" is unknown. Did you mean \"Gun\"?",
            "content/Bad.xml:2  From Bad, there is no object \"Nowhere\".",
            "content/Bad.xml:2  \"Aline\" is no Side. Did you mean \"Alien\"?",
            "content/Bad.xml:4  From Bad/A, there is no public method \"OnFire\" that fits Click.");
    }

    [Fact]
    public void A_changed_file_shows_at_the_next_copy()
    {
        content.Write("Crate.xml", """<Object><Shell speed="1"/></Object>""");
        var crate = Resources.Load<Template>("Crate");
        Assert.Equal(1, crate.Copy<Shell>(field).speed);
        content.Write("Crate.xml", """<Object><Shell speed="2"/></Object>""");
        // The same Template is used again without a new Load, so Copy itself has to notice the
        // changed file.
        Assert.Equal(2, crate.Copy<Shell>(field).speed);
    }

    // ---- copies of what lives ----

    sealed class Twin : Component
    {
        public Twin partner;
        public SceneObject outside;
        public string note;
        public int woken;
        protected override void Created() => woken++;
    }

    [Fact]
    public void A_copy_of_a_living_tree_points_into_itself()
    {
        var outside = new SceneObject("outside", field);
        var root = new SceneObject("root", field) { LocalPosition = new Vector3(1, 2, 3) };
        var left = new SceneObject("left", root).Add<Twin>();
        var right = new SceneObject("right", root).Add<Twin>();
        left.partner = right;
        right.partner = left;
        right.outside = outside;
        right.note = "kept";
        right.On = false;

        var copy = root.Copy(field);
        var (newLeft, newRight) = (copy.Find("left").Get<Twin>(), copy.Find("right").Get<Twin>());
        Assert.Equal(new Vector3(1, 2, 3), copy.Position);
        // References within the copied tree move over to the copies, even where two objects point
        // at each other; a reference to something outside the tree stays as it is.
        Assert.Same(newRight, newLeft.partner);
        Assert.Same(newLeft, newRight.partner);
        Assert.Same(outside, newRight.outside);
        // woken is 2 because the copy takes over the 1 of its original and then runs its own
        // Created, although the component is switched off.
        Assert.Equal(("kept", false, 2), (newRight.note, newRight.On, newRight.woken));
    }
}
