using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzChapterSceneBridge : LobbyPageSceneBridge
{
    public KzWorldMapCamera worldCamera;
}

/// <summary>The map of one chapter, with its sixty missions.</summary>
public class KzChapterPage : LobbyPagePanel
{
    public const string SubLabel_BattleInfo = KzMsgBoxBattleInfo.subWindowName;

    public int chapterId;

    readonly LobbyLessons lessons = new();
    KzWorldMapCamera worldCamera;

    Vector2 initPos => goWorldObject.FindBelow("InitPos") is { } start ? start.Position2 : Vector2.Zero;

    public override void ApplyFromBridge(LobbyPageSceneBridge bridge)
    {
        worldCamera = ((KzChapterSceneBridge)bridge).worldCamera;
        base.ApplyFromBridge(bridge);
        goWorldObject.IsOn = false;    // it looks at the player's stars whenever it is switched on
    }

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        lessons.Reset();
        var mission = data is BattleEnterInfo { mode: KzGameMode.Mission, id: > 0 } battle ? battle : null;
        var opensBriefing = mission != null && subLabel == SubLabel_BattleInfo;
        if (mission != null) KzSetting.SetHardMode(mission.diffcult > 0);    // a quest may lead to the other mode

        Show(null, null, "", null, newOpenOrGoBack, () =>
        {
            var node = mission == null ? null : goWorldObject.FindBelow(mission.id.ToString());
            worldCamera.ChapterFirstFocus(chapterId, node != null, node != null ? node.Position2 : initPos);
            _ShowDefaultPageUI();
            if (opensBriefing) OpenWhenSeen(newOpenOrGoBack, () => KzMsgBoxBattleInfo.ShowSubWindow(mission));
        });

        if (opensBriefing) return;    // it hides what the map's lessons point at, and has its own
        MapStory.TellOfVictories();
        if (!LobbyLessons.isBeforeFirstVictory) lessons.TeachNext();
        else
        {
            worldCamera.TutorialLocal(chapterId, true, initPos);
            TavoUIGuide.Show("Mission1Enter", null);
        }
    }

    protected override void Frame() => lessons.Watch();

    public override void Hide()
    {
        if (Object.IsOn) SaveCamera();
        base.Hide();
    }

    protected override void Destroyed() => SaveCamera();

    void SaveCamera()
    {
        if (worldCamera != null) worldCamera.SaveCameraPos(chapterId);
    }
}
