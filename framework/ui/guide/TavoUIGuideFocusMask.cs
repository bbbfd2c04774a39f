using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Darkens all but the areas of the step. Their light shrinks to its place and then breathes.</summary>
public class TavoUIGuideFocusMask : TavoUIGuideMask
{
    const string shader = "Hidden/TavoUI/UIGuide-FocusMask";
    const float fadeTime = 0.5f, breathTime = 0.2f, wide = 10000;

    float alpha = 1;

    Material material => _imageMask.Material;

    protected override void Created()
    {
        base.Created();
        alpha = _imageMask.Alpha;
        _imageMask.Material = new Material(shader);
    }

    // Lights the whole screen, so that nothing is seen of the mask; but it lies over everything already.
    void LightAll()
    {
        Tween.Kill(this);
        SetLight("", new Vector2(wide));
        SetLight("2", Vector2.Zero);
        material.Set("_Center", Vector2.Zero);
        _imageMask.Alpha = 0;
    }

    void SetLight(string hole, Vector2 halfSize)
    {
        material.Set("_Width" + hole, halfSize.X);
        material.Set("_Height" + hole, halfSize.Y);
    }

    public override void Hide()
    {
        base.Hide();
        LightAll();
    }

    public override void Show()
    {
        base.Show();
        LightAll();
    }

    public override void Execute(TavoUIGuideFocus[] focus, TavoUIGuideInfoMask infoMask, Action onLeave, float inputDelay)
    {
        base.Execute(focus, infoMask, onLeave, inputDelay > 0 ? inputDelay : fadeTime);
        FollowAreas();
        _imageMask.FadeTo(alpha * infoMask.darkness, fadeTime).OnRealTime().Tag(this);
        SetLight("", Vector2.Zero);
        Light(focus[0], "");
        Light(focus[1], "2");
    }

    void Light(TavoUIGuideFocus area, string hole)
    {
        if (!area.isValid) return;
        void Grow(float factor) => SetLight(hole, area.size * factor * TavoUIGuideFocus.litShare);
        Tween.Number(5, 1, fadeTime, Grow).OnRealTime().Tag(this)
            .OnDone(() => Tween.Number(1, 1.1f, breathTime, Grow).Loop(LoopKind.BackAndForth).OnRealTime().Tag(this));
    }

    protected override void Frame()
    {
        base.Frame();
        if (focus != null) FollowAreas();
    }

    void FollowAreas()
    {
        Follow(focus[0], "_Center");
        Follow(focus[1], "_Center2");
    }

    void Follow(TavoUIGuideFocus area, string center)
    {
        if (!area.isValid) return;
        area.UpdatePosition();
        material.Set(center, Object.Rect.FromScreen(area.position));
    }
}
