using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Dims its object while the toggle is off: the label of a tab that is not chosen.</summary>
[Needs(typeof(CanvasGroup))]
public class DimsWhileOff : Component
{
    public TavoToggle toggle;
    public float alpha = 0.6f;

    protected override void Late() => Get<CanvasGroup>().Alpha = toggle.isOn ? 1 : alpha;
}
