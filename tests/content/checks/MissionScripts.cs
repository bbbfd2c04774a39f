using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Reads every line of the missions' scripts. In play a line with a mistake is left out, and only the log says so.</summary>
static class MissionScripts
{
    public static void Check(Mistakes mistakes)
    {
        var (inLanes, inBreakthroughs) = (Events(ofBreakthroughs: false), Events(ofBreakthroughs: true));
        foreach (var (place, mission) in XmlReview.Things<KzMissionList.Mission>()) Check(mistakes, place, mission.eventList, inLanes);
        foreach (var (place, mission) in XmlReview.Things<KzMissionSimpleList.Mission>()) Check(mistakes, place, mission.eventList, inBreakthroughs);
    }

    static List<string> Events(bool ofBreakthroughs) =>
        [.. Registry<MissionEvent>.Names.Where(name =>
            Registry<MissionEvent>.Find(name).IsAssignableTo(typeof(SimpleMissionWaves)) == ofBreakthroughs)];

    static void Check(Mistakes mistakes, string place, string script, List<string> known)
    {
        foreach (var line in script.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] == '#') continue;
            var fields = line.Split(',');
            if (fields[0].StartsWith("Lua_"))
            {
                if (!Resources.Has("Lua/MissionEvent/" + fields[0][4..], ".lua")) mistakes.Add(place, $"There is no script for \"{fields[0]}\".");
            }
            else if (!known.Contains(fields[0])) mistakes.Unknown(place, "Event", fields[0], known);
            else CheckFields(mistakes, place, line, fields);
        }
    }

    static void CheckFields(Mistakes mistakes, string place, string line, string[] fields)
    {
        var kinds = Registry<MissionEvent>.Find(fields[0]).GetCustomAttribute<FieldsAttribute>()?.Kinds ?? [];
        if (fields.Length <= kinds.Length) mistakes.Add(place, $"\"{line}\" needs {kinds.Length} words after the first.");
        else
            for (var i = 0; i < kinds.Length; i++)
                if (!Fits(mistakes, place, kinds[i], fields[i + 1], fields[i]))
                    mistakes.Add(place, $"\"{line}\": \"{fields[i + 1]}\" should be of the kind \"{kinds[i]}\".");
    }

    static bool Fits(Mistakes mistakes, string place, string kind, string text, string before) => kind switch
    {
        "number" => float.TryParse(text, out _),
        "whole" => int.TryParse(text, out _),
        "lane" => text is "yes" or "no" or "0" or "1" or "2",
        "side" => text is "0" or "1",
        "ship" => IsKnown(mistakes, place, text, KzUnitConfigDefine.Names),
        "flagship" => IsKnown(mistakes, place, text, PrefabUnitDefine.GetAllPrefabUnitsName()),
        "ships" => text.Split('/').All(ship => IsKnown(mistakes, place, ship, KzUnitConfigDefine.Names)),
        // The medics beside a boss are not counted.
        "counts" =>
            text.Split('/') is var counts && counts.All(c => int.TryParse(c, out _)) &&
                (counts.Length == 1 || counts.Length == before.Split('/').Length),
        _ => true,
    };

    static bool IsKnown(Mistakes mistakes, string place, string name, IEnumerable<string> names)
    {
        mistakes.UnlessKnown(place, "Unit", name, names);
        return true;
    }
}
