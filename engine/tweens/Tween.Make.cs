using System.Numerics;

namespace Lampwarden.Engine;

// Tweens of values that belong to no object, and delayed calls.
public abstract partial class Tween
{
    public static Tween Number(float from, float to, float duration, Action<float> step) =>
        new ValueTween(Four(from), Four(to), v => step(v.X), duration);

    public static Tween Vector(Vector3 from, Vector3 to, float duration, Action<Vector3> step) =>
        new ValueTween(Four(from), Four(to), v => step(Three(v)), duration);

    public static Tween Color(Color from, Color to, float duration, Action<Color> step) =>
        new ValueTween(Four(from), Four(to), v => step(ToColor(v)), duration);

    /// <summary>
    /// Takes a value of an object from what it is to another: <c>Tween.To(camera, () => camera.Size, s => camera.Size = s, 900, 0.5f)</c>
    /// </summary>
    public static Tween To(object target, Func<float> read, Action<float> write, float to, float duration) =>
        new ValueTween(() => Four(read()), v => write(v.X), Four(to), duration) { Target = target };

    public static Tween To(object target, Func<Color> read, Action<Color> write, Color to, float duration) =>
        new ValueTween(() => Four(read()), v => write(ToColor(v)), Four(to), duration) { Target = target };

    /// <summary>Calls once, after a time. A tag lets it be taken back.</summary>
    public static Tween After(float seconds, Action action) => new IdleTween(0).Delay(seconds).OnDone(action);

    internal static Vector4 Four(float number) => new(number, 0, 0, 0);
    internal static Vector4 Four(Vector2 vector) => new(vector, 0, 0);
    internal static Vector4 Four(Vector3 vector) => new(vector, 0);
    internal static Vector4 Four(Color color) => new(color.R, color.G, color.B, color.A);
    internal static Vector2 Two(Vector4 value) => new(value.X, value.Y);
    internal static Vector3 Three(Vector4 value) => new(value.X, value.Y, value.Z);
    internal static Color ToColor(Vector4 value) => new(value.X, value.Y, value.Z, value.W);
}
