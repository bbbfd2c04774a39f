using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>The hand and the rings about its finger tip, which turn for as long as it is seen.</summary>
[Needs(typeof(TavoUIGuidePointer))]
public abstract class PointerGesture : Component
{
    const float turnTime = 0.25f;

    public Image mouse, pointCircle, pointCircleInner;

    protected TavoUIGuidePointer pointer { get; private set; }

    protected override void Created()
    {
        pointer = Get<TavoUIGuidePointer>();
        pointer.onShow = Appear;
    }

    protected override void Enabled()
    {
        Spin(pointCircle, 30);
        Spin(pointCircleInner, -60);
    }

    protected override void Disabled()
    {
        Tween.Kill(this);
        Tween.Kill(pointCircle);
    }

    void Spin(Image ring, float angle) => ring.Object.TurnBy(angle, turnTime).Loop(LoopKind.Onward).OnRealTime().Tag(this);

    void Appear(float time)
    {
        pointCircle.Object.LocalScale = mouse.Object.LocalScale = default;
        Scale(mouse, 1, time, this);
    }

    protected static Tween Scale(Image part, float scale, float time, object tag) => part.Object.ScaleTo(scale, time).OnRealTime().Tag(tag);
}

/// <summary>Taps.</summary>
public class Pointer_NormalClick : PointerGesture
{
    protected override void Created()
    {
        base.Created();
        pointer.onLoop = Tap;
    }

    void Tap(float time)
    {
        pointCircle.Object.LocalScale = default;
        Scale(pointCircle, 1, 0.2f, this);
        Scale(pointCircle, 0, 0.2f, this).Delay(0.4f);
        Scale(mouse, 0.8f, 0.2f, this);
        Scale(mouse, 1, 0.2f, this).Delay(0.3f);
    }
}

/// <summary>Presses, drags and lets go.</summary>
public class Pointer_NormalDrag : PointerGesture
{
    public Text text;

    protected override void Created()
    {
        base.Created();
        pointer.onLoop = null;
        pointer.onDragPress = Press;
        pointer.onDragMove = Move;
        pointer.onDragRelease = Release;
    }

    protected override void Enabled()
    {
        base.Enabled();
        text.Object.ScaleTo(1.15f, 0.2f).Loop(LoopKind.BackAndForth).OnRealTime().Tag(this);
    }

    // The ring closes about the finger and then throbs.
    void Press(float pressTime, float holdTime)
    {
        Tween.Kill(pointCircle);
        pointCircle.Object.LocalScale = default;
        Ring(1, 0.66f * pressTime);
        Ring(0.55f, 0.33f * pressTime).Delay(0.66f * pressTime);
        Ring(0.85f, 0.2f).Delay(pressTime).Loop(LoopKind.BackAndForth);
        Scale(mouse, 0.8f, pressTime, pointCircle);
    }

    void Move(float dragTime)
    {
        Tween.Kill(pointCircle);
        Ring(0.45f, 0.1f);
        Ring(0.55f, 0.2f).Delay(0.1f).Loop(LoopKind.BackAndForth);
    }

    void Release(float time)
    {
        Tween.Kill(pointCircle);
        Ring(0, time);
        Scale(mouse, 1, time, pointCircle);
    }

    Tween Ring(float scale, float time) => Scale(pointCircle, scale, time, pointCircle);
}
