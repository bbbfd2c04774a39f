using System.Collections;
using System.Numerics;
using System.Reflection;

namespace Lampwarden.Engine;

/// <summary>
/// Reads an object tree from its file. An element called Object, or named after a file in GUI/Controls, makes a child object;
/// any other is a component of the object it stands in, or names one of the component's own values.
/// Everything wrong in the file is reported at once.
/// </summary>
sealed class TemplateReader
{
    const string ControlFolder = "GUI/Controls";
    static readonly Vector2 screen = new(1080, 2160);
    static readonly HashSet<string> open = [];

    readonly Mistakes mistakes = new();
    readonly List<Action> references = [];    // looked up when the tree is complete
    readonly SceneObject sheet = SceneObject.Asleep("");

    TemplateReader() => UiRect.Of(sheet).Size = screen;

    /// <summary>The single object of a template's file, or a holder of the root objects of a scene's.</summary>
    public static SceneObject Read(ContentFile file)
    {
        if (!open.Add(file.Path)) throw new InvalidOperationException("The template contains itself.");
        try
        {
            using var stream = file.Open();
            var reader = new TemplateReader();
            var result = reader.ReadRoot(XmlNode.Parse(stream, file.Place));
            foreach (var lookUp in reader.references) lookUp();
            foreach (var line in reader.mistakes.Lines) Log.Error(line);
            return result;
        }
        finally { open.Remove(file.Path); }
    }

    SceneObject ReadRoot(XmlNode root)
    {
        if (root.Name != "Scene") return ReadObject(root, sheet);
        foreach (var element in root.Children)
        {
            if (MakesObject(element)) Repeat(element, sheet);
            else mistakes.Add(element.Place, $"<{element.Name}> must stand in an object.");
        }
        return sheet;
    }

    // ---- objects ----

    static bool MakesObject(XmlNode node) => node.Name == "Object" || Resources.Has($"{ControlFolder}/{node.Name}", ".xml");

    SceneObject ReadObject(XmlNode node, SceneObject parent)
    {
        var source = node.Find("template")?.Text ?? (node.Name == "Object" ? null : $"{ControlFolder}/{node.Name}");
        var template = source == null ? null : Resources.Load<Template>(source);
        if (source != null && template == null) mistakes.Add(node.Place, $"There is no template \"{source}\".");
        var thing = template?.Build() ?? SceneObject.Asleep("");
        thing.Name = node.Name == "Object" ? template?.Name ?? Path.GetFileNameWithoutExtension(node.File) : node.Name;
        thing.Attach(parent);
        if (thing.Rect is null && node.Find("at") == null && (parent.Rect is not null && parent != sheet || HasRectBelow(node)))
            UiRect.Of(thing).Stretch();
        Change(thing, node);
        return thing;
    }

    static bool HasRectBelow(XmlNode node) => node.Has("rect") || node.Children.Any(HasRectBelow);

    // Sets what the element says of an object that may have come with its template.
    void Change(SceneObject thing, XmlNode node)
    {
        foreach (var value in node.Values)
        {
            if (ownValues.TryGetValue(value.Name, out var set)) set(this, thing, value);
            else if (!otherOwnValues.Contains(value.Name)) SetOfComponent(thing, value);
        }
        PlaceRect(thing, node);

        var childrenBefore = thing.Children;
        var componentsBefore = thing.ComponentList.ToList();
        foreach (var element in node.Children)
        {
            if (!MakesObject(element)) ReadComponent(thing, element, componentsBefore);
            else if (ExistingChild(thing, childrenBefore, element) is { } known) Change(known, element);
            else Repeat(element, thing);
        }
    }

    // "Box/OK" changes a child that came with the template.
    static SceneObject? ExistingChild(SceneObject thing, SceneObject[] childrenBefore, XmlNode element) =>
        thing.Find(element.Find("name")?.Text ?? element.Name) is { } found && childrenBefore.Any(found.IsOrIsBelow) ? found : null;

