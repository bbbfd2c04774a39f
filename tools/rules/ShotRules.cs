using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>The looks of projectiles: a template, what is to be known about it, and which fleet has which.</summary>
static class ShotRules
{
    static readonly string[] own = ["name", "picture", "radius", "color"];

    public static IEnumerable<RuleDocument> Write(XmlNode rules, Mistakes mistakes)
    {
        var styles = new Dictionary<string, XmlNode> { ["default"] = new("ModelStyle"), ["alien"] = new("ModelStyle") };
        foreach (var row in rules.Children)
        {
            row.WasUsed = true;
            var name = row.Word("name");
            var kind = row.Name;
            var template = kind switch
            {
                "Bolt" => Bolt(row),
                "Missile" => Missile(name),
                "Beam" => Beam(row.Word("picture")),
                "Flame" => Flame(),
                "Blast" => new XmlNode("Object"),
                _ => null,
            };
            if (template == null)
            {
                mistakes.Unknown(row.Place, "Kind of look", kind, ["Bolt", "Missile", "Beam", "Flame", "Blast"]);
                continue;
            }
            // What is painted has its colours, everything else takes its owner's.
            Style(styles["default"], name, name, row.Word("color", kind == "Missile" ? "FFFFFFFF" : ""));
            yield return new("Model/Bullet/" + name, template, row);
            yield return new("Data/Info/Model/Bullet/" + name, Info(name, row), row);
            if (kind != "Missile") continue;
            Style(styles["alien"], name, "Alien_" + name, "FFFFFFFF");
            yield return new("Model/Bullet/Alien_" + name, Missile("Alien_" + name), row);
            yield return new("Data/Info/Model/Bullet/Alien_" + name, Info("Alien_" + name, row), row);
        }
        foreach (var (fleet, style) in styles) yield return new("Data/Define/ModelStyle/" + fleet, style, rules);
    }

    static void Style(XmlNode styles, string source, string model, string color)
    {
        var style = styles.New("Style");
        style.Set("source", source);
        style.Set("model", "Bullet/" + model);
        if (color != "") style.Set("color", color);
    }

    static XmlNode Info(string name, XmlNode row)
    {
        var info = new XmlNode("Model");
        info.New("ModelBasic").Set("prefab", "Bullet/" + name);
        var words = info.New("Param");
        words.Set("hitEffect", "Hit");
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
        Picture(bolt).Set("sprite", row.Word("picture"));
        bolt.New("CircleCollider").Set("radius", row.Word("radius"));
        return bolt;
    }

    static XmlNode Missile(string name)
    {
        var missile = new XmlNode("Object");
        missile.Set("template", "Model/Body/" + name);
        Picture(missile);
        return missile;
    }

    static XmlNode Beam(string picture)
    {
        var beam = new XmlNode("Object");
        var strip = beam.New("MeshRenderer");
        strip.Set("texture", "Effect/Beam/" + picture);
        strip.Set("sortingLayer", "Flyer");
        return beam;
    }

    static XmlNode Flame()
    {
        var flamer = new XmlNode("Object");
        var fire = flamer.New("Object");
        fire.Set("name", "FlamePS");
        var particles = fire.New("ParticleSystem");
        foreach (var (word, value) in new[]
                 {
                     ("sprite", "Effect/Puff/0"), ("playsAtStart", "false"), ("rate", "90"), ("lifetime", "0.3 0.5"), ("startSpeed", "600 760"),
                     ("startSize", "40 70"), ("startAngle", "0 360"), ("arc", "60"), ("sortingLayer", "Flyer"),
                 }) particles.Set(word, value);
        return flamer;
    }

    static XmlNode Picture(XmlNode thing)
    {
        var picture = thing.New("SpriteRenderer");
        picture.Set("sortingLayer", "Flyer");
        return picture;
    }
}
