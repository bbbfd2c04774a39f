using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class PopupTests : DialogTest
{
    TavoModalDialogPopup Open(float x, float y, bool hangs, bool fades = false)
    {
        if (Dialogs.panelPrefab.Find("Popup") == null)
        {
            var template = Box("Popup", Dialogs.panelPrefab.Rect, 0, 0, 300, 400);
            template.IsOn = false;
            template.Add<TavoModalDialogPopup>();
        }
        var popup = Dialogs.Show("Popup").Get<TavoModalDialogPopup>();
        popup.showFade = fades;
        popup.edgePadding = new Vector2(20);
        popup.Show(new Vector2(x, 2160 - y), hangs);
        return popup;
    }

    [Theory]
    [InlineData(100, 500, true, 100, 500)]       // hangs below its point
    [InlineData(100, 500, false, 100, 100)]      // stands on it
    [InlineData(1000, 2100, true, 760, 1740)]    // kept on the screen
    public void A_popup_stands_beside_its_point(float x, float y, bool hangs, float left, float top)
    {
        var popup = Open(x, y, hangs);
        Assert.Equal(0, popup.Object.Get<CanvasGroup>().Alpha);
        Pass(0.15f);
        var corner = popup.Object.Rect.WorldCorners()[1];
        Assert.Equal((left, top, 1f), (corner.X, 2160 - corner.Y, popup.Object.Get<CanvasGroup>().Alpha));
    }

    [Fact]
    public void A_touch_beside_the_top_popup_closes_those_below_too()
    {
        var box = TavoModalDialogManager.ShowWindow("MessageBoxOK");
        Open(100, 500, true);
        Open(500, 500, true);
        Tap(20, 20);    // too early
        Pass(0.2f);
        Tap(600, 600);    // within the top one
        Assert.Equal(3, Dialogs.callStack.Count);
        Tap(150, 550);
        Assert.Equal([box], Dialogs.callStack);
    }

    [Fact]
    public void A_popup_changes_its_content_unseen()
    {
        var popup = Open(100, 500, true, fades: true);
        Pass(0.5f);
        var group = popup.Object.Get<CanvasGroup>();
        Assert.Equal(1, group.Alpha);
        var alphaAtChange = 1f;
        popup.Refresh(() => alphaAtChange = group.Alpha, 0.2f);
        Pass(0.1f);
        Assert.Equal(1, alphaAtChange);
        Pass(0.6f);
        Assert.Equal((0, 1), (alphaAtChange, group.Alpha));
    }
}
