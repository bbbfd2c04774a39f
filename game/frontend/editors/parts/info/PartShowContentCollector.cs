using System.Text;

namespace Lampwarden.Game;

/// <summary>Gathers what the components of a part have to show, in the order of the panels.</summary>
public class PartShowContentCollector(PartAttributeShowContent showContent = PartAttributeShowContent.Current)
{
    public readonly List<PartAttribute> allAttrList = [];
    public readonly List<PartAttribute> attrList = [];
    public readonly List<PartAttribute> mainAttrList = [];
    public readonly List<CharInfoBlock> charList = [];
    public readonly PartAttributeShowContent showContent = showContent;

    public void Add(PartAttribute attr)
    {
        Insert(attr, attrList);
        Insert(attr, allAttrList);
    }

    public void AddMainAttr(PartAttribute attr)
    {
        Insert(attr, mainAttrList);
        Insert(attr, allAttrList);
    }

    public void AddChar(CharInfoBlock block) => charList.Add(block);

    // Puts an attribute into its place in the list. Among equals the last one comes first.
    static void Insert(PartAttribute attr, List<PartAttribute> list)
    {
        var place = list.FindIndex(a => a.sort >= attr.sort);
        list.Insert(place < 0 ? list.Count : place, attr);
    }

    public void Clear()
    {
        allAttrList.Clear();
        attrList.Clear();
        mainAttrList.Clear();
        charList.Clear();
    }

    public string ToString(Part part)
    {
        var text = new StringBuilder();
        foreach (var attr in allAttrList)
            if (attr.ToTextString(part, showContent) is { Length: > 0 } line) text.Append(line).Append('\n');
        return text.ToString().TrimEnd('\n');
    }
}

/// <summary>All there is to say about a part as one text, for tooltips.</summary>
public class PartInfoCollector : PartShowContentCollector
{
    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var attr in mainAttrList.Concat(attrList)) text.Append(attr.ToTextString()).Append('\n');
        foreach (var block in charList)
        {
            text.Append($"<size=24>{block.TitleTextString()}</size>\n");
            for (var i = 0; i < block.count; i++) text.Append(block.ToTextString(i)).Append('\n');
        }
        return text.ToString().TrimEnd('\n');
    }

    /// <summary>The text of whatever one writer has to say.</summary>
    public static string TextOf(Action<PartInfoCollector> write)
    {
        var collector = new PartInfoCollector();
        write(collector);
        return collector.ToString();
    }
}
