using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Repeats a panel's texture instead of stretching it; strips along its edges are shorter by one tile. No screen uses it at present.
/// </summary>
[Needs(typeof(RawImage))]
public class PanelImageTile : Component
{
    public float tilePixels = 32;
    public bool hasEdgeImage;

    protected override void Start()
    {
        var tiles = Object.Rect.Size / tilePixels;
        Tile(Object, tiles.X, tiles.Y);
        if (!hasEdgeImage) return;
        Tile(Object.Find("Left"), 1, tiles.Y - 1);
        Tile(Object.Find("Right"), 1, tiles.Y - 1);
        Tile(Object.Find("Top"), tiles.X - 1, 1);
        Tile(Object.Find("Bottom"), tiles.X - 1, 1);
    }

    static void Tile(SceneObject panel, float across, float up)
    {
        if (panel != null && panel.Get<RawImage>().Lives(out var image)) image.Piece = new Area(0, 0, across, up);
    }
}
