namespace Lampwarden.Engine;

/// <summary>A component that needs a rectangle to stand on; a plain object gets one.</summary>
public abstract class UiElement : Component
{
    public UiRect Rect => Object.Rect!;

    internal override void Join(SceneObject owner)
    {
        base.Join(owner);
        UiRect.Of(owner);
    }

    /// <summary>For properties: keeps the value and, if it is a new one, says so.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Object is not null) Changed();
    }

    /// <summary>A property has got a new value.</summary>
    protected virtual void Changed() { }
}
