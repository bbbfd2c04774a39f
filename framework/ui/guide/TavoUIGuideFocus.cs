using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>An area of the screen that a step is about: a control, something in the world, or a fixed place.</summary>
public class TavoUIGuideFocus
{
    // A control's area reaches a little less far than the control, and what is lit around it a little farther.
    const float shareOfControl = 0.8f;
    internal const float litShare = 0.75f;

    readonly TavoUIGuideInfoFocus infoFocus;

    public SceneObject target;
    public Vector2 position, size, pointerOffset;
    public bool isValid;

    public TavoUIGuideFocus() { }

    public TavoUIGuideFocus(TavoUIGuideInfoFocus focus)
    {
        if (focus == null) return;
        infoFocus = focus;
        isValid = true;
        pointerOffset = new Vector2(focus.pointerOffsetX, focus.pointerOffsetY);
        if (focus.target != "")
        {
            target = Scene.Find(focus.target);
            if (target == null) TavoLog.MWarning("TavoUIGuideFocus", "target is not found: " + focus.target);
        }
        UpdatePosition();
    }

    /// <summary>Gives the area a target that the table cannot name. Without one, there is nothing to touch.</summary>
    public void PointAt(SceneObject thing)
    {
        target = thing;
        isValid = isValid && thing != null;
        UpdatePosition();
    }

    /// <summary>Follows its target.</summary>
    public void UpdatePosition()
    {
        if (infoFocus == null) return;
        var given = new Vector2(infoFocus.w, infoFocus.h);
        if (target == null)
        {
            if (infoFocus.target != "" && size != Vector2.Zero) return;    // it has vanished: its place counts
            var unit = Screen.Area.Size / TavoUIGuide.Reference;
            position = new Vector2(infoFocus.x, infoFocus.y) * unit;
            size = given * unit;
            return;
        }
        var area = AreaOfTarget(out var share);
        position = area.Center;
        size = given is { X: > 0, Y: > 0 } ? given : area.Size * share * infoFocus.scale;
    }

    Area AreaOfTarget(out float share)
    {
        share = shareOfControl;
        if (target.Rect != null)
        {
            var corners = target.Rect.WorldCorners();
            return new Area(corners[0], corners[2]);
        }
        share = 0.5f;
        var camera = Camera.Main;
        if (camera == null) return new Area(position, position);
        if (target.Get<Collider>() is not { } collider) return new Area(camera.ToScreen(target.Position), camera.ToScreen(target.Position));
        var depth = target.Position.Z;
        return new Area(camera.ToScreen(new Vector3(collider.Bounds.Min, depth)), camera.ToScreen(new Vector3(collider.Bounds.Max, depth)));
    }

    /// <summary>Whether a point of the screen lies in what is lit.</summary>
    public bool IsInFocus(Vector2 testPosition)
    {
        var way = Vector2.Abs(testPosition - position);
        return way.X <= size.X * litShare && way.Y <= size.Y * litShare;
    }

    /// <summary>Whether a touch there is on the target. Where the target catches none itself, all that is lit counts.</summary>
    internal bool IsTouchedAt(Vector2 point) => target != null && IsHitAt(position) ? IsHitAt(point) : IsInFocus(point);

    bool IsHitAt(Vector2 point) => Pointer.HitsAt(point).Exists(hit => hit.IsOrIsBelow(target));

    /// <summary>Whether the player can reach it at all.</summary>
    public bool CanBeTouched => isValid && (target == null ? size is { X: > 0, Y: > 0 } : target.IsActive && Screen.Area.Contains(position));
}
