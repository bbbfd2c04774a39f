using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A cell on its way: it floats over its page, follows the pointer, and finds its way home.</summary>
public class FloatingCell(SceneObject cell)
{
    SceneObject home;

    public bool isAfloat { get; private set; }

    public void Lift(SceneObject page)
    {
        home = cell.Parent;
        isAfloat = true;
        cell.GetOrAdd<CanvasGroup>().CatchesHits = false;    // what lies below receives the drop
        var size = cell.Rect.Size;
        var place = cell.Position2;
        cell.SetParent(page, keepPlace: false);
        cell.Rect.AnchorMin = cell.Rect.AnchorMax = new Vector2(0.5f);
        (cell.Rect.Size, cell.Rect.LocalPosition) = (size, page.Rect.FromScreen(place));
        cell.MakeLast();
    }

    public void Follow(PointerEvent pointer)
    {
        if (!isAfloat) return;
        var own = cell.Rect;
        var page = cell.Rect.Parent;
        own.LocalPosition = Vector2.Clamp(page.FromScreen(pointer.Position), page.Min - own.Min, page.Max - own.Max);
    }

    public void PutBack()
    {
        isAfloat = false;
        cell.Get<CanvasGroup>().CatchesHits = true;
        cell.SetParent(home, keepPlace: false);
        cell.LocalScale = Vector2.One;
        cell.Rect.Stretch();
    }
}

/// <summary>Pulses while something that may be dropped here is dragged.</summary>
[Needs(typeof(Image))]
public class DropHighlight : Component
{
    const float faintest = 0.1f, pulseTime = 0.7f;

    public float delay;

    float fullAlpha;

    protected override void Created() => fullAlpha = Get<Image>().Alpha;

    protected override void Enabled()
    {
        Get<Image>().Alpha = fullAlpha;
        Get<Image>().FadeTo(faintest, pulseTime).Delay(delay).Loop(LoopKind.BackAndForth).OnRealTime().Tag(this);
    }

    protected override void Disabled() => Tween.Kill(this);
}

/// <summary>How a slot looks while something is dragged: larger and lit if the slot takes it, faint if not.</summary>
[Needs(typeof(CanvasGroup))]
public class SlotDragLook : Component
{
    const float inviting = 1.15f, faint = 0.5f, scaleTime = 0.25f;

    public DropHighlight highlight;

    public void Offer(bool takesIt) => Show(takesIt, takesIt ? 1 : faint);
    public void Rest() => Show(false, 1);

    /// <summary>Lets the player see for a moment what lies below it.</summary>
    public void ClearView(float seconds)
    {
        Get<CanvasGroup>().Alpha = 0;
        Get<CanvasGroup>().FadeTo(1, scaleTime).Delay(seconds).OnRealTime().Tag(this);
    }

    void Show(bool isLit, float alpha)
    {
        highlight.Object.IsOn = isLit;
        Get<CanvasGroup>().Alpha = alpha;
        Tween.Kill(this);
        Object.ScaleTo(isLit ? inviting : 1, scaleTime).OnRealTime().Tag(this);
    }

    protected override void Disabled()
    {
        Tween.Kill(this);
        highlight.Object.IsOn = false;
        Get<CanvasGroup>().Alpha = 1;
        Object.LocalScale = Vector2.One;
    }
}
