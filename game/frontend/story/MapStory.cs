using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>What is said when a map opens: one dialogue a visit, and the others wait for later visits. Hard mode is silent.</summary>
public static class MapStory
{
    /// <returns>False when nothing is due.</returns>
    public static bool TellOnWorld(SceneObject pointers) =>
        Tell(KzDialogCondition.WorldMapFirst, -1, pointers)
        || TellOfMissions(KzDialogCondition.WorldMapMissionUnlock, stars => stars < 0, pointers)
        || TellOfVictories(pointers);

    /// <summary>
    /// Plays the next dialogue that follows a victory. Chapters do this, too: a player may stay in one for an evening, and would hear
    /// the answers before the questions.
    /// </summary>
    public static bool TellOfVictories(SceneObject pointers = null) =>
        TellOfMissions(KzDialogCondition.WorldMapMissionPass, stars => stars > 0, pointers);

    static bool TellOfMissions(KzDialogCondition condition, Predicate<int> fitsStars, SceneObject pointers) =>
        Enumerable.Range(0, KzWorldMapMain.misssionCount + 1)
            .Any(id => fitsStars(KzWorldData.missionPass.GetStarCount(id, -1)) && Tell(condition, id, pointers));

    static bool Tell(KzDialogCondition condition, int param, SceneObject pointers) =>
        !KzSetting.isHard && KzMsgBoxDialog.Play(condition, param, pointers) != null;
}
