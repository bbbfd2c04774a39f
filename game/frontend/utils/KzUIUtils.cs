using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What many screens do alike.</summary>
public static class KzUIUtils
{
    const float popTime = 3;

    /// <summary>Says something for a moment, just above a control.</summary>
    public static void PopText(Component control, string message) => PopText(control.Object, message, Vector2.UnitY);

    /// <param name="side">From the object's middle, in halves of its size.</param>
    public static void PopText(SceneObject control, string message, Vector2 side) =>
        TavoPopupTextWindow.ShowMsg(message, TavoPopupWindowHelper.GetPopupScreenPoint(control.Rect, side, 0), popTime);

    public static void ClosePopup() { }    // PENDING(lobby)

    public static Sprite LoadUserAvaterIcon(string avatar) =>
        Resources.Load<Sprite>("GUI/UserAvatar/" + (avatar == "" ? "Default" : avatar)) ?? Resources.Load<Sprite>("GUI/UserAvatar/Unknown");
}
