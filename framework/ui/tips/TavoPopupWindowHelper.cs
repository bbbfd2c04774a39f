using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Where on the screen popups and tips are put: beside a control, in the middle, at the finger.</summary>
public static class TavoPopupWindowHelper
{
    public static Vector2 GetLastScreenPoint() => Input.Pointer;
    public static Vector2 GetCenterPoint() => new(Screen.Width * 0.5f, Screen.Height * 0.5f);

    /// <param name="dir">In half sizes of the target: (0, 1) is the middle of its upper edge, (0, 1.25) a little above.</param>
    /// <param name="distanceAdd">Moves the point on, in screen units: right and up where dir is above 0, else left and down.</param>
    public static Vector2 GetPopupScreenPoint(UiRect target, Vector2 dir, float distanceAdd)
    {
        var corners = target.WorldCorners();
        var half = new Vector2(corners[3].X - corners[0].X, corners[1].Y - corners[0].Y) / 2;
        var point = target.Object.Position2 + dir * half;
        return distanceAdd > 0 ? point + new Vector2(dir.X > 0 ? distanceAdd : -distanceAdd, dir.Y > 0 ? distanceAdd : -distanceAdd) : point;
    }

    /// <summary>Below a target in the upper half of the screen, above one in the lower half.</summary>
    public static Vector2 GetPopupScreenPointAutoUpperOrLower(ref bool upper, UiRect target, float yOffset, float distanceAdd)
    {
        upper = IsUpperOrLower(target.Object);
        var side = upper ? -1 : 1;
        return GetPopupScreenPoint(target, new Vector2(0, side * yOffset), 0) + new Vector2(0, side * distanceAdd);
    }

    /// <summary>Beside the control that was pressed last.</summary>
    public static Vector2 GetCurrentSelectedPoint(Vector2 dir, float distanceAdd) =>
        Pointer.Selected is { Rect: not null } control ? GetPopupScreenPoint(control.Rect, dir, distanceAdd) : GetCenterPoint();

    public static bool IsUpperOrLower(SceneObject rt) => IsUpperOrLower(rt.Position2);
    public static bool IsUpperOrLower(Vector2 screenPoint) => screenPoint.Y > (int)Screen.Height / 2;
}
