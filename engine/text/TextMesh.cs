using System.Numerics;
using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>The drawn form of a text: four points for each of its characters, and the glyphs that belong on them.</summary>
internal sealed class TextMesh
{
    // Letters lean by this share of their height.
    const float Slant = 0.2f;

    /// <summary>Letters nearer than this stand side by side.</summary>
    const float Touching = 0.01f;

    readonly record struct Drawn(int FirstPoint, Texture Page, bool HasOwnColor);
    readonly record struct Below(Area Place, GlyphAtlas.Picture Picture, float Alpha);

    readonly List<Drawn> glyphs = [];
    readonly List<Below> below = [];
    Outline outline;
    float pixelsPerUnit;
    int atlasVersion = -1;

    public Mesh Quads { get; } = new();

    public bool IsOutdated(float pixelsPerUnit) => atlasVersion != GlyphAtlas.Version || this.pixelsPerUnit != pixelsPerUnit;

    public void Forget() => atlasVersion = -1;

    /// <param name="room">The area in which the layout was placed.</param>
    /// <param name="length">How many characters the text has.</param>
    public void Fill(TextLayout layout, int length, Area room, float pixelsPerUnit, Outline outline)
    {
        this.pixelsPerUnit = pixelsPerUnit;
        this.outline = outline;
        var tries = 0;
        do
        {
            atlasVersion = GlyphAtlas.Version;
            Quads.Clear();
            glyphs.Clear();
            below.Clear();
            var corner = new Vector2(room.Min.X, room.Max.Y);
            foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(layout.Glyphs)) Add(glyph, corner + glyph.Pen);
            FillUpTo(length, corner);
        } while (atlasVersion != GlyphAtlas.Version && ++tries < 2);    // the atlas was full and has begun anew; giant letters never fit
    }

    void Add(in TextLayout.Glyph glyph, Vector2 pen)
    {
        // An accent's glyph has the number of its letter. It gets the points after the letter's, which belong to the accent's own
        // character. Where a letter has more glyphs than characters, the points after it are shifted, the last ones beyond the text's end.
        FillUpTo(glyph.Char, pen);
        var size = glyph.Writing.Size;
        if (glyph.Icon is { } icon)
        {
            var top = pen.Y + glyph.Middle + icon.Top;
            AddQuad(new Area(pen.X, top - icon.Height, icon.Width, icon.Height), default, Color.White);
            return;
        }
        if (glyph.Face is null)
        {
            AddQuad(new Area(pen.X, pen.Y, glyph.Advance, glyph.Middle * 2), default, Color.White);
            return;
        }
        // Painted for this very place between the pixels, and drawn on whole ones.
        var at = (pen + glyph.Offset) * pixelsPerUnit;
        var steps = (int)MathF.Round(at.X * GlyphAtlas.Steps);
        var step = steps & (GlyphAtlas.Steps - 1);
        var whole = new Vector2((steps - step) / GlyphAtlas.Steps, MathF.Round(at.Y));
        var picture = GlyphAtlas.Get(glyph.Face, glyph.Id, size * pixelsPerUnit, step);
        if (picture is null)
        {
            AddQuad(new Area(pen.X, pen.Y, glyph.Advance, glyph.Middle * 2), default, Color.White);
            return;
        }
        if (outline.IsSeen && GlyphAtlas.Get(glyph.Face, glyph.Id, size * pixelsPerUnit, step, outline.Width * pixelsPerUnit,
            outline.Blur * pixelsPerUnit) is { } around)
            below.Add(new Below(OnPixels(whole + outline.Shift * pixelsPerUnit, around), around, outline.Color.A * (glyph.Writing.Color?.A ?? 1)));
        glyphs.Add(new Drawn(Quads.Points.Count, picture.Page, glyph.Writing.Color is not null));
        AddQuad(OnPixels(whole, picture), picture.Uv, glyph.Writing.Color ?? Color.White, glyph.Writing.IsItalic ? pen.Y : float.NaN);
    }

    Area OnPixels(Vector2 pen, GlyphAtlas.Picture picture) =>
        new((pen + picture.Place.Min) / pixelsPerUnit, (pen + picture.Place.Max) / pixelsPerUnit);

    // Characters that are not seen, such as those of tags, stand where the text goes on, without any size.
    void FillUpTo(int index, Vector2 pen)
    {
        while (Quads.Points.Count < index * 4) AddQuad(new Area(pen, pen), default, Color.White);
    }

    void AddQuad(Area area, Area uv, Color color, float slantFrom = float.NaN)
    {
        var (low, high) = float.IsNaN(slantFrom) ? (0, 0) : ((area.Min.Y - slantFrom) * Slant, (area.Max.Y - slantFrom) * Slant);
        Quads.AddPoint(area.Min + new Vector2(low, 0), uv.Min, color);
        Quads.AddPoint(new Vector2(area.Max.X + low, area.Min.Y), new Vector2(uv.Max.X, uv.Min.Y), color);
        Quads.AddPoint(area.Max + new Vector2(high, 0), uv.Max, color);
        Quads.AddPoint(new Vector2(area.Min.X + high, area.Max.Y), new Vector2(uv.Min.X, uv.Max.Y), color);
    }

    /// <param name="color">Of the text; pieces with a colour of their own take only its alpha.</param>
    public void Draw(Batch batch, Matrix3x2 place, Color color, Color shade)
    {
        // Neither turned nor scaled, the text lies exactly on the window's pixels.
        if (place is { M11: 1, M12: 0, M21: 0, M22: 1 })
            place.Translation = new Vector2(MathF.Round(place.M31 * pixelsPerUnit), MathF.Round(place.M32 * pixelsPerUnit)) / pixelsPerUnit;

        var alpha = color.A * shade.A;
        foreach (var (area, picture, share) in below) batch.Quad(picture.Page, place, area, picture.Uv, outline.Color.WithAlpha(alpha * share));

        var plain = color * shade;
        var own = shade.WithAlpha(alpha);
        Span<Color> shown = stackalloc Color[4];
        foreach (var (first, page, hasOwnColor) in glyphs)
        {
            for (var i = 0; i < 4; i++) shown[i] = Quads.Colors[first + i] * (hasOwnColor ? own : plain);
            batch.Quad(page, place, CollectionsMarshal.AsSpan(Quads.Points).Slice(first, 4),
                CollectionsMarshal.AsSpan(Quads.Uvs).Slice(first, 4), shown);
        }
    }

    /// <summary>
    /// The rectangles of a range of characters: one for each line, and more where a line runs both ways, since neighbours in the text
    /// then lie apart.
    /// </summary>
    public static List<Area> AreasOf(TextLayout layout, int first, int end, Area room)
    {
        var areas = new List<Area>();
        foreach (var line in layout.Lines)
        {
            var before = areas.Count;
            var bottom = room.Max.Y - layout.FreeAbove - line.Top - line.Height;
            foreach (var glyph in layout.FromLeft(line))
            {
                if (glyph.Char < first || glyph.Char >= end || glyph.EndsParagraph || glyph.Advance <= 0) continue;
                var area = new Area(room.Min.X + glyph.Pen.X, bottom, glyph.Advance, line.Height);
                if (areas.Count > before && area.Min.X < areas[^1].Max.X + Touching) areas[^1] = areas[^1].With(area);
                else areas.Add(area);
            }
        }
        return areas;
    }
}
