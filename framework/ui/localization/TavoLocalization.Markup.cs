using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

// The bracket markup of the text files, and the tags that texts are drawn with.
public static partial class TavoLocalization
{
    static readonly (string Find, string Replace)[] simple =
    [
        ("[n]", "\n"), ("[i]", "<i>"), ("[/i]", "</i>"), ("[b]", "<b>"), ("[/b]", "</b>"),
    ];

    static readonly (string Find, string Replace)[] hyper =
    [
        ("[cp]", "<color=yellow>"), ("[/cp]", "</color>"),
        // By quality
        ("[cq0]", "<color=#AFAFAFFF>"), ("[cq1]", "<color=#8dc120ff>"), ("[cq2]", "<color=#2B61FFFF>"), ("[cq3]", "<color=#9900ffff>"),
        ("[cq4]", "<color=#FF1900FF>"), ("[cq5]", "<color=#ffe204ff>"), ("[cq6]", "<color=#ff9800ff>"), ("[cq7]", "<color=#FF1900FF>"),
        ("[cq8]", "<color=#ff9800ff>"), ("[cq9]", "<color=#ffe204ff>"), ("[/cq]", "</color>"),
        ("[ck]", "<color=#ff9800ff>"), ("[/ck]", "</color>"), ("[c1]", "<color=#E7E780FF>"), ("[/c1]", "</color>"),
        ("[line]", $"<color=#0096CFFF>{new string('-', 53)}</color>"), ("[bookline]", ""), ("[p]", "    "),
        ("[c2]", "<color=#A8FAFDFF>"), ("[/c2]", "</color>"), ("[c3]", "<color=#5BE08AFF>"), ("[/c3]", "</color>"),
    ];

    [GeneratedRegex(@"\[c=(.+?)\]")] private static partial Regex ColorMark();
    [GeneratedRegex(@"\[s=([0-9]+)\]")] private static partial Regex SizeMark();
    [GeneratedRegex("@(.*?)@")] private static partial Regex Reference();
    [GeneratedRegex(@"\[\$(.*?)\]")] private static partial Regex IconMark();

    public static string RichTextTrans(string text) => ColorsAndSizes(Replace(text.Trim(), simple)).Replace("[p]", "    ");

    /// <summary>The same with names for the colours that long texts use.</summary>
    public static string RichTextTransHyper(string text) => ColorsAndSizes(Replace(Replace(text.Trim(), simple), hyper));

    static string Replace(string text, (string Find, string Replace)[] marks)
    {
        foreach (var (find, replace) in marks) text = text.Replace(find, replace);
        return text;
    }

    static string ColorsAndSizes(string text)
    {
        text = ColorMark().Replace(text, "<color=$1>").Replace("[/c]", "</color>");
        return SizeMark().Replace(text, "<size=$1>").Replace("[/s]", "</size>");
    }

    /// <summary>Takes the indentation of the file out of the lines.</summary>
    public static string LineTrim(string text) => string.Join('\n', text.Trim().Split('\n', StringSplitOptions.TrimEntries));

    /// <summary>"@Skill.Haste@" stands for another text that was loaded before.</summary>
    public static string SelfRefTrans(string text) => Reference().Replace(text, match => match.Groups[1].Value.Split('.') switch
    {
        [var key] => Get(key),
        [var type, var key] => Get(type, key),
        [var file, var type, var key] => Get(FileId(file), type, key),
        _ => "",
    });

    public static string InlineIconTrans(string text) => inlineIcons == null ? text : IconMark().Replace(text,
        match => inlineIcons.GetIconText(match.Groups[1].Value) is { Length: > 0 } icon ? icon : match.Value);

    // What a category allows in all its texts, and a text in itself.
    readonly record struct Markup(bool LineTrim, bool Hyper, bool Rich)
    {
        public Markup(XmlNode node) : this(Flag(node, "lineTrim"), Flag(node, "hyper"), Flag(node, "rich")) { }

        static bool Flag(XmlNode node, string name) => TavoXmlUtils.ReadAttrBool(node, name, false);

        public Markup With(XmlNode key)
        {
            var own = new Markup(key);
            return new Markup(LineTrim | own.LineTrim, Hyper | own.Hyper, Rich | own.Rich);
        }

        public string Apply(string text)
        {
            if (LineTrim) text = TavoLocalization.LineTrim(text);
            text = Hyper ? RichTextTransHyper(text) : Rich ? RichTextTrans(text) : text.Trim();
            if (text.Contains('@')) text = SelfRefTrans(text);
            return text.Contains('$') ? InlineIconTrans(text) : text;
        }
    }
}
