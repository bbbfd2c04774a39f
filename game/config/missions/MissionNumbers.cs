namespace Lampwarden.Game;

/// <summary>The story's missions are numbered from 1 through all chapters; three in a row are fought over one planet.</summary>
public static class MissionNumbers
{
    public const int perPlanet = 3, planetsPerChapter = 20, perChapter = perPlanet * planetsPerChapter;

    public static int ChapterOf(int missionId) => (missionId - 1) / perChapter + 1;
    public static int FirstOf(int chapter) => (chapter - 1) * perChapter + 1;

    /// <summary>The number of a mission's planet, from 1 through all chapters.</summary>
    public static int PlanetOf(int missionId) => (missionId - 1) / perPlanet + 1;

    /// <summary>Which mission of its planet it is, from 0 to 2.</summary>
    public static int PlaceOnPlanet(int missionId) => (missionId - 1) % perPlanet;
}
