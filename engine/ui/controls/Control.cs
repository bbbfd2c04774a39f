namespace Lampwarden.Engine;

/// <summary>Something that the player operates. A press selects it.</summary>
public abstract class Control : UiElement
{
    /// <summary>Off, it does not answer the pointer or the keys.</summary>
    public virtual bool Interactable { get; set; } = true;

    public bool IsSelected => Pointer.Selected == Object;

    /// <summary>Interactable, and no group above forbids it.</summary>
    protected bool Answers
    {
        get
        {
            if (!Interactable || !IsRunning) return false;
            for (var rect = Rect; rect is not null; rect = rect.Parent)
                if (rect.Canvas is { On: true, Interactable: false }) return false;
            return true;
        }
    }

    protected virtual void OnSelected() { }
    protected virtual void OnDeselected() { }

    protected override void Disabled()
    {
        if (IsSelected) Pointer.Selected = null;
    }

    /// <summary>The object of the nearest control that answers, from here up.</summary>
    internal static SceneObject? At(SceneObject? thing)
    {
        for (; thing is not null; thing = thing.Parent)
            if (thing.Get<Control>() is { Answers: true }) return thing;
        return null;
    }

    internal static void SelectionChanged(SceneObject? before, SceneObject? now)
    {
        if (before != null) before!.Get<Control>()?.OnDeselected();
        if (now != null) now!.Get<Control>()?.OnSelected();
    }
}
