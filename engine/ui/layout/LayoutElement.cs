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
