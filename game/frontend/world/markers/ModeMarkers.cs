using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum KzPirateMode { Pirate, Leave, Tower, MyTower, Merchant, MyMerchant }

public class KzWorldMapPirate : LevelMarker
{
    public KzPirateMode pirateMode;

    protected override int openLevel => ConfigMisc._.PirateModeOpenLevelCondition;

    protected override void Open(Vector2 point)
    {
        if (KzLobbyMain.pageMDManager.callStack.Count > 0) return;    // its briefing is open already
        KzMsgBoxBattlePirateInfo.pirateMode = pirateMode;
        HoldCamera();
        ShowMsgBox();
    }

    public static void ShowMsgBox()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonEnter);
        KzMsgBoxBattlePirateInfo.ShowSubWindow();
    }

    public static List<SPageLabelButtonInfo> GetBattleInfoSubLabelButtonInfo() =>
        [SPageLabelButtonInfo.ToPage("Fleet"), SPageLabelButtonInfo.Close()];
}

/// <summary>Says whether the pirates beside it are at home, and has them introduced the first time that they can be fought.</summary>
public class KzMissionPirate : Component
{
    /// <summary>The mission after which the pirates come; 0 for at once.</summary>
    public int conditionMission;

    /// <summary>Which of the two sets that take turns these pirates belong to.</summary>
    public int showSub;

    public void Reload(bool mayIntroduce = true)
    {
        var hasCome = conditionMission == 0 || KzWorldData.missionPass.IsPass(conditionMission, -1);
        Object.IsOn = hasCome && showSub == KzWorldMapMain.RandomMissionShowSub;
        var canBeFought = Object.IsOn && KzWorldData.playerBase.level >= ConfigMisc._.PirateModeOpenLevelCondition;
        if (canBeFought && mayIntroduce && !KzSetting.isHard) KzMsgBoxDialog.Play(KzDialogCondition.WorldMapPirateAppear);
    }
}

public class KzWorldMapEndless : LevelMarker
{
    protected override int openLevel => ConfigMisc._.EndlessModeOpenLevelCondition;
    protected override void Open(Vector2 point) => EnterEndless();

    public static void EnterEndless() => GoTo("Endless", KzAudio.UIButtonEnter);
}

public class KzWorldMapSettlement : GatedMarker
{
    public ToDoTipsPoint toDoTipsPoint;

    public static ToDoTipsType ToDoCheckSettlement() => ToDo.When(GameClient.isLoginOK && KzWorldData.settlement.HasMoneyAmount());
    public static void EnterSettlement() => GoTo("Settlement", KzAudio.UIButtonClick);

    protected override bool isOpen => GameClient.isLoginOK && KzWorldData.settlement.HasSettlement();
    protected override string condition => After(KzSettlementData.initial.settlements[0].missionId);

    protected override void Created() => toDoTipsPoint.Show(ToDoCheckSettlement);

    protected override void OnTap(Vector2 point)
    {
        if (isOpen) EnterSettlement();
        else Refuse("SettlementLocked", point);
    }
}

/// <summary>Says what a settlement's flag is.</summary>
public class KzSettlementFlag : MapMarker
{
    protected override void OnTap(Vector2 point)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoPopupTextWindow.ShowMsg(TavoLocalization.GetScene("Settlement"), point, 3);
    }
}

public class KzWorldMapHomeHelper : MapMarker
{
    protected override void OnTap(Vector2 point) => Refuse("HomeDescOnClick", point);
}

/// <summary>A practice battle beside the yard, until the player has had the second one.</summary>
public class KzMissionTutorialIcon : MapMarker
{
    public int missionId;

    public override void Reload() => Object.IsOn = !LobbyLessons.HasSeen(TutorialStateName.Tutorial2);

    protected override void OnTap(Vector2 point) => ShowMsgBox();

    public void ShowMsgBox() => KzMsgBoxBattleTutorialInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Movie, id = missionId });
}
