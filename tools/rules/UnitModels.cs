using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>The models of units: their painted body, and on it the points, pieces and lights that their rows name.</summary>
static class UnitModels
{
    static readonly string[] fromSmallToLarge = ["Mini", "Light", "Middle", "Heavy", "Super", "Building"];

    public static XmlNode Model(UnitRow unit)
    {
        var model = new XmlNode("Object");
        model.Set(("template", "Model/Body/" + unit.Name), ("tag", "Unit"));
        model.New(unit.Has("isBase") ? "SimpleUnitBase" : unit.Has("isTurret") ? "SimpleUnitTurret" : "SimpleUnit");
        model.New("MainFrame", ("shieldBoundExtend", 8));    // a bubble that hugs its ship leaves the neighbours in sight
        model.New("SpriteRenderer", ("sortingLayer", "Unit"), ("order", OrderOf(unit)));
        if (unit.Has("isBase")) model.New("Object", ("name", "TurretPoint"), ("at", "0 215"));
        foreach (var points in unit.Row.ChildrenNamed("Point").SelectMany(BothSides).GroupBy(p => p.Name))
        {
            var number = 0;
            foreach (var (name, at, angle) in points)
            {
                var point = model.New("Object", ("name", points.Count() == 1 ? name : $"{name}{++number}"), ("at", at));
                if (angle != "0") point.Set("angle", angle);
                if (ports.Contains(name)) model.New("Object", ("name", "Port"), ("at", at), ("template", "Model/Light/Port"));
            }
        }
        foreach (var piece in unit.Row.ChildrenNamed("Piece")) AddPieces(model, unit, piece);
        foreach (var light in unit.Row.ChildrenNamed("Light")) AddLight(model, light);
        if (unit.Row.Child("Field") is { } field)
            model.New("Object", ("name", "DefenceFieldSprite")).New("SpriteRenderer", ("sprite", "Effect/Area"), ("sortingLayer", "UnderUnit"),
                ("size", $"{field.Word("width")} {field.Word("width")}"), ("color", field.Word("color")));
        if (unit.Has("isBoss")) AddWrath(model);
        return model;
    }

    // The glow that lies over a boss while it casts.
    static void AddWrath(XmlNode model)
    {
        model.New("UnitGlow", ("spriteUnit", "."), ("spriteGlow", "Wrath"));
        model.New("Object", ("name", "Wrath"), ("template", "Model/Light/Wrath"));
    }

    // The points that light up when their skill is used.
    static readonly string[] ports = ["Summon", "SkillPoint", "SectorPoint", "SecondaryPoint", "MissilePoint", "CirclePoint"];

    static bool HasPorts(UnitRow unit) => unit.Row.ChildrenNamed("Point").Any(point => ports.Contains(point.Word("name")));
    public static bool HasInfo(UnitRow unit) => unit.Has("isBoss") || HasPorts(unit);

    public static XmlNode Info(UnitRow unit)
    {
        var info = new XmlNode("Model");
        info.New("ModelBasic", ("prefab", "SimpleUnit/" + unit.Name));
        if (HasPorts(unit))
            info.New("AnimList").New("Anim", ("name", "Flare"), ("animator", "Port"), ("parameter", "Flare"), ("execTimePoint", 0));

        // Other ships explode by their size; the end of a boss is felt all over the field.
        if (unit.Has("isBoss"))
            info.New("EffectList").New("Effect",
                ("name", "Explode"), ("effectType", "Explode"), ("effectName", "Boss"), ("attachOn", "false"));
        return info;
    }

    // A light that is more than a painted lamp: "Light_Shine", "Halo" and the others that the style of effects has for models.
    static void AddLight(XmlNode model, XmlNode row)
    {
        var node = model.New("Object", ("name", row.Word("name")), ("at", row.Word("at")));
        if (row.Find("width") != null)
            node.New("EffectParamsHalo", ("useColor", "false"), ("sizeX", row.Word("width")), ("sizeY", row.Word("width")));
        if (row.Find("color") != null) node.New("EffectParams", ("color", row.Word("color")));
    }

    // Pieces of armour and the like. They lie under the hull, so that they can slide into it.
    static void AddPieces(XmlNode model, UnitRow unit, XmlNode row)
    {
        var fleet = unit.Name.StartsWith(UnitRules.Thren) ? "Thren" : "League";
        foreach (var (name, at, angle) in BothSides(row))
        {
            var side = at.StartsWith('-') ? "Left" : "Right";
            var piece = model.New("Object", ("name", name + side), ("tag", "UnitSub"), ("at", at), ("angle", angle));
            if (row.Find("on") != null) piece.Set("on", row.Word("on"));
            piece.New("SpriteRenderer", ("sprite", $"Model/SimpleUnit/Sprite/Piece_{fleet}{name}"),
                ("sortingLayer", "Unit"), ("order", OrderOf(unit) - 1));
        }
    }

    // The order in which ships are drawn: the small fly over the large.
    static int OrderOf(UnitRow unit) => unit.Has("isTurret") ? 1 : -10 * Array.IndexOf(fromSmallToLarge, unit.Get("class"));

    static IEnumerable<(string Name, string At, string Angle)> BothSides(XmlNode point)
    {
        var at = point.Words("at");
        var angle = point.Whole("angle", 0);
        yield return (point.Word("name"), $"{at[0]} {at[1]}", angle.ToString());
        if (at.Length > 2) yield return (point.Word("name"), $"-{at[0]} {at[1]}", (-angle).ToString());
    }
}
