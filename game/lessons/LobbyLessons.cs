using static Lampwarden.Game.TutorialStateName;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Which lesson is due when a map opens. The lessons themselves stand in Data/Info/UIGuide; each map has an object of
/// this class for those that wait until something happens.
/// </summary>
public class LobbyLessons
{
    /// <summary>The prize of the first battle, with which the player learns to install a part.</summary>
    public const string firstGun = ConstTutorial.tutorial1HeavyWeaponName;

    const int registerLevel = 10;

    bool guideUpdateShow, guideUpdateTipsShown;

    static DataNormalQuestList quests => KzWorldData.normalQuests;
    static bool isAtFirstGrowthQuest => quests.majorGrowth.info?.paramInt == 1;
    static bool isFirstQuestWaiting => quests.majorMission is { claimed: false, info: { missionId: 1, diffcult: 0 } };

    public static bool isBeforeFirstVictory => !HasSeenInMain(Mission1Tutorial) || !KzWorldData.missionPass.IsPassNormal(1);
    public static bool hasFlagshipInFleet => KzWorldData.fleetInUse.customUnits[0] != 0;

    public static bool isPageAtRest => !LobbyPageManager.instance.pageSwitchMask.CatchesHits;

    static bool isMapInView => isPageAtRest && !TavoModalDialogManager.inModel && KzLobbyMain.pageMDManager.callStack.Count == 0;

    public static bool HasSeen(string mark) => KzWorldData.userState.HasTutorial(mark, false);

    /// <summary>Whether a mark of the main course is set. All of them count as set when the course is over.</summary>
    public static bool HasSeenInMain(string mark) => KzWorldData.userState.HasTutorial(mark, true);

    /// <summary>A lesson that comes until the player has followed it to its end. False once that is done.</summary>
    public static bool TeachOnce(string lesson, string mark)
    {
        if (HasSeen(mark)) return false;
        TavoUIGuide.Show(lesson, () => DataAPI.UserState_TutorialAdd(mark));
        return true;
    }

    public void Reset() => guideUpdateShow = guideUpdateTipsShown = false;

    /// <summary>For a player who has won the first mission: the first lesson that fits.</summary>
    public void TeachNext()
    {
        if (isFirstQuestWaiting) TavoUIGuide.Show("Quest", null);    // it ends on the map, where the shop is next
        else if (TeachShop() || TeachGrowthQuest() || ChestLessons.Teach(forBlueprintsAlone: false) || TeachVip()) return;
        else if (KzWorldData.playerBase.level > registerLevel && HasSeen(Mail) && quests.majorGrowth.isOver) KzMsgBoxUserInfo.CheckStateShow();
        else guideUpdateShow = true;
    }

    static bool TeachShop()
    {
        // It leads back to the map, so a chest that could not be opened would keep the player going round.
        if (HasSeenInMain(VedioChestReward) || KzWorldData.parts.isFull) return false;
        TavoUIGuide.Show("Shop", null);
        return true;
    }

    static bool TeachGrowthQuest()
    {
        if (!isAtFirstGrowthQuest || !quests.majorGrowth.isComplete) return false;
        TavoUIGuide.Show("GrowthQuest", null);
        return true;
    }

    static bool TeachVip() =>
        KzWorldData.missionPass.IsPassNormal(ConstTutorial.vipMissionId) && KzWorldData.topUp.vipLevel < 1 && TeachOnce("Vip", Vip);

    /// <summary>Called in every frame of a map on which nothing else was due.</summary>
    public void Watch()
    {
        if (!guideUpdateShow || !GameClient.isLoginOK || !isMapInView) return;
        if (KzWorldData.HasNewMail && !HasSeen(Mail))
        {
            DataAPI.UserState_TutorialAdd(Mail);
            TavoUIGuide.Show("Mail", null);
        }
        if (guideUpdateTipsShown || !isAtFirstGrowthQuest || quests.majorGrowth.isComplete || KzWorldData.playerBase.level < 2) return;
        guideUpdateTipsShown = true;
        TavoUIGuide.Show("GrowthQuestClaimTips", null);
    }
}
