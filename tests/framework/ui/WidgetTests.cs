using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Tests.Engine;

namespace Lampwarden.Tests.Framework;

public class WidgetTests : InterfaceTest
{
    static void Pass(float seconds)
    {
        for (var time = 0f; time < seconds; time += 0.05f) GameLoop.Step(0.05f);
    }

    // ---- buttons and their sounds ----

    enum Sound { None, Click, Error, Boom }

    [Fact]
    public void A_button_that_may_not_be_pressed_says_why()
    {
        var heard = "";
        var button = Box("buy", Screen, 0, 0, 100, 100).Add<TavoButton>();
        var isRich = false;
        button.AddListener(b => heard += "bought ", (b, data) => heard += data, b => isRich, b => heard += "poor ");
        button.isClickAsyncResult = true;
        button.UpdateState();
        Tap(50, 50);
        isRich = true;
        button.UpdateState();
        Tap(50, 50);
        Tap(50, 50);    // still on its way
        button.ClickAsyncResult("thanks ");
        Tap(50, 50);
        Assert.Equal("poor bought thanks bought ", heard);
    }

    [Fact]
    public void A_button_blocked_before_it_is_seen_looks_blocked_and_finds_its_looks_again()
    {
        var box = Box("buy", Screen, 0, 0, 100, 100);
        var title = Box("Words", box.Rect, 0, 0, 50, 50).Add<Text>();
        title.Color = Color.White;
        var button = box.Add<TavoButton>(b => (b.textTitle, b.interactable) = (title, false));
        Assert.Equal(Palette.Red, title.Color);
        button.interactable = true;
        Assert.Equal(Color.White, title.Color);
    }

    [Fact]
    public void Controls_sound_as_the_game_says()
    {
        Assert.False(TavoUISoundPlayer.Play(TavoUISoundId.Click));
        var player = TavoUISoundPlayer.Init(typeof(Sound), Sound.None, "GlobalObject/TavoUISoundPlayer");
        try
        {
            Assert.Same(player, TavoUISoundPlayer.Init(typeof(Sound), Sound.Boom, ""));
            player.SetUISound(TavoUISoundId.Yes, Sound.Click).SetUISound(TavoUISoundId.Error, Sound.Error);
            Assert.Equal([Sound.None, Sound.Click, Sound.Error, Sound.Click, Sound.Click, Sound.None],
                Enumerable.Range(0, 6).Select(TavoUISoundPlayer.GetAudioType).Cast<Sound>());
            TavoUISoundPlayer.SetMute(true);
            Assert.True(TavoUISoundPlayer.Play(new AudioClip("horn", 1, () => [])));
            Assert.False(TavoUISoundPlayer.Play(0) || TavoUISoundPlayer.Play(6) || TavoUISoundPlayer.Play("Boom"));
        }
        finally { player.Object.Destroy(); }
    }

    // ---- covered screens ----

    [Fact]
    public void A_screen_belongs_to_whoever_covers_it_first_and_anybody_frees_it()
    {
        var cover = Box("cover", Screen, 0, 0, 1080, 2160).Add<TavoFullScreenBlock>();
        cover.Show("login", 0.3f);
        cover.Show();
        Pass(0.4f);
        Assert.False(cover.shown || cover.Object.IsOn);
        cover.Show();
        cover.Show("late", 0.1f);
        Pass(0.3f);
        Assert.True(cover.shown);
        cover.Hide();
        Assert.False(cover.Object.IsOn);

        using var log = new LogWatch();
        cover.Show("slow", 7);
        Pass(6);
        Assert.Contains("TavoFullScreenBlock show long time: slow,", Assert.Single(log.Lines));
        Pass(1.2f);
        Assert.False(cover.shown);
    }

