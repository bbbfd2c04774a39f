using System.Collections;
using System.Reflection;

namespace Lampwarden.Engine;

/// <summary>
/// How to make another tree like a given one: which components stand where and which of their values differ from those
/// of a new one. References inside the tree point into the copy, all others to what they pointed to.
/// </summary>
sealed class CopyPlan
{
    readonly record struct ObjectStep(SceneObject Source, int Parent, int FirstComponent, int EndOfComponents);
    readonly record struct ComponentStep(ComponentKind Kind, int FirstValue, int EndOfValues, EventBinding[] Bindings);
    readonly record struct ValueStep(Member Member, object? Value);

    readonly List<SceneObject> sources = [];
    readonly List<Component> sourceComponents = [];
    readonly ObjectStep[] objects;
    readonly ComponentStep[] components;
    readonly ValueStep[] values;

    // Used again by each copy; a copy made while another is under way (in a property's setter) has its own.
    SceneObject[]? spareObjects;
    Component[]? spareComponents;

    public CopyPlan(SceneObject original)
    {
        var objectSteps = new List<ObjectStep>();
        Gather(original, -1, objectSteps);
        objects = [.. objectSteps];
        components = new ComponentStep[sourceComponents.Count];
        var valueSteps = new List<ValueStep>();
        for (var i = 0; i < components.Length; i++)
        {
            var source = sourceComponents[i];
            var first = valueSteps.Count;
            AddValues(source, valueSteps);
            components[i] = new ComponentStep(source.Kind, first, valueSteps.Count, source.Bindings);
        }
        values = [.. valueSteps];
    }

    void Gather(SceneObject thing, int parent, List<ObjectStep> steps)
    {
        var index = sources.Count;
        var first = sourceComponents.Count;
        sources.Add(thing);
        sourceComponents.AddRange(thing.ComponentList);
        steps.Add(new ObjectStep(thing, parent, first, sourceComponents.Count));
        foreach (var child in thing.ChildList) Gather(child, index, steps);
    }

    void AddValues(object source, List<ValueStep> steps)
    {
        var members = Members.Of(source.GetType());
        for (var i = 0; i < members.Values.Length; i++)
        {
            var member = members.Values[i];
            var value = member.Get(source);
            if (Equals(value, members.DefaultOf(i)) || !TryCarry(value, out var carried)) continue;
            steps.Add(new ValueStep(member, carried));
        }
    }

    // What stands for a value in the plan. Things that belong to the running game (tables, records of the player,
    // handlers) are left out: the copy begins without them.
    bool TryCarry(object? value, out object? carried)
    {
        carried = value;
        switch (value)
        {
            case null or string or ValueType or Template:
                return true;
            case SceneObject thing:
                if (sources.FindIndex(s => ReferenceEquals(s, thing)) is >= 0 and var at) carried = new ObjectHere(at);
                return true;
            case Component component:
                if (sourceComponents.FindIndex(c => ReferenceEquals(c, component)) is >= 0 and var index) carried = new ComponentHere(index);
                return true;
            case IList list when list is Array || value.GetType().IsGenericType:
                var items = new List<object?>();
                foreach (var item in list)
                    if (TryCarry(item, out var carriedItem)) items.Add(carriedItem);
                carried = new Series(value.GetType(), [.. items]);
                return items.Count == list.Count;
            case var record when record.GetType().IsDefined(typeof(AuthoredAttribute)):
                var parts = new List<ValueStep>();
                AddValues(record, parts);
                carried = new Record(record.GetType(), [.. parts]);
                return true;
            default:
                return TextValue.CanRead(value.GetType()) || Resources.IsContent(value.GetType());
        }
    }

    /// <summary>A new tree that belongs nowhere yet and sleeps.</summary>
    public SceneObject Build()
    {
        var things = Interlocked.Exchange(ref spareObjects, null) ?? new SceneObject[objects.Length];
        var parts = Interlocked.Exchange(ref spareComponents, null) ?? new Component[components.Length];
        for (var i = 0; i < objects.Length; i++)
        {
            ref readonly var step = ref objects[i];
            var thing = things[i] = SceneObject.Asleep(step.Source, step.Parent < 0 ? null : things[step.Parent]);
            for (var c = step.FirstComponent; c < step.EndOfComponents; c++)
            {
                parts[c] = components[c].Kind.Make();
                thing.Receive(parts[c]);
            }
            if (step.Source.Rect is not null) UiRect.Of(thing).CopyFrom(step.Source.Rect);
        }
        var here = new Copying(things, parts);
        for (var c = 0; c < components.Length; c++)
        {
            ref readonly var step = ref components[c];
            for (var v = step.FirstValue; v < step.EndOfValues; v++)
                values[v].Member.Set(parts[c], here.Resolve(values[v].Value));
            if (step.Bindings.Length > 0) Bind(parts[c], step.Bindings, here);
        }
        var root = things[0];
        Array.Clear(things);
        Array.Clear(parts);
        spareObjects = things;
        spareComponents = parts;
        return root;
    }

    void Bind(Component part, EventBinding[] bindings, Copying here)
    {
        part.Bindings = new EventBinding[bindings.Length];
        for (var i = 0; i < bindings.Length; i++)
        {
            var index = sourceComponents.FindIndex(c => ReferenceEquals(c, bindings[i].Target));
            part.Bindings[i] = bindings[i] with { Target = index < 0 ? bindings[i].Target : here.Components[index] };
            part.Bindings[i].Subscribe(part);
        }
    }

    // ---- stand-ins for what each copy has of its own ----

    readonly record struct Copying(SceneObject[] Objects, Component[] Components)
    {
        public object? Resolve(object? value) => value is StandIn standIn ? standIn.In(this) : value;
    }

    abstract class StandIn
    {
        public abstract object? In(Copying copy);
    }

    sealed class ObjectHere(int index) : StandIn
    {
        public override object In(Copying copy) => copy.Objects[index];
    }

    sealed class ComponentHere(int index) : StandIn
    {
        public override object In(Copying copy) => copy.Components[index];
    }

    sealed class Series(Type type, object?[] items) : StandIn
    {
        public override object In(Copying copy)
        {
            if (type.IsArray)
            {
                var array = Array.CreateInstance(type.GetElementType()!, items.Length);
                for (var i = 0; i < items.Length; i++) array.SetValue(copy.Resolve(items[i]), i);
                return array;
            }
            var list = (IList)Activator.CreateInstance(type)!;
            foreach (var item in items) list.Add(copy.Resolve(item));
            return list;
        }
    }

    sealed class Record(Type type, ValueStep[] steps) : StandIn
    {
        public override object In(Copying copy)
        {
            var record = Activator.CreateInstance(type, nonPublic: true)!;
            foreach (var step in steps) step.Member.Set(record, copy.Resolve(step.Value));
            return record;
        }
    }
}
