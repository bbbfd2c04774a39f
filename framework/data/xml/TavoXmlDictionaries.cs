using System.Xml.Serialization;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A keyed list that reads itself from its element. An element that is no entry is stepped into;
/// the first end tag that does not belong to an entry read whole ends the list.
/// </summary>
public abstract class XmlDictionary<TKey, TValue> : Dictionary<TKey, TValue>, IXmlSelf
{
    public virtual void ReadXml(XmlNode node, Mistakes mistakes) => Walk(node, mistakes);

    public virtual void WriteXml(XmlNode node)
    {
        foreach (var (key, value) in this) node.Add(WriteEntry(key, value));
    }

    /// <summary>True when the whole element was taken as an entry.</summary>
    protected abstract bool ReadEntry(XmlNode child, Mistakes mistakes);
    protected abstract XmlNode WriteEntry(TKey key, TValue value);

    protected void AddOnce(TKey key, TValue value, XmlNode child, Mistakes mistakes)
    {
        if (!TryAdd(key, value)) mistakes.Add(child.Place, $"\"{key}\" stands here a second time.");
    }

    void Walk(XmlNode node, Mistakes mistakes)
    {
        foreach (var child in node.Children)
        {
            child.WasUsed = true;
            if (ReadEntry(child, mistakes) || !child.HasEndTag) continue;
            Walk(child, mistakes);
            return;
        }
    }

    protected static int WholeNumber(string text, string name, XmlNode child, Mistakes mistakes) =>
        (int)(XmlText.Read(typeof(int), text, child.Place, name, mistakes) ?? 0);
}

/// <summary>Entries of the form &lt;Key&gt;text&lt;/Key&gt;. Nothing uses it at present.</summary>
[XmlRoot("TavoXmlDictionary_Content")]
public class TavoXmlDictionary_Content : XmlDictionary<string, string>
{
    protected override bool ReadEntry(XmlNode child, Mistakes mistakes)
    {
        AddOnce(child.Name, child.Text, child, mistakes);
        return true;
    }

    protected override XmlNode WriteEntry(string key, string value) => new(key) { Text = value };
}

/// <summary>Entries of the form &lt;Key&gt;5&lt;/Key&gt;; an empty one reads as 0. Nothing uses it at present.</summary>
[XmlRoot("TavoXmlDictionary_ContentInt")]
public class TavoXmlDictionary_ContentInt : XmlDictionary<string, int>
{
    protected override bool ReadEntry(XmlNode child, Mistakes mistakes)
    {
        AddOnce(child.Name, child.Text == "" ? 0 : WholeNumber(child.Text, child.Name, child, mistakes), child, mistakes);
        return true;
    }

    protected override XmlNode WriteEntry(string key, int value) => new(key) { Text = value.ToString() };
}

/// <summary>Entries of the form &lt;Key value="text"/&gt;. Nothing uses it at present.</summary>
[XmlRoot("TavoXmlDictionary_Value")]
public class TavoXmlDictionary_Value : XmlDictionary<string, string>
{
    protected override bool ReadEntry(XmlNode child, Mistakes mistakes)
    {
        AddOnce(child.Name, child.Find("value")?.Text, child, mistakes);
        return false;
    }

    protected override XmlNode WriteEntry(string key, string value)
    {
        var node = new XmlNode(key);
        if (value != null) node.Set("value", value);
        return node;
    }
}

/// <summary>&lt;Item name="Key" value="…"/&gt;, each closing itself.</summary>
public abstract class XmlPairs<TValue> : XmlDictionary<string, TValue>
{
    /// <summary>One such row, for classes that hold the rows themselves.</summary>
    [XmlType("Item")]
    public class Item
    {
        [XmlAttribute] public string name = "", value = "";
    }

    protected string itemName = "Item";

    protected abstract TValue Read(string value, XmlNode child, Mistakes mistakes);

    protected override bool ReadEntry(XmlNode child, Mistakes mistakes)
    {
        if (child.Name == itemName && child.Find("name")?.Text is { Length: > 0 } name)
            AddOnce(name, Read(child.Find("value")?.Text, child, mistakes), child, mistakes);
        return false;
    }

    protected override XmlNode WriteEntry(string key, TValue value)
    {
        var node = new XmlNode(itemName);
        node.Set("name", key);
        if (value != null) node.Set("value", value.ToString());
        return node;
    }
}

[XmlRoot("TavoXmlDictionary_ItemValue")]
public class TavoXmlDictionary_ItemValue : XmlPairs<string>
{
    protected override string Read(string value, XmlNode child, Mistakes mistakes) => value;
}

/// <summary>Entries that are a name and a whole number. Nothing uses it at present.</summary>
[XmlRoot("TavoXmlDictionary_ItemValueInt")]
public class TavoXmlDictionary_ItemValueInt : XmlPairs<int>
{
    protected override int Read(string value, XmlNode child, Mistakes mistakes) => WholeNumber(value ?? "", "value", child, mistakes);
}

/// <summary>Whole entries that carry their key as the attribute "name". Each stands under the name of its class.</summary>
[XmlRoot("TavoXmlDictionary_Item")]
public class TavoXmlDictionary_Item<TValue> : XmlDictionary<string, TValue>
{
    protected string itemName = "Item";
    protected bool checkItemName;

    protected override bool ReadEntry(XmlNode child, Mistakes mistakes)
    {
        if (checkItemName && child.Name != itemName) return false;
        if (child.Find("name")?.Text is not { Length: > 0 } name) return false;
        AddOnce(name, TavoXmlSerialize.ReadRoot<TValue>(child, mistakes), child, mistakes);
        return true;
    }

    protected override XmlNode WriteEntry(string key, TValue value) => XmlClass.Write(value, XmlClass.RootName(value.GetType()));
}

/// <summary>
/// Whole entries that carry their key as the attribute "id", a number above 0. Of two with the same id the first stays. Nothing uses it at present.
/// </summary>
public class TavoXmlDictionary_Id_Item<TValue> : XmlDictionary<int, TValue>
{
    protected string itemName = "Item";
    protected bool checkItemName;

    protected override bool ReadEntry(XmlNode child, Mistakes mistakes)
    {
        if (checkItemName && child.Name != itemName) return false;
        var id = WholeNumber(child.Find("id")?.Text ?? "", "id", child, mistakes);
        if (id <= 0) return true;
        var value = TavoXmlSerialize.ReadRoot<TValue>(child, mistakes);
        if (!TryAdd(id, value)) TavoLog.Error($"duplicated key :{id}");
        return true;
    }

    protected override XmlNode WriteEntry(int key, TValue value) => XmlClass.Write(value, XmlClass.RootName(value.GetType()));
}