    [Fact]
    public void A_short_wait_covers_the_screen_without_a_flash()
    {
        var thing = Box("cover", Screen, 0, 0, 1080, 2160);
        var view = Box("view", thing.Rect, 0, 0, 1080, 2160);
        view.Add<CanvasGroup>();
        var cover = thing.Add<TavoFullScreenBlockDelay>(c => c.viewDelayShow = view);
        cover.Show(0.6f, false, -1, -1);
        Pass(0.5f);
        Assert.Equal((true, false), (thing.IsOn, view.IsOn));
        cover.Hide(false, -1, -1);
        Pass(1);
        Assert.Equal((true, false), (thing.IsOn, view.IsOn));
        Pass(0.3f);
        Assert.False(thing.IsOn);
        cover.Show(0.6f, false, -1, -1);
        Pass(1.3f);
        Assert.Equal((true, 0.6f), (view.IsOn, view.Get<CanvasGroup>().Alpha));
        cover.Hide(true, 0, 0);
        Assert.False(thing.IsOn);
    }

    // ---- notices ----

    [Fact]
    public void A_short_notice_goes_by_itself_or_with_the_next_touch()
    {
        var tip = Resources.Load<Template>("GUI/Tips/TextWindow").Copy<TavoPopupTextWindow>(Screen.Object);
        TavoPopupTextWindow.ShowMsg("Not enough fuel", new Vector2(1070, 1000), 1);
        Tap(20, 20);
        Assert.True(TavoPopupTextWindow.IsShown());
        Assert.Equal(1080, tip.Object.Rect.WorldCorners()[2].X, 1);    // pushed back onto the screen
        Assert.Equal(1000, tip.Object.Rect.WorldCorners()[0].Y, 1);
        Pass(0.3f);
        Tap(20, 20);
        Assert.False(TavoPopupTextWindow.IsShown());
        TavoPopupTextWindow.ShowMsg("Again", new Vector2(500, 1000), 1);
        Pass(0.7f);
        TavoPopupTextWindow.ShowMsg("And again", new Vector2(500, 1000), 1);
        Pass(0.7f);
        Assert.True(TavoPopupTextWindow.IsShown());
        Pass(0.5f);
        Assert.False(TavoPopupTextWindow.IsShown());
    }

    [Fact]
    public void Messages_stand_below_each_other_while_there_is_room()
    {
        new SceneObject("pool", Screen.Object).Add<TavoInstancePool>();
        var column = Resources.Load<Template>("GUI/Controls/Notices").Copy<TavoMsgScrollManager>(Screen.Object);
        for (var i = 0; i < 12; i++) TavoMsgScrollManager.ShowMsg($"News {i}");
        Assert.Equal(["News 0", "News 9"], [column.Object.Child(1).GetBelow<Text>().Content, column.Object.LastChild.GetBelow<Text>().Content]);
        Pass(3.2f);
        Assert.Equal(1, column.Object.ChildCount);
        TavoMsgScrollManager.ShowMsg("News 12");
        Assert.Equal("News 12", column.Object.LastChild.GetBelow<Text>().Content);
        TavoMsgScrollManager.Clear();
        Assert.Equal(1, column.Object.ChildCount);
        TavoMsgScrollManager.ShowMsg("News 13");
        Assert.Equal("News 13", column.Object.LastChild.GetBelow<Text>().Content);
    }

    [Fact]
    public void A_banner_lets_the_next_messages_wait_for_their_turn()
    {
        var banner = Box("banner", Screen, 0, 0, 1080, 80);
        banner.Rect.Place(0, 0, 1080, 80, "T");
        banner.Add<Text>();
        var news = banner.Add<TavoMsgScrollSimple>();
        GameLoop.Step(0.02f);
        news.Show("one");
        Pass(0.5f);
        Assert.Equal(("one", 0f), (banner.Get<Text>().Content, MathF.Round(banner.Rect.AnchoredPosition.X)));
        news.Show("two");
        news.Show("three");
        Assert.Equal("one", banner.Get<Text>().Content);
        Pass(0.6f);
        Assert.Equal(("two", 0f), (banner.Get<Text>().Content, MathF.Round(banner.Rect.AnchoredPosition.X)));
        Pass(5.7f);
        Assert.Equal(("three", 0f), (banner.Get<Text>().Content, MathF.Round(banner.Rect.AnchoredPosition.X)));
        Pass(6);
        Assert.Equal(1080, banner.Rect.AnchoredPosition.X, 1);
    }

