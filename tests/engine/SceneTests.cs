using System.Runtime.CompilerServices;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class SceneTests : IDisposable
{
    static readonly List<string> heard = [];
    readonly ContentFolder content = new();

    public SceneTests()
    {
        heard.Clear();
        content.Write("Scenes/Lobby.xml", """<Scene><Object name="UI"><Voice/><Object name="Panel" tag="Page"/></Object></Scene>""");
        content.Write("Scenes/Battle.xml", """
            <Scene>
              <Object name="Widgets"><Voice/></Object>
              <Object name="Script"><Conductor/></Object>
              <Object name="UI"><Object name="Panel"><Object name="Clock" on="false"/></Object></Object>
            </Scene>
            """);
        Load("Lobby");
        heard.Clear();
    }

    public void Dispose()
    {
        Scene.Unload("Battle");
        Scene.Unload("Lobby");
        GameLoop.Step(0.1f);
        content.Dispose();
    }

    public class Voice : Component
    {
        protected override void Created() => heard.Add($"{Name} created");
        protected override void Start() => heard.Add($"{Name} starts");
        protected override void Destroyed() => heard.Add($"{Name} destroyed");
    }

    [Order(-100)]
    public sealed class Conductor : Voice;

    static void Load(string name, bool additive = false)
    {
        Scene.Load(name, additive);
        GameLoop.Step(0.1f);
    }

    [Fact]
    public void A_held_scene_sleeps_at_nine_tenths_while_the_old_one_runs_on()
    {
        var kept = new SceneObject("manager");
        Scene.Keep(kept);
        var load = Scene.Load("Battle");
        load.AllowActivation = false;
        load.Completed += () => heard.Add("loaded");
        Assert.Equal(0, load.Progress);
        for (var i = 0; i < 5; i++) GameLoop.Step(0.1f);
        Assert.Equal(0.9f, load.Progress);
        Assert.False(load.IsOver);
        Assert.Equal("Lobby", Scene.Active.Name);
        Assert.Null(Scene.Find("Script"));
        Assert.Empty(heard);

        load.AllowActivation = true;
        GameLoop.Step(0.1f);
        Assert.Equal(["UI destroyed", "Script created", "Widgets created", "loaded", "Script starts", "Widgets starts"], heard);
        Assert.True(load.IsOver);
        Assert.Equal("Battle", Scene.Active.Name);
        Assert.True(kept.IsActive);
    }

    [Fact]
    public void Without_a_window_nothing_holds_on_to_what_a_scene_has_shown()
    {
        var picture = ShowPicture();
        Load("Battle");
        for (var i = 0; i < 60; i++) GameLoop.Step(0.1f);
        GC.Collect();
        Assert.False(picture.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference ShowPicture() => new(new SceneObject("Picture").Add<SpriteRenderer>());
    }

    [Fact]
    public void Searches_go_through_the_active_scene_first_and_skip_what_sleeps()
    {
        Load("Battle", additive: true);
        var lobbyPanel = Scene.Find("UI/Panel");
        Assert.Equal("Page", lobbyPanel.Tag);
        Assert.Equal([lobbyPanel], Scene.Tagged("Page"));
        Assert.Null(Scene.Find("Clock"));
        Assert.Null(Scene.Find("/Panel"));
        Assert.NotNull(Scene.Find("/Script"));

        Scene.Active = Scene.Named("Battle");
        Assert.Equal("", Scene.Find("/UI/Panel").Tag);
        Scene.Unload("Battle");
        GameLoop.Step(0.1f);
        Assert.Same(lobbyPanel, Scene.Find("Panel"));
        Assert.Equal("Lobby", Scene.Active.Name);
    }
}
