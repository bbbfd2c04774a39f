using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Fades one drawn thing between shares of the alpha that it was made with. A whole tree fades when each of its things
/// has one: <c>root.Tell&lt;RendererColorAnimControl, Param&gt;(fade, static (part, p) => part.MC_Fade(p), below: true)</c>
/// </summary>
public class RendererColorAnimControl : Component
{
    public enum TargetType { Unset, CanvasGroup, Image, Light, Renderer, SpriteRenderer, Text }

    public class Param
    {
        /// <summary>The share at which the fade starts; below 0 it starts from where it is.</summary>
        public float startValueFloat = -1;
        public float endValueFloat, duration;

        /// <summary>The fade goes on while the game stands still.</summary>
        public bool timeIgnore;
        public Action onComplete;
    }

    Component target;
    float orignAlpha;
    Tween running;

    public TargetType targetType => target switch
    {
        SpriteRenderer => TargetType.SpriteRenderer,
        Renderer => TargetType.Renderer,
        Image => TargetType.Image,
        Text => TargetType.Text,
        Light => TargetType.Light,
        CanvasGroup => TargetType.CanvasGroup,
        _ => TargetType.Unset,
    };

    float Alpha
    {
        get => target switch { IColored picture => picture.Color.A, Light light => light.Intensity, CanvasGroup group => group.Alpha, _ => 0 };
        set
        {
            if (target is IColored picture) picture.SetAlpha(value);
            else if (target is Light light) light.Intensity = value;
            else if (target is CanvasGroup group) group.Alpha = value;
        }
    }

    public static void CreateChildrenRendererColorAnimControl(SceneObject root)
    {
        if (TargetOn(root) != null) root.GetOrAdd<RendererColorAnimControl>();
        foreach (var child in root.Children) CreateChildrenRendererColorAnimControl(child);
    }

    static Component TargetOn(SceneObject thing)
    {
        Component[] choices =
            [thing.Get<SpriteRenderer>(), thing.Get<Renderer>(), thing.Get<Image>(), thing.Get<Text>(), thing.Get<Light>(), thing.Get<CanvasGroup>()];
        return Array.Find(choices, choice => choice != null);
    }

    protected override void Created()
    {
        target = TargetOn(Object);
        orignAlpha = Alpha;
    }

    public void MC_Fade(Param p)
    {
        if (target == null)
        {
            p.onComplete?.Invoke();
            return;
        }
        if (p.startValueFloat >= 0) Alpha = p.startValueFloat * orignAlpha;

        // Its own animation would write the same alpha, so it waits.
        var animation = Get<ValueAnimation>();
        if (animation != null) Tween.Kill(animation);
        running?.Kill();
        running = Tween.To(this, () => Alpha, alpha => Alpha = alpha, p.endValueFloat * orignAlpha, p.duration).OnDone(() =>
        {
            if (animation != null && animation.playsWhenEnabled) animation.Play();
            p.onComplete?.Invoke();
        });
        if (p.timeIgnore) running.OnRealTime();
    }
}
