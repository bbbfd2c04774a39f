using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// On a camera: the place for a glow pass over effects and shields alone. The glow is painted into our pictures, so the
/// pass is off, nothing is listed, and the camera's picture stays as it is.
/// </summary>
[Needs(typeof(Camera))]
public class EffectPostProcessingBehaviour : Component
{
    public static bool enableEffectPPOnly;

    static readonly List<Effect> _effects = [];
    static readonly List<Component> _shields = [];

    public static IReadOnlyList<Effect> effects => _effects;
    public static IReadOnlyList<Component> shields => _shields;

    public static void AddEffect(Effect s) => Enlist(_effects, s);
    public static void AddShield(Component s) => Enlist(_shields, s);
    public static void RemoveEffect(Effect s) => _effects.Remove(s);
    public static void RemoveShield(Component s) => _shields.Remove(s);

    static void Enlist<T>(List<T> list, T member)
    {
        if (enableEffectPPOnly && !list.Contains(member)) list.Add(member);
    }

    protected override void Enabled()
    {
        if (!enableEffectPPOnly) return;
        foreach (var root in Scene.All.SelectMany(scene => scene.Roots))
            foreach (var effect in root.AllBelow<Effect>()) AddEffect(effect);
    }

    /// <summary>Called when the camera jumps. Nothing here remembers former frames, so there is nothing to forget.</summary>
    public void ResetTemporalEffects() { }
}
