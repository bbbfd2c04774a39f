namespace Lampwarden.Engine;

/// <summary>Has the last word on how much room its object takes in a group or for a fitter. Below 0 it says nothing.</summary>
public sealed class LayoutElement : UiElement, IMeasured
{
    float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1;

    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }
    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }
    public float PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }
    public float PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }

    /// <summary>The group around it passes it over: shadows and grounds that follow their parent's sides.</summary>
    public bool StandsFree
    {
        get => Rect.StandsFree;
        set => Set(ref Rect.StandsFree, value);
    }

    public float LeastAlong(int axis) => axis == 0 ? minWidth : minHeight;
    public float WantedAlong(int axis) => axis == 0 ? preferredWidth : preferredHeight;

    protected override void Enabled() => Changed();
    protected override void Disabled() => Changed();
    protected override void Changed() => UiLayout.Touch(Rect);
}

public enum Fit { None, Min, Preferred }

/// <summary>Makes its rectangle as large as its content needs.</summary>
public sealed class SizeFitter : UiElement
{
    Fit width, height;

    public Fit Width { get => width; set => Set(ref width, value); }
    public Fit Height { get => height; set => Set(ref height, value); }

    internal override void Join(SceneObject owner)
    {
        base.Join(owner);
        Rect.Fitter = this;
    }

    internal override void Leave() => Rect.Fitter = null;

    protected override void Enabled() => Changed();
    protected override void Changed() => UiLayout.Touch(Rect);

    internal void Apply(int axis)
    {
        var fit = axis == 0 ? width : height;
        if (On && fit != Fit.None) Rect.ResizeAlong(axis, fit == Fit.Min ? Rect.Least[axis] : Rect.Wanted[axis]);
    }
}
