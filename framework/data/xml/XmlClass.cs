using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Reflection;
using System.Xml.Serialization;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A type that makes sense of its own element, as free-form parameters and keyed lists do.</summary>
public interface IXmlSelf
{
    void ReadXml(XmlNode node, Mistakes mistakes);
    void WriteXml(XmlNode node);
}

/// <summary>
/// How a class stands in XML, found out once: its public fields and read-write properties by their names. The marks
/// of System.Xml.Serialization (XmlRoot, XmlType, XmlAttribute, XmlElement, XmlArray, XmlArrayItem, XmlText, XmlIgnore)
/// say what differs.
/// </summary>
sealed class XmlClass
{
    static readonly Dictionary<Type, XmlClass> classes = [];

    readonly List<XmlMember> elements = [];
    readonly Dictionary<string, XmlMember> attributes = [];
    readonly XmlMember text;

    XmlClass(Type type)
    {
        foreach (var member in Members(type).Select(m => new XmlMember(m)))
        {
            if (member.IsAttribute) attributes.Add(member.Name, member);
            else if (member.IsText) text = member;
            else elements.Add(member);
        }
    }

    public static XmlClass Of(Type type)
    {
        if (!classes.TryGetValue(type, out var found)) classes[type] = found = new XmlClass(type);
        return found;
    }

    /// <summary>The name of a document's outermost element.</summary>
    public static string RootName(Type type) =>
        type.GetCustomAttribute<XmlRootAttribute>()?.ElementName is { Length: > 0 } name ? name : TypeName(type);

    /// <summary>The name of an item of this type in a list.</summary>
    public static string TypeName(Type type)
    {
        if (type.GetCustomAttribute<XmlTypeAttribute>()?.TypeName is { Length: > 0 } name) return name;
        if (type == typeof(int)) return "int";
        if (type == typeof(float)) return "float";
        if (type == typeof(bool)) return "boolean";
        if (type == typeof(string)) return "string";
        if (!type.IsGenericType) return type.Name;
        return type.Name[..type.Name.IndexOf('`')] + "Of" + string.Concat(type.GenericTypeArguments.Select(t => t.Name));
    }

    /// <summary>What the element says, as an object of the type; null when it is a plain value that does not fit.</summary>
    public static object Read(Type type, XmlNode node, Mistakes mistakes)
    {
        node.WasUsed = true;
        if (XmlText.IsPlain(type)) return XmlText.Read(type, node.Text, node.Place, $"<{node.Name}>", mistakes);
        var value = Activator.CreateInstance(type, true);
        if (value is IXmlSelf self) self.ReadXml(node, mistakes);
        else Of(type).Fill(value, node, mistakes);
        return value;
    }

    public static XmlNode Write(object value, string name)
    {
        var node = new XmlNode(name);
        if (XmlText.IsPlain(value.GetType())) node.Text = XmlText.Write(value);
        else if (value is IXmlSelf self) self.WriteXml(node);
        else Of(value.GetType()).Spell(value, node);
        return node;
    }

    // Attributes in the order in which they are written: of two names for one member the later counts.
    void Fill(object target, XmlNode node, Mistakes mistakes)
    {
        foreach (var value in node.Values)
        {
            if (!attributes.TryGetValue(value.Name, out var member)) continue;
            value.WasRead = true;
            var read = XmlText.Read(member.Type, value.Text, value.Place, value.Name, mistakes);
            member.Set(target, read);
            if (member.Names != null) XmlReview.Refer(value.Place, member.Names, value.Text);
            if (member.Limits != null) XmlReview.Measure(value.Place, value.Name, read, member.Limits);
        }
        if (text != null && node.Text != "") text.Set(target, XmlText.Read(text.Type, node.Text, node.Place, $"<{node.Name}>", mistakes));
        if (node.Children.Count > 0)
            foreach (var member in elements) member.Read(target, node, mistakes);
        if (XmlReview.IsOn)
        {
            XmlReview.Made(node.Place, target);
            foreach (var name in attributes.Keys) node.Miss(name);
            foreach (var member in elements) node.Miss(member.Name);
        }
    }

    void Spell(object source, XmlNode node)
    {
        foreach (var member in attributes.Values)
            if (member.Get(source) is { } value) node.Set(member.Name, XmlText.Write(value));
        if (text?.Get(source) is { } words) node.Text = XmlText.Write(words);
        foreach (var member in elements) member.Write(source, node);
    }

    // Base classes first, then as declared; an automatic property stands where its hidden field does.
    static IEnumerable<MemberInfo> Members(Type type)
    {
        if (type.BaseType != null && type.BaseType != typeof(object) && type.BaseType != typeof(ValueType))
            foreach (var member in Members(type.BaseType)) yield return member;

        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var places = type.GetFields(own).ToDictionary(f => f.Name, f => f.MetadataToken);
        var fields = type.GetFields(own).Where(f => f.IsPublic && !f.IsInitOnly).Cast<MemberInfo>();
        var properties = type.GetProperties(own).Where(p =>
            p.GetMethod is { IsPublic: true } get && p.SetMethod is { IsPublic: true } && p.GetIndexParameters().Length == 0 &&
            get.GetBaseDefinition().DeclaringType == type);
        foreach (var member in fields.Concat(properties).OrderBy(m =>
            places.TryGetValue(m.Name, out var place) || places.TryGetValue($"<{m.Name}>k__BackingField", out place) ? place : int.MaxValue))
            if (!member.IsDefined(typeof(XmlIgnoreAttribute))) yield return member;
    }
}

