using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Tests.Engine;

namespace Lampwarden.Tests.Framework;

public class PageTests : InterfaceTest
{
    static void Pass(float seconds)
    {
        for (var time = 0f; time < seconds; time += 0.02f) GameLoop.Step(0.02f);
    }

    // The buttons that turn a view's pages lie at the left of the top edge, and beside them the text that counts the pages.
    (Button Back, Button On, Text State) Pager() => (Box("prev", Screen, 0, 0, 100, 100).Add<Button>(),
        Box("next", Screen, 100, 0, 100, 100).Add<Button>(), Box("state", Screen, 300, 0, 100, 100).Add<Text>());

    // ---- tabs ----

    static string Seen(MultiPageFrame frame) => string.Concat(frame.panelSub.Select(p => p.Object.IsOn ? p.Name : "."));

    [Fact]
    public void A_tab_brings_its_page_when_the_old_one_has_gone()
    {
        var tabs = Box("tabs", Screen, 0, 0, 200, 100);
        var pages = Enumerable.Range(0, 2).Select(i => Box(i.ToString(), Screen, 0, 100, 1080, 1000).Add<TavoMultiPageSub>()).ToArray();
        foreach (var page in pages) page.Object.Add<CanvasGroup>();
        var frame = Screen.Object.Add<TavoMultiPageFrame2>(f =>
        {
            f.toggleGroup = tabs.Add<TavoToggleGroup>();
            f.toggle = [.. pages.Select((_, i) => Box("tab", tabs.Rect, i * 100, 0, 100, 100).Add<TavoToggle>())];
            (f.panelSub, f.autoInitPageOnEnable) = (pages, true);
        });
        Pass(0.04f);
        Assert.Equal(("0.", true), (Seen(frame), frame.toggle[0].isOn));
        Tap(150, 50);
        Assert.Equal("0.", Seen(frame));
        Assert.True(frame.toggle[1].isOn);
        Tap(50, 50);    // the tabs wait for the page
        Assert.True(frame.toggle[1].isOn);
        Pass(0.3f);
        Assert.Equal((".1", 1f, true), (Seen(frame), pages[1].Get<CanvasGroup>().Alpha, frame.toggle[1].isOn));

        frame.InitPage(0);
        Assert.Equal(("0.", true), (Seen(frame), frame.toggle[0].isOn));

        frame.ChangePage(1);
        Pass(0.04f);
        frame.ChangePage(0);    // before the other has come
        Pass(0.3f);
        Assert.Equal(("0.", 1f), (Seen(frame), pages[0].Get<CanvasGroup>().Alpha));
    }

    // ---- grids ----

    sealed class Warehouse : TavoPageGridView
    {
        protected override void OnItemShow(int index, SceneObject item) => item.Name = index.ToString();
        public void Show(int count) => ShowView(count);
        public void Reload(int count) => ReloadView(count);
        public string Seen
        {
            get
            {
                var names = new List<string>();
                ForEach((_, item) => names.Add(item.Name));
                return $"{textPageState.Content}: {string.Join(' ', names)}";
            }
        }
    }

    [Fact]
    public void A_grid_turns_its_pages()
    {
        var cell = Box("cell", Screen, 0, 0, 10, 10);
        var view = Screen.Object.Add<Warehouse>(v =>
        {
            v.itemButtonType = cell;
            v.viewContent = [Box("A", Screen, 0, 200, 1080, 500), Box("B", Screen, 0, 200, 1080, 500)];
            (v.buttonPrevPage, v.buttonNextPage, v.textPageState) = Pager();
            v.itemCountPerPage = 3;
        });
        view.Show(8);
        Tap(150, 50);
        Tap(150, 50);    // while it slides
        Pass(0.3f);
        Assert.Equal("2/3: 3 4 5", view.Seen);
        view.SelectPage(7);
        view.SelectPage(2);
        Pass(0.3f);
        Assert.Equal(("3/3: 6 7", false, 2), (view.Seen, view.buttonNextPage.Interactable, view.GetInCurPage(1).Parent.Children.Count(c => c.IsOn)));
        view.Reload(4);
        Assert.Equal("2/2: 3", view.Seen);
        view.Resize(2);
        Assert.Equal("2/2: 2 3", view.Seen);
        view.Reload(0);
        Assert.Equal(("1/0: ", false, false), (view.Seen, view.buttonNextPage.Interactable, view.buttonPrevPage.Interactable));
    }