    // repeat="4 175 0" makes a row of four, each 175 further right; a number at the end of the name counts up.
    void Repeat(XmlNode element, SceneObject parent)
    {
        var first = ReadObject(element, parent);
        if (element.Find("repeat") is not { } repeat) return;
        if (TextValue.Numbers(repeat.Text) is not [var count, var right, var down])
        {
            mistakes.Add(repeat.Place, $"\"{repeat.Text}\" is no repetition: number, step right, step down.");
            return;
        }
        var digits = first.Name.Length - first.Name.TrimEnd("0123456789".ToCharArray()).Length;
        for (var i = 1; i < (int)count; i++)
        {
            var next = ReadObject(element, parent);
            if (digits > 0) next.Name = first.Name[..^digits] + (int.Parse(first.Name[^digits..]) + i);
            next.LocalPosition += new Vector3(right, -down, 0) * i;
        }
    }

    // What an element says of the object itself; every other attribute belongs to a component.
    static readonly Dictionary<string, Action<TemplateReader, SceneObject, XmlValue>> ownValues = new()
    {
        ["name"] = (_, thing, value) => thing.Name = value.Text[(value.Text.LastIndexOf('/') + 1)..],
        ["tag"] = (_, thing, value) => thing.Tag = value.Text,
        ["on"] = (reader, thing, value) => thing.IsOn = reader.Read<bool>(value),
        ["layer"] = (reader, thing, value) =>
            thing.Layer = Layers.TryParse(value.Text, out var layer) ? layer : reader.Wrong(value, $"\"{value.Text}\" is no layer."),
        ["at"] = (reader, thing, value) => thing.LocalPosition = reader.Read<Vector3>(value),
        ["angle"] = (reader, thing, value) => thing.LocalAngle = reader.Read<float>(value),
        ["scale"] = (reader, thing, value) =>
            thing.LocalScale = TextValue.Numbers(value.Text) is [var both] ? new Vector2(both) : reader.Read<Vector2>(value),
    };

    // These say something of the object itself, too, but are read before or after those above.
    static readonly string[] otherOwnValues = ["template", "repeat", "rect", "anchor", "pivot"];

    void PlaceRect(SceneObject thing, XmlNode node)
    {
        if (node.Find("pivot") is { } pivot) UiRect.Of(thing).Pivot = Read<Vector2>(pivot);
        var anchor = node.Find("anchor");
        if (node.Find("rect") is not { } value)
        {
            if (anchor != null) mistakes.Add(anchor.Place, "An anchor needs a rect beside it.");
            return;
        }
        if (anchor?.Text.Any(letter => !"LRTBC".Contains(letter)) == true)
            mistakes.Add(anchor.Place, $"\"{anchor.Text}\" is no anchor: letters of L, R, T and B, or C.");
        var rect = UiRect.Of(thing);
        switch (TextValue.Numbers(value.Text))
        {
            case [var x, var y]: rect.Place(x, y, rect.Width, rect.Height, anchor?.Text ?? "TL"); break;
            case [var x, var y, var width, var height]: rect.Place(x, y, width, height, anchor?.Text ?? "TL"); break;
            default: mistakes.Add(value.Place, $"\"{value.Text}\" is no rectangle: x, y, width, height."); break;
        }
    }

    // ---- components ----

    void ReadComponent(SceneObject thing, XmlNode node, List<Component> changeable)
    {
        if (!Registry<Component>.Has(node.Name))
        {
            mistakes.Unknown(node.Place, "Component or control", node.Name,
                [.. Registry<Component>.Names, .. Resources.NamesIn(ControlFolder, ".xml")]);
            return;
        }
        // One that is there already, from the template or as a companion, is changed; each further element adds its own.
        var type = Registry<Component>.Find(node.Name)!;
        var component = changeable.Find(c => c.GetType() == type);
        if (component is null)
        {
            var had = thing.ComponentList.Count;
            component = thing.Add(type);
            changeable.AddRange(thing.ComponentList.Skip(had));    // its companions
        }
        changeable.Remove(component);
        ReadValues(thing, component, node);
    }

