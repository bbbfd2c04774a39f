using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Names in the documents of parts, units and ships, whose words are only read when somebody makes the thing.</summary>
static class DocumentNames
{
    static readonly string[] folders = ["Part", "SimpleUnit", "PrefabUnit", "CustomUnitTemplate"];

    // Element and attribute, what it names, and all that are known.
    static (string Element, string Attribute, string Kind, IEnumerable<string> Known)[] Names =>
    [
        ("Parent", "name", "Part", PartDefine.Names),
        ("Part", "partSet", "Part set", InfoPartSet.Names),
        ("Info", "class", "Weapon class", Registry<Weapon>.Names),
        ("Weapon", "class", "Weapon class", Registry<Weapon>.Names),
        ("Info", "bullet", "Projectile", InfoBullet.types),
        ("Weapon", "bullet", "Projectile", InfoBullet.types),
        ("Skill", "name", "Skill", InfoSkill.Names),
        ("Characteristic", "name", "Characteristic", Enum.GetNames<CharType>()),
        ("Characteristic", "target", "Skill", InfoSkill.Names),
        ("Allow", "category", "Kind of drivers", InfoDriver.Names.Select(n => InfoDriver.Get(n).category).Distinct()),
    ];

    public static void Check(Mistakes mistakes)
    {
        var names = Names;
        foreach (var folder in folders)
            foreach (var file in Resources.FilesIn("Data/Define/" + folder, ".xml"))
            {
                if (ContentXml.Read(mistakes, file) is not { } document) continue;
                Look(document);
                if (folder == "Part") CheckModel(document);
                if (folder is "PrefabUnit" or "CustomUnitTemplate") CheckShip(document);
            }

        foreach (var style in Resources.FilesIn("Data/Define/EffectStyle", ".xml"))
            foreach (var template in ContentXml.Read(mistakes, style)?.Children.Select(effect => effect.Find("value")).OfType<XmlValue>() ?? [])
                if (!Resources.Has("Model/" + template.Text, ".xml"))
                    mistakes.Unknown(template.Place, "Model", template.Text, ModelsBeside(template.Text));

        string[] bridges = [.. Registry<ITavoAds>.Names, .. Registry<ITavoAnalytics>.Names, .. Registry<ITavoShare>.Names,
            .. Registry<ITavoSystemUtils>.Names, .. Registry<ITavoUserAgent>.Names];
        if (ContentXml.Read(mistakes, Resources.FileOf("ChannelConfig", ".xml")) is { } channel)
            foreach (var name in channel.Children.Select(service => service.Child("BridgeClassName")).OfType<XmlNode>())
                mistakes.UnlessKnown(name.Place, "Bridge", name.Text, bridges);

        // The table of affixes is a list of lines that lead back to no rule, so the rules themselves are read.
        if (ContentXml.Read(mistakes, Resources.FileOf("Rules/Affixes", ".xml")) is { } affixes)
            foreach (var name in affixes.Children.Select(group => group.Find("char")).OfType<XmlValue>())
                mistakes.UnlessKnown(name.Place, "Characteristic", name.Text, Enum.GetNames<CharType>());

        void Look(XmlNode node)
        {
            foreach (var (element, attribute, kind, known) in names)
                if (node.Name == element && node.Find(attribute) is { Text: not "" } value)
                    mistakes.UnlessKnown(value.Place, kind, value.Text, known);
            foreach (var child in node.Children) Look(child);
        }

        void CheckModel(XmlNode part)
        {
            if (part.Child("ModelRef")?.Find("name") is { } model && InfoModel.GetIfHas(model.Text) == null &&
                !Resources.Has("Model/" + model.Text, ".xml"))
                mistakes.Unknown(model.Place, "Model", model.Text, InfoModel.types.Concat(ModelsBeside(model.Text)));
        }

        void CheckShip(XmlNode ship)
        {
            var hull = PartOf(ship.Child("Root"));
            var slots = hull == null || PartDefine.GetModelRefName(hull) is not { Length: > 0 } model ||
                Resources.Load<Template>("Model/" + model) is not { } body
                ? [] : body.Original.AllBelow<Slot>(inactiveToo: true).ToDictionary(slot => slot.Name);
            foreach (var entry in ship.ChildrenNamed("Slot"))
            {
                if (PartOf(entry) is not { } part || slots.Count == 0) continue;
                var place = entry.Find("slotName")?.Text ?? "";
                if (!slots.TryGetValue(place, out var slot)) mistakes.Unknown(entry.Place, "Slot", place, slots.Keys);
                else if (slot.slotEnable != PartDefine.GetSub(part))
                    mistakes.Add(entry.Place, $"Slot \"{place}\" takes {slot.slotEnable}, and \"{part}\" is {PartDefine.GetSub(part)}.");
            }
        }

        string PartOf(XmlNode entry)
        {
            var name = entry?.Find("name")?.Text ?? "";
            var isTemplate = TavoXmlUtils.ReadAttrBool(entry, "fromTemplate", false);
            var known = isTemplate ? InfoPartTemplate.Names : PartDefine.Names;
            if (known.Contains(name)) return isTemplate ? InfoPartTemplate.Get(name).n : name;
            mistakes.Unknown(entry?.Place ?? "content", "Part", name, known);
            return null;
        }
    }

    static IEnumerable<string> ModelsBeside(string path) =>
        path.Split('/')[0] is var folder ? Resources.NamesIn("Model/" + folder, ".xml").Select(name => $"{folder}/{name}") : [];
}
