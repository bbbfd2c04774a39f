namespace Lampwarden.Engine;

/// <summary>Collects what is wrong in content files, so that whoever wrote them sees all of it at once.</summary>
public sealed class Mistakes
{
    readonly List<string> lines = [];

    public IReadOnlyList<string> Lines => lines;
    public bool Any => lines.Count > 0;

    public void Add(string place, string what)
    {
        var line = $"{place}  {what}";
        if (!lines.Contains(line)) lines.Add(line);
    }

    public void Add(Mistakes others)
    {
        foreach (var line in others.lines)
            if (!lines.Contains(line)) lines.Add(line);
    }

    /// <summary>Reports a name that nothing defines, with the known one that looks most like it.</summary>
    public void Unknown(string place, string kind, string name, IEnumerable<string> known) =>
        Add(place, $"{kind} \"{name}\" is unknown.{Hint(name, known)}");

    /// <summary>Reports the name unless it is known. Where nothing is known at all, its table is what is wrong.</summary>
    public void UnlessKnown(string place, string kind, string name, IEnumerable<string> known)
    {
        if (known.Any() && !known.Contains(name)) Unknown(place, kind, name, known);
    }

    /// <summary>" Did you mean …?" when some known word comes near.</summary>
    public static string Hint(string name, IEnumerable<string> known) =>
        Nearest(name, known) is { } near ? $" Did you mean \"{near}\"?" : "";

    /// <summary>Reports every attribute and element below the node that was never read.</summary>
    public void Unread(XmlNode node)
    {
        foreach (var value in node.Values)
            if (!value.WasRead) Add(value.Place, $"\"{value.Name}\" of <{node.Name}> is read by nobody.{Hint(value.Name, node.Missed)}");
        foreach (var child in node.Children)
        {
            if (!child.WasUsed) Add(child.Place, $"<{child.Name}> in <{node.Name}> is read by nobody.{Hint(child.Name, node.Missed)}");
            else Unread(child);
        }
    }

    /// <summary>The known word within a few slips of the pen, or null.</summary>
    public static string? Nearest(string name, IEnumerable<string> known)
    {
        string? best = null;
        var bestSlips = Math.Max(2, name.Length / 3) + 1;
        foreach (var word in known)
        {
            var slips = Slips(name.ToLowerInvariant(), word.ToLowerInvariant());
            if (slips >= bestSlips) continue;
            bestSlips = slips;
            best = word;
        }
        return best;
    }

    static int Slips(string a, string b)
    {
        var row = new int[b.Length + 1];
        for (var j = 0; j <= b.Length; j++) row[j] = j;
        for (var i = 1; i <= a.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var above = row[j];
                row[j] = Math.Min(Math.Min(above, row[j - 1]) + 1, diagonal + (a[i - 1] == b[j - 1] ? 0 : 1));
                diagonal = above;
            }
        }
        return row[b.Length];
    }
}
