namespace Lampwarden.Engine;

/// <summary>
/// Settles sizes and places once a frame: widths from the leaves up, then down, then heights the same way, so that
/// even nested groups and fitters are right after one pass. Only what was touched is laid out, and only if it lives.
/// </summary>
public static class UiLayout
{
    static readonly List<UiRect> touched = [];
    static readonly HashSet<UiRect> tops = [];
    static bool isRunning;

    /// <summary>How many trees the last step laid out. 0 when nothing changes: a layout comes to rest.</summary>
    public static int LastCount { get; private set; }

    /// <summary>
    /// Sizes that differ by less than half a hundredth of a unit look the same; taken seriously, such a difference could be passed to
    /// and fro for ever.
    /// </summary>
    internal static bool Differs(float a, float b) => MathF.Abs(a - b) > 0.005f;

    /// <summary>Something has changed that groups around or on this rectangle look at.</summary>
    internal static void Touch(UiRect rect)
    {
        // What a running layout changes lies below its top and gets its turn in the same pass.
        if (isRunning || rect.Group is null && rect.Fitter is null && rect.Parent?.Group is null) return;
        if (touched.Count == 0 || !ReferenceEquals(touched[^1], rect)) touched.Add(rect);
    }

    internal static void Step()
    {
        LastCount = 0;
        if (touched.Count == 0) return;
        foreach (var rect in touched)
            if (rect.Object.IsActive) tops.Add(TopOf(rect));
        touched.Clear();
        foreach (var top in tops) LayOut(top);
        tops.Clear();
    }

    internal static void Now(UiRect rect)
    {
        if (!isRunning) LayOut(TopOf(rect));
    }

    // The highest rectangle whose size or content can depend on this one.
    static UiRect TopOf(UiRect rect)
    {
        while (rect.Parent is { Group: not null } parent) rect = parent;
        return rect;
    }

    static void LayOut(UiRect top)
    {
        LastCount++;
        isRunning = true;
        try
        {
            for (var axis = 0; axis < 2; axis++)
            {
                Measure(top, axis);
                Arrange(top, axis);
            }
        }
        catch (Exception error) { Log.Exception(error, $"Layout of {top.Object.Path}"); }
        finally { isRunning = false; }
    }

    static void Measure(UiRect rect, int axis)
    {
        foreach (var child in rect.Object.ChildList)
            if (child is { IsOn: true, Rect: { } below }) Measure(below, axis);
        (rect.Least[axis], rect.Wanted[axis]) = NeedOf(rect.Object, axis);
        rect.Fitter?.Apply(axis);
    }

    static void Arrange(UiRect rect, int axis)
    {
        if (rect.Group is { On: true } group) group.Arrange(axis);
        foreach (var child in rect.Object.ChildList)
            if (child is { IsOn: true, Rect: { } below }) Arrange(below, axis);
    }

    // What texts, pictures and groups ask for, the largest counting; a layout element has the last word.
    static (float Least, float Wanted) NeedOf(SceneObject thing, int axis)
    {
        float least = 0, wanted = 0;
        LayoutElement? judge = null;
        foreach (var component in thing.ComponentList)
        {
            if (!component.On) continue;
            if (component is LayoutElement element) judge = element;
            else if (component is IMeasured part)
            {
                least = MathF.Max(least, part.LeastAlong(axis));
                wanted = MathF.Max(wanted, part.WantedAlong(axis));
            }
        }
        if (judge is not null)
        {
            if (judge.LeastAlong(axis) is >= 0 and var ownLeast) least = ownLeast;
            if (judge.WantedAlong(axis) is >= 0 and var ownWanted) wanted = ownWanted;
        }
        return (least, MathF.Max(least, wanted));
    }
}

/// <summary>A component that knows how much room it needs. Widths are asked for first: heights may depend on them.</summary>
public interface IMeasured
{
    /// <param name="axis">0 for the width, 1 for the height.</param>
    float LeastAlong(int axis);
    float WantedAlong(int axis);
}
