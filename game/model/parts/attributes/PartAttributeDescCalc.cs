using Lampwarden.Framework;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>
/// The long descriptions that a tap on an attribute shows. For some, the battle's own formulas say what the number is
/// worth: the chance behind a crit rating, the damage that a resistance keeps away.
/// </summary>
public static class PartAttributeDescCalc
{
    const int coreTexts = 2;

    // From the attribute's own arguments to those of its text; null when the part has nothing to say about it.
    static readonly Dictionary<string, Func<Part, object[], object[]>> calculators = new()
    {
        ["DPH"] = Attack,
        ["Attack"] = Attack,
        ["CritProb"] = (part, args) => OfWeapon(part, args, attack => Percent(attack.fCritProb)),
        ["CritAttackAddPercent"] = (_, args) => [args[0], Percent(AttackCalc.defaultCritAttackAddPercent)],
        ["DefencePenetration"] = (part, args) => OfWeapon(part, args, attack => Percent(attack.fDefencePenetration * 100)),
        ["ResistancePenetration"] = (part, args) => OfWeapon(part, args, attack => Percent(attack.fResistancePenetration * 100)),
        ["ArmorPenetration"] = (part, args) => OfWeapon(part, args, attack => Percent(attack.fArmorPenetration * 100)),
        ["Resistance"] = (_, args) => WithChances((int[])args[0], v => Percent((float)v / (v + AttackCalc.resistanceFactor) * 100)),
        ["Absorptivity"] = (_, args) => WithChances((int[])args[0],
            v => Chance(v, AttackCalc.AbsorbConfig.absorptivityProbBase, AttackCalc.AbsorbConfig.absorptivityProbFactor),
            v => Chance(v, AttackCalc.AbsorbConfig.absorptivityRateBase, AttackCalc.AbsorbConfig.absorptivityRateFactor)),
        ["Deflection"] = (_, args) => WithChances((int[])args[0],
            v => Chance(v, AttackCalc.DeflectConfig.deflectionProbBase, AttackCalc.DeflectConfig.deflectionProbFactor)),
        ["Immune"] = (_, _) => [AttackCalc.ImmuneConfig.condition],
        ["Resist"] = (part, _) => part == null || part.partType != PartType.MainFrame || part.unit == null ? null
            : WithChances(part.unit.resistanceList.resistanceList,
                v => Chance(v, AttackCalc.ResistConfig.resistProbBase, AttackCalc.ResistConfig.resistProbFactor)),
        ["DefenceType"] = (_, args) => [TavoLocalization.Get("DefenceType", (string)args[0]), ""],
        ["DamageType"] = (_, args) => [PartAttributeTextDamageType.Names((DamageType)args[0], withIcons: false), ""],
    };

    public static string Get(Part part, string key, params object[] args)
    {
        var text = TavoLocalization.GetEmptyIfNull(coreTexts, "AttributeDesc", key);
        if (text == "") return "";
        var values = calculators.TryGetValue(key, out var calculate) ? calculate(part, args) : args;
        if (values == null) return "";
        try
        {
            return TavoLocalization.FillIn(text, values);
        }
        catch (FormatException)
        {
            TavoLog.Warning($"AttributeDesc \"{key}\" asks for more than the {values.Length} values that there are");
            return text;
        }
    }

    static object[] Attack(Part part, object[] args) => OfWeapon(part, args, attack => attack.hs);

    static object[] OfWeapon(Part part, object[] args, Func<AttackInfo, object> figure) =>
        part != null && part.partImp is Weapon { attackInfo: { } attack } ? [args[0], figure(attack)] : null;

    // All values, then the figures of each in turn.
    static object[] WithChances(int[] values, params Func<int, string>[] figures)
    {
        var all = values.Cast<object>().ToList();
        foreach (var figure in figures) all.AddRange(values.Select(figure));
        return [.. all];
    }

    static string Chance(int v, int start, int factor) => v < 1 ? "0%" : Percent((float)(v + start) / (v + factor) * 100);
}
