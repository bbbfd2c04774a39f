using System.Globalization;
using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>
/// Makes units from the rows of content/Rules/Units.xml, where the rules are told: a definition, a model and a line in the
/// table of prices and pilots for each.
/// </summary>
static class UnitRules
{
    const string league = "Human_", thren = "Alien_";
    const int projectileExtra = 100;

    static readonly string[] hullAttributes = ["hp", "hpRps", "defence", "dodge", "shieldHp", "shieldDefence", "shieldRps"];
    static readonly string[] weaponAttributes = ["attack", "attackCount", "fireRate", "duration", "cooldown", "aoeRadius"];
    static readonly string[] armorAttributes = ["armor", "armorHp", "armorRps"];

    // What is the same for all bosses of a kind. "speed" is a boss's slowest virtue.
    static readonly Dictionary<string, string> bossKinds = new()
    {
        ["Great"] =
            "price=47 size=VeryLarge hp=5000 defence=50 speed=40 rotateSpeed=15 weapon=NormalShooterTogether attack=60 fireRate=1 range=650",
        ["Lane"] =
            "price=15 size=Large hp=1400 defence=40 speed=50 rotateSpeed=25 weapon=NormalShooterTogether attack=40 fireRate=0.7 range=560",
        ["Small"] =
            "price=5 size=Middle hp=900 defence=30 speed=60 rotateSpeed=40 weapon=NormalShooter attack=50 fireRate=0.9 range=500",
    };
    // Its pilot is the one that flies clear of its own base before it fights.
    const string everyBoss = "class=Super isBoss=true moveType=NoBlock bullet=Shell_Guided ai=KzUnitAI_BossSmallAttackTarget";
    const float skillCostsRate = 0.8f;

    // Bodies are painted large, for previews. In a lane a ship may be about as wide as the cells that it covers.
    static readonly Dictionary<string, string> battleScales = new()
    {
        ["Mini"] = "0.7", ["Light"] = "0.7", ["Middle"] = "0.7", ["Heavy"] = "0.66", ["Super"] = "0.72", ["Building"] = "1",
    };

    const string everyBuilding = "class=Building moveType=Fixed speed=0 defence=30";
    const string everyTurret = everyBuilding + " type=Building isTurret=true rotateSpeed=60";
    const string everyPost = everyBuilding + " type=Building price=1 rotateSpeed=60";
    const string everyBase = everyBuilding + " type=Base size=Huge isBase=true";

    public static IEnumerable<RuleDocument> Write(XmlNode rows, Mistakes mistakes)
    {
        var units = All(rows, mistakes).ToList();
        foreach (var unit in units)
        {
            yield return new RuleDocument("Data/Define/SimpleUnit/" + unit.Name, Definition(unit), unit.Row);
            yield return new RuleDocument("Model/SimpleUnit/" + unit.Name, Model(unit), unit.Row);
            if (HasModelInfo(unit)) yield return new RuleDocument("Data/Info/Model/SimpleUnit/" + unit.Name, ModelInfo(unit), unit.Row);
        }
        var prices = new XmlNode("KzUnitConfigDefine");
        foreach (var unit in units)
            if (unit.Has("price") || unit.Has("skillPrice")) prices.Add(Price(unit));
        yield return new RuleDocument("Data/Define/KzUnitConfigDefine", prices, rows);
    }

    // ---- who there is ----

    static IEnumerable<UnitRow> All(XmlNode rows, Mistakes mistakes)
    {
        var ships = new Dictionary<string, UnitRow>();
        foreach (var row in rows.Children)
        {
            row.WasUsed = true;
            switch (row.Name)
            {
                case "Ship":
                    // The Thren keep a ship in mind that they only show as an elite.
                    var own = new UnitRow(league + row.Word("name"), row);
                    var theirs = Thren(own);
                    ships.Add(own.Name, own);
                    ships.Add(theirs.Name, theirs);
                    yield return own;
                    if (row.Find("only") == null) yield return theirs;
                    break;
                case "Elite":
                    if (ships.TryGetValue(row.Word("of"), out var plain)) yield return Elite(plain, row);
                    else mistakes.Unknown(row.Place, "Ship", row.Word("of"), ships.Keys);
                    break;
                case "Unit":
                    yield return Named(row.Word("name"), row);
                    break;
                case "Boss":
                    var boss = new UnitRow(row.Word("name"), row);
                    boss.Default(everyBoss);
                    if (bossKinds.TryGetValue(row.Word("kind"), out var kind)) boss.Default(kind);
                    else mistakes.Unknown(row.Place, "Kind of boss", row.Word("kind"), bossKinds.Keys);
                    if (boss.Has("skills")) boss.Set("fireRate", boss.Number("fireRate") * skillCostsRate);
                    yield return WithEnergy(boss);
                    break;
                case "Base":
                    yield return Named(row.Word("name"), row, everyBase);
                    break;
                case "Turret" or "Post":
                    foreach (var fleet in new[] { league, thren })
                        if (row.Word("only", fleet.TrimEnd('_')) + "_" == fleet)
                            yield return Named(fleet + row.Word("name"), row, row.Name == "Turret" ? everyTurret : everyPost);
                    break;
                default:
                    mistakes.Unknown(row.Place, "Kind of unit", row.Name, ["Ship", "Elite", "Unit", "Boss", "Base", "Turret", "Post"]);
                    break;
            }
        }
    }

