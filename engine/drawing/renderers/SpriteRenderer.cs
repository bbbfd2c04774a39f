using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Shows a picture where its object is.</summary>
public class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }

    /// <summary>A size to stretch it to, around its pivot; zero keeps the picture's own. A border keeps its width.</summary>
    public Vector2 Size { get; set; }

    Area Area => Sprite == null ? default : Size == Vector2.Zero ? Sprite.Area : new Area(-Sprite.Pivot * Size, (Vector2.One - Sprite.Pivot) * Size);

    public override Area Bounds => Area.Placed(Object.World);

    protected override void Draw(Batch batch)
    {
        if (Sprite == null) return;
        if (Size == Vector2.Zero) batch.Sprite(Sprite, Object.World, Color);
        else if (Sprite.HasBorder) batch.Sliced(Sprite, Object.World, Area, Color);
        else batch.Sprite(Sprite, Object.World, Area, Color);
    }
}
