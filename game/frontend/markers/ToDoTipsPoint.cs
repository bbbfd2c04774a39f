using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum ToDoTipsType { _NoInit, None, Normal, New, Shop, Warn, Message }

public static class ToDo
{
    public static ToDoTipsType When(bool isDue, ToDoTipsType type = ToDoTipsType.Normal) => isDue ? type : ToDoTipsType.None;
}

/// <summary>
/// A small mark on a button or a place of the map: something waits behind it. A function of its owner, asked
/// four times a second, says what.
/// </summary>
public class ToDoTipsPoint : Component
{
    const float updateTime = 0.25f, pulseTime = 0.25f;

    public SceneObject goPoint;

    // On a button these are images, on the map sprites.
    public Image imageTypeIcon, imageCircle;
    public SpriteRenderer spriteRendererTypeIcon, spriteRendererCircle;

    Color orignColor, orignColorCircle;
    float updateTimer;
    ToDoTipsType curType;
    Func<ToDoTipsType> checkFunc;

    protected override void Created()
    {
        orignColor = ColorOf(spriteRendererTypeIcon, imageTypeIcon);
        orignColorCircle = ColorOf(spriteRendererCircle, imageCircle);
    }

    static Color ColorOf(SpriteRenderer sprite, Image image) => sprite != null ? sprite.Color : image != null ? image.Color : Color.White;

    public void Show(Func<ToDoTipsType> checkFunc)
    {
        this.checkFunc = checkFunc;
        curType = ToDoTipsType._NoInit;
        updateTimer = 0;
        if (checkFunc == null) _Set(ToDoTipsType.None);
    }

    /// <summary>Asks no more; the mark stays as it is.</summary>
    public void Hide() => checkFunc = null;

    protected override void Frame()
    {
        if (checkFunc == null || (updateTimer -= Clock.RealDelta) > 0) return;
        updateTimer = updateTime;
        var type = checkFunc();
        if (type != curType) _Set(type);
    }

    void _Set(ToDoTipsType type)
    {
        curType = type;
        Tween.Kill(this);
        goPoint.IsOn = type > ToDoTipsType.None;
        if (!goPoint.IsOn) return;
        Show(spriteRendererTypeIcon, imageTypeIcon, orignColor, Resources.Load<Sprite>("GUI/ToDoTipsPoint/" + type));
        Show(spriteRendererCircle, imageCircle, orignColorCircle, null);
    }

    void Show(SpriteRenderer sprite, Image image, Color color, Sprite icon)
    {
        if (sprite != null)
        {
            if (icon != null) sprite.Sprite = icon;
            Show(sprite, c => sprite.Color = c, color);
        }
        if (image != null)
        {
            if (icon != null) image.Sprite = icon;
            Show(image, c => image.Color = c, color);
        }
    }

    void Show(object picture, Action<Color> paint, Color color)
    {
        paint(color);
        if (curType == ToDoTipsType.Warn) Tween.To(picture, () => color, paint, Palette.Red, pulseTime).Loop(LoopKind.BackAndForth).Tag(this);
    }
}
