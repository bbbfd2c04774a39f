using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Ways, turns and sizes of objects and rectangles as tweens.</summary>
public static class ObjectTweens
{
    /// <summary>Its place in the world; the depth stays.</summary>
    public static Tween MoveTo(this SceneObject thing, Vector2 place, float duration) =>
        Vector(thing, () => thing.Position2, v => thing.Position2 = v, place, duration);

    public static Tween MoveLocalTo(this SceneObject thing, Vector3 place, float duration) =>
        new ValueTween(() => Tween.Four(thing.LocalPosition), v => thing.LocalPosition = Tween.Three(v),
            Tween.Four(place), duration) { Target = thing };

    public static Tween MoveLocalX(this SceneObject thing, float x, float duration) =>
        Tween.To(thing, () => thing.LocalPosition.X, v => thing.LocalPosition = thing.LocalPosition with { X = v }, x, duration);

    public static Tween MoveLocalY(this SceneObject thing, float y, float duration) =>
        Tween.To(thing, () => thing.LocalPosition.Y, v => thing.LocalPosition = thing.LocalPosition with { Y = v }, y, duration);

    public static Tween ScaleTo(this SceneObject thing, float scale, float duration) => thing.ScaleTo(new Vector2(scale), duration);

    public static Tween ScaleTo(this SceneObject thing, Vector2 scale, float duration) =>
        Vector(thing, () => thing.LocalScale, v => thing.LocalScale = v, scale, duration);

    /// <summary>Turns to an angle, the shorter way round.</summary>
    public static Tween TurnTo(this SceneObject thing, float angle, float duration) =>
        new ValueTween(() => Tween.Four(angle + Maths.AngleBetween(angle, thing.LocalAngle)), v => thing.LocalAngle = v.X,
            Tween.Four(angle), duration) { Target = thing };

    /// <summary>Turns on by an amount; with <see cref="LoopKind.Onward"/> it spins.</summary>
    public static Tween TurnBy(this SceneObject thing, float amount, float duration) =>
        new ValueTween(() => Tween.Four(thing.LocalAngle), v => thing.LocalAngle = v.X, Tween.Four(amount), duration)
        {
            Target = thing, IsRelative = true,
        };

    public static Tween MoveX(this UiRect rect, float anchoredX, float duration) =>
        Tween.To(rect.Object, () => rect.AnchoredPosition.X, v => rect.AnchoredPosition = rect.AnchoredPosition with { X = v }, anchoredX, duration);

    public static Tween MoveY(this UiRect rect, float anchoredY, float duration) =>
        Tween.To(rect.Object, () => rect.AnchoredPosition.Y, v => rect.AnchoredPosition = rect.AnchoredPosition with { Y = v }, anchoredY, duration);

    static ValueTween Vector(SceneObject thing, Func<Vector2> read, Action<Vector2> write, Vector2 to, float duration) =>
        new(() => Tween.Four(read()), v => write(Tween.Two(v)), Tween.Four(to), duration) { Target = thing };
}