    static UnitRow Named(string name, XmlNode row, string defaults = "")
    {
        var unit = new UnitRow(name, row);
        unit.Default(defaults);
        return name.StartsWith(thren) ? WithEnergy(unit) : unit;
    }

    static UnitRow Thren(UnitRow ship)
    {
        var unit = ship.As(thren + ship.Name[league.Length..]);
        var shield = ship.Number("hp") * 0.15f;
        unit.Set("hp", Tens(ship.Number("hp") * 0.8f));
        unit.Set("shieldHp", Tens(ship.Number("shieldHp") + shield));
        unit.Set("shieldDefence", Math.Max(10, ship.Number("shieldDefence")));
        unit.Set("shieldRps", ship.Number("shieldRps") + Math.Max(10, Tens(shield * 0.05f)));
        unit.Set("speed", MathF.Round(ship.Number("speed") * 1.1f));
        return WithEnergy(unit);
    }

    static UnitRow Elite(UnitRow ship, XmlNode row)
    {
        var unit = ship.As(ship.Name + "_Elite", row);
        foreach (var name in new[] { "hp", "shieldHp", "armorHp" }) unit.Times(name, 3);
        unit.Times("attack", 2);
        unit.Set("price", MathF.Round(ship.Number("price") * 2.5f, MidpointRounding.AwayFromZero));
        return unit;
    }

    // The Thren throw no metal.
    static UnitRow WithEnergy(UnitRow unit)
    {
        if (unit.Get("bullet").StartsWith("Shell") || unit.Get("bullet") == "Pellet") unit.Set("damageType", "Energy");
        return unit;
    }

    static float Tens(float value) => MathF.Round(value / 10) * 10;

    // ---- the definition ----

    static XmlNode Definition(UnitRow unit)
    {
        var document = new XmlNode("SimpleUnit");
        var hasShield = unit.Number("shieldHp") > 0 || unit.Has("isTurret");
        if (hasShield) document.New("Info").Set("shield", "true");

        var look = document.New("ModelRef");
        look.Set("scale", unit.Has("scale") ? unit.Get("scale") : battleScales[unit.Get("class")]);
        look.Set("icon", unit.Name);
        if (HasModelInfo(unit)) look.Set("name", "SimpleUnit/" + unit.Name);

        var frame = document.New("MainFrame");
        frame.Set("defenceType", unit.Get("class"));
        if (unit.Has("size")) frame.Set("unitSize", unit.Get("size"));
        if (unit.Has("type")) frame.Set("unitType", unit.Get("type"));
        if (unit.Has("shieldRadius"))
        {
            frame.Set("shieldRadiusX", unit.Get("shieldRadius"));
            frame.Set("shieldRadiusY", unit.Get("shieldRadius"));
        }
        var engine = frame.New("Engine");
        engine.Set("moveSpeed", unit.Get("speed"));
        engine.Set("moveType", unit.Has("moveType") ? unit.Get("moveType") : unit.Get("class"));
        if (unit.Has("rotateSpeed")) engine.Set("rotateSpeed", unit.Get("rotateSpeed"));
        Growth.Write(frame, unit.Row.Place, unit.Those(hullAttributes));

        if (unit.Has("weapon")) WriteWeapon(document.New("Weapon"), unit);
        if (unit.Has("armor")) Growth.Write(document.New("Armor"), unit.Row.Place, unit.Those(armorAttributes));
        if (unit.Has("price") || unit.Has("skillPrice")) WriteDrivers(document.New("AllowDrivers"), unit, hasShield);
        if (!unit.Has("skills")) return document;
        var skills = document.New("FixSkillList");
        foreach (var skill in unit.Get("skills").Split(' ')) skills.New("Skill").Set("name", skill);
        return document;
    }

    static void WriteWeapon(XmlNode weapon, UnitRow unit)
    {
        weapon.Set("class", unit.Get("weapon"));
        foreach (var name in new[] { "bullet", "damageType", "dsc", "virtualRotate" })
            if (unit.Has(name)) weapon.Set(name, unit.Get(name));
        weapon.Set("fireDistance", unit.Get("range"));
        if (unit.Has("bullet")) weapon.Set("bulletDistance", FlightOf(unit.Get("weapon"), unit.Number("range") + GapOf(unit)));
        Growth.Write(weapon, unit.Row.Place, unit.Those(weaponAttributes));
    }

