using System.Reflection;
using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Makes every skill on a ship, with the buffs that it hands out, and compares what they ask for with what the table says.
/// So a new kind is known, with all its words, as soon as it exists.
/// </summary>
static partial class SkillTables
{
    const string ship = "Human_Cruiser";

    static readonly string[] buffWords = ["buff", "debuff", "holderBuff"];
    static readonly string[] growths = ["AttrLevelUp", "AttrStarUp", "AttrStarLevelFactor", "AttrSpecialUp", "AttrGain"];

    // Only the descriptions ask for these.
    static readonly string[] wordsOfTexts = ["isAttack", "attackMode"];

    static string[] animations;

    public static void Check(Mistakes mistakes) => Roster.Try(ship, 1, unit =>
    {
        animations = [.. Resources.FilesIn("Data/Info/Model/SimpleUnit", ".xml").SelectMany(model => Animation().Matches(model.ReadText()))
            .Select(name => name.Groups[1].Value).Distinct()];
        foreach (var file in Resources.FilesIn("Data/Info/Skill", ".xml"))
        {
            var name = file.Name;
            if (!InfoSkill.Names.Contains(name) || ContentXml.Read(mistakes, file) is not { } table) continue;
            CheckGrowth(table, mistakes);
            if (NamesAreKnown(table, mistakes)) CheckWords(name, table, unit, mistakes);
        }
        return true;
    });

    static void CheckGrowth(XmlNode table, Mistakes mistakes)
    {
        foreach (var value in growths.SelectMany(growth => table.Child(growth)?.Values ?? []))
            if (table.Child("AttrBase")?.Has(value.Name) != true)
                mistakes.Add(value.Place, $"\"{value.Name}\" of <{value.Node.Name}> does nothing while <AttrBase> lacks it.");
    }

    static bool NamesAreKnown(XmlNode table, Mistakes mistakes)
    {
        var before = mistakes.Lines.Count;
        var buffs = Registry<Buff>.Names.Where(name => name.StartsWith("Buff")).Select(name => name["Buff".Length..]);
        Look("Generic", "class", "Kind of skill", Registry<Skill>.Names, scripts: "Skill/");
        Look("Target", "finder", "Target finder", Registry<ISkillTargetFinder>.Names);
        foreach (var word in buffWords) Look("Info", word, "Buff", buffs, scripts: "Buff/Buff");
        foreach (var word in new[] { "bullet", "bullet2", "linkName" }) Look("Info", word, "Projectile", InfoBullet.types);
        Look("UseAnim", "anim", "Animation", animations);
        var effects = table.Child("EffectList")?.Children ?? [];
        Look("UseEffect", "effect", "Effect of this skill", effects.Select(effect => effect.Find("name")?.Text).Append("None"));
        foreach (var type in effects.Select(effect => effect.Find("effectType")).OfType<XmlValue>())
            mistakes.UnlessKnown(type.Place, "Effect", type.Text, DefineEffectStyle.Names.Select(name => name.Split('_')[0]).Distinct());
        return mistakes.Lines.Count == before;

        void Look(string element, string attribute, string kind, IEnumerable<string> known, string scripts = null)
        {
            if (table.Child(element)?.Find(attribute) is not { Text: not "" } value) return;
            if (scripts == null || !IsScripted(value.Text)) mistakes.UnlessKnown(value.Place, kind, value.Text, known);
            else if (!Resources.Has($"Lua/{scripts}{value.Text[ScriptedKind.Prefix.Length..]}", ".lua"))
                mistakes.Add(value.Place, $"There is no script for \"{value.Text}\".");
        }
    }

    static bool IsScripted(string name) => name.StartsWith(ScriptedKind.Prefix);

    // The words of <Info> are judged with all other tables' when the review ends; here they only get their readers.
    static void CheckWords(string name, XmlNode table, SimpleUnit unit, Mistakes mistakes)
    {
        var info = InfoSkill.Get(name);
        if (info.info.Count + info.attrBase.Count == 0) return;
        var named = buffWords.Select(word => info.info.GetValueOrDefault(word, "")).Where(buff => buff != "").ToList();
        if (named.Append(info.generic.clazz).Any(IsScripted)) return;    // nobody can tell what a script will ask for
        if (SkillFactory.Create(new SkillInfo(name, unit.part, 0, 0, -1, ""), unit, unit.part, false) is not { } skill) return;

        var buffs = named.Append(name).Select(buff => "Buff" + buff).Where(Registry<Buff>.Has).Select(Registry<Buff>.Find)
            .Concat(skill.GetType().GetCustomAttribute<GivesBuffsAttribute>()?.Buffs ?? []);
        foreach (var type in buffs) ((Buff)Activator.CreateInstance(type)).Init(unit, skill, null);
        foreach (var word in wordsOfTexts) info.info.GetStr(word, "");

        var asked = skill.attr.asked ?? [];
        foreach (var value in table.Child("AttrBase")?.Values.Where(value => !asked.Contains(value.Name)) ?? [])
        {
            var hint = Mistakes.Nearest(value.Name, asked) is { } near ? $" Did you mean \"{near}\"?" : "";
            mistakes.Add(value.Place, $"{info.generic.clazz} does not read \"{value.Name}\".{hint}");
        }
        skill.Free();
        skill.Delete();
        unit.buffList.Free();
    }

    [GeneratedRegex("<Anim name=\"(\\w+)\"")] private static partial Regex Animation();
}
