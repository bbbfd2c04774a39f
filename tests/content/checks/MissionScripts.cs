using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Reads every line of the missions' scripts. In play a line with a mistake is left out, and only the log tells.</summary>
static class MissionScripts
{
    const string wave = "ships counts number lane number number whole any any";

    // What stands in a line behind its first word. Ships and their counts, or their places, go by the same "/".
    static readonly Dictionary<string, string[]> forms = Forms(
        ("MEWaves_Line MEWaves_Curve MEWaves_Slash MEWaves_Phalanx_1 MEWaves_Phalanx_2 MEWaves_Phalanx_3 MEWaves_Phalanx_4 MEWaves_Player0", wave),
        ("MEWaves_Pyramid MEWaves_Pyramid_Hollow MEWaves_Pyramid_Reverse MEWaves_Pyramid_ReverseHollow", wave),
        ("MEBoss MEBossMini MEBossSpecial", wave),
        ("MEWaves_Tutorial_Unit", "side ship whole number number number number"),
        ("MEWaves_Tutorial_PrefabUnit", "side flagship whole number number number number"),
        ("MEWaves_Movie_Unit", "side ship number number number number"),
        ("MEWaves_Movie_PrefabUnit", "side flagship number number number number"),
        ("METower MEMyTower", "whole ships counts counts"),
        ("MEMerchant MEMyMerchant", "number number number whole ship"),
        ("MEEnPulse MEEnSuperStar", "number number whole"),
        ("MEEnDistortion MEEnDust MEEnEle MEEnGamma MEEnMagnetic MEEnNeutron MEEnOmega MEEnProton " +
            "MEEnRay MEEnStar MEEnWind0 MEEnWind1 MEEnWind2 MEEnX", ""),
        ("MEDestroy MELeave MEPirate MERick METutorial_1 METutorial_2 METutorial_N1 METutorial_Mission1 METutorial_Mission2 METutorial_Mission6",
            ""));

    static readonly Dictionary<string, string[]> simpleForms = Forms(("MESWaveBoss MESWaveTime", "ship whole number number whole"));

    static Dictionary<string, string[]> Forms(params (string Kinds, string Fields)[] rows) =>
        rows.SelectMany(r => r.Kinds.Split(' ').Select(kind => (kind, Fields: r.Fields.Split(' ', StringSplitOptions.RemoveEmptyEntries))))
            .ToDictionary(r => r.kind, r => r.Fields);

    public static void Check(Mistakes mistakes)
    {
        foreach (var (place, mission) in XmlReview.Things<KzMissionList.Mission>()) Check(mistakes, place, mission.eventList, forms);
        foreach (var (place, mission) in XmlReview.Things<KzMissionSimpleList.Mission>()) Check(mistakes, place, mission.eventList, simpleForms);
    }

    static void Check(Mistakes mistakes, string place, string script, Dictionary<string, string[]> known)
    {
        foreach (var line in script.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] == '#') continue;
            var fields = line.Split(',');
            if (fields[0].StartsWith("Lua_"))
            {
                if (!Resources.Has("Lua/MissionEvent/" + fields[0][4..], ".lua")) mistakes.Add(place, $"There is no script for \"{fields[0]}\".");
            }
            else if (!known.TryGetValue(fields[0], out var form)) mistakes.Unknown(place, "Event", fields[0], known.Keys);
            else if (fields.Length <= form.Length) mistakes.Add(place, $"\"{line}\" needs {form.Length} words behind the first.");
            else
                for (var i = 0; i < form.Length; i++)
                    if (!Fits(mistakes, place, form[i], fields[i + 1], fields[i]))
                        mistakes.Add(place, $"\"{line}\": \"{fields[i + 1]}\" should be of the kind \"{form[i]}\".");
        }
    }

    static bool Fits(Mistakes mistakes, string place, string form, string text, string before) => form switch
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
