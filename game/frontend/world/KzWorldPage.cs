using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The map of all chapters, and the first thing that the lobby shows.</summary>
public class KzWorldPage : LobbyPagePanel
{
    const string firstGun = LobbyLessons.firstGun;
    const int firstShip = 1;

    public static KzWorldPage instance;

    public KzWorldMapUI mapUI;

    readonly LobbyLessons lessons = new();
    KzWorldMapMain map;
    KzWorldMapCamera worldCamera;

    protected override void Created() => instance = this;

    public override void SceneInit()
    {
        base.SceneInit();
        map = goWorldObject.Get<KzWorldMapMain>();
        map.ui = mapUI;
        worldCamera = goWorldObject.GetBelow<KzWorldMapCamera>(inactiveToo: true);
    }

    public void SceneShowFirstGameRun()
    {
        worldCamera.SceneShowFirstGameRun();
        foreach (var layer in goBackground.AllBelow<KzWorldMapBackgroundLayerMover>(inactiveToo: true)) layer.InitPosition();
    }

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        lessons.Reset();
        Show(null, null, "", null, newOpenOrGoBack, () =>
        {
            _ShowDefaultPageUI();
            worldCamera.WorldFirstFocus(data as BattleEnterInfo);
            if (subLabel == KzMsgBoxBattleTutorialInfo.subWindowName && data is BattleEnterInfo battle)
                KzMsgBoxBattleTutorialInfo.ShowSubWindow(battle);
            else if (KzMsgBoxBattlePirateInfo.pageData.Equals(data)) KzMsgBoxBattlePirateInfo.ShowSubWindow();
        });
        TavoTimeScaleManager.gameTimeScale = 1;
        map.ReloadMarkers();
        map.TellStory();

        if (!LobbyLessons.HasSeenInMain(TutorialStateName.Mission1Tutorial))
        {
            if (newOpenOrGoBack) BeginFirstLesson();
        }
        else if (!KzWorldData.missionPass.IsPassNormal(1)) TavoUIGuide.Show("Chapter1Enter", null);
        else lessons.TeachNext();
    }

    // The player is to put a ship into the fleet and the gun on the ship. Both are taken back if the last try stopped half-way.
    static void BeginFirstLesson()
    {
        if (LobbyLessons.hasFlagshipInFleet) KzWorldData.fleetInUse.SetCustomUnitInUse(0, 0);
        if (KzWorldData.parts.Find(firstGun) == null)
        {
            var label = KzUtils.GetMissionStr(KzGameMode.Tutorial, 0, 1);
            DataAPI.Mission_DoubleReward(KzGameMode.Tutorial, 1, 0, label, [new RewardPart().Init_Special(firstGun, 0)], null);
        }
        TakeOffFirstGun();
        TavoUIGuide.Show("FirstChapter1Enter", null);
    }

    static void TakeOffFirstGun()
    {
        var ship = KzWorldData.customUnits.Get(firstShip);
        var place = ship?.slots.FindLastIndex(slot => slot.id > 0 && KzWorldData.parts.Get(slot.id)?.name == firstGun) ?? -1;
        if (place < 0) return;
        KzWorldData.parts.Get(ship.slots[place].id).installOn = 0;
        ship.slots.RemoveAt(place);
        ship.DP_DirtySlot();
        KzWorldData.player.LoadSourceList();
    }

    protected override void Frame() => lessons.Watch();

    public static void OnClickMore() => TavoModalDialogManager.ShowWindow(KzMsgBoxMore.windowName);
    public static ToDoTipsType ToDoCheckMore() => ToDo.When(KzWorldData.HasNewMail || Announcement.HasNew());
}
