using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Looks at the field from its object's place, along growing depth. Flat, it sees all depths alike; with a field of
/// view, what is farther looks smaller.
/// </summary>
public class Camera : Component
{
    /// <summary>The nearest depth in front of the camera that it sees.</summary>
    public const float Near = 1;

    /// <summary>Half the height that a flat camera sees, in world units.</summary>
    public float Size { get; set; } = Screen.Height / 2;

    /// <summary>In degrees from the lower to the upper edge; 0 for a flat camera.</summary>
    public float FieldOfView { get; set; }

    /// <summary>The part of the screen (or of the target) that it fills, from 0 to 1.</summary>
    public Area Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Painted before anything else; null leaves what other cameras have drawn.</summary>
    public Color? ClearColor { get; set; } = Color.Black;

    /// <summary>A bit for each object layer that it sees.</summary>
    public int Mask { get; set; } = -1;

    /// <summary>Draws there instead of on the screen.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>Cameras of a higher order draw over those of a lower one.</summary>
    public int Order { get; set; }

    /// <summary>The lowest running camera that draws on the screen, unless one was named.</summary>
    public static Camera? Main
    {
        get => main != null && main.IsRunning ? main : Stage.Cameras.Find(c => c.Target == null);
        set => main = value;
    }

    static Camera? main;

    protected override void Enabled() => Stage.Add(this);
    protected override void Disabled() => Stage.Remove(this);

    /// <summary>Draws once, without waiting for the end of the frame and even while it is switched off: for a picture that is kept.</summary>
    public void DrawNow() => Stage.DrawNow(this);

    Vector2 PixelSize => Viewport.Size * (Target?.Size ?? Screen.Area.Size);

    // Half of what is seen at a depth.
    Vector2 HalfSeen(float distance)
    {
        var height = FieldOfView == 0 ? Size : distance * MathF.Tan(FieldOfView / 2 * Maths.ToRadians);
        return new Vector2(height * PixelSize.X / PixelSize.Y, height);
    }

    /// <summary>The bounds of what it sees at a depth of the world.</summary>
    public Area Seen(float depth = 0)
    {
        var half = HalfSeen(depth - Object.Position.Z);
        return new Area(-half, half).Placed(Matrix3x2.CreateRotation(Object.Angle * Maths.ToRadians) * Matrix3x2.CreateTranslation(Object.Position2));
    }

    /// <summary>The world point that lies under a point of the screen, at a distance in front of the camera.</summary>
    public Vector3 ToWorld(Vector2 screenPoint, float distance = Near)
    {
        var share = (screenPoint / Screen.Area.Size - Viewport.Min) / Viewport.Size * 2 - Vector2.One;
        return new Vector3(Object.Position2 + Maths.Rotate(share * HalfSeen(distance), Object.Angle), Object.Position.Z + distance);
    }

    /// <summary>The point of the screen over a world point.</summary>
    public Vector2 ToScreen(Vector3 worldPoint)
    {
        var from = worldPoint - Object.Position;
        var share = Maths.Rotate(new Vector2(from.X, from.Y), -Object.Angle) / HalfSeen(from.Z);
        return Viewport.At((share + Vector2.One) / 2) * Screen.Area.Size;
    }

    /// <summary>From the world to the picture, where x and y run from -1 to 1.</summary>
    internal Matrix4x4 View
    {
        get
        {
            var toCamera = Matrix4x4.CreateTranslation(-Object.Position) * Matrix4x4.CreateRotationZ(-Object.Angle * Maths.ToRadians);
            var half = HalfSeen(1);
            // All is sorted before it is drawn, so depth only says how small it looks, and whether it lies behind the camera.
            var lens = FieldOfView == 0
                ? new Matrix4x4(1 / half.X, 0, 0, 0, 0, 1 / half.Y, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1)
                : new Matrix4x4(1 / half.X, 0, 0, 0, 0, 1 / half.Y, 0, 0, 0, 0, 0, 1, 0, 0, -Near, 0);
            return toCamera * lens;
        }
    }
}
