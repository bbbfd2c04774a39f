using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Tabs over lists of offers. A tab's page is named after the column that the tables put offers in.</summary>
public abstract class OfferFrame : TavoMultiPageFrame2
{
    protected TavoMultiPageSub currentPage => panelSub.ElementAtOrDefault(currentSelect);

    public string GetCurPageName() => currentPage != null ? currentPage.Name : "";

    protected int IndexOf(string column) => Array.FindIndex(panelSub, page => page.Name == column);

    /// <summary>What holds the rows of a page.</summary>
    protected abstract SceneObject ListOf(TavoMultiPageSub page);

    protected void Place(Component row, int pageIndex)
    {
        row.Object.SetParent(ListOf(panelSub[pageIndex]), keepPlace: false);
        row.Object.MakeLast();
        row.Object.LocalScale = Vector2.One;
        row.Object.IsOn = true;
    }

    protected static void ScrollToTop(TavoMultiPageSub page) => page.Object.GetBelow<ScrollView>(inactiveToo: true).Position = Vector2.One;

    /// <summary>Brings the row to the top of its list.</summary>
    protected static void ScrollTo(Component row)
    {
        var list = row.Object.Parent;
        var spacing = list.Get<VerticalGroup>().Spacing;
        var above = list.Children.TakeWhile(other => other != row.Object).Where(other => other.IsOn).Sum(other => other.Rect.Height + spacing);
        list.Rect.LayOutNow();
        var most = Math.Max(0, list.Rect.Height - list.Parent.Rect.Height);
        list.Rect.AnchoredPosition = list.Rect.AnchoredPosition with { Y = Math.Min(above, most) };
    }

    // Going back to the lobby's page leads to this tab again.
    protected override void OnPageChangeByToggle(int current, int dest)
    {
        base.OnPageChangeByToggle(current, dest);
        if (LobbyPageManager.instance != null && LobbyPageManager.CurPage != null)
            LobbyPageManager.CurPage.ChangeSubWindow(panelSub[dest].Name, null);
    }
}
