using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Shrinks slightly while it is held, and reports clicks.</summary>
[Needs(typeof(CanvasGroup))]
public class Button : Control, IPointerDown, IPointerUp, IPointerClick
{
    const float HeldScale = 0.97f, HeldBrightness = 0.82f;

    Vector2 scaleBefore;
    bool isHeld;

    /// <summary>Add with +=, remove all by setting null.</summary>
    public Action? Click;

    public void OnPointerDown(PointerEvent data)
    {
        if (!Answers || isHeld) return;
        isHeld = true;
        scaleBefore = Object.LocalScale;
        Object.LocalScale = scaleBefore * HeldScale;
        Rect.Canvas!.Brightness = HeldBrightness;
    }

    public void OnPointerUp(PointerEvent data) => LetGo();

    public void OnPointerClick(PointerEvent data)
    {
        if (Answers) Click?.Invoke();
    }

    protected override void Disabled()
    {
        LetGo();
        base.Disabled();
    }

    void LetGo()
    {
        if (!isHeld) return;
        isHeld = false;
        if (Object.LocalScale == scaleBefore * HeldScale) Object.LocalScale = scaleBefore;    // unless somebody else scales it
        Rect.Canvas!.Brightness = 1;
    }
}
