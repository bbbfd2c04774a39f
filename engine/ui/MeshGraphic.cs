using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A shape of its own, filled anew whenever it was marked.</summary>
public abstract class MeshGraphic : Graphic
{
    readonly Mesh mesh = new();
    Vector2 filledSize = new(float.NaN);

    public virtual Texture Texture => Texture.White;

    /// <summary>Adds points around the pivot, within <see cref="UiRect.Area"/>. The graphic's colour comes on top.</summary>
    protected abstract void Fill(Mesh mesh);

    /// <summary>The shape has changed.</summary>
    public void MarkDirty() => filledSize = new Vector2(float.NaN);

    protected override void Changed() => MarkDirty();

    internal override void Prepare()
    {
        if (filledSize == Rect.Size) return;
        filledSize = Rect.Size;
        mesh.Clear();
        Fill(mesh);
    }

    internal override void Draw(Batch batch, in Matrix3x2 place, Color shade) => batch.Mesh(mesh, Texture, place, Color * shade);
}
