using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// The root of an effect template: a hit, a blast, a flame, a light. <see cref="EffectManager"/> makes and places it,
/// then calls <see cref="Init"/>; that is where a kind sets up each of its lives.
/// </summary>
public abstract class Effect : Component
{
    const float defaultDuration = 0.5f;

    public EffectPlayMode effectPlayMode;

    /// <summary>How many seconds it lasts when nobody hurries it.</summary>
    public float effectPlayDurationTime;

    /// <summary>How many seconds the action that it belongs to wants it to last.</summary>
    [NotAuthored] public float actionRequireDuration;

    /// <summary>The real time at which it went back to the pool; 0 while it is in use.</summary>
    [NotAuthored] public float freeTime;
    [NotAuthored] public bool isFree;

    /// <summary>Made outside the pool: it lives and dies with the object that carries it.</summary>
    [NotAuthored] public bool unmanaged;

    (Renderer Renderer, SortingLayer Layer, int Order)[] authoredOrders;

    /// <summary>All that draws for it, each with the layer and the order that the template gives it.</summary>
    (Renderer Renderer, SortingLayer Layer, int Order)[] renderers =>
        authoredOrders ??= [.. Object.AllBelow<Renderer>(inactiveToo: true).Select(r => (r, r.SortingLayer, r.Order))];

    protected override void Created() => EffectPostProcessingBehaviour.AddEffect(this);
    protected override void Destroyed() => EffectPostProcessingBehaviour.RemoveEffect(this);

    /// <summary>Begins from its first moment, in this colour.</summary>
    public abstract void Init(Color color);

    public virtual void Play() { }
    public virtual void Stop() { }

    /// <summary>Goes back to its first look, when the model that carries it begins a new life.</summary>
    public virtual void Reset() { }

    /// <summary>Takes what the model's node says about the effect that is made on it.</summary>
    public virtual void ApplyParams(EffectParams effectParams, Color effectColor, float effectScale) { }

    /// <param name="referenceDuration">Its natural length, unless the template knows one.</param>
    /// <param name="requireDuration">The length that is wanted; 0 for the natural one.</param>
    public virtual void SetDuration(float referenceDuration, float requireDuration)
    {
        if (effectPlayDurationTime <= 0) effectPlayDurationTime = referenceDuration > 0 ? referenceDuration : defaultDuration;
        actionRequireDuration = requireDuration > 0 ? requireDuration : effectPlayDurationTime;
    }

    public virtual float GetPlayDuration() => effectPlayDurationTime;

    public void Free() => EffectManager.Free(this);

    // The same as Play, for events of templates and for scripts.
    public virtual void MC_EffectPlay() => Play();
    public virtual void MC_EffectStop() => Stop();
    public virtual void MC_EffectFree() => Free();

    // ---- what is drawn over what ----

    /// <summary>Draws with its owner: on the same layer, this many orders in front of it.</summary>
    public Effect SortOrder(Renderer orderOwner, int orderBase)
    {
        if (orderOwner == null) return this;
        foreach (var (renderer, _, order) in renderers)
        {
            renderer.SortingLayer = orderOwner.SortingLayer;
            renderer.Order = orderBase + orderOwner.Order + order;
        }
        return this;
    }

    public Effect SortOrder(Unit unit, int orderBase) => SortOrder(HullRendererOf(unit), orderBase);

    /// <summary>Forgets the owner of a former life.</summary>
    internal void SortAsAuthored()
    {
        foreach (var (renderer, layer, order) in renderers)
        {
            renderer.SortingLayer = layer;
            renderer.Order = order;
        }
    }

    /// <summary>Lets one renderer draw with a unit. Its present order is added, so this is done once.</summary>
    public static void SetOrder(Unit unit, Renderer renderer, int orderBase)
    {
        var hull = HullRendererOf(unit);
        if (hull == null || renderer == null) return;
        renderer.SortingLayer = hull.SortingLayer;
        renderer.Order += orderBase + hull.Order;
    }

    public static void SetOrder(Unit unit, SceneObject goWtihrenderer, int orderBase) =>
        SetOrder(unit, goWtihrenderer.GetBelow<Renderer>(inactiveToo: true), orderBase);

    static Renderer HullRendererOf(Unit unit) => unit.mainFrame != null ? unit.mainFrame.Get<Renderer>() : null;

    /// <summary>Adds what it shows at present to the list of a pass that draws effects alone.</summary>
    public void RenderPostprocess(List<Renderer> cmd)
    {
        if (!Object.IsActive) return;
        foreach (var (renderer, _, _) in renderers)
            if (renderer.On) cmd.Add(renderer);
    }
}

/// <summary>On a model's node: tunes the effect that is made on it.</summary>
public class EffectParams : Component
{
    public bool useColor = true;
    public Color color = Color.White;
}

public class EffectParamsHalo : EffectParams
{
    /// <summary>In world units.</summary>
    public float sizeX = 4, sizeY = 4;
}
