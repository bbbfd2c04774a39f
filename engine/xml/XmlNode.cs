using System.Xml;

namespace Lampwarden.Engine;

/// <summary>
/// One element of an XML document that remembers where it stood and which of its words were asked for,
/// so that a mistake can be reported as a compiler does.
/// </summary>
public sealed class XmlNode
{
    readonly List<XmlValue> values = [];
    readonly List<XmlNode> children = [];
    HashSet<string>? missed;
    int textBefore;    // how much of the parent's text stands before it

    public XmlNode(string name, string file = "", int line = 0)
    {
        Name = name;
        File = file;
        Line = line;
    }

    public string Name { get; }
    public string File { get; }
    public int Line { get; }
    public XmlNode? Parent { get; private set; }

    /// <summary>The text directly inside the element; empty when there is none.</summary>
    public string Text { get; set; } = "";

    /// <summary>With the text of all elements inside it, each where it stands.</summary>
    public string AllText
    {
        get
        {
            var all = Text;
            for (var i = children.Count - 1; i >= 0; i--) all = all.Insert(Math.Min(children[i].textBefore, Text.Length), children[i].AllText);
            return all;
        }
    }

    /// <summary>Set by whoever made sense of the element itself; an element nobody used is a mistake.</summary>
    public bool WasUsed { get; set; }

    /// <summary>False for an element that closes itself.</summary>
    public bool HasEndTag { get; private set; }

    /// <summary>Words that could have stood here: what was asked for in vain. A word that nobody read may be one of them, misspelt.</summary>
    public IReadOnlyCollection<string> Missed => missed ?? (IReadOnlyCollection<string>)[];

    public void Miss(string name) => (missed ??= []).Add(name);

    public IReadOnlyList<XmlValue> Values => values;
    public IReadOnlyList<XmlNode> Children => children;
    public string Place => $"{File}:{Line}";

    /// <summary>The attribute's value, marked as read, or null.</summary>
    public XmlValue? Find(string name)
    {
        foreach (var value in values)
        {
            if (value.Name != name) continue;
            value.WasRead = true;
            return value;
        }
        Miss(name);
        return null;
    }

    public bool Has(string name) => values.Exists(v => v.Name == name);

    /// <summary>The first child element of a path such as "Info/Engine", or null.</summary>
    public XmlNode? Child(string path)
    {
        var node = this;
        foreach (var part in path.Split('/'))
        {
            var child = node.children.Find(c => c.Name == part);
            if (child == null)
            {
                node.Miss(part);
                return null;
            }
            node = child;
            node.WasUsed = true;
        }
        return node;
    }

    public IEnumerable<XmlNode> ChildrenNamed(string name)
    {
        foreach (var child in children)
        {
            if (child.Name != name) continue;
            child.WasUsed = true;
            yield return child;
        }
    }

    public void Set(string name, string text)
    {
        var old = values.Find(v => v.Name == name);
        if (old != null) old.Text = text;
        else values.Add(new XmlValue(this, name, text, Line));
    }

    public void Add(XmlNode child)
    {
        child.Parent?.children.Remove(child);
        child.Parent = this;
        children.Add(child);
    }

    public void Remove(XmlNode child)
    {
        if (children.Remove(child)) child.Parent = null;
    }

    /// <summary>A deep copy without a parent. It keeps the places of the original.</summary>
    public XmlNode Copy()
    {
        var copy = new XmlNode(Name, File, Line) { Text = Text, HasEndTag = HasEndTag, textBefore = textBefore };
        foreach (var value in values) copy.values.Add(new XmlValue(copy, value.Name, value.Text, value.Line));
        foreach (var child in children) copy.Add(child.Copy());
        return copy;
    }

    /// <summary>Reads a document. A malformed one throws an <see cref="XmlException"/> with its line.</summary>
    public static XmlNode Parse(Stream stream, string file)
    {
        using var reader = XmlReader.Create(stream, ReaderSettings);
        return Read(reader, file);
    }

    public static XmlNode Parse(string text, string file)
    {
        using var reader = XmlReader.Create(new StringReader(text), ReaderSettings);
        return Read(reader, file);
    }

    // No DTDs and no outside entities: some documents come from the network.
    static XmlReaderSettings ReaderSettings => new()
    {
        DtdProcessing = DtdProcessing.Prohibit,
        XmlResolver = null,
        IgnoreComments = true,
        IgnoreProcessingInstructions = true,
    };

    static XmlNode Read(XmlReader reader, string file)
    {
        var lines = (IXmlLineInfo)reader;
        XmlNode? root = null, open = null;
        while (reader.Read())
        {
            switch (reader.NodeType)
            {
                case XmlNodeType.Element:
                    var node = new XmlNode(reader.Name, file, lines.LineNumber) { textBefore = open?.Text.Length ?? 0 };
                    var isEmpty = reader.IsEmptyElement;
                    while (reader.MoveToNextAttribute())
                    {
                        if (reader.Prefix == "xmlns" || reader.Name == "xmlns") continue;
                        node.values.Add(new XmlValue(node, reader.Name, reader.Value, lines.LineNumber));
                    }
                    if (open == null) root = node;
                    else open.Add(node);
                    node.HasEndTag = !isEmpty;
                    if (!isEmpty) open = node;
                    break;
                case XmlNodeType.EndElement:
                    open = open!.Parent;
                    break;
                case XmlNodeType.Text or XmlNodeType.CDATA or XmlNodeType.SignificantWhitespace:
                    open!.Text += reader.Value;
                    break;
            }
        }
        return root!;
    }

    public void Write(XmlWriter writer)
    {
        writer.WriteStartElement(Name);
        foreach (var value in values) writer.WriteAttributeString(value.Name, value.Text);
        if (Text != "") writer.WriteString(Text);
        foreach (var child in children) child.Write(writer);
        writer.WriteEndElement();
    }
}

/// <summary>An attribute: its text, its place, and whether anybody has read it.</summary>
public sealed class XmlValue(XmlNode node, string name, string text, int line)
{
    public XmlNode Node { get; } = node;
    public string Name { get; } = name;
    public string Text { get; set; } = text;
    public int Line { get; } = line;
    public bool WasRead { get; set; }
    public string Place => $"{Node.File}:{Line}";
}
