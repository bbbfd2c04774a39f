using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Colours, fades, views and volumes as tweens.</summary>
public static class PictureTweens
{
    public static Tween ColorTo(this IColored picture, Color color, float duration) =>
        Tween.To(picture, () => picture.Color, c => picture.Color = c, color, duration);

    public static Tween FadeTo(this IColored picture, float alpha, float duration) =>
        Tween.To(picture, () => picture.Color.A, a => picture.Color = picture.Color.WithAlpha(a), alpha, duration);

    public static Tween FadeTo(this CanvasGroup group, float alpha, float duration) =>
        Tween.To(group, () => group.Alpha, a => group.Alpha = a, alpha, duration);

    public static Tween FillTo(this Image image, float amount, float duration) =>
        Tween.To(image, () => image.FillAmount, a => image.FillAmount = a, amount, duration);

    public static Tween SizeTo(this Camera camera, float size, float duration) =>
        Tween.To(camera, () => camera.Size, s => camera.Size = s, size, duration);

    public static Tween FieldOfViewTo(this Camera camera, float angle, float duration) =>
        Tween.To(camera, () => camera.FieldOfView, a => camera.FieldOfView = a, angle, duration);

    public static Tween ScrollTo(this ScrollView view, Vector2 position, float duration) =>
        new ValueTween(() => Tween.Four(view.Position), v => view.Position = Tween.Two(v), Tween.Four(position), duration) { Target = view };
}
