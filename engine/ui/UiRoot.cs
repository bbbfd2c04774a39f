using System.Numerics;

namespace Lampwarden.Engine;

public enum UiScaling { ConstantSize, WithScreen }

/// <summary>
/// The top of an interface: only what stands below one is seen and hit. Roots with a higher order lie above others.
/// </summary>
[Order(-200)]
public sealed class UiRoot : UiElement
{
    static readonly List<UiRoot> all = [];

    int order;
    UiScaling scaling = UiScaling.WithScreen;
    Vector2 referenceSize = Screen.Area.Size;
    float match, factor = 1;

    /// <summary>When one is named, the interface is seen only as long as that camera runs.</summary>
    public Camera? Camera { get; set; }

    internal bool IsSeen => Camera is null or { IsRunning: true, IsDestroyed: false };

    /// <summary>Those that live, back to front.</summary>
    public static IReadOnlyList<UiRoot> All => all;

    public int Order { get => order; set => Set(ref order, value); }

    public UiScaling Scaling { get => scaling; set => Set(ref scaling, value); }

    /// <summary>The screen for which the interface was drawn.</summary>
    public Vector2 ReferenceSize { get => referenceSize; set => Set(ref referenceSize, value); }

    /// <summary>On a screen of another shape: 0 follows its width, 1 its height.</summary>
    public float Match { get => match; set => Set(ref match, value); }

    /// <summary>Screen units of one unit of the interface, when the size is constant.</summary>
    public float Factor { get => factor; set => Set(ref factor, value); }

    protected override void Enabled()
    {
        all.Add(this);
        Changed();
    }

    protected override void Disabled() => all.Remove(this);

    protected override void Changed()
    {
        Sort();
        var ratio = Screen.Area.Size / referenceSize;
        var scale = scaling == UiScaling.ConstantSize ? factor : MathF.Pow(ratio.X, 1 - match) * MathF.Pow(ratio.Y, match);
        Object.LocalScale = new Vector2(scale);
        Rect.Size = Screen.Area.Size / scale;
        Object.Position2 = Screen.Center;
    }

    // Equal orders keep the order in which they came.
    void Sort()
    {
        if (!all.Remove(this)) return;
        var place = all.FindIndex(r => r.order > order);
        all.Insert(place < 0 ? all.Count : place, this);
    }
}
