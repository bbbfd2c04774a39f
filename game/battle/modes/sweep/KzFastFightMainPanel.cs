using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Sends a sweep, and shows battle by battle what it has brought. Nothing can be touched until the last one is seen.</summary>
public class KzFastFightMainPanel : ModalDialogMoveShow
{
    const float fadeTime = 0.15f, recordTime = 0.3f;
    const int stars = 3;

    public Text textMissionTitle;
    public SceneObject goWaiting, goResult;
    public ScrollView scrollRect;

    public readonly List<List<IReward>> recordRewardShow = [];
    List<KzFastFightRecordPanel> recordList;
    bool isBlocking;

    public static KzFastFightMainPanel ShowSubWindow(BattleEnterInfo data, int fightCount, int fastFightTokenCost, int fuelCost)
    {
        var panel = LobbyPageManager.CurPage.OpenSubWindow("MessageBoxFastFight", "", null, KzAccountStatePanel.State.BattleInfo).Get<KzFastFightMainPanel>();
        panel.Init(data, fightCount, fastFightTokenCost, fuelCost);
        return panel;
    }

    protected override void Created()
    {
        recordList = goResult.AllBelow<KzFastFightRecordPanel>(inactiveToo: true);
        for (var i = 0; i < recordList.Count; i++) recordList[i].textTitle.Content = "#" + (i + 1);
    }

    public void Init(BattleEnterInfo data, int fightCount, int fastFightTokenCost, int fuelCost)
    {
        BlockInput(true);
        textMissionTitle.Content = KzUtils.GetGameModeText(data.mode, data.diffcult, data.id);
        foreach (var record in recordList) record.Object.IsOn = false;
        (goResult.IsOn, goWaiting.IsOn) = (false, true);
        goWaiting.Get<CanvasGroup>().Alpha = 1;

        List<IReward> rewards = [];
        KzFastFight.GenRecordReward(data, fightCount, recordRewardShow, rewards, out var luck);
        var request = DataAPI.Mission_FastFight(data.mode, data.id, data.diffcult, KzUtils.GetMissionStr(data.mode, data.diffcult, data.id),
            fightCount, rewards, new PlayerItemChange(KzFastFight.token, fastFightTokenCost), fuelCost, luck);
        request.AddRspSucc(_ => KzWorldData.OnGameWin(data.mode, data.diffcult, data.id, stars, fightCount, rewards));
        if (data.mode == KzGameMode.Pirate) KzMissionDefine.missionList.CreateRandom(KzConst.rebelFaction, KzWorldData.playerBase.level);
        Run(Follow(request));
    }

    IEnumerator Follow(TavoRequest request)
    {
        while (!Answers.IsOver(request)) yield return null;
        if (request.isRspOK) yield return Reveal();
        BlockInput(false);
        if (request.isRspOK) yield break;
        Answers.TellFailure(request);
        Exit(ModalDialogExitCode.Close);
    }

    IEnumerator Reveal()
    {
        goWaiting.Get<CanvasGroup>().FadeTo(0, fadeTime).OnRealTime().OnDone(() => goWaiting.IsOn = false);
        yield return null;
        goResult.IsOn = true;
        yield return Wait.RealSeconds(fadeTime);
        foreach (var (record, rewards) in recordList.Zip(recordRewardShow))
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
            record.Show(rewards);
            yield return null;    // the list has grown
            scrollRect.Position = Vector2.Zero;
            yield return Wait.RealSeconds(recordTime);
        }
    }

    // A new login closes the dialog in the middle of all this.
    protected override void Disabled() => BlockInput(false);

    void BlockInput(bool yes)
    {
        if (isBlocking == yes || FullScreenBlockController.instance == null) return;
        isBlocking = yes;
        if (yes) FullScreenBlockController.instance.inputBlock.Show();
        else FullScreenBlockController.instance.inputBlock.Hide();
    }
}

/// <summary>One battle of a sweep.</summary>
public class KzFastFightRecordPanel : Component
{
    public Text textTitle;
    public RewardGridListPanel panelRewardList;

    public void Show(List<IReward> rewards)
    {
        Object.IsOn = true;
        panelRewardList.Show(rewards);
    }
}
