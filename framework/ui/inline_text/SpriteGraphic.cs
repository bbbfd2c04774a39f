using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Draws the icons of a text that come from one asset. The text says where they stand.</summary>
public class SpriteGraphic : MeshGraphic
{
    /// <summary>For icons that move: pictures of each, and how many of them are seen in a second.</summary>
    public int _cellAmount = 1;
    public float _speed;

    SpriteAsset spriteAsset;

    protected virtual string shader => "Hidden/TavoUI/InlineText";

    public SpriteGraphic() => CatchesHits = false;

    public override Texture Texture => spriteAsset?.TexSource ?? base.Texture;
    public bool inUse => spriteAsset != null;

    // Corners on the screen and on the texture, four for each icon.
    [NotAuthored] public List<Vector2> Vertices = [], UVs = [];

    public void InitSpriteAsset(SpriteAsset spriteAsset)
    {
        this.spriteAsset = spriteAsset;
        Vertices.Clear();
        UVs.Clear();
        Material = spriteAsset is { IsStatic: false } ? MakeMaterial() : null;    // icons that do not move are drawn with all other pictures
        MarkDirty();
    }

    public void NoUse() => InitSpriteAsset(null);

    Material MakeMaterial()
    {
        var material = new Material(shader);
        material.Set("_CellAmount", _cellAmount);
        material.Set("_Speed", _speed);
        material.Switch("EMOJI_ANIMATION", true);
        return material;
    }

    protected override void Fill(Mesh mesh)
    {
        for (var i = 0; i < Vertices.Count; i++)
        {
            mesh.AddPoint(Vertices[i], UVs[i], Color.White);
            if (i % 4 == 3) mesh.AddQuad(i - 3, i - 2, i - 1, i);
        }
    }
}
