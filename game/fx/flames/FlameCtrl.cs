using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The flame of one thruster. It is made once and stays on its node; <see cref="FlameCtrl"/> works it.</summary>
public abstract class FlameEffectBase : Effect
{
    public abstract void StartFlame();
    public abstract void StopFlame();

    /// <summary>Called in every frame of a sprint.</summary>
    public virtual void StartSprint(float duration) { }

    /// <summary>Called when a sprint ends, and also when there was none.</summary>
    public virtual void StopSprint() { }
    public virtual void StartBack() { }
    public virtual void StopBack() { }
    public virtual void Shutdown() { }
}

/// <summary>
/// The thrusters of one hull or missile, in four groups. Movement says in every frame what it wants of them, so a group
/// that is doing that already costs one comparison.
/// </summary>
public class FlameCtrl
{
    public const int MAIN = 0, BACK = 1, LEFT = 2, RIGHT = 3;
    const int shutDown = -1, stopped = 0, playing = 1;

    /// <summary>How the names of each group's nodes begin.</summary>
    static readonly string[] nodeNames = ["FlameMain", "FlameBack", "FlameLeft", "FlameRight"];

    public readonly List<FlameEffectBase>[] flameEffects = [[], [], [], []];
    public readonly int[] inPlay = new int[4];

    /// <summary>Gives every "Flame…" child of the node its flame, unless it has one.</summary>
    public void AddEffect(SceneObject node, int faction, Model model)
    {
        if (SystemOptionHelper.displayEffectLevel == DisplayEffectLevel.PowerSaving) return;
        var style = Common.factions[faction].Style;
        for (var i = 0; i < node.ChildCount; i++)
        {
            var child = node.Child(i);
            if (child.ChildCount > 0 || !child.Name.StartsWith("Flame", StringComparison.Ordinal)) continue;
            var effect = EffectManager.CreateEffectOnChild("Flame", child, faction, model.color, model.scale, style, model.mainRenderer,
                KzConst.sortLayerFlameOrder);
            if (effect is FlameEffectBase flame && GroupOf(child.Name) is >= 0 and var group) flameEffects[group].Add(flame);
        }
    }

    static int GroupOf(string nodeName) => Array.FindIndex(nodeNames, name => nodeName.StartsWith(name, StringComparison.Ordinal));

    public void Start(int flameType) => Change(flameType, playing, static flame => flame.StartFlame());
    public void Stop(int flameType) => Change(flameType, stopped, static flame => flame.StopFlame());
    public void Shutdown(int flameType) => Change(flameType, shutDown, static flame => flame.Shutdown());

    public void StartSprint(int flameType, float duration)
    {
        foreach (var flame in flameEffects[flameType])
            if (flame != null) flame.StartSprint(duration);
    }

    public void StopSprint(int flameType) => ForGroup(flameType, static flame => flame.StopSprint());

    public void Clear() => ForAll(static flame => flame.Object.Destroy());
    public void EditMode_Show() => ForAll(static flame => flame.Object.IsOn = true);
    public void EditMode_Hide() => ForAll(static flame => flame.Object.IsOn = false);

    void Change(int group, int state, Action<FlameEffectBase> action)
    {
        if (inPlay[group] == state || flameEffects[group].Count == 0) return;
        ForGroup(group, action);
        inPlay[group] = state;
    }

    void ForGroup(int group, Action<FlameEffectBase> action)
    {
        foreach (var flame in flameEffects[group])
            if (flame != null) action(flame);
    }

    void ForAll(Action<FlameEffectBase> action)
    {
        for (var group = 0; group < flameEffects.Length; group++) ForGroup(group, action);
    }
}
