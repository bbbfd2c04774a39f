using System.Buffers;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Lampwarden.Engine;

/// <summary>
/// A text as glyphs in lines. Shaped when the text or its writing changes, broken when the width does; all in units,
/// so that a text has the same lines in every window.
/// </summary>
internal sealed class TextLayout
{
    // What must not begin a line, and what must not end one.
    static readonly SearchValues<char> closing = SearchValues.Create("!%),.:;?]}·’”…‰、。〉》」』】〕〗﹚！％），．：；？］｝～»›");
    static readonly SearchValues<char> opening = SearchValues.Create("([{‘“〈《「『【〔〖（［｛«‹");

    const string ellipsis = "…";

    static readonly List<Piece> pieces = [];
    static readonly List<Face.Shaped> shaped = [];
    static readonly List<int> shownOrder = [];
    static byte[] levels = [], homes = [];

    /// <param name="Char">The character of the text that it stands for.</param>
    /// <param name="Face">null for icons and blanks.</param>
    /// <param name="Offset">From the pen's place: accents stand beside it.</param>
    public record struct Glyph(int Char, Face? Face, ushort Id, Writing Writing, float Advance, Vector2 Offset = default)
    {
        public bool IsBlank, MayBreakBefore, EndsParagraph;

        /// <summary>Odd when it runs to the left: see <see cref="Directions"/>.</summary>
        public byte Level;

        /// <summary>Its paragraph begins on the right.</summary>
        public bool IsFromRight;
        public (float Width, float Height, float Top)? Icon;

        /// <summary>From the room's top left corner, y up, once it is placed.</summary>
        public Vector2 Pen;

        /// <summary>How far the middle of capital letters lies above the line they stand on.</summary>
        public float Middle;
    }

    /// <summary>Top counts from the first line, y down; the baseline is where letters stand.</summary>
    public record struct Line(int First, int End, float Width, float Top, float Height, float Baseline);

    /// <summary>In the order of reading, even where they run to the left.</summary>
    public readonly List<Glyph> Glyphs = [];
    public readonly List<Line> Lines = [];

    Font font = Font.Default;
    float lineHeight, plainSize;
    bool isMixed;

    /// <summary>The widest paragraph when nothing limits it.</summary>
    public float NaturalWidth { get; private set; }
    public float LongestLine => Lines.Count == 0 ? 0 : Lines.Max(l => l.Width);
    public float Height => Lines.Count == 0 ? 0 : Lines[^1].Top + Lines[^1].Height;

    /// <summary>What is left free above the first line.</summary>
    public float FreeAbove { get; private set; }

    public void Shape(string text, Font font, Writing writing, float lineHeight, bool hasMarkup)
    {
        this.font = font;
        this.lineHeight = lineHeight;
        plainSize = writing.Size;
        Glyphs.Clear();
        Lines.Clear();
        pieces.Clear();
        if (hasMarkup) Markup.Read(text, writing, pieces);
        else if (text != "") pieces.Add(new Piece(0, text.Length, writing));
        FindDirections(text, isOfPlayers: !hasMarkup);
        foreach (var piece in pieces)
        {
            if (piece.Icon is { } icon) Glyphs.Add(new Glyph(piece.Start, null, 0, piece.Writing, icon.Width) { Icon = icon, MayBreakBefore = true });
            else Shape(text, piece);
        }
        if (isMixed) NoteDirections();
        FindBreaks(text);
        NaturalWidth = 0;
        for (int i = 0, start = 0; i < Glyphs.Count; i++)
        {
            if (!Glyphs[i].EndsParagraph && i < Glyphs.Count - 1) continue;
            NaturalWidth = MathF.Max(NaturalWidth, WidthOf(start, i + 1));
            start = i + 1;
        }
    }

    // The game's own sentences run to the right, even when they begin with a Hebrew name. Players write as they like.
    void FindDirections(string text, bool isOfPlayers)
    {
        isMixed = Directions.AreMixed(text);
        if (!isMixed) return;
        if (levels.Length < text.Length)
        {
            levels = new byte[text.Length * 2];
            homes = new byte[text.Length * 2];
        }
        Directions.Find(text, pieces, isOfPlayers, levels, homes);
    }

    void NoteDirections()
    {
        foreach (ref var glyph in CollectionsMarshal.AsSpan(Glyphs))
            if (!glyph.EndsParagraph) (glyph.Level, glyph.IsFromRight) = (levels[glyph.Char], homes[glyph.Char] == 1);
    }

