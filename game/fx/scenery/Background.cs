using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>From a layer that stays where it is to one that nearly keeps up with the camera, and so seems farthest.</summary>
public enum BackgroundLayer { BL0, BL1, BL2, BL3 }

/// <summary>One layer of stars behind a map. Behind an editor it is a single picture instead, as wide as the screen.</summary>
public class Background : Component
{
    const int fieldHalf = 4000, cellSize = 300, shapedPercent = 8, breathingPercent = 10;
    const float editorDepth = 50;

    static readonly (float Follow, float Depth, Vector2 StarScale)[] layers =
        [(0, 0, new(0.3f, 0.8f)), (0.55f, 30, new(1, 1.5f)), (0.75f, 40, new(1.5f, 2)), (0.95f, 50, new(2, 3))];

    static readonly Color[] starColors =
    [
        new(1, 0, 0), new(0.4f, 0.7254902f, 0.99607843f), new(0.23529412f, 0, 0.7529412f),
        new(0, 1, 0), new(1, 0.92156863f, 0.015686275f), Color.White,
    ];

    public BackgroundLayer layer = BackgroundLayer.BL1;

    /// <summary>Stars in each of the 27 by 27 cells.</summary>
    public int RandomStarCount = 1;

    Template coloredStar, shapedStar;
    Sprite[] shapes;

    static bool IsOnMap => Common.gameState is GameState.Sector or GameState.WorldMap;
    static bool IsInEditor => Common.gameState is GameState.Lab or GameState.UnitEditor;

    protected override void Start()
    {
        if (!IsOnMap) return;
        coloredStar = Resources.Load<Template>("Other/Star/StarA");
        shapedStar = Resources.Load<Template>("Other/Star/StarB");
        shapes = [.. Enumerable.Range(1, 3).Select(n => Resources.Load<Sprite>("Other/Star/StarSpriteB" + n))];
        for (var x = -fieldHalf; x <= fieldHalf; x += cellSize)
            for (var y = -fieldHalf; y <= fieldHalf; y += cellSize)
                for (var i = 0; i < RandomStarCount; i++) MakeStar(x, y);
    }

    void MakeStar(int cellX, int cellY)
    {
        var dice = Dice.Looks;
        var isShaped = dice.Range(0, 100) < shapedPercent;
        var star = (isShaped ? shapedStar : coloredStar).Copy<SpriteRenderer>(Object);
        // Stars stray far from their cells, or the grid would show.
        star.Object.LocalPosition = new Vector3(cellX + dice.Range(-600f, 900f), cellY + dice.Range(-600f, 900f), 1);
        var scale = isShaped ? new Vector2(0.8f, 1.2f) : layers[(int)layer].StarScale;
        star.Object.LocalScale *= dice.Range(scale.X, scale.Y);
        if (isShaped) (star.Sprite, star.Object.Angle) = (dice.OneOf(shapes), dice.Range(0f, 360f));
        else star.Color = dice.OneOf(starColors);

        if (dice.Range(0, 100) >= breathingPercent) return;
        var breath = star.Object.GetOrAdd<SpriteMotion>();
        breath.isBreath = true;
        breath.duration_Breath = isShaped ? dice.Range(2f, 4f) : dice.Range(0.75f, 1.75f);
    }

    protected override void Late()
    {
        var camera = Camera.Main;
        if (layer == BackgroundLayer.BL0 || camera == null) return;
        var (follow, depth, _) = layers[(int)layer];
        if (IsOnMap) Object.Position = new Vector3(camera.Object.Position2 * follow, depth);
        else if (IsInEditor)
        {
            Object.Position = new Vector3(camera.Object.Position2, editorDepth);
            Object.LocalScale *= camera.Seen(editorDepth).Size.X / Object.LocalScale.X;
        }
    }
}
