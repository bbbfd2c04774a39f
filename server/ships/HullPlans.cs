using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Which slots every hull has, and what kind of part each takes.</summary>
sealed class HullPlans
{
    readonly Dictionary<string, Dictionary<string, PartSub>> plans = [];

    public HullPlans()
    {
        foreach (var name in Resources.NamesIn("Model/Hull", ".xml"))
            if (Resources.Load<XmlNode>($"Model/Hull/{name}") is { } model) plans[$"Hull/{name}"] = Slots(model).ToDictionary();
    }

    static IEnumerable<KeyValuePair<string, PartSub>> Slots(XmlNode model)
    {
        foreach (var mount in model.ChildrenNamed("Object"))
        {
            var slot = mount.Child("Slot") ?? (mount.Find("template") is { } template ? Resources.Load<XmlNode>(template.Text)?.Child("Slot") : null);
            if (slot != null) yield return new(mount.Find("name")?.Text ?? "", KzUtils.ReadAttrEnum(slot, "slotEnable", PartSub.WeaponLight));
        }
    }

    public bool Has(string hull, string slot) => plans.GetValueOrDefault(PartDefine.GetModelRefName(hull))?.ContainsKey(slot) == true;

    public bool Takes(string hull, string slot, string part) =>
        plans.GetValueOrDefault(PartDefine.GetModelRefName(hull)) is { } slots && slots.TryGetValue(slot, out var kind) &&
            PartDefine.GetSub(part) == kind
        && PartDefine.GetItem(part).limitMainFrame is var hulls && (hulls == null || hulls.Contains(hull));
}
