using System.Globalization;
using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// One line to write in. Whatever the system types arrives here, Chinese input included. Editing ends with Enter or
/// when something else is selected.
/// </summary>
public class TextField : Control, IPointerDown, IDrag
{
    const float BlinkTime = 0.53f, CaretRoom = 3;

    string content = "";
    int caret, anchor;    // the selection lies between them
    readonly List<SceneObject> marks = [];
    float blinkStart;
    string composed = "";    // stands in place of what is selected, until the player has chosen the word
    long selectedIn;         // the frame; its Tab and what was typed in it were meant for the field before
    bool isEditing;

    /// <summary>Shows what was written. It lies in a masked rectangle and moves when the line grows too long.</summary>
    public Text? Text { get; set; }

    /// <summary>Seen while nothing is written.</summary>
    public SceneObject? Hint { get; set; }

    /// <summary>
    /// The blinking line, and the colour behind selected text; their pivots lie on the left, in the middle of the text's height.
    /// The colour is copied when what is selected does not lie together.
    /// </summary>
    public SceneObject? Caret { get; set; }
    public SceneObject? Selection { get; set; }

    /// <summary>The most characters that can be written; 0 is no limit.</summary>
    public int MaxLength { get; set; }
    public bool IsPassword { get; set; }

    public Action<string>? ValueChanged;
    public Action<string>? EditingEnded;

    public string Content
    {
        get => content;
        set
        {
            content = Limited(value ?? "");
            caret = anchor = content.Length;
            Show();
        }
    }

    /// <summary>Puts the caret here; what is written stays and is selected.</summary>
    public void Focus()
    {
        Pointer.Selected = Object;
        Select(0, content.Length);
    }

    public void Select(int from, int to)
    {
        anchor = Math.Clamp(from, 0, content.Length);
        caret = Math.Clamp(to, 0, content.Length);
        blinkStart = Clock.RealNow;
        Show();
    }

    /// <summary>Where the caret stands, in screen units.</summary>
    internal Area CaretArea => Caret?.Rect is { } rect ? rect.Area.Placed(Caret.World) : default;

    string Selected => content[Math.Min(caret, anchor)..Math.Max(caret, anchor)];

    // ---- the pointer ----

    public void OnPointerDown(PointerEvent data)
    {
        if (!Answers) return;
        var at = IndexUnder(data.Position);
        Select(Input.IsShiftHeld ? anchor : at, at);
    }

    public void OnDrag(PointerEvent data)
    {
        if (isEditing) Select(anchor, IndexUnder(data.Position));
    }

    int IndexUnder(Vector2 point)
    {
        if (Text is null) return 0;
        var x = Text.Object.ToLocal(point).X;
        var nearest = 0;
        for (var at = 0; at < content.Length;)
        {
            at = Step(at, 1);
            if (MathF.Abs(Text.CaretAt(at) - x) < MathF.Abs(Text.CaretAt(nearest) - x)) nearest = at;
        }
        return nearest;
    }

    // A character may be several code units long: accents, rare Chinese ones, emoji.
    int Step(int from, int direction)
    {
        if (direction > 0) return from < content.Length ? from + StringInfo.GetNextTextElementLength(content, from) : from;
        var at = 0;
        while (at < from && Step(at, 1) < from) at = Step(at, 1);
        return at;
    }

    // ---- the keys ----

    protected override void Frame()
    {
        if (!isEditing) return;
        if (!Answers)
        {
            Pointer.Selected = null;
            return;
        }
        if (Input.Typed != "" && selectedIn != Clock.Tick) Write(Input.Typed);
        if (Input.Composed != composed) Show();
        if (Input.IsControlHeld) Command();
        else Move();
        if (Input.WasPressed(Key.Enter) || Input.WasPressed(Key.KeypadEnter)) Pointer.Selected = null;
        else if (Input.WasPressed(Key.Tab) && selectedIn != Clock.Tick) GoToNext(Input.IsShiftHeld ? -1 : 1);
        Caret?.IsOn = isEditing && (int)((Clock.RealNow - blinkStart) / BlinkTime) % 2 == 0;
    }

    void Command()
    {
        if (Input.WasPressed(Key.A)) Select(0, content.Length);
        if (Input.WasPressed(Key.V)) Write(Clipboard.Text);
        if (IsPassword || Selected == "") return;
        if (Input.WasPressed(Key.C) || Input.WasPressed(Key.X)) Clipboard.Text = Selected;
        if (Input.WasPressed(Key.X)) Write("");
    }

