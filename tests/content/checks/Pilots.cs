using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Every unit's pilot exists, and finds aboard what it works with.</summary>
static class Pilots
{
    const string scripted = "Lua_";

    static readonly (Type Kind, string What, Func<SimpleUnit, bool> IsAboard)[] needs =
    [
        (typeof(KzUnitAI_Summoner), "a skill that summons", unit => unit.skillList.GetLike("Summon") is SkillSummonUnit),
        (typeof(KzUnitAI_Medic), "the skill \"MedicShield\"", unit => unit.skillList.Get("MedicShield") is SkillMedicShield),
        (typeof(KzUnitAI_MedicToBoss), "the skill \"MedicLinkToBoss\"", unit => unit.skillList.Get("MedicLinkToBoss") != null),
        (typeof(KzUnitAI_Rogue), "the skill \"Rogue\"", unit => unit.skillList.Get("Rogue") != null),
        (typeof(KzUnitAI_Fortress), "a NormalShooterTwoFace", unit => unit.weapon is NormalShooterTwoFace),
        (typeof(KzUnitAI_Fortress), "wings and cannons", unit => HasChild(unit, "Wing") && HasChild(unit, "Cannon")),
        (typeof(KzUnitAI_Assassin), "drones", unit => HasChild(unit, "Drone")),
        (typeof(KzUnitAI_Guard), "a weapon for its range", unit => unit.weapon != null),
        (typeof(KzUnitAI_DefenceField), "a shield", unit => unit.shieldInfo.shieldEnable),
    ];

    static bool HasChild(Unit unit, string prefix) => unit.Object.ChildrenWithPrefix(prefix).Any();

    public static void Check(Mistakes mistakes)
    {
        var files = Resources.FilesIn("Data/Define", ".xml").Where(file => file.Name.EndsWith(nameof(KzUnitConfigDefine)));
        foreach (var row in files.SelectMany(file => ContentXml.Read(mistakes, file)?.Children ?? []))
            if (row.Find("ai") is { } ai) Check(mistakes, ai.Place, ai.Text, row.Find("name")?.Text ?? "");
    }

    static void Check(Mistakes mistakes, string place, string pilot, string unitName)
    {
        if (pilot.StartsWith(scripted))
            mistakes.UnlessKnown(place, "Pilot's script", pilot[scripted.Length..], Resources.NamesIn("Lua/KzUnitAI", ".lua"));
        else if (!Registry<KzUnitAI>.Has(pilot)) mistakes.Unknown(place, "Pilot", pilot, Registry<KzUnitAI>.Names);
        else
            foreach (var (kind, what, isAboard) in needs)
                if (kind.IsAssignableFrom(Registry<KzUnitAI>.Find(pilot)) && Roster.Try(unitName, 1, unit => !isAboard(unit)))
                    mistakes.Add(place, $"{pilot} needs {what}, which \"{unitName}\" lacks.");
    }
}
