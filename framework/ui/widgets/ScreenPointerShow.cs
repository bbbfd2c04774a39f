using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Marks for a moment where a finger has left the screen.</summary>
public class ScreenPointerShow : Component
{
    static ScreenPointerShow instance;

    public Image pointer;

    protected override void Created()
    {
        instance = this;
        pointer.Object.IsOn = false;
    }

    public static void Clear()
    {
        if (instance != null) instance.pointer.Object.IsOn = false;
    }

    public static void Reset()
    {
        Clear();
        if (instance != null) Tween.Kill(instance);
    }

    protected override void Frame()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase != TouchPhase.Ended) continue;
            Mark(touch);
            return;
        }
    }

    void Mark(Touch touch)
    {
        Tween.Kill(this);
        var mark = pointer.Object;
        mark.IsOn = true;
        pointer.Alpha = 0.6f;
        pointer.Rect.LocalPosition = UiRect.Of(Object).FromScreen(touch.Position);
        mark.LocalScale = default;
        mark.ScaleTo(1, 0.1f).OnRealTime().Tag(this);
        mark.ScaleTo(0, 0.2f).Delay(0.2f).OnRealTime().Tag(this).OnDone(() => mark.IsOn = false);
        pointer.FadeTo(0, 0.2f).Delay(0.2f).OnRealTime().Tag(this);
    }
}