    // Characters that one face has and that run the same way are shaped together.
    void Shape(string text, Piece piece)
    {
        var start = piece.Start;
        var at = piece.Start;
        Face? face = null;
        while (at < piece.End)
        {
            if (text[at] == '\n')
            {
                Flush(at);
                Glyphs.Add(new Glyph(at, null, 0, piece.Writing, 0) { EndsParagraph = true, IsBlank = true });
                start = ++at;
                continue;
            }
            if (Rune.DecodeFromUtf16(text.AsSpan(at, piece.End - at), out var rune, out var length) != OperationStatus.Done)
                rune = Rune.ReplacementChar;
            var next = face is not null && rune.Value == ' ' ? face : font.FaceFor(rune, piece.Writing.IsBold);
            if (face is not null && (!ReferenceEquals(next, face) || isMixed && levels[at] != levels[start])) Flush(at);
            face = next;
            at += length;
        }
        Flush(at);

        void Flush(int end)
        {
            if (face is null || end == start) return;
            shaped.Clear();
            face.Shape(text.AsSpan(start, end - start), shaped, runsLeft: isMixed && levels[start] % 2 == 1);
            var size = piece.Writing.Size;
            foreach (var glyph in shaped)
            {
                var index = start + glyph.Char;
                var isBlank = char.IsWhiteSpace(text[index]) || char.IsControl(text[index]);
                Glyphs.Add(new Glyph(index, isBlank ? null : face, glyph.Id, piece.Writing,
                    char.IsControl(text[index]) ? 0 : glyph.Advance * size, new Vector2(glyph.X, glyph.Y) * size) { IsBlank = isBlank });
            }
            start = end;
        }
    }

    void FindBreaks(string text)
    {
        for (var i = 1; i < Glyphs.Count; i++)
        {
            var before = Glyphs[i - 1];
            var glyph = Glyphs[i];
            if (glyph.IsBlank || before.Icon is not null || glyph.Icon is not null) glyph.MayBreakBefore = !glyph.IsBlank;
            else
            {
                var (a, b) = (text[before.Char], text[glyph.Char]);
                glyph.MayBreakBefore = before.IsBlank && !before.EndsParagraph
                    || !closing.Contains(b) && !opening.Contains(a) &&
                        (IsIdeograph(a) || IsIdeograph(b) || a is '-' or '–' or '/' && char.IsLetter(b));
            }
            Glyphs[i] = glyph;
        }
    }

    // Between these one may break without a blank: Chinese, Japanese, their full-width signs, and rare ones (surrogate pairs).
    static bool IsIdeograph(char c) => c is >= '\u2E80' and <= '\uA4CF' or >= '\uF900' and <= '\uFAFF' or >= '\uFE30' and <= '\uFE4F'
        or >= '\uFF00' and <= '\uFF60' or >= '\uD840' and <= '\uD87F';

    /// <summary>Fills the lines; a word longer than a whole line is broken where the line ends.</summary>
    public void Break(float width)
    {
        Lines.Clear();
        var start = 0;
        var at = 0;
        var breakAt = -1;
        var x = 0f;
        while (at < Glyphs.Count)
        {
            var glyph = Glyphs[at];
            if (glyph.MayBreakBefore && at > start) breakAt = at;
            if (!glyph.IsBlank && x + glyph.Advance > width + 0.01f && at > start)
            {
                at = breakAt > start ? breakAt : at;
                EndLine(start, at);
                start = at;
                breakAt = -1;
                x = 0;
                continue;
            }
            x += glyph.Advance;
            at++;
            if (!glyph.EndsParagraph) continue;
            EndLine(start, at);
            start = at;
            breakAt = -1;
            x = 0;
        }
        if (start < Glyphs.Count || Glyphs.Count == 0 || Glyphs[^1].EndsParagraph) EndLine(start, Glyphs.Count);
    }

    /// <summary>Shortens a single line that is too long, and ends it with an ellipsis.</summary>
    public void Cut(float width)
    {
        if (Lines.Count != 1) return;
        var writing = Glyphs[0].Writing;
        var face = font.FaceFor(new Rune(ellipsis[0]), writing.IsBold);
        shaped.Clear();
        face.Shape(ellipsis, shaped, runsLeft: false);
        var dots = shaped[0].Advance * writing.Size;

        var end = 0;
        var x = 0f;
        while (x + Glyphs[end].Advance + dots <= width) x += Glyphs[end++].Advance;
        while (end > 0 && Glyphs[end - 1].IsBlank) end--;
        var next = Glyphs[end];
        Glyphs.RemoveRange(end, Glyphs.Count - end);
        Glyphs.Add(new Glyph(next.Char, face, shaped[0].Id, writing, dots) { Level = next.Level, IsFromRight = next.IsFromRight });
        Break(float.MaxValue);
    }

