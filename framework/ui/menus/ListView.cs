using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Told which row was chosen, with what it stands for.</summary>
public delegate void ListCallback(ListViewItem viewItem, object data);

/// <summary>A column or a grid of rows made from one template. Its content is as tall as its rows.</summary>
public class ListView : Component
{
    const string textButton = "GUI/Prefab/ItemTextButton";
    static readonly Color textButtonColor = new(169 / 255f, 221 / 255f, 253 / 255f);

    public Template itemButtonType;

    SceneObject _viewContent;
    readonly List<ListViewItem> m_Items = [];

    public IReadOnlyList<ListViewItem> items => m_Items;

    /// <summary>Holds the rows; known before the list wakes.</summary>
    public SceneObject viewContent
    {
        get
        {
            if (_viewContent == null) _viewContent = ListContent.Of(Object);
            return _viewContent;
        }
    }

    // ---- rows ----

    public SceneObject CreateItem() => Create(fromPool: false);
    public SceneObject CreateItemWithPool() => Create(fromPool: true);

    SceneObject Create(bool fromPool)
    {
        var row = ListContent.Take(itemButtonType, viewContent, fromPool);
        Register(row);
        ResizeContent(row);
        return row;
    }

    ListViewItem Register(SceneObject row)
    {
        var item = row.GetOrAdd<ListViewItem>();
        item.listView = this;
        m_Items.Add(item);
        return item;
    }

    /// <summary>A row with a name; the list stays where it was scrolled to.</summary>
    public ListViewItem CreateItemButton(string itemName) => CreateNamed(itemButtonType, ".", itemName, null);

    public ListViewItem CreateTextButton(string itemName) => CreateNamed(Resources.Load<Template>(textButton), "_", itemName, textButtonColor);

    ListViewItem CreateNamed(Template template, string joint, string itemName, Color? color)
    {
        var row = template.Copy(viewContent);
        row.LocalScale = Vector2.One;
        row.Name = template.Name + joint + itemName;
        if ((row.Find("Text")?.Get<Text>()).Lives(out var text))
        {
            text.Content = itemName;
            if (color is { } own) text.Color = own;
        }
        var item = Register(row);
        FitHeight(row);
        return item;
    }

    public void Remove(ListViewItem item)
    {
        m_Items.Remove(item);
        item.Object.Destroy();
        ResizeContent(null);
    }

    public void Clear() => Clear(toPool: false);
    public void ClearWithPool() => Clear(toPool: true);

    void Clear(bool toPool)
    {
        foreach (var item in m_Items) ListContent.Drop(item.Object, toPool);
        foreach (var left in viewContent.Children) left.Destroy();
        m_Items.Clear();
        ResizeContent(null);
    }

    public void SetItemInteractable(string name, bool interactable) => SetInteractable(i => i.Name == name, interactable);
    public void SetItemInteractableByTypeRemark(string typeRemark, bool interactable) =>
        SetInteractable(i => i.typeRemark == typeRemark, interactable);

    void SetInteractable(Predicate<ListViewItem> isMeant, bool interactable)
    {
        foreach (var item in m_Items)
            if (isMeant(item) && item.Get<StdButton>() is { } button) button.interactable = interactable;
    }

    // ---- height ----

    /// <summary>As tall as its rows, and back to the top.</summary>
    public void ResizeContent(SceneObject item)
    {
        FitHeight(item);
        if (Get<ScrollView>() is { } view) view.Position = Vector2.One;
    }

    void FitHeight(SceneObject item)
    {
        var count = viewContent.ChildCount;
        if (viewContent.Get<GridGroup>() is { } grid)
        {
            var perRow = (int)(viewContent.Rect.Width / grid.CellSize.X);
            var rows = perRow > 0 ? (count + perRow - 1) / perRow : Math.Min(count, 1);
            SetHeight(rows, grid.CellSize.Y, grid.Spacing.Y, grid.Padding.Top);
        }
        else if (viewContent.Get<VerticalGroup>() is { } column)
        {
            var row = item != null ? item : viewContent.FirstChild;
            var height = row != null && row.Get<LayoutElement>().Lives(out var element) ? MathF.Max(0, element.MinHeight) : 0;
            SetHeight(count, height, column.Spacing, column.Padding.Top);
        }
    }

    void SetHeight(int rows, float height, float spacing, float top) => viewContent.Rect.Height = (height + spacing) * rows - spacing + top;
}

/// <summary>A row: what it stands for and what follows when it is chosen, or the menu that it opens.</summary>
public class ListViewItem : Component
{
    [NotAuthored] public ListView listView;

    public bool popup { get; private set; }
    public object data { get; private set; }
    public ListCallback callback { get; private set; }

    /// <summary>Names a kind of rows, which can then be switched on and off together.</summary>
    public string typeRemark { get; private set; } = "";
    public PopupMenu popupMenu { get; private set; }

    /// <param name="clickOrDrag">False chooses it as soon as it is pressed, so that it can be dragged away.</param>
    public void Init(string typeRemark, object data, bool clickOrDrag, ListCallback callback)
    {
        ForgetLastUse();
        popup = false;
        this.typeRemark = typeRemark;
        this.data = data;
        this.callback = callback;
        if (Get<StdButton>() is not { } button) return;
        if (clickOrDrag) button.onClick += Choose;
        else button.onPress += ChooseAtPress;
    }

    /// <param name="clickOrEnter">False opens the menu when the pointer comes over the row.</param>
    public PopupMenu InitPopup(string popupName, float width, SceneObject uiNode, PopupMenu rootMenu, bool clickOrEnter)
    {
        ForgetLastUse();
        popup = true;
        typeRemark = popupName;
        data = null;
        popupMenu = PopupMenu.Create(popupName, width, uiNode, rootMenu, this);
        if (Get<StdButton>() is not { } button) return popupMenu;
        if (clickOrEnter) button.onClick += popupMenu.Show;
        else
        {
            button.onEnter += popupMenu.Show;
            button.onLeave += popupMenu.TryHideWhenMouseLeaveCreator;
        }
        return popupMenu;
    }

    // Clears what the row was last used for, since rows come back from their pool.
    void ForgetLastUse()
    {
        if (Get<StdButton>() is not { } button) return;
        button.onClick -= Choose;
        button.onPress -= ChooseAtPress;
        if (ReferenceEquals(popupMenu, null)) return;    // a destroyed one has its listeners here all the same
        button.onClick -= popupMenu.Show;
        button.onEnter -= popupMenu.Show;
        button.onLeave -= popupMenu.TryHideWhenMouseLeaveCreator;
        popupMenu = null;
    }

    void ChooseAtPress(bool begins)
    {
        if (begins) Choose();
    }

    void Choose()
    {
        callback?.Invoke(this, data);
        if (listView.Get<PopupMenu>() is { } menu) menu.Hide(false);
    }
}
