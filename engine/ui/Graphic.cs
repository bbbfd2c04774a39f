using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Something of the interface that is seen, or that catches the pointer unseen.</summary>
public abstract class Graphic : UiElement, IColored
{
    public virtual Color Color { get; set; } = Color.White;
    public float Alpha { get => Color.A; set => Color = Color.WithAlpha(value); }
    public Material? Material { get; set; }

    /// <summary>Keeps the pointer from everything below, even at alpha 0.</summary>
    public bool CatchesHits { get; set; } = true;

    /// <summary>Brings its shape up to date, after the layout and before anybody draws.</summary>
    internal virtual void Prepare() { }

    /// <param name="shade">What the groups above do to all colours.</param>
    internal abstract void Draw(Batch batch, in Matrix3x2 place, Color shade);
}