    // A pilot stops when the circles round both hulls are within range, and guns and hulls lie well inside those circles.
    static float GapOf(UnitRow unit) => unit.Get("weapon").StartsWith("Flame") ? 110 : unit.Get("class") is "Heavy" or "Super" ? 300 : 200;

    /// <summary>How far what a weapon sends flies: a little past its target, but for strikes that are there at once.</summary>
    public static string FlightOf(string weapon, float range)
    {
        var isStrike = new[] { "Impulse", "Flash", "Flame", "Lance" }.Any(weapon.StartsWith);
        return (range + (isStrike ? 0 : projectileExtra)).ToString();
    }

    static void WriteDrivers(XmlNode drivers, UnitRow unit, bool hasShield)
    {
        drivers.Set("version", "N");
        Allow("Hull", true);
        Allow("Speed", unit.Number("speed") > 0);
        Allow("Attack", unit.Has("attack") || unit.Get("skills").Contains("Summon"));    // craft fly with their carrier's drivers
        Allow("Shield", hasShield);
        Allow("Skill", unit.Has("skills"));

        void Allow(string category, bool has)
        {
            if (has) drivers.New("Allow").Set("category", category);
        }
    }

    // ---- the model ----

    static readonly string[] fromSmallToLarge = ["Mini", "Light", "Middle", "Heavy", "Super", "Building"];

    static XmlNode Model(UnitRow unit)
    {
        var model = new XmlNode("Object");
        model.Set("template", "Model/Body/" + unit.Name);
        model.Set("tag", "Unit");
        model.New(unit.Has("isBase") ? "SimpleUnitBase" : unit.Has("isTurret") ? "SimpleUnitTurret" : "SimpleUnit");
        model.New("MainFrame").Set("shieldBoundExtend", "8");    // a bubble that hugs its ship leaves the neighbours in sight
        var picture = model.New("SpriteRenderer");
        picture.Set("sortingLayer", "Unit");
        picture.Set("order", OrderOf(unit).ToString());

        if (unit.Has("isBase"))
        {
            var guard = model.New("Object");
            guard.Set("name", "TurretPoint");
            guard.Set("at", "0 215");
        }
        foreach (var points in unit.Row.ChildrenNamed("Point").SelectMany(BothSides).GroupBy(p => p.Name))
        {
            var number = 0;
            foreach (var (name, at, angle) in points)
            {
                var point = model.New("Object");
                point.Set("name", points.Count() == 1 ? name : $"{name}{++number}");
                point.Set("at", at);
                if (angle != "0") point.Set("angle", angle);
                if (ports.Contains(name)) AddPort(model, at);
            }
        }
        foreach (var piece in unit.Row.ChildrenNamed("Piece")) AddPieces(model, unit, piece);
        if (unit.Row.Child("Field") is { } field) AddField(model, field);
        if (unit.Has("isBoss")) AddWrath(model);
        return model;
    }

    // The glow that lies over a boss while it casts.
    static void AddWrath(XmlNode model)
    {
        var glow = model.New("UnitGlow");
        glow.Set("spriteUnit", ".");
        glow.Set("spriteGlow", "Wrath");
        var wrath = model.New("Object");
        wrath.Set("name", "Wrath");
        wrath.Set("template", "Model/Light/Wrath");
    }

    // The points that light up when their skill is used.
    static readonly string[] ports = ["Summon", "SkillPoint", "SectorPoint", "SecondaryPoint", "MissilePoint", "CirclePoint"];

    static bool HasPorts(UnitRow unit) => unit.Row.ChildrenNamed("Point").Any(point => ports.Contains(point.Word("name")));
    static bool HasModelInfo(UnitRow unit) => unit.Has("isBoss") || HasPorts(unit);

    static void AddPort(XmlNode model, string at)
    {
        var port = model.New("Object");
        port.Set("name", "Port");
        port.Set("at", at);
        port.Set("template", "Model/Light/Port");
    }

    static XmlNode ModelInfo(UnitRow unit)
    {
        var info = new XmlNode("Model");
        info.New("ModelBasic").Set("prefab", "SimpleUnit/" + unit.Name);
        if (HasPorts(unit)) AddFlare(info.New("AnimList").New("Anim"));
        if (unit.Has("isBoss")) AddBossEnd(info.New("EffectList").New("Effect"));
        return info;
    }

    static void AddFlare(XmlNode anim)
    {
        anim.Set("name", "Flare");
        anim.Set("animator", "Port");
        anim.Set("parameter", "Flare");
        anim.Set("execTimePoint", "0");
    }

