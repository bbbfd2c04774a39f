namespace Lampwarden.Framework;

/// <summary>Words that names must not contain, whole or inside other words.</summary>
public class TavoBadWordMask
{
    const string splitMark = "$split=";
    readonly HashSet<string> words = [];

    /// <summary>Adds a file's words: a list in each line, "#" for comments, "$split=" with another mark than ",".</summary>
    public void Init(string text)
    {
        var split = ',';
        foreach (var line in (text ?? "").Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] == '#') continue;
            if (line.StartsWith(splitMark)) split = line.Length > splitMark.Length ? line[splitMark.Length] : split;
            else words.UnionWith(line.ToLowerInvariant().Split(split, StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
        }
    }

    public bool Match(string word) => words.Contains(word.ToLowerInvariant());

    /// <summary>True when the text is clean.</summary>
    public bool Check(string str)
    {
        var text = str.ToLowerInvariant();
        return !words.Any(text.Contains);
    }
}
