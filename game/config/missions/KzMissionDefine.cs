namespace Lampwarden.Game;

/// <summary>The missions of the world map, of the drills and of the first lesson.</summary>
public static class KzMissionDefine
{
    const int missionWithBossInHardMode = 3;

    public static KzMissionList missionList, movieList, tutorialList;

    public static int misssionLength => missionList.missions.Count;

    /// <summary>How many missions there are, without the generated one at place 0.</summary>
    public static int misssionCount => misssionLength - 1;

    public static bool Init() => TableFile.Load(nameof(KzMissionDefine), () =>
    {
        var map = TableFile.Read<KzMissionList>("Data/Define", "MissionDefine");
        var movies = TableFile.Read<KzMissionList>("Data/Define", "MissionMovieDefine");
        var tutorials = TableFile.Read<KzMissionList>("Data/Define", "MissionTutorialDefine");
        if (map == null || movies == null || tutorials == null) return false;
        map.Check();
        missionList = map;
        movieList = movies;
        tutorialList = tutorials;
        return true;
    });

    /// <summary>One mission serves all difficulties; <see cref="SetDiffcult()"/> fits it to the mode.</summary>
    public static KzMissionList.Mission Get(KzGameMode mode, int id, int diffcult) => mode switch
    {
        KzGameMode.Mission => missionList.missions[id],
        KzGameMode.Endless => KzWorldData.endless.mission,
        KzGameMode.Movie => movieList.missions[id],
        KzGameMode.Tutorial => tutorialList.missions[id],
        _ => missionList.missions[0],
    };

    public static void SetDiffcult() => SetDiffcult(KzSetting.IsHard());

    /// <summary>Puts the world map into hard or normal mode. A generated mission keeps the level it was made for.</summary>
    public static void SetDiffcult(bool isHard)
    {
        foreach (var mission in missionList.missions)
        {
            if (mission.id == 0) continue;
            if (isHard) mission.SetLevel(ConfigCommon._.GenericUnitMaxLevel, mission.starHard);
            else mission.SetLevel(mission._levelBackup, mission._starBackup);
        }
        var changing = missionList.missions[missionWithBossInHardMode];
        changing.quest.quest3 = isHard ? MissionQuestType.EnemyBossKill : MissionQuestType.WinInTime;
        changing.quest.loseQuestParam2 = 60 * changing.GetGameTimeInMinute();
    }
}