    void EndLine(int first, int end)
    {
        var (up, down) = Reach(plainSize);
        var isEmpty = true;
        for (var i = first; i < end; i++)
        {
            var (glyphUp, glyphDown) = Reach(Glyphs[i].Writing.Size);
            if (Glyphs[i].Icon is { } icon)
            {
                var middle = MiddleOf(Glyphs[i]);
                (glyphUp, glyphDown) = (MathF.Max(glyphUp, middle + icon.Top), MathF.Max(glyphDown, icon.Height - icon.Top - middle));
            }
            (up, down) = isEmpty ? (glyphUp, glyphDown) : (MathF.Max(up, glyphUp), MathF.Max(down, glyphDown));
            isEmpty = false;
        }
        Lines.Add(new Line(first, end, WidthOf(first, end), Height, up + down, Height + up));
    }

    // Letters stand in the middle of their line's height.
    (float Up, float Down) Reach(float size)
    {
        var (up, down) = font.Reach;
        var gap = (lineHeight - up - down) / 2;
        return ((up + gap) * size, (down + gap) * size);
    }

    float MiddleOf(in Glyph glyph) => font.CapitalHeight * glyph.Writing.Size / 2;

    // Blanks at the end of a line hang over.
    float WidthOf(int first, int end)
    {
        while (end > first && Glyphs[end - 1].IsBlank) end--;
        var width = 0f;
        for (var i = first; i < end; i++) width += Glyphs[i].Advance;
        return width;
    }

    /// <summary>Gives the glyphs their places in a room.</summary>
    public void Place(Vector2 room, Align align)
    {
        FreeAbove = (room.Y - Height) * align.Share(1);
        foreach (var line in Lines)
        {
            var x = (room.X - line.Width) * align.Share(0);
            if (isMixed) x = Order(line, x, room.X);
            for (var j = line.First; j < line.End; j++)
            {
                ref var glyph = ref CollectionsMarshal.AsSpan(Glyphs)[isMixed ? shownOrder[j - line.First] : j];
                (glyph.Pen, glyph.Middle) = (new Vector2(x, -line.Baseline - FreeAbove), MiddleOf(glyph));
                x += glyph.Advance;
            }
        }
    }

    /// <summary>Puts a line's glyphs into the order in which they are seen, and returns where the first of them stands.</summary>
    float Order(Line line, float left, float room)
    {
        shownOrder.Clear();
        for (var i = line.First; i < line.End; i++) shownOrder.Add(i);
        if (line.First == line.End) return left;

        // Blanks that hang over do so where the line ends.
        var end = line.End;
        while (end > line.First && Glyphs[end - 1].IsBlank) end--;
        for (byte level = 2; level > 0; level--) Reverse(level, line.First, end);
        if (!Glyphs[line.First].IsFromRight) return left;

        // Several lines all begin on the right. A single one, such as a name, stays on the left with its neighbours.
        if (left == 0 && Lines.Count > 1) left = room - line.Width;
        shownOrder.Reverse(end - line.First, line.End - end);
        var blanks = shownOrder.GetRange(end - line.First, line.End - end);
        shownOrder.RemoveRange(end - line.First, line.End - end);
        shownOrder.InsertRange(0, blanks);
        return left - blanks.Sum(i => Glyphs[i].Advance);
    }

    // Turns round a run of glyphs that is read from right to left: they were put down in the order of reading.
    void Reverse(byte level, int first, int end)
    {
        for (var i = first; i < end; i++)
        {
            var start = i;
            while (i < end && Glyphs[i].Level >= level) i++;
            if (i > start) shownOrder.Reverse(start - first, i - start);
        }
    }

    /// <summary>The glyphs of a line that has been placed, in the order in which they are seen.</summary>
    public IEnumerable<Glyph> FromLeft(Line line)
    {
        var glyphs = Glyphs.Take(line.First..line.End);
        return isMixed ? glyphs.OrderBy(glyph => glyph.Pen.X) : glyphs;
    }

    /// <summary>Where a caret stands before that character of a single line: beside the one that was written last.</summary>
    public float CaretAt(int index)
    {
        if (Glyphs.Count == 0) return 0;
        var last = Glyphs.FindLastIndex(glyph => glyph.Char < index);
        var glyph = Glyphs[Math.Max(last, 0)];
        return (glyph.Level % 2 == 1) == (last >= 0) ? glyph.Pen.X : glyph.Pen.X + glyph.Advance;
    }
}
