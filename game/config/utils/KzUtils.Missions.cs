using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public static partial class KzUtils
{
    // ---- coloured texts ----

    public static string TextColor(string text, Color color) => color.Write(text);
    public static string QualityColor(string text, int quality) => TextColor(text, Common.qualityColors[quality]);

    /// <summary>The quality's name in its colour.</summary>
    public static string QualityTextColor(int quality) => QualityColor(QualityName(quality), quality);
    static string QualityName(int quality) => TavoLocalization.Get("Quality", "i" + quality);

    public static string PartQualityText(int quality, bool isShort) => PartText("QualityPart", quality, isShort);
    public static string PartQualitySubText(int quality, PartSub sub, bool isShort) => PartText("QualityTypePart", quality, isShort, sub);
    public static string PartQualityAtLeastText(int quality, bool isShort) => PartText("QualityAtLeastPart", quality, isShort);
    public static string PartQualityAtLeastSubText(int quality, PartSub sub, bool isShort) =>
        PartText("QualityAtLeastTypePart", quality, isShort, sub);

    // A part's name with its quality. The long text colours only the quality's name, the short one is coloured as a whole.
    static string PartText(string key, int quality, bool isShort, PartSub? sub = null)
    {
        var kind = sub == null ? "" : TavoLocalization.Get("PartSub", sub.ToString());
        return isShort
            ? QualityColor(TavoLocalization.FormatType("Default", key + "ShortTextFormat", QualityName(quality), kind), quality)
            : TavoLocalization.FormatType("Default", key + "TextFormat", QualityTextColor(quality), kind);
    }

    // ---- missions ----

    const int chapterCount = 4, bigMissionStep = 10000;

    /// <summary>One number for a mission and its difficulty.</summary>
    public static int GetBigMissionId(KzGameMode mode, int diffcult, int id) => id + diffcult * bigMissionStep;

    /// <summary>The label that requests and results carry.</summary>
    public static string GetMissionStr(KzGameMode mode, int diffcult, int id) => mode switch
    {
        KzGameMode.Mission => "Mission-" + diffcult switch { 0 => "Normal-", 1 => "Hard-", 2 => "Crazy-", _ => "" } + id,
        KzGameMode.Pirate => $"Pirate-{diffcult}-{id}",
        KzGameMode.Cruise => $"Cruise-{(KzCruiseMode)diffcult}-{id}",
        KzGameMode.SimpleMission => "Simple-" + id,
        KzGameMode.P5v5 => "P5v5",
        _ => $"{mode}-{id}",
    };

    public static string GetChapterName(int id) => "Chapter" + Math.Clamp(MissionNumbers.ChapterOf(id), 1, chapterCount);
    public static string GetMissionIdStr(int id) => $"{MissionNumbers.ChapterOf(id)}-{(id - 1) % MissionNumbers.perChapter + 1}";

    public static string GetMissionIdDesc(int diffcult, int id, bool showStage) =>
        (diffcult >= 1 ? TavoLocalization.Get("Diffcult", "i" + diffcult) : "") + GetMissionIdStr(id);

    public static string GetGameModeText(KzGameMode mode, int diffcult, int id) =>
        TavoLocalization.FormatType("GameModeTextFormat", mode.ToString(),
            mode == KzGameMode.Mission ? GetMissionIdDesc(diffcult, id, true) : id.ToString());
}