    // ---- panels ----

    [Fact]
    public void A_window_slides_in_and_out_while_the_game_stands()
    {
        Clock.Scale = 0;
        var window = Box("window", Screen, 0, 0, 1080, 2160).Add<WindowShow>();
        window.Hide(0);
        window.Show(0.3f);
        Assert.Equal(-1080, window.Object.LocalPosition.X);
        Pass(0.3f);
        Assert.Equal(0, window.Object.LocalPosition.X);
        window.Hide(0.3f);
        Pass(0.3f);
        Assert.Equal((1080, false), (window.Object.LocalPosition.X, window.Object.IsOn));
        Clock.Scale = 1;
    }

    [Fact]
    public void A_window_that_was_taken_back_at_once_can_still_be_closed_the_next_time()
    {
        var window = Box("window", Screen, 0, 0, 1080, 2160).Add<WindowShow>();
        var blocker = window.Object.Add<TavoModalDialogBlockExit>();
        window.Show(0.3f);
        Assert.False(blocker.On);
        window.Hide(0);
        window.Show(0);
        Pass(1.1f);
        Assert.True(blocker.On);
    }

    [Fact]
    public void A_panel_is_raised_and_lowered_from_where_it_is()
    {
        var panel = Box("panel", Screen, 0, 1860, 1080, 300);
        var mover = panel.Add<PanelMover>();
        GameLoop.Step(0.01f);
        Assert.Equal(-301, panel.Rect.OffsetMin.Y);
        Assert.Equal(0, mover.Hide());
        mover.Show(0);
        Pass(0.25f);
        Assert.Equal((8, 300), (panel.Rect.OffsetMin.Y, panel.Rect.OffsetMax.Y));
        Assert.Equal(0.15f, mover.Hide(), 3);
    }

    [Theory]
    [InlineData(1080, 1920, 0.75)]
    [InlineData(1080, 2160, 0.5)]
    [InlineData(1080, 2520, 0)]
    [InlineData(1536, 2048, 1)]
    public void The_interface_follows_the_shape_of_the_screen(float width, float height, float match) =>
        Assert.Equal(match, new TavoUIScreenAdjust().MatchFor(height / width));

    [Theory]
    [InlineData(0, 2300, 0, 1)]           // a cut-out at the top alone changes nothing
    [InlineData(48, 2200, 0.0205, 0.9607)]
    public void What_covers_the_screen_from_below_is_left_free(float y, float height, float from, float to)
    {
        var part = SafeArea.Share(new Area(0, y, 1080, height), new Vector2(1080, 2340));
        Assert.Equal((from, to), (MathF.Round(part.Min.Y, 4), MathF.Round(part.Max.Y, 4)));
    }

    [Fact]
    public void A_slow_button_tells_when_it_is_done()
    {
        TavoLocalization.Load("en");
        var done = false;
        var thing = Box("buy", Screen, 0, 0, 200, 100);
        var button = thing.Add<ProgressButton>(b =>
        {
            (b.goProgress, b.title) = (Box("bar", thing.Rect, 0, 0, 200, 10), Box("text", thing.Rect, 0, 0, 200, 100).Add<Text>());
            b.progress = b.goProgress.Get<Image>();
            (b.labelType, b.orignLabelKey, b.progressLabelKey) = ("Button", "OK", "Cancel");
        });
        GameLoop.Step(0.02f);
        Assert.False(button.goProgress.IsOn);
        button.Show(1, () => done = true);
        Pass(0.9f);
        Assert.Equal((false, "Cancel", false), (done, button.title.Content, thing.Get<Button>().Interactable));
        Pass(0.2f);
        Assert.Equal((true, "OK", true, false), (done, button.title.Content, thing.Get<Button>().Interactable, button.goProgress.IsOn));
    }