    void Move()
    {
        // In a Hebrew line the arrow to the left goes on, and the one to the right goes back.
        var (back, forth) = Text is { IsFromRight: true } ? (Key.Right, Key.Left) : (Key.Left, Key.Right);
        if (Input.WasPressed(back, orRepeats: true)) Go(caret != anchor && !Input.IsShiftHeld ? Math.Min(caret, anchor) : Step(caret, -1));
        if (Input.WasPressed(forth, orRepeats: true)) Go(caret != anchor && !Input.IsShiftHeld ? Math.Max(caret, anchor) : Step(caret, 1));
        if (Input.WasPressed(Key.Home)) Go(0);
        if (Input.WasPressed(Key.End)) Go(content.Length);
        if (Input.WasPressed(Key.Backspace, orRepeats: true)) Delete(-1);
        if (Input.WasPressed(Key.Delete, orRepeats: true)) Delete(1);

        void Go(int to) => Select(Input.IsShiftHeld ? anchor : to, to);
    }

    void Delete(int direction)
    {
        if (caret == anchor) anchor = Step(caret, direction);
        Write("");
    }

    // Puts a text in place of what is selected, as much as there is room for.
    void Write(string text)
    {
        var start = Math.Min(caret, anchor);
        var (before, after) = (content[..start], content[Math.Max(caret, anchor)..]);
        text = string.Concat(text.Where(c => !char.IsControl(c)));
        if (MaxLength > 0) text = Cut(text, MaxLength - before.Length - after.Length);
        var written = before + text + after;
        var isNew = written != content;
        content = written;
        Select(start + text.Length, start + text.Length);
        if (isNew) ValueChanged?.Invoke(content);
    }

    string Limited(string text) => MaxLength > 0 ? Cut(text, MaxLength) : text;

    static string Cut(string text, int length)
    {
        if (text.Length <= length) return text;
        length = Math.Max(0, length);
        return text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
    }

    void GoToNext(int direction)
    {
        var fields = Object.Root.AllBelow<TextField>().FindAll(f => f.Answers);
        fields[(fields.IndexOf(this) + direction + fields.Count) % fields.Count].Focus();
    }

    // ---- begin and end ----

    protected override void OnSelected()
    {
        isEditing = true;
        blinkStart = Clock.RealNow;
        selectedIn = Clock.Tick;
        Show();
    }

    protected override void OnDeselected()
    {
        isEditing = false;
        caret = anchor = content.Length;
        Show();
        EditingEnded?.Invoke(content);
    }

    protected override void Created() => Show();

    void Show()
    {
        if (Text is null) return;
        var shown = content;
        var index = caret;
        var first = Math.Min(caret, anchor);
        var end = Math.Max(caret, anchor);
        composed = isEditing ? Input.Composed : "";
        if (composed != "")
        {
            shown = content[..first] + composed + content[end..];
            index = end = first + composed.Length;
        }
        Text.HasMarkup = Text.Wraps = false;
        Text.Content = IsPassword ? new string('•', shown.Length) : shown;
        Hint?.IsOn = shown == "";
        var room = Text.Rect.Parent?.Width ?? 0;
        var length = Text.PreferredWidth + CaretRoom;
        Text.Rect.Width = MathF.Max(room, length);

        // A long line moves so far that the caret is seen; what begins on the right stands at the field's right end.
        var isFromRight = Text.IsFromRight;
        var least = isFromRight ? room - length : MathF.Min(0, room - length);
        var most = MathF.Max(0, least);
        var at = Text.CaretAt(index) - Text.Rect.Min.X;
        var leastWithCaret = MathF.Max(-at, least);
        var shift = isEditing ? Math.Clamp(Text.Rect.OffsetMin.X, leastWithCaret, MathF.Max(leastWithCaret, MathF.Min(most, room - CaretRoom - at)))
            : isFromRight ? least : 0;
        Text.Rect.AnchoredPosition += new Vector2(shift - Text.Rect.OffsetMin.X, 0);
        Caret?.IsOn = isEditing;
        Caret?.Rect?.AnchoredPosition = new Vector2(at + shift, 0);
        Mark(isEditing ? Text.AreasOf(first, end) : [], shift - Text.Rect.Min.X);
    }

    // Lays the colour behind what is selected, or behind the word that is being composed.
    void Mark(List<Area> areas, float shift)
    {
        if (Selection == null) return;
        while (marks.Count < areas.Count) marks.Add(marks.Count == 0 ? Selection : NextMark(Selection));
        for (var i = 0; i < marks.Count; i++)
        {
            marks[i].IsOn = i < areas.Count;
            if (i >= areas.Count || marks[i].Rect is not { } mark) continue;
            mark.Width = areas[i].Size.X;
            mark.AnchoredPosition = new Vector2(areas[i].Min.X + shift, 0);
        }
    }

    static SceneObject NextMark(SceneObject first)
    {
        var mark = first.Copy(first.Parent);
        mark.SiblingIndex = 0;    // behind the text
        return mark;
    }
}
