using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class MenuTests : DialogTest
{
    [Fact]
    public void A_menu_lists_what_can_be_done_and_hangs_or_stands_at_its_point()
    {
        var done = "";
        var menu = TavoPopupMenu.ShowPopupMenu(new Vector2(300, 1800), list =>
        {
            list.AddButton("Chat", "", "Ilaria").InitNormal("Chat", b => done += b.itemName + b.data);
            list.AddButton("Remove", "", null).InitNormal("Remove", b => done += b.itemName).interactable = false;
        });
        Assert.Equal(["Chat", "Remove"], menu.rootList.items.Select(i => i.itemName));
        Pass(0.5f);
        var corners = menu.rootList.Object.Rect.WorldCorners();
        Assert.Equal(new Vector2(300, 1800), corners[1]);
        Tap(350, 2160 - 1800 + 40);
        Tap(350, 2160 - 1800 + 110);
        Assert.Equal("ChatIlaria", done);
        TavoPopupMenu.HideAllPopup();
        Assert.False(TavoModalDialogManager.inModel);

        menu = TavoPopupMenu.ShowPopupMenu(new Vector2(300, 400), list => list.AddButton("One", "", null));
        Pass(0.5f);
        Assert.Equal(new Vector2(300, 400), menu.rootList.Object.Rect.WorldCorners()[0]);
        Assert.Single(menu.rootList.items);
    }

    ListView List(Action<SceneObject> layOut)
    {
        var row = Box("row", Screen, 0, 0, 100, 80);
        row.Add<LayoutElement>().MinHeight = 80;
        row.Add<StdButton>();
        var list = Box("list", Screen, 0, 0, 500, 100);
        layOut(list);
        var view = list.Add<ListView>();
        view.itemButtonType = row;
        return view;
    }

    [Theory]
    [InlineData(0, -5)]
    [InlineData(3, 265)]
    public void A_column_is_as_tall_as_its_rows(int rows, float height)
    {
        var list = List(l => (l.GetOrAdd<VerticalGroup>().Spacing, l.Get<VerticalGroup>().Padding) = (10, new Padding(0, 5, 0, 0)));
        for (var i = 0; i < rows; i++) list.CreateItem();
        list.ResizeContent(null);
        Assert.Equal(height, list.viewContent.Rect.Height);
    }

    [Fact]
    public void A_grid_counts_full_cells()
    {
        var list = List(l => (l.GetOrAdd<GridGroup>().CellSize, l.Get<GridGroup>().Spacing) = (new Vector2(120, 100), new Vector2(0, 10)));
        for (var i = 0; i < 9; i++) list.CreateItem();
        Assert.Equal(320, list.viewContent.Rect.Height);
    }

    [Fact]
    public void Choosing_in_a_submenu_closes_the_whole_tree()
    {
        var chosen = "";
        var root = PopupMenu.Create("Ship", 300, Screen.Object, null, null);
        root.Show(new Vector2(100, 1000));
        var more = root.Get<ListView>().CreateTextButton("More");
        var sub = more.InitPopup("More", 300, Screen.Object, root, clickOrEnter: true);
        sub.Get<ListView>().CreateTextButton("Sell").Init("", 5, true, (item, data) => chosen = $"{item.Name} {data}");
        more.Get<StdButton>().onClick();
        Assert.True(root.shown && sub.shown);
        sub.Get<ListView>().items[0].Get<StdButton>().onClick();
        Assert.Equal("ItemTextButton_Sell 5", chosen);
        Assert.False(root.shown || sub.shown);
    }

    [Fact]
    public void A_menu_that_is_filled_anew_forgets_the_submenus_of_its_old_rows()
    {
        var root = PopupMenu.Create("Ship", 300, Screen.Object, null, null);
        root.Show(new Vector2(100, 1000));
        var rows = root.Get<ListView>();
        rows.CreateTextButton("More").InitPopup("More", 300, Screen.Object, root, clickOrEnter: true).Show();
        rows.Clear();
        rows.CreateTextButton("Sell").Init("", 5, true, null);
        rows.items[0].Get<StdButton>().onClick();
        Assert.False(root.shown);
        Assert.Single(root.menus);
    }

    [Fact]
    public void A_row_from_the_pool_does_only_its_new_work()
    {
        new SceneObject("pool", Screen.Object).Add<TavoInstancePool>();
        var done = "";
        var list = List(l => l.Add<VerticalGroup>());
        ListViewItem Row(string name, bool clickOrDrag)
        {
            var item = list.CreateItemWithPool().Get<ListViewItem>();
            item.Init("trade", name, clickOrDrag, (_, data) => done += data);
            GameLoop.Step(0.02f);
            return item;
        }

        var row = Row("sell ", clickOrDrag: true);
        Tap(50, 40);
        list.ClearWithPool();
        Assert.Same(row, Row("carry ", clickOrDrag: false));
        Press(50, 40);    // it is chosen before the finger leaves it
        Assert.Equal("sell carry ", done);
        Release(50, 40);
        list.SetItemInteractableByTypeRemark("trade", false);
        Tap(50, 40);
        Assert.Equal("sell carry ", done);
    }

    [Fact]
    public void A_submenu_stays_open_as_long_as_the_pointer_is_on_its_row_or_on_it()
    {
        var root = PopupMenu.Create("Ship", 300, Screen.Object, null, null);
        root.Show(new Vector2(100, 1000));
        var more = root.Get<ListView>().CreateTextButton("More");
        var sub = more.InitPopup("More", 300, Screen.Object, root, clickOrEnter: false);
        sub.Get<ListView>().CreateTextButton("Sell");
        Pass(0.1f);
        foreach (var (row, isOpen) in new[] { (more, true), (sub.Get<ListView>().items[0], true), (null, false) })
        {
            var point = row == null ? default : row.Object.Rect.WorldCorners()[0] + new Vector2(20, 20);
            Drag(point.X, 2160 - point.Y);
            Assert.Equal(isOpen, sub.shown);
        }
    }
}
