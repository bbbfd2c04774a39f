using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A few things to do, beside what they belong to: <c>TavoPopupMenu.ShowPopupMenu(point, menu => menu.AddButton("Chat", "",
/// friend).InitNormal(title, Chat))</c>.
/// The actions of its buttons close it, with <see cref="HideAllPopup"/>, and so does a touch beside it.
/// </summary>
public class TavoPopupMenu : TavoModalDialogPopup
{
    const string dialogName = "MessageBoxPopupMenu";

    /// <summary>Where the templates below are found when they are not given.</summary>
    public string prefabPath = "GUI/PopupMenu", itemListPrefabName = "PopupMenuItemList", buttonPrefabName = "PopupMenuDefaultButton";
    public Template prefabItemList, prefabDefaulButton;
    public TavoPopupMenuList rootList;

    protected override void Created()
    {
        base.Created();
        prefabItemList ??= TavoResourceLoad.LoadAsset<Template>(prefabPath + "/" + itemListPrefabName);
        if (prefabItemList == null)
        {
            TavoLog.MError("TavoPopupMenu", "prefabItemList == null");
            return;
        }
        if (rootList == null)
        {
            rootList = prefabItemList.Copy<TavoPopupMenuList>(Object);
            rootList.Object.LocalScale = Vector2.One;
            rootList.Object.LocalPosition = default;
        }
        rootList.Init(this);
        prefabDefaulButton ??= TavoResourceLoad.LoadAsset<Template>(prefabPath + "/" + buttonPrefabName);
        mainPanel = rootList.Object;
    }

    /// <param name="onCreateMenu">Fills the empty list.</param>
    public static TavoPopupMenu ShowPopupMenu(Vector2 screenPoint, Action<TavoPopupMenuList> onCreateMenu)
    {
        var dialog = TavoModalDialogManager.ShowWindow(dialogName);
        if (dialog == null) return null;
        var menu = dialog.Get<TavoPopupMenu>();
        menu.rootList.Clear();
        onCreateMenu(menu.rootList);
        menu.Show(screenPoint, TavoPopupWindowHelper.IsUpperOrLower(screenPoint));
        return menu;
    }

    public static void HideAllPopup()
    {
        if (TavoModalDialogManager.instance != null) TavoModalDialogManager.instance.ExitAllPopup();
    }
}

/// <summary>An entry of a menu.</summary>
public class TavoPopupMenuItem : Component
{
    public string remark = "", itemName = "";
    [NotAuthored] public object data;
    [NotAuthored] public TavoPopupMenuList list;
}

/// <summary>The entries of a menu, in their order.</summary>
public class TavoPopupMenuList : Component
{
    public SceneObject viewContent;

    /// <summary>Entries come from the scene's pool and go back there.</summary>
    public bool usePool;

    readonly List<TavoPopupMenuItem> m_Items = [];
    TavoPopupMenu menu;

    public IReadOnlyList<TavoPopupMenuItem> items => m_Items;

    protected override void Created()
    {
        if (viewContent == null) viewContent = ListContent.Of(Object);
        foreach (var placeholder in viewContent.Children) placeholder.Destroy();
    }

    public void Init(TavoPopupMenu menu) => this.menu = menu;

    public void Clear()
    {
        foreach (var entry in viewContent.Children) ListContent.Drop(entry, usePool);
        m_Items.Clear();
    }

    public SceneObject AddItem(Template prefab, string name, string remark, object data)
    {
        var entry = ListContent.Take(prefab, viewContent, usePool);
        if (entry.Get<TavoPopupMenuItem>() is { } item)
        {
            item.itemName = name;
            item.remark = remark;
            item.data = data;
            item.list = this;
            m_Items.Add(item);
        }
        return entry;
    }

    public TavoPopupMenuButton AddButton(string name, string remark, object data) =>
        AddItem(menu.prefabDefaulButton, name, remark, data).Get<TavoPopupMenuButton>();

    public void Remove(TavoPopupMenuItem item)
    {
        m_Items.Remove(item);
        item.Object.Destroy();
    }
}

/// <summary>An entry with a title, an icon, and something to do.</summary>
[Needs(typeof(Button))]
public class TavoPopupMenuButton : TavoPopupMenuItem
{
    static readonly Color grey = new(0.5f, 0.5f, 0.5f);

    public Text textTitle;
    public Image imageIcon, imageLight;

    Button button;
    Action<TavoPopupMenuButton> onAction;
    Color colorOrignTitle, colorOrignIcon;
    bool m_Interactable;

    protected override void Created()
    {
        button = Get<Button>();
        if (textTitle == null) textTitle = Object.Find("Text")?.Get<Text>();
        if (imageIcon == null) imageIcon = Object.Find("Icon")?.Get<Image>();
        if (imageLight == null) imageLight = Object.Find("Light")?.Get<Image>();
        if (textTitle != null) colorOrignTitle = textTitle.Color;
        if (imageIcon != null) colorOrignIcon = imageIcon.Color;
    }

    public TavoPopupMenuButton InitNormal(string title, Action<TavoPopupMenuButton> onAction)
    {
        if (textTitle != null) textTitle.Content = title;
        this.onAction = onAction;
        button.Click = () => this.onAction?.Invoke(this);
        return SetTextColor(colorOrignTitle);
    }

    public TavoPopupMenuButton SetTextColor(Color color)
    {
        if (textTitle != null) textTitle.Color = color;
        return this;
    }

    public bool interactable
    {
        get => m_Interactable;
        set
        {
            m_Interactable = button.Interactable = value;
            if (imageLight != null) imageLight.On = value;
            if (imageIcon != null) imageIcon.Color = value ? colorOrignIcon : grey;
            SetTextColor(value ? colorOrignTitle : grey);
        }
    }
}

/// <summary>The rows of a list: where they stand, where they come from, where they go.</summary>
static class ListContent
{
    /// <summary>What a list's scroll view moves, or the list itself.</summary>
    public static SceneObject Of(SceneObject list) => list.Get<ScrollView>() is { Content: { } content } ? content : list;

    public static SceneObject Take(Template template, SceneObject parent, bool fromPool) =>
        fromPool ? TavoInstancePool.AddTo(parent, template) : template.Copy(parent);

    public static void Drop(SceneObject row, bool toPool)
    {
        if (toPool) TavoInstancePool.Free(row);
        else row.Destroy();
    }
}
