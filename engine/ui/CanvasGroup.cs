namespace Lampwarden.Engine;

/// <summary>Fades or stills everything on and below its object. Groups in groups multiply.</summary>
public sealed class CanvasGroup : UiElement
{
    public float Alpha { get; set; } = 1;

    /// <summary>Below 1, everything is drawn darker: a button that is held.</summary>
    public float Brightness { get; set; } = 1;

    /// <summary>Controls answer the pointer.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off, the pointer passes through to what lies below.</summary>
    public bool CatchesHits { get; set; } = true;

    internal override void Join(SceneObject owner)
    {
        base.Join(owner);
        Rect.Canvas = this;
    }

    internal override void Leave() => Rect.Canvas = null;
}