/// <summary>One member of a class and the words under which it stands in XML.</summary>
sealed class XmlMember
{
    readonly FieldInfo field;
    readonly PropertyInfo property;
    readonly Type itemType;                       // of a list, else null
    readonly bool isWrapped;
    readonly List<(string Name, Type Type)> kinds = [];    // the elements that a value or item may be

    public XmlMember(MemberInfo member)
    {
        field = member as FieldInfo;
        property = member as PropertyInfo;
        var declared = field?.FieldType ?? property.PropertyType;
        Type = Nullable.GetUnderlyingType(declared) ?? declared;
        Names = member.GetCustomAttribute<NamesAttribute>()?.Table;
        Limits = member.GetCustomAttribute<RangeAttribute>();
        Length = member.GetCustomAttribute<LengthAttribute>();

        var attribute = member.GetCustomAttribute<XmlAttributeAttribute>();
        IsAttribute = attribute != null;
        IsText = member.IsDefined(typeof(XmlTextAttribute));
        Name = attribute?.AttributeName is { Length: > 0 } name ? name : member.Name;
        if (IsAttribute || IsText) return;

        itemType = ItemType(Type);
        var marks = member.GetCustomAttributes<XmlElementAttribute>().ToList();
        isWrapped = itemType != null && marks.Count == 0;
        if (isWrapped)
        {
            if (member.GetCustomAttribute<XmlArrayAttribute>()?.ElementName is { Length: > 0 } wrapper) Name = wrapper;
            foreach (var mark in member.GetCustomAttributes<XmlArrayItemAttribute>())
                kinds.Add((mark.ElementName is { Length: > 0 } item ? item : XmlClass.TypeName(mark.Type ?? itemType), mark.Type ?? itemType));
            if (kinds.Count == 0) kinds.Add((XmlClass.TypeName(itemType), itemType));
            return;
        }
        foreach (var mark in marks)
            kinds.Add((mark.ElementName is { Length: > 0 } element ? element : member.Name, mark.Type ?? itemType ?? Type));
        if (kinds.Count == 0) kinds.Add((member.Name, Type));
        Name = kinds[0].Name;
    }

    public string Name { get; }
    public Type Type { get; }
    public Type Names { get; }
    public RangeAttribute Limits { get; }
    public LengthAttribute Length { get; }
    public bool IsAttribute { get; }
    public bool IsText { get; }

    public object Get(object owner) => field != null ? field.GetValue(owner) : property.GetValue(owner);

    /// <summary>A value that did not fit leaves the member as it is.</summary>
    public void Set(object owner, object value)
    {
        if (value == null) return;
        if (field != null) field.SetValue(owner, value);
        else property.SetValue(owner, value);
    }

    public void Read(object owner, XmlNode node, Mistakes mistakes)
    {
        if (itemType == null)
        {
            foreach (var child in node.Children)
            {
                if (KindOf(child) is not { } kind) continue;
                var value = XmlClass.Read(kind, child, mistakes);
                Set(owner, value);
                Review(child, value);
                return;
            }
            return;
        }

        var home = node;
        if (isWrapped && (home = node.Children.FirstOrDefault(c => c.Name == Name)) == null) return;
        home.WasUsed = true;
        var items = new List<object>();
        foreach (var child in home.Children)
        {
            if (KindOf(child) is { } kind)
            {
                if (XmlClass.Read(kind, child, mistakes) is not { } item) continue;
                items.Add(item);
                Review(child, item);
            }
            else if (isWrapped && XmlReview.IsOn) home.Miss(kinds[0].Name);
        }
        if (Length != null) XmlReview.Count(home.Place, Name, items.Count, Length);
        if (isWrapped || items.Count > 0) Set(owner, ListOf(items));
    }

    // A single setting has its word in the attribute "value", others between their tags.
    void Review(XmlNode child, object value)
    {
        if (!XmlReview.IsOn || value == null) return;
        if (Names != null) XmlReview.Refer(child.Place, Names, child.Has("value") ? child.Find("value").Text : child.Text);
        if (Limits != null) XmlReview.Measure(child.Place, child.Name, value.GetType().GetField("value")?.GetValue(value) ?? value, Limits);
    }

    public void Write(object owner, XmlNode node)
    {
        if (Get(owner) is not { } value) return;
        if (itemType == null)
        {
            node.Add(XmlClass.Write(value, NameOf(value)));
            return;
        }
        var home = node;
        if (isWrapped) node.Add(home = new XmlNode(Name));
        foreach (var item in (IEnumerable)value) home.Add(XmlClass.Write(item, NameOf(item)));
    }

    Type KindOf(XmlNode child)
    {
        foreach (var (name, type) in kinds)
            if (name == child.Name) return type;
        return null;
    }

    string NameOf(object value)
    {
        foreach (var (name, type) in kinds)
            if (type == value.GetType()) return name;
        return kinds[0].Name;
    }

    object ListOf(List<object> items)
    {
        if (!Type.IsArray)
        {
            var list = (IList)Activator.CreateInstance(Type);
            foreach (var item in items) list.Add(item);
            return list;
        }
        var array = Array.CreateInstance(itemType, items.Count);
        for (var i = 0; i < items.Count; i++) array.SetValue(items[i], i);
        return array;
    }

    static Type ItemType(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        if (!typeof(IList).IsAssignableFrom(type) || typeof(IXmlSelf).IsAssignableFrom(type)) return null;
        for (var t = type; t != null; t = t.BaseType)
            if (t.IsGenericType && t.GetGenericTypeDefinition() == typeof(List<>)) return t.GenericTypeArguments[0];
        return null;
    }
}
