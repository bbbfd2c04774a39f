namespace Lampwarden.Engine;

/// <summary>Shows its children only within its rectangle, and lets the pointer reach them only there.</summary>
public sealed class RectMask : UiElement
{
    internal override void Join(SceneObject owner)
    {
        base.Join(owner);
        Rect.Mask = this;
    }

    internal override void Leave() => Rect.Mask = null;
}
