using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A label or a paragraph. Tags in it colour, enlarge and embolden, and leave room for icons.</summary>
public class Text : Graphic, IMeasured
{
    string content = "";
    Font font = Font.Default;
    float size = 28, minSize, lineHeight = 1.25f;
    Outline outline;
    bool bold, wraps = true, hasMarkup = true;
    Align align = Align.TopLeft;

    readonly TextLayout layout = new();
    readonly TextMesh mesh = new();
    bool isShaped, isFilled;
    float brokenAt = float.NaN, fittedSize;
    Vector2 placedIn = new(float.NaN);

    public Text() => CatchesHits = false;

    public virtual string Content { get => content; set => Set(ref content, value ?? ""); }
    public Font Font { get => font; set => Set(ref font, value); }
    public float Size { get => size; set => Set(ref size, value); }
    public bool Bold { get => bold; set => Set(ref bold, value); }
    public Align Align { get => align; set => Set(ref align, value); }

    /// <summary>Writes as a style says: size, weight, colour and line height. What is set afterwards wins.</summary>
    public TextStyle? Style
    {
        get => null;    // it is not kept, so that copies take the values themselves
        set
        {
            if (value is not null)
            {
                Size = value.Size;
                Bold = value.Bold;
                Color = value.Color;
                LineHeight = value.LineHeight;
            }
        }
    }

    /// <summary>From line to line, as a share of the size.</summary>
    public float LineHeight { get => lineHeight; set => Set(ref lineHeight, value); }

    /// <summary>Lines end at the rectangle's side, or only where the text says so.</summary>
    public bool Wraps { get => wraps; set => Set(ref wraps, value); }

    /// <summary>Off, tags are shown as they stand: for what players have written.</summary>
    public bool HasMarkup { get => hasMarkup; set => Set(ref hasMarkup, value); }

    /// <summary>
    /// Above 0, the text is written smaller, down to this size, until it fits into its rectangle. A single line that never does ends
    /// with an ellipsis.
    /// </summary>
    public float MinSize { get => minSize; set => Set(ref minSize, value); }

    /// <summary>A dark line or a shadow, for texts on maps, battlefields and pictures.</summary>
    public Outline Outline { get => outline; set => Set(ref outline, value); }

    /// <summary>How many units of the text make one of the interface.</summary>
    public float PixelsPerUnit => 1;

    /// <summary>The widest line when nothing limits it.</summary>
    public virtual float PreferredWidth => Shaped.NaturalWidth;

    /// <summary>At the present width.</summary>
    public virtual float PreferredHeight => Broken.Height;

    public float LeastAlong(int axis) => 0;

    // A hair more than needed, or rounding could wrap the last word of a fitted label.
    public float WantedAlong(int axis) => axis == 0 ? MathF.Ceiling(PreferredWidth) : PreferredHeight;

    protected override void Changed()
    {
        isShaped = false;
        UiLayout.Touch(Rect);
    }

    /// <summary>
    /// Four points for every character of the text, tags included, around the pivot: bottom left, bottom right, top
    /// right, top left. An icon's points belong to the first character of its tag. Changed points are drawn as they are, until the
    /// text or its rectangle changes.
    /// </summary>
    public Mesh Quads
    {
        get
        {
            Prepare();
            return mesh.Quads;
        }
    }

    /// <summary>The quads have been made anew.</summary>
    protected virtual void Filled(Mesh quads) { }

    /// <summary>The rectangles that a range of characters covers, one or more for each line, around the pivot.</summary>
    public List<Area> AreasOf(int first, int end)
    {
        Prepare();
        return TextMesh.AreasOf(layout, first, end, Rect.Area);
    }

    /// <summary>Where a caret stands before that character of a single line, around the pivot.</summary>
    public float CaretAt(int index)
    {
        Prepare();
        return Rect.Area.Min.X + layout.CaretAt(index);
    }

    /// <summary>It begins on the right, because a player has begun it with a Hebrew or Arabic word.</summary>
    public bool IsFromRight => Shaped.Glyphs is [{ IsFromRight: true }, ..];

    internal override void Prepare()
    {
        if (isShaped && isFilled && placedIn == Rect.Size && !mesh.IsOutdated(Screen.PixelsPerUnit)) return;
        FitSize();
        Broken.Place(Rect.Size, align);
        placedIn = Rect.Size;
        isFilled = true;
        mesh.Fill(layout, content.Length, Rect.Area, Screen.PixelsPerUnit, outline);
        Filled(mesh.Quads);
    }

    internal override void Draw(Batch batch, in Matrix3x2 place, Color shade) => mesh.Draw(batch, place, Color, shade);

    TextLayout Shaped
    {
        get
        {
            if (!isShaped) Shape(size);
            return layout;
        }
    }

    TextLayout Broken
    {
        get
        {
            var width = wraps ? Rect.Width : float.MaxValue;
            if (isShaped && brokenAt == width) return layout;
            Shaped.Break(width);
            brokenAt = width;
            return layout;
        }
    }

    void Shape(float atSize)
    {
        layout.Shape(content, font, new Writing(atSize, bold), lineHeight, hasMarkup);
        isShaped = true;
        isFilled = false;
        fittedSize = atSize;
        brokenAt = float.NaN;
    }

    // Halves the span of sizes until the largest whole one that fits is found.
    void FitSize()
    {
        if (minSize <= 0) return;
        if (fittedSize != size) Shape(size);
        if (Fits()) return;
        float small = minSize, large = size;
        while (large - small > 1)
        {
            var middle = MathF.Floor((small + large) / 2);
            Shape(middle);
            if (Fits()) small = middle;
            else large = middle;
        }
        Shape(small);
        if (wraps || HasWidth()) return;
        layout.Cut(Rect.Width);
        fittedSize = float.NaN;    // it begins anew when there is more room
    }

    bool Fits() => Broken.Height <= Rect.Height + 0.01f && HasWidth();
    bool HasWidth() => Broken.LongestLine <= Rect.Width + 0.01f;
}
