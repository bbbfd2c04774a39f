using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A grid of cells over several pages, with numbers in place of parts.</summary>
public class GalleryGrid : TavoPageGridView
{
    public int count = 50;

    protected override void Start() => ShowView(count);

    protected override void OnItemShow(int index, SceneObject item) => item.Find("Level").Get<Text>().Content = (index + 1).ToString();
}

/// <summary>A row of pages to swipe through.</summary>
public class GalleryRow : TavoPageSwitchView
{
    const int count = 5;

    protected override void Start() => Init(count);

    protected override void OnInitPage(int pageIndex, SceneObject page) =>
        page.Find("Text").Get<Text>().Content = pageIndex is < 0 or >= count
            ? ""
            : TavoLocalization.Format(TavoLocalization.UI, "Gallery", "Rank", [pageIndex + 1]);
}

/// <summary>Further controls to try: those that take their time or come from the side.</summary>
public class WidgetGallery : Component
{
    public ProgressButton slowButton;

    PopupMenu menu;

    public void Work() => slowButton.Show(2, () => TavoMsgScrollManager.ShowMsg(TavoLocalization.GetUI("Gallery", "Done")));

    public void SlideIn() => TavoModalDialogManager.ShowWindow("MessageBoxGallerySlide");

    /// <summary>A menu whose first row opens another one.</summary>
    public void OpenMenus()
    {
        if (menu == null) menu = MakeMenus();
        menu.Show(TavoPopupWindowHelper.GetCurrentSelectedPoint(new Vector2(-0.8f, -1.1f), 0));
    }

    PopupMenu MakeMenus()
    {
        var screen = Object.GetAbove<UiRoot>().Object;
        var root = PopupMenu.Create("Ship", 300, screen, null, null);
        var more = root.Get<ListView>().CreateTextButton(TavoLocalization.GetUI("Gallery", "More")).InitPopup("More",
            300, screen, root, clickOrEnter: false);
        foreach (var list in new[] { root, more })
            foreach (var name in new[] { "Chat", "Sell" })
                list.Get<ListView>().CreateTextButton(TavoLocalization.GetUI("Gallery", name)).Init(name, name,
                    true, (_, data) => TavoMsgScrollManager.ShowMsg((string)data));
        return root;
    }
}
