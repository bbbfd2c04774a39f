namespace Lampwarden.Engine;

/// <summary>
/// Something that is seen by the cameras. What is drawn over what: first the sorting layer, then the order, then the
/// depth, and last the place in the hierarchy, where later is in front.
/// </summary>
public abstract class Renderer : Component, IColored
{
    public SortingLayer SortingLayer { get; set; }
    public int Order { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>Another shader than the plain one. Shared with others until somebody takes a <see cref="Material.Copy"/>.</summary>
    public Material? Material { get; set; }

    /// <summary>What it covers in the world.</summary>
    public abstract Area Bounds { get; }

    /// <summary>The batch has the renderer's material and depth already.</summary>
    protected abstract void Draw(Batch batch);

    internal void CallDraw(Batch batch) => Draw(batch);

    protected override void Enabled() => Stage.Add(this);

    /// <summary>What all active renderers at and below an object cover; empty when there is none.</summary>
    public static Area BoundsOf(SceneObject thing)
    {
        Area? all = null;
        foreach (var renderer in thing.AllBelow<Renderer>())
            if (renderer.IsRunning) all = all is { } known ? known.With(renderer.Bounds) : renderer.Bounds;
        return all ?? default;
    }

    // Whether the stage has it in its list.
    internal bool IsOnStage;
    internal float Depth;
}
