using System.Buffers;
using System.Numerics;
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

    static readonly List<Piece> pieces = [];
    static readonly List<Face.Shaped> shaped = [];

    /// <param name="Char">The character of the text that it stands for.</param>
    /// <param name="Face">null for icons and blanks.</param>
    /// <param name="Offset">From the pen's place: accents stand beside it.</param>
    public record struct Glyph(int Char, Face? Face, ushort Id, Writing Writing, float Advance, Vector2 Offset = default)
    {
        public bool IsBlank, MayBreakBefore, EndsParagraph;
        public (float Width, float Height, float Top)? Icon;

        /// <summary>From the room's top left corner, y up, once it is placed.</summary>
        public Vector2 Pen;

        /// <summary>How far the middle of capital letters lies above the line they stand on.</summary>
        public float Middle;
    }

    /// <summary>Top counts from the first line, y down; the baseline is where letters stand.</summary>
    public record struct Line(int First, int End, float Width, float Top, float Height, float Baseline);

    public readonly List<Glyph> Glyphs = [];
    public readonly List<Line> Lines = [];

    Font font = Font.Default;
    float lineHeight, plainSize;

    /// <summary>The widest paragraph when nothing limits it.</summary>
    public float NaturalWidth { get; private set; }
    public float LongestLine => Lines.Count == 0 ? 0 : Lines.Max(l => l.Width);
    public float Height => Lines.Count == 0 ? 0 : Lines[^1].Top + Lines[^1].Height;

    /// <summary>What is left free above the first line.</summary>
    public float FreeAbove { get; private set; }

    public void Shape(string text, Font font, Writing writing, float lineHeight, bool hasMarkup)
    {
        (this.font, this.lineHeight, plainSize) = (font, lineHeight, writing.Size);
        Glyphs.Clear();
        Lines.Clear();
        pieces.Clear();
        if (hasMarkup) Markup.Read(text, writing, pieces);
        else if (text != "") pieces.Add(new Piece(0, text.Length, writing));
        foreach (var piece in pieces)
        {
            if (piece.Icon is { } icon) Glyphs.Add(new Glyph(piece.Start, null, 0, piece.Writing, icon.Width) { Icon = icon, MayBreakBefore = true });
            else Shape(text, piece);
        }
        FindBreaks(text);
        NaturalWidth = 0;
        for (int i = 0, start = 0; i < Glyphs.Count; i++)
        {
            if (!Glyphs[i].EndsParagraph && i < Glyphs.Count - 1) continue;
            NaturalWidth = MathF.Max(NaturalWidth, WidthOf(start, i + 1));
            start = i + 1;
        }
    }

    // Characters that one face has are shaped together.
    void Shape(string text, Piece piece)
    {
        var (start, at) = (piece.Start, piece.Start);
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
            if (face is not null && !ReferenceEquals(next, face)) Flush(at);
            face = next;
            at += length;
        }
        Flush(at);

        void Flush(int end)
        {
            if (face is null || end == start) return;
            shaped.Clear();
            face.Shape(text.AsSpan(start, end - start), shaped);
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
            var (before, glyph) = (Glyphs[i - 1], Glyphs[i]);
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

    // Between these one may break without a blank: Chinese, Japanese, their full-width signs, and rare ones in pairs.
    static bool IsIdeograph(char c) => c is >= '\u2E80' and <= '\uA4CF' or >= '\uF900' and <= '\uFAFF' or >= '\uFE30' and <= '\uFE4F'
        or >= '\uFF00' and <= '\uFF60' or >= '\uD840' and <= '\uD87F';

    /// <summary>Fills the lines; a word longer than a whole line is broken where it ends.</summary>
    public void Break(float width)
    {
        Lines.Clear();
        var (start, at) = (0, 0);
        var (breakAt, x) = (-1, 0f);
        while (at < Glyphs.Count)
        {
            var glyph = Glyphs[at];
            if (glyph.MayBreakBefore && at > start) breakAt = at;
            if (!glyph.IsBlank && x + glyph.Advance > width + 0.01f && at > start)
            {
                at = breakAt > start ? breakAt : at;
                EndLine(start, at);
                (start, breakAt, x) = (at, -1, 0);
                continue;
            }
            x += glyph.Advance;
            at++;
            if (!glyph.EndsParagraph) continue;
            EndLine(start, at);
            (start, breakAt, x) = (at, -1, 0);
        }
        if (start < Glyphs.Count || Glyphs.Count == 0 || Glyphs[^1].EndsParagraph) EndLine(start, Glyphs.Count);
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
            for (var j = line.First; j < line.End; j++)
            {
                var glyph = Glyphs[j];
                Glyphs[j] = glyph with { Pen = new Vector2(x, -line.Baseline - FreeAbove), Middle = MiddleOf(glyph) };
                x += glyph.Advance;
            }
        }
    }
}
