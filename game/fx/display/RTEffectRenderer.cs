using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

public enum RTEffectType { Outterline, Glow }

/// <summary>Takes a picture of a unit alone, far from everything else, with room around it for a rim or a glow.</summary>
[Needs(typeof(Camera))]
public class RTEffectGenerator : Component
{
    static RTEffectGenerator m_Instance;

    public static RTEffectGenerator Inst()
    {
        if (m_Instance != null) return m_Instance;
        var studio = new SceneObject("RTCamera") { Position = Const.FAR_AWAY with { Y = -Const.FAR_AWAY.Y, Z = -10 } };
        m_Instance = studio.Add<RTEffectGenerator>();
        var camera = studio.Get<Camera>();
        camera.On = false;
        camera.ClearColor = Color.Clear;
        return m_Instance;
    }

    /// <summary>The picture has a pixel for each world unit.</summary>
    /// <param name="x">Comes in as the unit's width and leaves as the picture's; y does the same for the height.</param>
    public RenderTexture Create(RTEffectType type, Unit target, ref float x, ref float y)
    {
        if (!Enum.IsDefined(type)) return null;
        var room = type == RTEffectType.Glow ? 4 : 2;
        (x, y) = (x * room, y * room);
        var picture = new RenderTexture($"{type} of {target.Name}", Math.Max(1, (int)x), Math.Max(1, (int)y));

        var thing = target.Object;
        var place = (thing.LocalPosition, thing.LocalAngle, thing.LocalScale);
        (thing.LocalScale, thing.Angle, thing.Position) = (Vector2.One, 0, Object.Position with { Z = 0 });
        var camera = Get<Camera>();
        camera.Target = picture;
        camera.Size = y / 2 * MathF.Abs(thing.Scale.Y);
        camera.DrawNow();
        camera.Target = null;
        (thing.LocalPosition, thing.LocalAngle, thing.LocalScale) = place;
        return picture;
    }
}

/// <summary>A soft rim or a glow behind a unit that follows its shape.</summary>
[Needs(typeof(SpriteRenderer))]
public class RTEffectRenderer : Component
{
    public bool alphaBreath;

    Material m_Material;
    RenderTexture m_RT;

    public Color color { get => m_Material.Color; set => m_Material.Color = value; }

    public static RTEffectRenderer FindOrCreate(Unit target, RTEffectType type)
    {
        var name = type + "Renderer";
        if ((target.Object.Find(name)?.Get<RTEffectRenderer>()).Lives(out var known)) return known;

        var size = Renderer.BoundsOf(target.Object).Size;
        var picture = RTEffectGenerator.Inst().Create(type, target, ref size.X, ref size.Y);
        if (picture == null) return null;
        var made = new SceneObject(name, target.Object) { LocalPosition = new Vector3(0, 0, 1), Layer = target.Object.Layer }.Add<RTEffectRenderer>();
        made.Init(type, picture, size, target.Object.GetBelow<Renderer>(inactiveToo: true));
        return made;
    }

    void Init(RTEffectType type, RenderTexture picture, Vector2 size, Renderer hull)
    {
        m_RT = picture;
        m_Material = new Material(type == RTEffectType.Glow ? "Glow" : "Outline");
        m_Material.Set("_Width", MathF.Min(size.X, size.Y) * (type == RTEffectType.Glow ? 0.2f : 0.05f));
        var quad = Get<SpriteRenderer>();
        quad.Sprite = new Sprite(picture);
        quad.Size = size;
        quad.Material = m_Material;
        quad.SortingLayer = hull.SortingLayer;
        quad.Order = hull.Order;
    }

    public void Show() => Object.IsOn = true;
    public void Hide() => Object.IsOn = false;

    protected override void Frame()
    {
        if (alphaBreath) color = color.WithAlpha(0.7f + 0.3f * Maths.PingPong(Clock.Now, 1));
    }

    protected override void Destroyed() => m_RT?.Free();
}
