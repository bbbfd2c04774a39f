using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Fades in whenever it is switched on.</summary>
[Needs(typeof(CanvasGroup))]
public class Appearing : Component
{
    public float time = 0.2f;

    protected override void Enabled()
    {
        var group = Get<CanvasGroup>();
        group.Alpha = 0;
        group.FadeTo(1, time).OnRealTime().Tag(this);
    }

    protected override void Disabled() => Tween.Kill(this);
}
