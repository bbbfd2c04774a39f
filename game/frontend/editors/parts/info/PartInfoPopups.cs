using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Opens a <see cref="PartInfoPanel"/> beside what the player has tapped. The caller fills the panel.</summary>
sealed class PartInfoPopup(string window)
{
    /// <param name="hangsBelow">Otherwise it stands on the point.</param>
    public PartInfoPanel Show(DataPart dataPart, Vector2 screenPoint, bool hangsBelow)
    {
        if (TavoModalDialogManager.IsWindowInShown(window)) Hide();
        if (dataPart is { isValid: true })
            return TavoModalDialogManager.ShowWindow(window).Get<TavoModalDialogPopup>().Show(screenPoint, hangsBelow).Get<PartInfoPanel>();

        // The panel ignores such a part, so callers need no test of their own.
        TavoPopupFixWidthWindow.ShowMsg(TavoLocalization.Get("UnknownPartDesc"), screenPoint);
        return TavoModalDialogManager.instance.Get(window, inShown: false).GetBelow<PartInfoPanel>(inactiveToo: true);
    }

    /// <summary>Closes the popup, with whatever has been opened above it.</summary>
    public void Hide()
    {
        TavoModalDialogManager.ExitWindowIncludeAbove(window, ModalDialogExitCode.Close);
        TavoPopupFixWidthWindow.HideMsg();
    }
}

/// <summary>For the player's own parts, and for those that can be won or bought.</summary>
public static class PartInfoPopupWindow
{
    static readonly PartInfoPopup popup = new("PopupPartInfoWindow");

    public static PartInfoPanel Show(DataPart dataPart, Vector2 screenPoint, bool upOrDown) => popup.Show(dataPart, screenPoint, upOrDown);

    /// <param name="yOffset">In half heights of the element, on the side that has more room.</param>
    public static PartInfoPanel Show(DataPart dataPart, UiRect element, float yOffset)
    {
        var hangsBelow = false;
        var point = TavoPopupWindowHelper.GetPopupScreenPointAutoUpperOrLower(ref hangsBelow, element, yOffset, 0);
        return Show(dataPart, point, hangsBelow);
    }

    public static void Hide() => popup.Hide();
}

/// <summary>For a look at a part while several are picked.</summary>
public static class PartInfoViewPopupWindow
{
    static readonly PartInfoPopup popup = new("PopupPartInfoViewWindow");

    public static PartInfoPanel Show(DataPart dataPart, Vector2 screenPoint, bool upOrDown) => popup.Show(dataPart, screenPoint, upOrDown);
    public static void Hide() => popup.Hide();
}

/// <summary>For a part on another player's ship.</summary>
public static class PartPVPInfoPopupWindow
{
    static readonly PartInfoPopup popup = new("PopupPVPPartInfoWindow");

    public static PartInfoPanel Show(DataPart dataPart, Vector2 screenPoint, bool upOrDown) => popup.Show(dataPart, screenPoint, upOrDown);
    public static void Hide() => popup.Hide();
}