    // An attribute of a control reaches the first component, on the object or below it, that knows the word. One that is
    // itself the name of a component brings it along: text="UI/Button/OK".
    void SetOfComponent(SceneObject thing, XmlValue value)
    {
        if (Registry<Component>.Has(value.Name))
        {
            Bring(thing, ComponentKind.Named(value.Name)!, value);
            return;
        }
        foreach (var component in thing.AllBelow<Component>(inactiveToo: true))
        {
            if (Members.Of(component.GetType()).Find(value.Name) is not { } member) continue;
            Set(thing, component, member, value.Text, value.Place);
            return;
        }
        var known = thing.AllBelow<Component>(inactiveToo: true).SelectMany(c => Members.Of(c.GetType()).Names);
        mistakes.Unknown(value.Place, $"Attribute of <{value.Node.Name}>", value.Name, [.. ownValues.Keys, .. otherOwnValues, .. known]);
    }

    // The component joins the first object that has what it needs. Its value of the attribute's name gets the attribute's text.
    void Bring(SceneObject thing, ComponentKind kind, XmlValue value)
    {
        var place = thing.AllBelow<Component>(inactiveToo: true).Find(c => Array.Exists(kind.Companions, t => t.IsInstanceOfType(c)))?.Object ??
            thing;
        var component = place.GetOrAdd(kind.Type);
        Set(place, component, Members.Of(kind.Type).Find(value.Name)!, value.Text, value.Place);
    }

    void ReadValues(SceneObject thing, object owner, XmlNode node)
    {
        var members = Members.Of(owner.GetType());
        foreach (var value in node.Values)
        {
            if (members.Find(value.Name) is { } member) Set(thing, owner, member, value.Text, value.Place);
            else mistakes.Unknown(value.Place, $"Attribute of <{node.Name}>", value.Name, members.Names);
        }
        foreach (var element in node.Children)
        {
            if (members.Find(element.Name) is not { } member) mistakes.Unknown(element.Place, $"Value of <{node.Name}>", element.Name, members.Names);
            else if (ItemType(member.Type) is { } itemType) Append(owner, member, ReadItem(thing, itemType, element));
            else if (IsRecord(member.Type)) ReadValues(thing, member.Get(owner) ?? Renew(owner, member), element);
            else Set(thing, owner, member, element.Text.Trim(), element.Place);
        }
    }

    object? ReadItem(SceneObject thing, Type type, XmlNode element)
    {
        if (!IsRecord(type)) return ReadWord(thing, type, element.Text.Trim(), element.Place);
        var record = Activator.CreateInstance(type, nonPublic: true)!;
        ReadValues(thing, record, element);
        return record;
    }

    static object Renew(object owner, Member member)
    {
        var record = Activator.CreateInstance(member.Type, nonPublic: true)!;
        member.Set(owner, record);
        return record;
    }

    static bool IsRecord(Type type) => type.IsDefined(typeof(AuthoredAttribute));

    static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    static void Append(object owner, Member member, object? item)
    {
        var old = (IList?)member.Get(owner);
        if (member.Type.IsArray)
        {
            var longer = Array.CreateInstance(member.Type.GetElementType()!, (old?.Count ?? 0) + 1);
            old?.CopyTo(longer, 0);
            longer.SetValue(item, longer.Length - 1);
            member.Set(owner, longer);
            return;
        }
        if (old == null) member.Set(owner, old = (IList)Activator.CreateInstance(member.Type)!);
        old.Add(item);
    }

    // ---- words ----

