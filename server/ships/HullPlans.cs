using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Which slots every hull has, what kind of part each takes, and with how many stars it opens.</summary>
sealed class HullPlans
{
    readonly record struct Place(PartSub Kind, int Stars);

    readonly Dictionary<string, Dictionary<string, Place>> plans = [];

    public HullPlans()
    {
        foreach (var name in Resources.NamesIn("Model/Hull", ".xml"))
            if (Resources.Load<XmlNode>($"Model/Hull/{name}") is { } model) plans[$"Hull/{name}"] = Slots(model).ToDictionary();
    }

    static IEnumerable<KeyValuePair<string, Place>> Slots(XmlNode model)
    {
        foreach (var mount in model.ChildrenNamed("Object"))
        {
            var slot = mount.Child("Slot") ?? (mount.Find("template") is { } template ? Resources.Load<XmlNode>(template.Text)?.Child("Slot") : null);
            if (slot != null)
                yield return new(mount.Find("name")?.Text ?? "",
                    new(KzUtils.ReadAttrEnum(slot, "slotEnable", PartSub.WeaponLight), KzUtils.ReadAttrInt(mount, "starRequire", 0)));
        }
    }

    public bool Has(string hull, string slot) => plans.GetValueOrDefault(PartDefine.GetModelRefName(hull))?.ContainsKey(slot) == true;

    public bool IsOpen(OwnedPart hull, string slot) => plans[PartDefine.GetModelRefName(hull.Name)][slot].Stars <= hull.Star;

    public bool Takes(string hull, string slot, string part) =>
        plans.GetValueOrDefault(PartDefine.GetModelRefName(hull)) is { } slots && slots.TryGetValue(slot, out var place) &&
            PartDefine.GetSub(part) == place.Kind
        && PartDefine.GetItem(part).limitMainFrame is var hulls && (hulls == null || hulls.Contains(hull));
}
