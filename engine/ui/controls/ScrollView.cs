using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A window on a larger content that is dragged, flung, or turned with the wheel.</summary>
public class ScrollView : UiElement, IBeginDrag, IDrag, IEndDrag, IWheel
{
    const float WheelStep = 120, Slowing = 4, Still = 10;

    Vector2 speed, moved;
    bool isDragged;

    /// <summary>What is moved. Its parent is the window.</summary>
    public SceneObject? Content { get; set; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>A knob that shows place and share of what is seen, in a track that hides when all is seen.</summary>
    public SceneObject? Knob { get; set; }

    /// <summary>Which part of the content is seen: (0, 0) is its lower left, (1, 1) its upper right corner.</summary>
    [NotAuthored]
    public Vector2 Position
    {
        get
        {
            var hidden = Hidden;
            var from = Window.Min - Corner;
            return new Vector2(hidden.X > 0 ? from.X / hidden.X : 0, hidden.Y > 0 ? from.Y / hidden.Y : 1);
        }
        set
        {
            speed = Vector2.Zero;
            if (Content != null) MoveTo(Window.Min - Hidden * value);
        }
    }

    UiRect Inner => UiRect.Of(Content!);
    Area Window => Inner.Parent!.Area;

    // How much more content there is than room. Smaller content stays at the upper left.
    Vector2 Hidden => Content == null ? Vector2.Zero : Vector2.Max(Vector2.Zero, Inner.Size * Content!.LocalScale - Window.Size);

    // The content's lower left corner, in the window's space.
    Vector2 Corner => Inner.LocalPosition + Inner.Min * Content!.LocalScale;

    // Moves the content's lower left corner there, as far as there is content.
    void MoveTo(Vector2 corner)
    {
        var window = Window;
        var size = Inner.Size * Content!.LocalScale;
        var upperLeft = new Vector2(window.Min.X, window.Max.Y - size.Y);
        var low = new Vector2(MathF.Min(upperLeft.X, window.Max.X - size.X), upperLeft.Y);
        var high = new Vector2(upperLeft.X, MathF.Max(upperLeft.Y, window.Min.Y));
        var move = Vector2.Clamp(corner, low, high) - Corner;
        if (!Horizontal) move.X = 0;
        if (!Vertical) move.Y = 0;
        if (move.LengthSquared() > 1e-4f) Inner.LocalPosition += move;
    }

    public void OnBeginDrag(PointerEvent data)
    {
        isDragged = true;
        speed = Vector2.Zero;
    }

    public void OnDrag(PointerEvent data)
    {
        if (Content == null) return;
        moved = data.Delta / Object.Scale;
        MoveTo(Corner + moved);
    }

    public void OnEndDrag(PointerEvent data) => isDragged = false;

    public void OnWheel(PointerEvent data)
    {
        if (Content == null) return;
        speed = Vector2.Zero;
        MoveTo(Corner - (Vertical ? Vector2.UnitY : -Vector2.UnitX) * (data.Wheel * WheelStep));
    }

    protected override void Disabled()
    {
        speed = Vector2.Zero;
        isDragged = false;
    }

    protected override void Late()
    {
        if (Content == null) return;
        if (isDragged) speed = Vector2.Lerp(speed, moved / MathF.Max(Clock.RealDelta, 0.005f), 0.4f);    // a finger that rests ends the swing
        else Glide();
        moved = Vector2.Zero;
        MoveTo(Corner);    // the content may have shrunk
        ShowKnob();
    }

    void Glide()
    {
        if (speed == Vector2.Zero) return;
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began && Rect.Contains(touch.Position)) speed = Vector2.Zero;
        MoveTo(Corner + speed * Clock.RealDelta);
        speed *= MathF.Exp(-Slowing * Clock.RealDelta);
        if (speed.Length() < Still) speed = Vector2.Zero;
    }

    void ShowKnob()
    {
        if (Knob?.Rect is not { Parent: { } track } knob) return;
        var axis = Vertical ? 1 : 0;
        var hidden = Hidden[axis];
        track.Object.IsOn = hidden > 1;
        if (hidden <= 1) return;
        var share = Window.Size[axis] / (Window.Size[axis] + hidden);
        var from = Position[axis] * (1 - share);
        var (min, max) = (knob.AnchorMin, knob.AnchorMax);
        (min[axis], max[axis]) = (from, from + share);
        (knob.AnchorMin, knob.AnchorMax) = (min, max);
    }
}