    [Fact]
    public void Plain_tabs_change_the_page_and_take_no_tap_while_they_do()
    {
        var tabs = Box("tabs", Screen, 0, 0, 300, 100);
        var frame = Box("frame", Screen, 0, 200, 300, 300).Add<TavoMultiPageFrame>(f =>
        {
            (f.toggleGroup, f.autoInitPageOnEnable) = (tabs.Add<ToggleGroup>(), true);
            f.toggle = [.. Enumerable.Range(0, 3).Select(i => Box("tab", tabs.Rect, i * 100, 0, 100, 100).Add<Toggle>())];
            f.panelSub = [.. Enumerable.Range(0, 3).Select(_ => Box("page", f.Object.Rect, 0, 0, 300, 300).Add<TavoMultiPageSub>())];
        });
        string Shown() => string.Concat(frame.panelSub.Select(page => page.Object.IsOn ? '*' : '.'));

        Pass(0.1f);
        Assert.Equal("*..", Shown());
        Tap(250, 50);
        Tap(150, 50);
        Pass(0.3f);
        Assert.Equal("..*", Shown());
        Tap(150, 50);
        Pass(0.3f);
        Assert.Equal(".*.", Shown());
    }

    [Fact]
    public void A_tiled_panel_repeats_its_texture_and_its_edges_leave_room_for_the_corners()
    {
        var panel = UiRect.New("panel", Screen.Object);
        panel.Place(0, 0, 320, 96);
        var (left, top) = (UiRect.New("Left", panel.Object).Object.Add<RawImage>(), UiRect.New("Top", panel.Object).Object.Add<RawImage>());
        panel.Object.Add<PanelImageTile>().hasEdgeImage = true;
        Pass(0.05f);
        RawImage[] images = [panel.Object.Get<RawImage>(), left, top];
        Assert.Equal([new(10, 3), new(1, 2), new Vector2(9, 1)], images.Select(image => image.Piece.Size));
    }

    [Fact]
    public void Only_the_panels_that_are_meant_for_players_are_left()
    {
        var (tool, panel) = (Box("tool", Screen, 0, 0, 9, 9), Box("panel", Screen, 0, 0, 9, 9));
        tool.Add<DebugPanelSelectOption>().debug = true;
        panel.Add<DebugPanelSelectOption>().release = true;
        panel.IsOn = false;
        Screen.Object.Add<DebugPanelSelector>();
        Pass(0.05f);
        Assert.Equal((false, true), (tool.IsOn, panel.IsOn));
    }

    [Fact]
    public void A_grid_deletes_all_its_things_of_one_name()
    {
        var grid = Screen.Object.Add<KzGridItemPanel>();
        (grid.content, grid.mpGridItemType) = (Screen.Object, Resources.Load<Template>("GUI/Controls/Icon"));
        foreach (var name in (string[])["Tank", "Tank", "Medic", "Tank"]) grid.Add(name);
        grid.Delete("Tank");
        Pass(0.05f);
        Assert.Equal("Medic", Assert.Single(grid.content.Children).Name);
    }

    [Fact]
    public void Labels_in_the_world_are_translated_and_a_keeping_one_survives_a_missing_text()
    {
        TavoLocalization.Load("en");
        var sign = new SceneObject("sign").Add<WorldText>();
        sign.Object.Add<TavoTextMeshLocalize>(label => label.text = "UI/Button/Cancel");
        var kept = Box("kept", Screen, 0, 0, 200, 100).Add<Text>();
        kept.Content = "Nameless";
        var keeper = kept.Object.Add<TavoTextLocalizeKN>(label => label.type = "Button");
        Pass(0.1f);
        Assert.Equal(("Cancel", "Nameless"), (sign.Content, kept.Content));
        keeper.Set((int)TextLocalizationType.UI, "Button", "OK", "");
        Assert.Equal("OK", kept.Content);
    }
}
