using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Graphics in software compile a shader anew for every two kinds of texture that meet in it, which takes three frames or more.
/// This lets them all meet once, unseen, so that the first beam of a battle does not stall it.
/// </summary>
sealed class Rehearsal : Renderer
{
    /// <summary>What the driver tells textures apart by.</summary>
    readonly record struct Sort(bool Repeats, bool HasSmallCopies, bool IsWidthRound, bool IsHeightRound, bool IsOnePixel);

    Texture[] cast = [];

    public override Area Bounds => new(new Vector2(-1e6f), new Vector2(1e6f));

    public static void Hold(SceneObject place, IEnumerable<Texture> textures)
    {
        if (!Gpu.IsSoftware || Window.DrawsSeldom) return;
        place.Add<Rehearsal>().cast = [.. textures.Append(GlyphAtlas.FirstPage).Append(Texture.White).DistinctBy(SortOf)];
    }

    static Sort SortOf(Texture texture) =>
        new(texture.Repeats, texture.HasSmallCopies, int.IsPow2(texture.Width), int.IsPow2(texture.Height), texture.Size == Vector2.One);

    // Beside a texture that is drawn alone, the driver still sees the second one of the run before. At the end of its own round, that is
    // the texture itself.
    protected override void Draw(Batch batch)
    {
        for (var second = 0; second < cast.Length; second++)
            for (var step = 1; step <= cast.Length; step++)
            {
                batch.BeginRun();
                batch.Quad(cast[(second + step) % cast.Length], Matrix3x2.Identity, default, default, Color.Clear);
                batch.Quad(cast[second], Matrix3x2.Identity, default, default, Color.Clear);
            }
        cast = [];
    }
}
