using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>
/// Makes units from the rows of content/Rules/Units.xml, where the rules are explained: a definition, a model and a line in the
/// table of prices and pilots for each. The models are made in UnitModels.cs.
/// </summary>
static class UnitRules
{
    public const string League = "Human_", Thren = "Alien_";
    const int projectileExtra = 100;

    static readonly string[] hullAttributes = ["hp", "hpRps", "defence", "dodge", "shieldHp", "shieldDefence", "shieldRps"];
    static readonly string[] weaponAttributes = ["attack", "attackCount", "fireRate", "duration", "cooldown", "aoeRadius"];
    static readonly string[] armorAttributes = ["armor", "armorHp", "armorRps"];

    // What is the same for all bosses of a kind.
    static readonly Dictionary<string, string> bossKinds = new()
    {
        ["Great"] =
            "price=47 size=VeryLarge hp=5000 defence=50 speed=40 rotateSpeed=15 " +
            "weapon=NormalShooterTogether attack=60 fireRate=1 range=850",
        ["Lane"] =
            "price=15 size=Large hp=1400 defence=40 speed=50 rotateSpeed=25 " +
            "weapon=NormalShooterTogether attack=40 fireRate=0.7 range=560",
        ["Small"] =
            "price=5 size=Middle hp=900 defence=30 speed=60 rotateSpeed=40 " +
            "weapon=NormalShooter attack=50 fireRate=0.9 range=500",
    };
    // What all bosses share. Their pilot is the one that flies clear of its own base before it fights.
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
        foreach (var unit in units) unit.Set("class", unit.Row.OneOf("class", unit.Get("class"), battleScales.Keys));
        foreach (var unit in units)
        {
            yield return new RuleDocument("Data/Define/SimpleUnit/" + unit.Name, Definition(unit), unit.Row);
            yield return new RuleDocument("Model/SimpleUnit/" + unit.Name, UnitModels.Model(unit), unit.Row);
            if (UnitModels.HasInfo(unit)) yield return new RuleDocument("Data/Info/Model/SimpleUnit/" + unit.Name, UnitModels.Info(unit), unit.Row);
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
                    // Theirs is noted even where only humans fly the ship: the Thren may still have it as an elite.
                    var own = new UnitRow(League + row.Word("name"), row);
                    var theirs = OfThren(own);
                    ships.Add(own.Name, own);
                    ships.Add(theirs.Name, theirs);
                    yield return own;
                    if (!row.Says("only", "Human")) yield return theirs;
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
                    foreach (var fleet in new[] { League, Thren })
                        if (!row.Has("only") || row.Says("only", fleet.TrimEnd('_'), "Human", "Alien"))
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
        return name.StartsWith(Thren) ? WithEnergy(unit) : unit;
    }

    static UnitRow OfThren(UnitRow ship)
    {
        var unit = ship.As(Thren + ship.Name[League.Length..]);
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

    // Gives a Thren ship an energy weapon in place of one that throws metal.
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
        if (hasShield) document.New("Info", ("shield", "true"));

        var look = document.New("ModelRef",
            ("scale", unit.Has("scale") ? unit.Get("scale") : battleScales[unit.Get("class")]),
            ("icon", unit.Name));
        if (UnitModels.HasInfo(unit)) look.Set("name", "SimpleUnit/" + unit.Name);

        var frame = document.New("MainFrame", ("defenceType", unit.Get("class")));
        if (unit.Has("size")) frame.Set("unitSize", unit.Get("size"));
        if (unit.Has("type")) frame.Set("unitType", unit.Get("type"));
        if (unit.Has("shieldRadius")) frame.Set(("shieldRadiusX", unit.Get("shieldRadius")), ("shieldRadiusY", unit.Get("shieldRadius")));
        var engine = frame.New("Engine",
            ("moveSpeed", unit.Get("speed")), ("moveType", unit.Has("moveType") ? unit.Get("moveType") : unit.Get("class")));
        if (unit.Has("rotateSpeed")) engine.Set("rotateSpeed", unit.Get("rotateSpeed"));
        Growth.Write(frame, unit.Row.Place, unit.Those(hullAttributes));

        if (unit.Has("weapon")) WriteWeapon(document.New("Weapon"), unit);
        if (unit.Has("armor")) Growth.Write(document.New("Armor"), unit.Row.Place, unit.Those(armorAttributes));
        if (unit.Has("price") || unit.Has("skillPrice")) WriteDrivers(document.New("AllowDrivers"), unit, hasShield);
        if (!unit.Has("skills")) return document;
        var skills = document.New("FixSkillList");
        foreach (var skill in unit.Get("skills").Split(' ')) skills.New("Skill", ("name", skill));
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
    // A flame must touch even a great boss, whose circle is the widest; a turret's burns no farther than it is drawn.
    static float GapOf(UnitRow unit) => unit.Get("weapon").StartsWith("Flame") ? unit.Has("isTurret") ? 110 : 240
        : unit.Get("class") is "Heavy" or "Super" ? 300 : 200;

    /// <summary>How far a weapon's shots fly: a little past the target, except for strikes, which are there at once.</summary>
    public static string FlightOf(string weapon, float range)
    {
        var isStrike = new[] { "Impulse", "Flash", "Flame", "Lance" }.Any(weapon.StartsWith);
        return (range + (isStrike ? 0 : projectileExtra)).ToString();
    }

    // Two per cent of a slower rate are rounded to nothing.
    const float leastRateToHasten = 0.25f;

    static void WriteDrivers(XmlNode drivers, UnitRow unit, bool hasShield)
    {
        var hasCraft = unit.Get("skills").Contains("Summon");    // they fly with their carrier's drivers
        drivers.Set("version", "N");
        Allow("Hull", true);
        Allow("Speed", unit.Number("speed") > 0);
        Allow("Attack", unit.Has("attack") || hasCraft);
        Allow("Rate", unit.Number("fireRate") >= leastRateToHasten || hasCraft);
        Allow("Shield", hasShield);
        Allow("Skill", unit.Has("skills"));

        void Allow(string category, bool has)
        {
            if (has) drivers.New("Allow", ("category", category));
        }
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
