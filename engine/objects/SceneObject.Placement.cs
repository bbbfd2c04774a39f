using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Where an object is. The field is x and y with y up; z is depth for drawing only, smaller is nearer.
/// Angles are degrees about z: 0 looks up, counter-clockwise is positive.
/// </summary>
public sealed partial class SceneObject
{
    Vector3 localPosition;
    Vector2 localScale = Vector2.One;
    float localAngle;
    Matrix3x2 world;
    float worldDepth;
    bool isWorldKnown;

    /// <summary>The object's rectangle, when it belongs to the interface.</summary>
    public UiRect? Rect { get; internal set; }

    public Vector3 LocalPosition
    {
        get => Rect is null ? localPosition : new Vector3(Rect.LocalPosition, localPosition.Z);
        set
        {
            if (Rect is not null) Rect.LocalPosition = new Vector2(value.X, value.Y);
            localPosition = value;
            PlaceChanged();
        }
    }

    public float LocalAngle
    {
        get => localAngle;
        set
        {
            localAngle = Maths.Repeat(value, 360);
            PlaceChanged();
        }
    }

    /// <summary>Negative values mirror.</summary>
    public Vector2 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            PlaceChanged();
        }
    }

    public Vector3 Position
    {
        get
        {
            var matrix = World;
            return new Vector3(matrix.M31, matrix.M32, worldDepth);
        }
        set
        {
            if (Parent is null)
            {
                LocalPosition = value;
                return;
            }
            Matrix3x2.Invert(Parent.World, out var inverse);
            LocalPosition = new Vector3(Vector2.Transform(new Vector2(value.X, value.Y), inverse), value.Z - Parent.worldDepth);
        }
    }

    /// <summary>The position without its depth, which no rule of the game asks for.</summary>
    public Vector2 Position2
    {
        get
        {
            var matrix = World;
            return new Vector2(matrix.M31, matrix.M32);
        }
        set => Position = new Vector3(value, Parent is null ? localPosition.Z : localPosition.Z + Parent.Position.Z);
    }

    /// <summary>In [0, 360).</summary>
    public float Angle
    {
        get => Parent is null ? localAngle : Maths.AngleOf(Up);
        set
        {
            if (Parent is null)
            {
                LocalAngle = value;
                return;
            }
            LocalAngle = Maths.AngleOf(Parent.WayToLocal(Maths.Direction(value)));
        }
    }

    /// <summary>The direction in which the object looks, of length 1.</summary>
    public Vector2 Up
    {
        get => Parent is null ? Maths.Direction(localAngle) : Vector2.Normalize(WayToWorld(Vector2.UnitY * MathF.Sign(localScale.Y)));
        set => Angle = Maths.AngleOf(value);
    }

    /// <summary>The product of all scales above and its own.</summary>
    public Vector2 Scale => Parent is null ? localScale : localScale * Parent.Scale;

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, World);
    public Vector2 ToLocal(Vector2 point)
    {
        Matrix3x2.Invert(World, out var inverse);
        return Vector2.Transform(point, inverse);
    }

    /// <summary>The same for a way instead of a place: turned and scaled, not moved.</summary>
    public Vector2 WayToWorld(Vector2 local) => Vector2.TransformNormal(local, World);
    public Vector2 WayToLocal(Vector2 way)
    {
        Matrix3x2.Invert(World, out var inverse);
        return Vector2.TransformNormal(way, inverse);
    }

    /// <summary>From local to world space. Always up to date: a fire point is read at the moment of the shot.</summary>
    public Matrix3x2 World
    {
        get
        {
            if (!isWorldKnown) FindWorld();
            return world;
        }
    }

    void FindWorld()
    {
        var position = LocalPosition;
        var (sin, cos) = localAngle == 0 ? (0f, 1f) : MathF.SinCos(localAngle * Maths.ToRadians);
        world = new Matrix3x2(
            localScale.X * cos, localScale.X * sin,
            -localScale.Y * sin, localScale.Y * cos,
            position.X, position.Y);
        worldDepth = position.Z;
        if (Parent is not null)
        {
            world *= Parent.World;
            worldDepth += Parent.worldDepth;
        }
        isWorldKnown = true;
    }

    // An object that knows its world place has parents that know theirs, so a subtree that does not know its own is passed over.
    internal void PlaceChanged()
    {
        if (!isWorldKnown) return;
        isWorldKnown = false;
        PlaceVersion++;
        if (Colliders is not null)
            foreach (var collider in Colliders) Collisions.Moved(collider);
        for (var i = 0; i < children.Count; i++) children[i].PlaceChanged();
    }

    /// <summary>The object's colliders that are switched on; null until there is one.</summary>
    internal List<Collider>? Colliders;

    /// <summary>Rises whenever the world place becomes unknown; colliders compare it instead of matrices.</summary>
    internal int PlaceVersion { get; private set; }

    (Vector3 Position, float Angle, Vector2 Scale) WorldPlace
    {
        get => (Position, Angle, Scale);
        set
        {
            Position = value.Position;
            Angle = value.Angle;
            LocalScale = Parent is null ? value.Scale : value.Scale / Parent.Scale;
        }
    }
}
