using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Stands beside a control of the battle's display, and can lift that control above the lesson's mask.</summary>
public class GuidePositionSetter : Component
{
    const float pulseTime = 0.25f, pulseScale = 1.2f, pulseAlpha = 0.6f;

    public SceneObject target;

    /// <summary>Where the object stands, from the target's middle, in halves of the target's size.</summary>
    public Vector2 offset;

    /// <summary>The lifted target pulses: in size, or else in opacity.</summary>
    public bool showFocusAnim, scaleOrFade = true;

    float oldScale = 1, oldAlpha = 1;
    SceneObject old;
    int oldIndex;

    protected override void Start()
    {
        var corners = target.Rect.WorldCorners();
        Object.Position2 = target.Position2 + (corners[2] - corners[0]) / 2 * offset;
    }

    public void MC_ShowFront()
    {
        if (old != null) return;
        old = target.Parent;
        oldIndex = target.SiblingIndex;
        oldScale = target.LocalScale.X;
        target.SetParent(Object.Parent);
        if (!showFocusAnim) return;
        if (!scaleOrFade) oldAlpha = target.GetOrAdd<CanvasGroup>().Alpha;
        var pulse = scaleOrFade ? target.ScaleTo(pulseScale * oldScale, pulseTime) : target.Get<CanvasGroup>().FadeTo(pulseAlpha, pulseTime);
        pulse.Loop(LoopKind.BackAndForth).Ease(Ease.OutSine).OnRealTime().Tag(this);
    }

    public void MC_Restore()
    {
        if (old == null) return;
        Tween.Kill(this);
        target.SetParent(old);
        target.SiblingIndex = oldIndex;
        old = null;
        if (!showFocusAnim) return;
        if (scaleOrFade) target.LocalScale = new Vector2(oldScale);
        else target.Get<CanvasGroup>().Alpha = oldAlpha;
    }
}
