using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>The looks of projectiles: a template, what is to be known about it, and which fleet has which.</summary>
static class ShotRules
{
    static readonly string[] kinds = ["Bolt", "Missile", "Beam", "Drawn"];

    static readonly string[] own =
        ["name", "picture", "flow", "radius", "tail", "flame", "scale", "color", "alienColor", "alien", "template", "effect", "playMode"];

    public static IEnumerable<RuleDocument> Write(XmlNode rules, Mistakes mistakes)
    {
        XmlNode usual = new("ModelStyle"), alien = new("ModelStyle");
        foreach (var row in rules.Children)
        {
            row.WasUsed = true;
            if (!kinds.Contains(row.Name))
            {
                mistakes.Unknown(row.Place, "Kind of look", row.Name, kinds);
                continue;
            }
            var name = row.Word("name");
            var color = row.Word("color", "");
            Style(usual, row, name, color);
            foreach (var document in Model(name, row)) yield return document;

            var alienName = row.Word("alien", row.Name == "Missile" ? "Alien_" + name : name);
            var alienColor = row.Word("alienColor", color);
            if (alienName != name || alienColor != color) Style(alien, row, alienName, alienColor);
            if (alienName == name) continue;
            foreach (var document in Model(alienName, row)) yield return document;
        }
        yield return new("Data/Define/ModelStyle/default", usual, rules);
        yield return new("Data/Define/ModelStyle/alien", alien, rules);
    }

    static void Style(XmlNode styles, XmlNode row, string model, string color)
    {
        var style = styles.New("Style", ("source", row.Word("name")), ("model", "Bullet/" + model), ("scale", row.Word("scale", "1")));
        if (color != "") style.Set("color", color);
    }

    static IEnumerable<RuleDocument> Model(string name, XmlNode row)
    {
        yield return new("Data/Info/Model/Bullet/" + name, Info(name, row), row);
        if (row.Name == "Drawn") yield break;
        var template = row.Name switch { "Bolt" => Bolt(row), "Missile" => Missile(name, row), _ => Beam(row) };
        yield return new("Model/Bullet/" + name, template, row);
    }

    static XmlNode Info(string name, XmlNode row)
    {
        var info = new XmlNode("Model");
        info.New("ModelBasic", ("prefab", "Bullet/" + row.Word("template", name)));
        if (row.Word("effect", "") is var effect and not "")
            info.New("EffectList").New("Effect", ("name", "Attack"), ("effectType", effect), ("playMode", row.Word("playMode")));
        var words = info.New("Param");
        foreach (var value in row.Values.Where(v => !own.Contains(v.Name)))
        {
            value.WasRead = true;
            words.Set(value.Name, value.Text);
        }
        return info;
    }

    static XmlNode Bolt(XmlNode row)
    {
        var bolt = new XmlNode("Object");
        bolt.New("SpriteRenderer", ("sortingLayer", "Flyer"));
        bolt.New("PaintedLight", ("picture", row.Word("picture")));
        bolt.New("CircleCollider", ("radius", row.Word("radius")));
        return bolt;
    }

    static XmlNode Missile(string name, XmlNode row)
    {
        var missile = new XmlNode("Object");
        missile.Set("template", "Model/Body/" + name);
        missile.New("SpriteRenderer", ("sortingLayer", "Flyer"));
        var tail = row.Word("tail");
        missile.New("Object", ("name", "FlameMain_" + row.Word("flame")), ("at", "0 -" + tail));

        // The longer the missile, the thicker its smoke.
        missile.New("Object", ("name", "Smoke"), ("at", "0 -" + tail)).New("ParticleSystem", ("sprite", "Effect/Puff"), ("rate", "40"),
            ("lifetime", "0.35 0.55"), ("startSpeed", "0 20"), ("startSize", $"{tail} {tail}"), ("startAngle", "0 360"),
            ("size", "0:1.1 1:2.2"), ("alpha", "0:0.4 1:0"), ("startColor", "8C96ACFF"), ("sortingLayer", "Flyer"), ("order", "-5"));
        return missile;
    }

    static XmlNode Beam(XmlNode row)
    {
        var beam = Strip(new XmlNode("Object"), row.Word("picture"));
        if (row.Word("flow", "") is var flow and not "") Strip(beam.New("Object", ("name", "Flow")), flow);
        var root = beam.New("Object", ("name", "Root"), ("on", "false"));
        root.New("SpriteRenderer", ("sprite", "Effect/Heart"), ("size", "1 1"), ("sortingLayer", "Flyer"), ("order", "101"));
        root.New("SpriteColor", ("whiteLerpWhenUseFactionColor", "0.5"));
        return beam;
    }

    static XmlNode Strip(XmlNode thing, string picture)
    {
        thing.New("MeshRenderer", ("sortingLayer", "Flyer"));
        thing.New("PaintedLight", ("picture", "Effect/Beam/" + picture));
        return thing;
    }
}
