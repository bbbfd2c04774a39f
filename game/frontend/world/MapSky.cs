using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A layer of the sky behind a map. It follows the camera nearly all the way, and so looks far off.</summary>
public abstract class MapSkyLayer : Component
{
    protected static readonly float[] layerRel = [0.985f, 0.95f, 0.9f, 0.8f], layerZ = [2900, 2850, 2850, 2850];

    public BackgroundLayer layer;

    protected abstract void Follow(Vector3 camera);

    public void InitPosition()
    {
        if (KzWorldMapCamera.current != null) Follow(KzWorldMapCamera.current.Object.Position);
    }

    protected override void Late() => InitPosition();
}

/// <summary>A layer of the sky at a fixed depth, for a flat camera.</summary>
public class KzWorldMapBackground2 : MapSkyLayer
{
    protected override void Follow(Vector3 camera) =>
        Object.LocalPosition = new Vector3(camera.X * 1.05f, camera.Y * layerRel[(int)layer], layerZ[(int)layer]);
}

/// <summary>A layer of the sky at a fixed distance from the camera.</summary>
public class KzWorldMapBackground3D : MapSkyLayer
{
    protected override void Follow(Vector3 camera) =>
        Object.LocalPosition = new Vector3(camera.X * layerRel[(int)layer], camera.Y * layerRel[(int)layer], camera.Z + layerZ[(int)layer]);
}

/// <summary>A layer of nearer things, which only follow the camera up and down.</summary>
public class KzWorldMapBackgroundLayerMover : MapSkyLayer
{
    static readonly float[] followed = [0.9f, 0.7f, 0.5f, 0.2f];

    float orignY;

    protected override void Created() => orignY = Object.Position.Y;
    protected override void Follow(Vector3 camera) => Object.Position = Object.Position with { Y = camera.Y * followed[(int)layer] + orignY };
}

/// <summary>A cloud that drifts across the map and changes between two colours.</summary>
[Needs(typeof(SpriteRenderer))]
public class KzWorldMapNebula2 : Component
{
    const float edge = 1300;

    public Color color1 = Color.White, color2 = Color.White;

    float speed, alpha, phase;

    protected override void Created()
    {
        speed = Dice.Looks.Range(7f, 14f);
        phase = Dice.Looks.Range(0f, 3f);
        alpha = Get<SpriteRenderer>().Color.A;
        Object.Angle = Dice.Looks.Range(0f, 360f);
    }

    protected override void Frame()
    {
        if (Clock.RealDelta > 0.5f) return;
        var x = Object.Position.X + speed * Clock.Delta;
        Object.Position = Object.Position with { X = x > edge ? -edge : x };
        var time = Clock.Now + phase;
        Get<SpriteRenderer>().Color = Color.Lerp(color1, color2, Maths.PingPong(time, 10) / 10)
            .WithAlpha(alpha * (0.35f + 0.35f * Maths.PingPong(time, 3) / 3));
    }
}

/// <summary>A cloud that sways and breathes in its place.</summary>
[Needs(typeof(SpriteRenderer))]
public class KzWorldMapNebulaHelper : Component
{
    const float sway = 250;

    float swayTime, x, alpha, phase, cycle, baseAlpha;

    protected override void Created()
    {
        x = Object.Position.X;
        alpha = Get<SpriteRenderer>().Color.A;
        swayTime = Dice.Looks.Range(50, 80);
        phase = Dice.Looks.Range(0f, 15f);
        cycle = Dice.Looks.Range(3f, 6f);
        baseAlpha = Dice.Looks.Range(0.2f, 0.5f);
    }

    protected override void Frame()
    {
        Object.Position = Object.Position with { X = x + sway * Maths.PingPong(Clock.Now, swayTime) / swayTime };
        var cloud = Get<SpriteRenderer>();
        cloud.Color = cloud.Color.WithAlpha(alpha * Maths.Lerp(baseAlpha, 1, Maths.PingPong(Clock.Now + phase, cycle) / cycle));
    }
}

/// <summary>The gate to the endless dark: it turns and pulses.</summary>
public class KzWorldMapEndlessHelper : Component
{
    public SpriteRenderer core;

    /// <summary>Degrees a second; clockwise unless <see cref="rotateDir"/> is set.</summary>
    public float rotateSpeed = 8;
    public bool rotateDir;

    float coreAlpha, coreScale;

    protected override void Created()
    {
        coreAlpha = core.Color.A;
        coreScale = core.Object.LocalScale.X;
    }

    protected override void Frame()
    {
        core.Object.LocalAngle += (rotateDir ? rotateSpeed : -rotateSpeed) * Clock.Delta;
        Pulse(core, coreAlpha, coreScale, 0.025f, Clock.Now);
    }

    /// <summary>Lets a picture pulse. It is brightest when it is smallest.</summary>
    protected static void Pulse(SpriteRenderer picture, float alpha, float scale, float swell, float time)
    {
        picture.Color = picture.Color.WithAlpha(alpha * (0.5f + 0.25f * Maths.PingPong(time, 2)));
        picture.Object.LocalScale = new Vector2(scale * (1 + swell * Maths.PingPong(time + 2, 2)));
    }
}

/// <summary>A black hole: it turns and pulses within a halo that pulses against it.</summary>
public class KzWorldMapHoleHelper : KzWorldMapEndlessHelper
{
    public SpriteRenderer halo;

    float haloAlpha, haloScale;

    public KzWorldMapHoleHelper() => rotateSpeed = 5;

    protected override void Created()
    {
        base.Created();
        haloAlpha = halo.Color.A;
        haloScale = halo.Object.LocalScale.X;
    }

    protected override void Frame()
    {
        base.Frame();
        Pulse(halo, haloAlpha, haloScale, 0.05f, Clock.Now + 2);
    }
}

/// <summary>Tones down the point lights below it on the one kind of phone that shows them too bright.</summary>
public class KzWorldLightController : Component
{
    protected override void Created()
    {
        foreach (var light in Object.AllBelow<Light>())
        {
            TavoLog.Debug2($"KzWorldLightController report: {KzUtils.TraceName(light)}: intensity={light.Intensity}");
            if (OperatingSystem.IsIOS()) light.Intensity *= 0.1f;
        }
    }
}