    [Fact]
    public void A_single_page_leaves_out_rows_that_hold_nothing()
    {
        SceneObject Panel(string name)
        {
            var panel = Box(name, Screen, 0, 200, 1080, 500);
            panel.Add<GridGroup>().Columns = 2;
            return panel;
        }

        var view = Screen.Object.Add<Stalls>(v =>
        {
            v.itemButtonType = Box("cell", Screen, 0, 0, 10, 10);
            v.viewContent = [Panel("A"), Panel("B")];
            (v.buttonPrevPage, v.buttonNextPage, v.textPageState) = Pager();
            (v.itemCountPerPage, v.leastRows) = (8, 2);
        });
        var shown = new[] { 0, 5, 9 }.Select(count =>
        {
            view.Show(count);
            return view.viewContent[0].Children.Count(cell => cell.IsOn);
        });
        Assert.Equal([4, 6, 8], shown);
    }

    /// <summary>Its cells stand there whether or not they hold anything.</summary>
    sealed class Stalls : TavoPageGridView
    {
        protected override void OnItemShow(int index, SceneObject item) { }
        protected override void OnGridFrameEnable(SceneObject item) { }
        protected override void OnGridFrameDisable(SceneObject item) { }
        public void Show(int count) => ShowView(count);
    }

    // ---- a row of pages ----

    sealed class Ranks : TavoPageSwitchView
    {
        protected override void OnInitPage(int pageIndex, SceneObject page) => page.Name = pageIndex.ToString();
        public new void Init(int count) => base.Init(count);
        public new void Reload(int count) => base.Reload(count);
        public string Seen => $"{textPageState.Content}: {string.Join(' ', viewContent.Select(p => $"{p.Name}@{MathF.Round(p.LocalPosition.X)}"))}";
    }

    Ranks Row(int count)
    {
        var row = Screen.Object.Add<Ranks>(v =>
        {
            v.viewContent = [.. Enumerable.Range(0, 3).Select(_ => Box("page", Screen, 0, 200, 1080, 500))];
            v.panelSlider = Box("slider", Screen, 0, 200, 1080, 500);
            (v.buttonPrevPage, v.buttonNextPage, v.textPageState) = Pager();
        });
        row.Init(count);
        return row;
    }

    [Fact]
    public void Three_panels_serve_any_number_of_pages()
    {
        var row = Row(10);
        Assert.Equal("1/10: -1@-1080 0@0 1@1080", row.Seen);
        foreach (var x in new[] { 150, 150, 150, 50 })
        {
            Tap(x, 50);
            Pass(0.25f);
        }
        Assert.Equal("3/10: 1@-1080 2@0 3@1080", row.Seen);
        row.Reload(0);
        Assert.StartsWith("0/0: ", row.Seen);
        row.Reload(2);
        Assert.Equal("1/2: -1@-1080 0@0 1@1080", row.Seen);
    }

    [Fact]
    public void A_finger_turns_the_page_before_it_is_lifted()
    {
        var row = Row(2);
        Press(290, 400);
        Drag(300, 400);
        Drag(900, 400);
        Assert.Equal("1/2: -1@-810 0@270 1@1350", row.Seen);    // nothing there
        Release(900, 400);
        Pass(0.2f);
        Press(900, 400);
        Drag(880, 400);
        Drag(640, 400);
        Pass(0.4f);
        Assert.Equal("2/2: 0@-1080 1@0 -1@1080", row.Seen);
        Release(640, 400);
        Assert.Equal("2/2: 0@-1080 1@0 -1@1080", row.Seen);
    }
}