    // Other ships explode by their size; the end of a boss is felt all over the field.
    static void AddBossEnd(XmlNode effect)
    {
        effect.Set("name", "Explode");
        effect.Set("effectType", "Explode");
        effect.Set("effectName", "Boss");
        effect.Set("attachOn", "false");
    }

    static void AddField(XmlNode model, XmlNode row)
    {
        var field = model.New("Object");
        field.Set("name", "DefenceFieldSprite");
        var picture = field.New("SpriteRenderer");
        picture.Set("sprite", "Effect/Area");
        picture.Set("sortingLayer", "UnderUnit");
        picture.Set("size", $"{row.Word("width")} {row.Word("width")}");
        picture.Set("color", row.Word("color"));
    }

    // They lie under the hull, so that they can slide into it.
    static void AddPieces(XmlNode model, UnitRow unit, XmlNode row)
    {
        foreach (var (name, at, angle) in BothSides(row))
        {
            var piece = model.New("Object");
            piece.Set("name", name + (at.StartsWith('-') ? "Left" : "Right"));
            piece.Set("tag", "UnitSub");
            piece.Set("at", at);
            piece.Set("angle", angle);
            if (row.Find("on") != null) piece.Set("on", row.Word("on"));
            var picture = piece.New("SpriteRenderer");
            picture.Set("sprite", $"Model/SimpleUnit/Sprite/Piece_{(unit.Name.StartsWith(thren) ? "Thren" : "League")}{name}");
            picture.Set("sortingLayer", "Unit");
            picture.Set("order", (OrderOf(unit) - 1).ToString());
        }
    }

    // The small fly over the large.
    static int OrderOf(UnitRow unit) => unit.Has("isTurret") ? 1 : -10 * Array.IndexOf(fromSmallToLarge, unit.Get("class"));

    static IEnumerable<(string Name, string At, string Angle)> BothSides(XmlNode point)
    {
        var at = point.Words("at");
        var angle = point.Whole("angle", 0);
        yield return (point.Word("name"), $"{at[0]} {at[1]}", angle.ToString());
        if (at.Length > 2) yield return (point.Word("name"), $"-{at[0]} {at[1]}", (-angle).ToString());
    }

    // ---- its price ----

    static XmlNode Price(UnitRow unit)
    {
        var line = new XmlNode("Unit");
        line.Set("name", unit.Name);
        if (unit.Has("price")) line.Set("buildPoint", unit.Get("price"));
        if (unit.Has("skillPrice")) line.Set("buildSkillPoint", unit.Get("skillPrice"));
        if (unit.Has("isBoss")) line.Set("isBoss", "true");
        if (unit.Has("ai")) line.Set("ai", unit.Get("ai"));
        var roles = unit.Get("role").Split(' ');
        if (roles[0] != "") line.Set("position", roles[0]);
        if (roles.Length > 1) line.Set("position2", roles[1]);
        line.Set("strength", unit.Has("worth") ? unit.Get("worth") : unit.Get(unit.Has("price") ? "price" : "skillPrice"));
        if (unit.Has("limit")) line.Set("limitCount", unit.Get("limit"));
        return line;
    }
}

/// <summary>A unit's values on their way from its row to its documents.</summary>
sealed class UnitRow
{
    readonly Dictionary<string, string> values;

    public UnitRow(string name, XmlNode row)
    {
        (Name, Row) = (name, row);
        values = row.Values.ToDictionary(v => v.Name, v => v.Text);
    }

    UnitRow(string name, XmlNode row, Dictionary<string, string> values) => (Name, Row, this.values) = (name, row, new(values));

    public string Name { get; }
    public XmlNode Row { get; }
    public UnitRow As(string name, XmlNode? row = null) => new(name, row ?? Row, values);

    // Asking the row as well lets it know which of its words are of use.
    public bool Has(string name) => Row.Find(name) != null | values.ContainsKey(name);
    public string Get(string name) => Has(name) ? values[name] : "";
    public float Number(string name) => Has(name) ? Rows.Number(values[name], Row.Place) : 0;
    public void Set(string name, string value) => values[name] = value;
    public void Set(string name, float value) => values[name] = MathF.Round(value, 3).ToString(CultureInfo.InvariantCulture);

    public void Times(string name, float factor)
    {
        if (Has(name)) Set(name, Number(name) * factor);
    }

    /// <summary>"hp=900 defence=30": for what the row itself does not say.</summary>
    public void Default(string words)
    {
        foreach (var word in words.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (word.Split('=') is [var name, var value]) values.TryAdd(name, value);
    }

    public IEnumerable<(string Name, string Value)> Those(string[] names) => names.Where(Has).Select(name => (name, values[name]));
}
