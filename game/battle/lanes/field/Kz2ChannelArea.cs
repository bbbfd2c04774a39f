using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Where ships and skills may be dropped into a lane. It is seen while something is dragged.</summary>
[Needs(typeof(SpriteRenderer))]
public class Kz2ChannelArea : Component
{
    const int layer = 28;

    public int channelIdx;
    public Color highlight;

    /// <summary>A bright line around the lane that would get the drop; may be missing.</summary>
    public SceneObject frame;

    SpriteRenderer field;
    Color normal;

    /// <summary>The shown area that lies under a point of the battlefield, or null.</summary>
    public static Kz2ChannelArea At(Vector2 point)
    {
        var collider = Collisions.At(point, 1 << layer);
        return collider != null ? collider.Get<Kz2ChannelArea>() : null;
    }

    protected override void Created()
    {
        field = Get<SpriteRenderer>();
        normal = field.Color;
    }

    public void Show()
    {
        Object.IsOn = true;
        Highlight(false);
    }

    public void Hide() => Object.IsOn = false;

    public void Highlight(bool yes)
    {
        field.Color = yes ? highlight : normal;
        if (frame != null) frame.IsOn = yes;
    }
}
