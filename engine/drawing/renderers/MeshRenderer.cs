namespace Lampwarden.Engine;

/// <summary>Shows a shape that code has built: beams, shields, fans.</summary>
public class MeshRenderer : Renderer
{
    public Mesh Mesh { get; set; } = new();
    public Texture Texture { get; set; } = Texture.White;

    public override Area Bounds => Mesh.Bounds.Placed(Object.World);

    protected override void Draw(Batch batch) => batch.Mesh(Mesh, Texture, Object.World, Color);
}
