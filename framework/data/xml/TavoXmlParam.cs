using System.Globalization;
using System.Xml.Serialization;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// The free-form part of a table row: an element whose attributes are read by whoever needs them, each with a default.
/// A malformed number or enumeration name raises a <see cref="FormatException"/> with its place.
/// </summary>
[XmlRoot("Param")]
public class TavoXmlParam : Dictionary<string, string>, IXmlSelf
{
    public string name = "";
    XmlNode source;

    public virtual void ReadXml(XmlNode node, Mistakes mistakes)
    {
        // In play only the element's name and place are kept: the element itself would hold on to the whole document.
        XmlReview.KeepParameters(node);
        source = XmlReview.IsOn ? node : new XmlNode(node.Name, node.File, node.Line);
        foreach (var value in node.Values)
        {
            Add(value.Name, value.Text);
            if (value.Name != "name") continue;
            name = value.Text;
            value.WasRead = true;
        }
    }

    // Parameters belong to the tables and are never saved.
    public virtual void WriteXml(XmlNode node) { }

    public int GetInt(string name, int defaultValue) => Find(name, out var text) ? XmlWords.Int(text, source, name) : defaultValue;
    public float GetFloat(string name, float defaultValue) => Find(name, out var text) ? XmlWords.Float(text, source, name) : defaultValue;
    public bool GetBool(string name, bool defaultValue) => Find(name, out var text) ? XmlWords.IsYes(text) : defaultValue;
    public string GetStr(string name, string defaultValue) => Find(name, out var text) ? text : defaultValue;

    public string[] GetStrList(string name, char split, string[] defaultValue) =>
        Find(name, out var text) && text != "" ? text.Split(split) : defaultValue;

    public DateTime GetDateTime(string name, DateTime defaultValue) =>
        Find(name, out var text) && DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date) ? date : defaultValue;

    public T GetEnum<T>(string name, T defaultValue) where T : struct, Enum =>
        Find(name, out var text) ? XmlWords.Enum<T>(text, source, name) : defaultValue;

    /// <summary>Several names with "|" between them.</summary>
    public T GetEnumCombin<T>(string name, T defaultValue) where T : struct, Enum =>
        Find(name, out var text) && text != "" ? XmlWords.EnumCombin<T>(text, source, name) : defaultValue;

    bool Find(string name, out string text)
    {
        if (XmlReview.IsOn) source?.Find(name);
        return TryGetValue(name, out text);
    }
}
