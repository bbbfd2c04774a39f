using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A menu whose rows may open further menus beside them. Choosing a row closes them all.</summary>
[Needs(typeof(ListView))]
public class PopupMenu : Component, IPointerEnter, IPointerExit
{
    const string template = "GUI/Prefab/PopupMenu";

    public string menuName { get; private set; } = "";

    /// <summary>The first menu of the tree, which knows all others.</summary>
    public PopupMenu rootMenu { get; private set; }

    /// <summary>The row that opens it; null for the first.</summary>
    public ListViewItem creator { get; private set; }
    public List<PopupMenu> menus { get; private set; } = [];

    SceneObject m_UINode;
    bool m_Enter;

    public bool shown => Object.IsActive;

    /// <param name="root">Null begins a new tree.</param>
    public static PopupMenu Create(string name, float width, SceneObject uiNode, PopupMenu root, ListViewItem creator)
    {
        var menu = Resources.Load<Template>(template).Copy<PopupMenu>(creator != null ? creator.Object : uiNode);
        menu.Object.Name += "_" + name;
        var rect = menu.Object.Rect;
        if (creator != null)
        {
            var list = creator.listView;
            var top = list.viewContent.Get<VerticalGroup>() is { } column ? column.Padding.Top : 0;
            rect.AnchoredPosition = new Vector2(list.Object.Rect.SizeDelta.X, creator.Object.Rect.SizeDelta.Y + top);
        }
        rect.SizeDelta = rect.SizeDelta with { X = width };
        menu.Object.LocalScale = Vector2.One;
        menu.menuName = name;
        menu.creator = creator;
        menu.m_UINode = uiNode;
        menu.rootMenu = root != null ? root : menu;
        menu.rootMenu.menus.Add(menu);
        menu.Object.IsOn = false;
        return menu;
    }

    protected override void Destroyed()
    {
        if (rootMenu != null) rootMenu.menus.Remove(this);
    }

    public void Show() => Object.IsOn = true;

    /// <param name="pos">On the screen.</param>
    public void Show(Vector2 pos)
    {
        Object.IsOn = true;
        var rect = Object.Rect;
        rect.AnchorMin = rect.AnchorMax = Vector2.Zero;
        rect.AnchoredPosition = m_UINode.GetAbove<UiRoot>() is not { } root ? pos :
            root.Scaling == UiScaling.WithScreen ? pos * root.ReferenceSize / Screen.Area.Size : pos / root.Factor;
    }

    public void Hide(bool selfOnly)
    {
        if (!selfOnly)
        {
            foreach (var menu in rootMenu.menus) menu.Hide(true);
            return;
        }
        Object.IsOn = false;
        foreach (var button in Get<ListView>().viewContent.OfChildren<StdButton>()) button.interactable = true;
    }

    public void TryHideWhenMouseLeaveCreator()
    {
        if (!m_Enter) Hide(true);
    }

    public virtual void OnPointerEnter(PointerEvent data) => m_Enter = true;
    public virtual void OnPointerExit(PointerEvent data) => m_Enter = false;
}
