using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A star that twinkles. Near ones drift, all in one direction, and come back on the other side of the field.</summary>
public class KzStar : Component
{
    /// <summary>The layers from far to near: the range of a star's size, that of the seconds from faint to bright, and its speed.</summary>
    static readonly (Vector2 Size, Vector2 Circle, float Speed)[] depthLayers =
    [
        (new(0.3f, 0.8f), new(2, 4), 0),
        (new(0.4f, 0.8f), new(1, 2), 4),
        (new(0.5f, 0.7f), new(0.5f, 1.5f), 8),
    ];

    static Vector2? _moveDir;

    public SpriteRenderer m_Renderer, m_HaloRenderer;
    [NotAuthored] public int layer;

    float coreAlphaMin, coreAlphaMax, haloAlphaMin, haloAlphaMax, circle, modeRate, speed;

    /// <summary>How many stars stand together in one place, at random.</summary>
    public static int ClusterSize() => Dice.Looks.Range(0, 100) switch { < 25 => 3, < 60 => 2, _ => 1 };

    protected override void Created()
    {
        _moveDir ??= Vector2.Normalize(new Vector2(Dice.Looks.Range(0, 2) * 2 - 1, Dice.Looks.Range(-0.3f, 0.3f)));
        modeRate = Dice.Looks.Range(0.5f, 1.5f);
        coreAlphaMax = m_Renderer.Color.A;
        coreAlphaMin = coreAlphaMax / Dice.Looks.Range(3f, 5f);
        haloAlphaMax = m_HaloRenderer.Color.A;
        haloAlphaMin = haloAlphaMax / Dice.Looks.Range(8f, 10f);
    }

    protected override void Start() => _Set();

    /// <param name="l">0 is far, 2 is near.</param>
    public void SetDepthLayer(int l)
    {
        layer = l;
        speed = 0;
        if (l < 0 || l >= depthLayers.Length) return;
        var depth = depthLayers[l];
        Object.LocalScale = new Vector2(Object.LocalScale.X * Dice.Looks.Range(depth.Size.X, depth.Size.Y));
        circle = Dice.Looks.Range(depth.Circle.X, depth.Circle.Y);
        speed = depth.Speed;
    }

    /// <summary>Shows the present moment of the twinkle; a star without a layer shines steadily.</summary>
    public void _Set()
    {
        var brightness = circle > 0 ? Pulse.At(Clock.Now, circle) : 1;
        m_Renderer.SetAlpha(Maths.Lerp(coreAlphaMin, coreAlphaMax, brightness));
        m_HaloRenderer.SetAlpha(Maths.Lerp(haloAlphaMin, haloAlphaMax, brightness));
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        _Set();
        if (layer == 0) return;
        var place = Object.Position2 + _moveDir.Value * (speed * modeRate * Clock.Delta);
        Object.Position2 = new Vector2(Wrapped(place.X, KzConst.battleFieldHalfX), Wrapped(place.Y, KzConst.battleFieldHalfY));
    }

    static float Wrapped(float value, float half) => value > half ? value - 2 * half : value < -half ? value + 2 * half : value;
}
