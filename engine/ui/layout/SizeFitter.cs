namespace Lampwarden.Engine;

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
