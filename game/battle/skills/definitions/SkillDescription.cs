using Lampwarden.Framework;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>The description of one skill with its true numbers put in, and the details that a player can unfold below it.</summary>
class SkillDescription
{
    const string section = "SkillDesc";

    readonly SkillInfo skill;
    readonly InfoSkill definition;
    readonly Unit ship;
    readonly SkillAttr attr = new();
    readonly SkillAttackInfoHelper attack;

    // By the names in the description: how each is to be written, and what stands there.
    readonly Dictionary<string, string> placeholders, values = [];

    public SkillDescription(SkillInfo skill)
    {
        this.skill = skill;
        definition = skill.infoSkill;
        ship = skill.Ship;
        attr.Load(skill, ship, true);
        if (definition.isAttack) attack = SkillAttackInfoLoader.CreateAttackInfoHelper(skill, attr, skill.partLevel.part);
        placeholders = PlaceholdersOf(skill.name);

        PutCooldown();
        PutReach();
        if (ship is SimpleUnit simple) PutShipValues(simple);
        if (attack != null) PutDamageRates();
        foreach (var key in Attributes) values[key] = Write(attr.Get(key), GainOf(key), KindOf(key));
        values.TryAdd("attrAddPercentChar", Percent(skill.attrAddPercentChar));
    }

    public static Dictionary<string, string> PlaceholdersOf(string skillName) =>
        TavoLocalization.GetFormatGainedAttrFmt(TavoLocalization.Core, section, skillName);

    public static string Write(float value, string kind) => kind == "Int" ? Int(value) : kind == "Percent" ? Percent(value) : Float(value);

    static string Write(float total, float gain, string kind) =>
        kind == "Int" ? Int(total, gain) : kind == "Percent" ? Percent(total, gain) : Float(total, gain);

    public string Text() => TavoLocalization.FormatGainedAttr(TavoLocalization.Core, section, skill.name, values);

    public string Details()
    {
        var numbers = SkillInfo.commonAttrName.Where(key => values.ContainsKey(key) && !placeholders.ContainsKey(key)).Select(Line).ToList();
        if (attack != null) numbers.Add(attack.ToText(showAttack: !placeholders.ContainsKey("attack")));
        return $"{Block("SkillAttr", numbers)}\n{Block("SkillAttrGain", [.. Attributes.SelectMany(GainLines)])}".Trim();
    }

    // ---- values ----

    IEnumerable<string> Attributes => attr.attr.Keys.Where(key => key != "cooldown");
    string KindOf(string key) => placeholders.GetValueOrDefault(key);

    float GainOf(string key) => attr.GetCharNormal(key) + attr.GetSpecial(key) + attr.GetPowerLeft(key) + attr.GetSA(key) + attr.GetSP(key);

    void PutCooldown()
    {
        if (attr.cooldownBase <= 0) return;
        // The least cooldown may keep back some of what the points would take off.
        values["cooldown"] = FloatSub(attr.cooldown, attr.cooldownBase - attr.cooldown);
        if (attr.cooldownCharSubPoint <= 0) return;
        values["cooldownReducePoint"] = $"{Highlight(Int(attr.cooldownCharSubPoint))} ({Highlight("-" + Percent(attr.cooldownCharSubPointPercent))})";
    }

    void PutReach()
    {
        if (definition.target.castDistance > 0) values["castDistance"] = Float(definition.target.castDistance);
        if (definition.target.castRadius > 0) values["castRadius"] = Float(definition.target.castRadius);

        var info = definition.info;
        if (!info.ContainsKey("auraRadius") && !info.ContainsKey("auraAreaType") && !info.ContainsKey("includeSelf")) return;
        var area = info.GetEnum("auraAreaType", AuraAreaType.Channel);
        var key = area + (info.GetBool("includeSelf", false) ? "_IncludeSelf" : "_NoIncludeSelf");
        var text = TavoLocalization.GetEmptyIfNull(TavoLocalization.Common, "AuraAreaDesc", key);
        values["auraAreaDesc"] = TavoLocalization.FillIn(text, info.GetStr("auraRadius", ""));
    }

    // Skills that are only shown tell of what a one-piece ship has anyway.
    void PutShipValues(SimpleUnit simple)
    {
        if (simple.dodge > 0) values["s_dodgeProb"] = Percent(simple.dodge, simple.mainInfo.dodge.char_);
        if (simple.weapon == null) return;
        var shot = simple.weapon.attackInfo;
        if (shot.aoeRadius > 0) values["s_aoeRadius"] = Float(shot.aoeRadius);
        if (shot.defencePenetration > 0) values["s_defencePenetration"] = Int(shot.defencePenetration);
    }

    void PutDamageRates()
    {
        WeaponInfo.CalDPS(attack.attackMode, attack.attackInfo.damageMode, attr.GetInt("attack"), Math.Max(1, attr.GetInt("attackCount", 1)),
            fireRate: 1, duration: 1, cooldown: 0, attr.Get("dsc", AttackInfo.DEFAULT_DSC), critProb: 0, critAttackAddPercent: 0,
            out var dph, out _, out var dps);
        values["dph"] = Int(dph);
        values["dps"] = Int(dps);
    }

    // ---- details ----

    static string Block(string heading, List<string> lines) =>
        lines.Count == 0 ? "" : $"{Highlight2(TavoLocalization.Get("SkillText", heading))}\n{string.Join("\n", lines)}";

    static string NameOf(string key) => TavoLocalization.GetCore("SkillAttr", key);

    string Line(string key) => key switch
    {
        "cooldown" when attr.cooldown >= KzConst.oneOffSkillCDTime => NameOf("cooldown_OneOff"),
        "cooldown" or "duration" => $"{NameOf(key)} {TavoLocalization.Format("Second", values[key])}",
        _ => $"{NameOf(key)} {values[key]}",
    };

    IEnumerable<string> GainLines(string key)
    {
        if (Shows(attr.GetCharNormal(key))) yield return Gain("Char", "+" + Percent(skill.attrAddPercentChar), attr.GetCharNormal(key));
        if (Shows(attr.GetSpecial(key))) yield return Gain("CharSpecial", SpecialSources(), attr.GetSpecial(key));
        if (Shows(attr.GetPowerLeft(key)) && ship is AssembleUnit assembled)
        {
            var percent = ConfigPartGrowth._.SkillAttrAddPercentByPowerLeft * assembled.leftPower;
            yield return Gain("PowerLeft", "+" + Percent(percent), attr.GetPowerLeft(key));
        }
        if (Shows(attr.GetSA(key))) yield return Gain("SummaryAttr", "+" + definition.GetSAList(ship, key), attr.GetSA(key));
        if (Shows(attr.GetSP(key)))
            yield return Gain("StatPoint", "+" + Percent(ship.statPoint.GetGainPercent(StatGainType.SkillAttr)), attr.GetSP(key));

        bool Shows(float gain) => KindOf(key) == "Int" ? I(gain) > 0 : F(gain) > 0;

        string Gain(string source, string reason, float gain) =>
            $"{TavoLocalization.Get("SkillAttrAddType", source)} [{reason}] {Highlight($"{NameOf(key)}+{Write(gain, KindOf(key))}")}";
    }

    string SpecialSources() =>
        (skill.specialUp > 0 ? "+" + TavoLocalization.Format("SkillCharSpecialUp", skill.specialUp) : "") +
        (skill.specialAddPercent > 0 ? "+" + Percent(skill.specialAddPercent) : "");
}
