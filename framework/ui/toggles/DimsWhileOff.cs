using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Steps back while its toggle is off: the label of a tab.</summary>
[Needs(typeof(CanvasGroup))]
public class DimsWhileOff : Component
{
    public TavoToggle toggle;
    public float alpha = 0.6f;

    protected override void Late() => Get<CanvasGroup>().Alpha = toggle.isOn ? 1 : alpha;
}
