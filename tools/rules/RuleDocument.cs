using System.Xml;
using XmlNode = Lampwarden.Engine.XmlNode;

namespace Lampwarden.Tools;

/// <summary>A document that the game reads, the path of its file without the ending, and the row that it follows from.</summary>
readonly record struct RuleDocument(string Path, XmlNode Document, XmlNode Row)
{
    /// <summary>Its last lines lead back to the rows, for whoever finds a mistake here: "from line 15: content/Rules/Missions.xml:12".</summary>
    public string Text()
    {
        var text = new StringWriter();
        text.WriteLine($"<!-- {Row.Place} -->");
        using (var writer = XmlWriter.Create(text, new XmlWriterSettings { Indent = true, OmitXmlDeclaration = true })) Document.Write(writer);
        text.WriteLine();

        var last = Row.Place;
        foreach (var (line, place) in Origins(Document, XmlNode.Parse(text.ToString(), Path), last))
            if (place != last) text.WriteLine($"<!-- from line {line}: {last = place} -->");
        return text.ToString();
    }

    // An element without a place of its own follows from the same row as its parent.
    static IEnumerable<(int Line, string Place)> Origins(XmlNode made, XmlNode written, string parentsPlace)
    {
        var place = made.Line > 0 ? made.Place : parentsPlace;
        return made.Children.Zip(written.Children).SelectMany(pair => Origins(pair.First, pair.Second, place)).Prepend((written.Line, place));
    }
}
