using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>An icon of a text and the place that is kept free for it.</summary>
public class SpriteTagInfo
{
    /// <summary>The character of the shown text at which it stands.</summary>
    public int Index;

    /// <summary>The number of the asset that the icon comes from.</summary>
    public int Id;
    public string Tag;
    public Vector2 Size;
    public Vector2[] UVs;
}

/// <summary>Some words of a text that can be touched.</summary>
public class HrefInfo
{
    public int Id;
    public string Name;
    public Color color;

    /// <summary>Its characters in the shown text, the end not included.</summary>
    public int StartIndex, EndIndex;

    /// <summary>Where it stands around the text's pivot, one or more rectangles for each line, as last drawn.</summary>
    public List<Area> Boxes { get; } = [];
}

/// <summary>
/// A text whose own markup stands for icons and links. What is given is kept; what is shown has room for the icons and
/// colour for the links.
/// </summary>
public abstract class IconText : Text, IPointerClick
{
    const char gapAfterIcon = '\u202F';    // narrow, and no line breaks at it

    protected readonly List<SpriteTagInfo> _spriteInfo = [];
    protected readonly List<HrefInfo> _listHrefInfos = [];

    string _text = "";
    bool wasShownRaw;

    public IReadOnlyList<HrefInfo> links => _listHrefInfos;

    /// <summary>The text with its markup, as it was given.</summary>
    public override string Content
    {
        get => _text;
        set
        {
            if (_text == (value ?? "")) return;
            _text = value ?? "";
            Rebuild();
        }
    }

    /// <summary>What is shown, with the tags that colour it.</summary>
    [NotAuthored] public string text { get => base.Content; set => Content = value; }

    /// <summary>The icons are known; before that, their marks are shown as they stand.</summary>
    protected abstract bool hasIcons { get; }
    protected abstract Regex marks { get; }

    /// <summary>Adds what stands for a mark, and notes the icon or link. False leaves the mark as it is; null empties the whole text.</summary>
    protected abstract bool? Add(Match mark, StringBuilder shown);

    // Writes the text anew, since it may have been written before there were icons.
    protected override void Start()
    {
        if (wasShownRaw) Rebuild();
    }

    void Rebuild()
    {
        ForgetMarks();
        wasShownRaw = !hasIcons;
        base.Content = wasShownRaw ? _text : Shown();
        CatchesHits = _listHrefInfos.Count > 0;
    }

    void ForgetMarks()
    {
        foreach (var icon in _spriteInfo) Pool<SpriteTagInfo>.Release(icon);
        foreach (var link in _listHrefInfos) Pool<HrefInfo>.Release(link);
        _spriteInfo.Clear();
        _listHrefInfos.Clear();
    }

    string Shown()
    {
        var shown = new StringBuilder();
        var last = 0;
        foreach (Match mark in marks.Matches(_text))
        {
            var before = shown.Length;
            var icons = _spriteInfo.Count;
            shown.Append(_text, last, mark.Index - last);
            switch (Add(mark, shown))
            {
                case null:
                    ForgetMarks();
                    return "";
                case false:
                    shown.Length = before;
                    break;
                case true:
                    last = mark.Index + mark.Length;
                    if (_spriteInfo.Count > icons && last < _text.Length && !char.IsWhiteSpace(_text[last])) shown.Append(gapAfterIcon);
                    break;
            }
        }
        return shown.Append(_text, last, _text.Length - last).ToString();
    }

    protected void AddIcon(int assetId, SpriteInforGroup icon, StringBuilder shown)
    {
        var info = Pool<SpriteTagInfo>.Get();
        info.Index = shown.Length;
        info.Id = assetId;
        info.Tag = icon.Tag;
        info.UVs = icon.ListSpriteInfor[0].Uv;
        info.Size = new Vector2(icon.Size * icon.Width, icon.Size);
        _spriteInfo.Add(info);
        shown.Append($"<quad size={icon.Size} width={icon.Width} y={icon.Size / 2}  />");
    }

    protected void AddLink(int id, string name, string words, Color color, StringBuilder shown)
    {
        shown.Append($"<color=#{TavoColor.ColorToHexStr(color)}>");
        var link = Pool<HrefInfo>.Get();
        link.Id = id;
        link.Name = name;
        link.color = color;
        link.StartIndex = shown.Length;
        shown.Append('[').Append(words).Append(']');
        link.EndIndex = shown.Length;
        _listHrefInfos.Add(link);
        shown.Append("</color>");
    }

    protected override void Filled(Mesh quads)
    {
        foreach (var link in _listHrefInfos)
        {
            link.Boxes.Clear();
            link.Boxes.AddRange(AreasOf(link.StartIndex, link.EndIndex));
        }
    }

    public virtual void OnPointerClick(PointerEvent data)
    {
        var point = Object.ToLocal(data.Position);
        if (_listHrefInfos.Find(l => l.Boxes.Exists(b => b.Contains(point))) is { } link) Touched(link, data);
    }

    protected abstract void Touched(HrefInfo link, PointerEvent data);
}