    // References may point to what stands further down in the file, so all values wait until the tree is complete.
    void Set(SceneObject thing, object owner, Member member, string text, string place) => references.Add(() =>
    {
        if (member.IsEvent) Bind(thing, (Component)owner, member, text, place);
        else if (ItemType(member.Type) is { } itemType)
        {
            member.Set(owner, member.Type.IsArray ? Array.CreateInstance(itemType, 0) : Activator.CreateInstance(member.Type));
            foreach (var word in TextValue.Words(text))
            {
                if (itemType != typeof(Sprite) || !word.EndsWith("/*")) Append(owner, member, ReadWord(thing, itemType, word, place));
                else foreach (var frame in ReadSheet(word[..^2], place)) Append(owner, member, frame);
            }
        }
        else if (ReadWord(thing, member.Type, text, place) is { } value) member.Set(owner, value);
    });

    // sprites="Effect/Portal/Cyan/*" stands for all of that sheet.
    Sprite[] ReadSheet(string path, string place)
    {
        var frames = Resources.LoadSheet<Sprite>(path);
        if (frames.Length == 0) mistakes.Add(place, $"There is no sheet \"{path}\".");
        return frames;
    }

    object? ReadWord(SceneObject thing, Type type, string text, string place)
    {
        if (TextValue.CanRead(type))
        {
            if (TextValue.TryRead(type, text, out var value)) return value;
            mistakes.Add(place, TextValue.Explain(type, text));
            return null;
        }
        if (type == typeof(Template) && Resources.Load<Template>(text) is { } template) return template;
        if (Resources.IsContent(type) && type != typeof(Template))
        {
            var content = Resources.Load(type, text);
            if (content == null) mistakes.Add(place, $"There is no {type.Name} \"{text}\".");
            return content ?? Resources.StandIn(type);
        }
        if (FindObject(thing, text) is not { } target)
        {
            mistakes.Add(place, $"From {PathOf(thing)}, there is no object \"{text}\".");
            return null;
        }
        if (type == typeof(SceneObject)) return target;
        if (type == typeof(Template)) return target.AsTemplate;
        var component = target.Get(type);
        if (component is null) mistakes.Add(place, $"\"{text}\" has no {type.Name}.");
        return component;
    }

    // click="../Panel.OnClickStart"; the bare name of a method belongs to the nearest object that has it, going up.
    void Bind(SceneObject thing, Component owner, Member member, string text, string place)
    {
        foreach (var word in TextValue.Words(text))
        {
            var dot = word.LastIndexOf('.');
            var method = word[(dot + 1)..];
            var target = dot > 0 ? FindObject(thing, word[..dot]) : thing;
            var found = target is null ? null : HandlerOf(target, method, member.Type);
            while (dot <= 0 && found == null && target!.Parent is { } above) found = HandlerOf(target = above, method, member.Type);
            if (found is { } handler) owner.Bindings = [.. owner.Bindings, new EventBinding(member, handler.Component, handler.Method)];
            else mistakes.Add(place, $"From {PathOf(thing)}, there is no public method \"{word}\" that fits {member.Name}.");
        }
    }

    static (Component Component, MethodInfo Method)? HandlerOf(SceneObject target, string name, Type eventType)
    {
        var told = eventType.GetMethod("Invoke")!.GetParameters().Select(p => p.ParameterType).ToArray();
        foreach (var component in target.ComponentList)
        {
            var type = component.GetType();
            if ((type.GetMethod(name, told) ?? type.GetMethod(name, [])) is { } method) return (component, method);
        }
        return null;
    }

    SceneObject? FindObject(SceneObject from, string path)
    {
        var found = path.StartsWith('/') ? sheet.Find(path) : from.Find(path);
        return found is null || ReferenceEquals(found, sheet) ? null : found;
    }

    static string PathOf(SceneObject thing) => thing.Path.TrimStart('/');

    T Read<T>(XmlValue value) where T : struct
    {
        if (TextValue.TryRead(typeof(T), value.Text, out var read)) return (T)read!;
        mistakes.Add(value.Place, TextValue.Explain(typeof(T), value.Text));
        return default;
    }

    int Wrong(XmlValue value, string what)
    {
        mistakes.Add(value.Place, what);
        return 0;
    }
}
