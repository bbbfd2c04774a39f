using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>What a lesson lays over a battle: the dialog in which it speaks, a dark mask, and overlays that explain the display.</summary>
[Needs(typeof(CanvasGroup))]
public class TutorialPanel : Component
{
    public SceneObject dialogMain, mask;
    public TextKeyboardEffect text;

    /// <summary>The lights of the display that the lesson has set pulsing.</summary>
    public readonly HashSet<Image> lights = [];

    public SceneObject this[string overlay] => Object.Find(overlay);

    public TextKeyboardEffect TextOf(string key)
    {
        text.key = key;
        text.RefreshFromLang();
        return text;
    }

    /// <summary>Darkens all but the controls that an overlay points at.</summary>
    public void Lift(SceneObject overlay)
    {
        overlay.IsOn = mask.IsOn = true;
        foreach (var setter in overlay.AllBelow<GuidePositionSetter>()) setter.MC_ShowFront();
    }

    public void Restore(SceneObject overlay)
    {
        foreach (var setter in overlay.AllBelow<GuidePositionSetter>(inactiveToo: true)) setter.MC_Restore();
        overlay.IsOn = mask.IsOn = false;
    }

    public void LightsOff()
    {
        foreach (var light in lights.Where(light => light != null))
        {
            Tween.Kill(light);
            light.FadeTo(0, 0.1f).OnRealTime();
        }
        lights.Clear();
    }

    /// <summary>Hides the panel as it is, or shows it again.</summary>
    public void Hide(bool yes)
    {
        var group = Get<CanvasGroup>();
        group.Alpha = yes ? 0 : 1;
        group.CatchesHits = !yes;
    }

    public void Clear()
    {
        LightsOff();
        foreach (var overlay in Object.Children.ToList()) Restore(overlay);
    }
}
