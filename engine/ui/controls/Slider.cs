namespace Lampwarden.Engine;

/// <summary>A value between two ends, set by pressing or dragging along the line.</summary>
public class Slider : Control, IPointerDown, IDrag
{
    float value, least, most = 1;

    public float Least { get => least; set => Set(ref least, value); }
    public float Most { get => most; set => Set(ref most, value); }
    public bool IsWhole { get; set; }

    /// <summary>Reaches from the left end to the value.</summary>
    public SceneObject? Filled { get; set; }
    public SceneObject? Knob { get; set; }

    /// <summary>Told of real changes only.</summary>
    public Action<float>? ValueChanged;

    public float Value
    {
        get => value;
        set
        {
            if (Take(value)) ValueChanged?.Invoke(this.value);
        }
    }

    public void SetSilently(float value) => Take(value);

    bool Take(float wanted)
    {
        wanted = Math.Clamp(IsWhole ? Maths.Round(wanted) : wanted, least, MathF.Max(least, most));
        if (wanted == value) return false;
        value = wanted;
        Show();
        return true;
    }

    public void OnPointerDown(PointerEvent data) => Follow(data);
    public void OnDrag(PointerEvent data) => Follow(data);

    void Follow(PointerEvent data)
    {
        if (!Answers) return;
        // The line may be smaller than what can be touched.
        var line = (Knob ?? Filled)?.Parent?.Rect ?? Rect;
        var share = (line.Object.ToLocal(data.Position).X - line.Min.X) / line.Width;
        Value = Maths.Lerp(least, most, share);
    }

    protected override void Created() => Show();

    protected override void Changed()
    {
        Take(value);
        Show();
    }

    void Show()
    {
        var share = most > least ? (value - least) / (most - least) : 0;
        if (Filled?.Rect is { } filled) filled.AnchorMax = filled.AnchorMax with { X = share };
        if (Knob?.Rect is { } knob) (knob.AnchorMin, knob.AnchorMax) = (knob.AnchorMin with { X = share }, knob.AnchorMax with { X = share });
    }
}
