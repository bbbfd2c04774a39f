using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The rewards on a result screen. It sends the result, lists what the server has accepted, and after a win offers to double it:
/// by itself after a countdown for players without advertisements, else for a video.
/// </summary>
public class Kz2BattleRewardUI : Component
{
    const float countdownTime = 5;
    const int lastMissionWithDoublingTips = 20;

    /// <summary>Each step is taken once, except that a claim which has failed leads back to the offer.</summary>
    protected enum Doubling { None, Offered, Asked, Claiming, Claimed }

    public RewardGridScrollListPanel panelRewardGridList;
    public Button buttonRewardVideo;
    public Text textRewardTitle, textVideoTips;

    /// <summary>Says, in place of the rewards, that the server doubts the result.</summary>
    public SceneObject panelFailure;

    [NotAuthored] public KzBattleReward battleReward;
    [NotAuthored] public TavoRequest reqMissionComplete;

    protected Doubling doubling;

    /// <summary>A guide has explained the doubling for this result, so it is free.</summary>
    bool _tutorialCliamDouble;
    bool hasClaimFailed;
    float spareRow;

    /// <summary>A reward has been added to those that were shown.</summary>
    public event Action Grown;

    protected override void Created()
    {
        if (buttonRewardVideo != null) buttonRewardVideo.Click += OnClickViewVideo;
    }

    protected virtual KzBattleReward NewReward() => new();

    public virtual void MissionCompletePrepareData(KzGameMode mode, int missionId, int diffcult, int star, int oldStar)
    {
        battleReward ??= NewReward();
        reqMissionComplete = battleReward.MissionComplete(mode, missionId, diffcult, star, oldStar);
    }

    // ---- showing ----

    /// <param name="onShowReady">Called when the screen has something to show: the rewards, or why there are none.</param>
    public virtual void Show(Action onShowReady) => Run(_Show(onShowReady));

    protected virtual IEnumerator _Show(Action onShowReady)
    {
        ShowOffer(false);
        textRewardTitle.Content = $"{TavoLocalization.GetUI("Reward")} {titleSuffix}";

        yield return BattleResultUI.AwaitAnswer(reqMissionComplete);
        panelFailure.IsOn = !reqMissionComplete.isRspOK;
        if (reqMissionComplete.isRspOK) panelRewardGridList.Show(battleReward.rewardList);
        else TavoLog.Info("Kz2BattleRewardUI.Show: reqMissionComplete.isRspFailOrError");
        if (!reqMissionComplete.isRspOK || battleReward.star < 1)
        {
            onShowReady();
            yield break;
        }

        Offer();
        var story = battleReward.mode == KzGameMode.Mission ? KzMsgBoxDialog.Play(KzDialogCondition.BattleWin, battleReward.missionId) : null;
        if (story != null) yield return Closing(story);
        yield return _ShowRewardMsgBox(battleReward.rewardList, onShowReady);
    }

    /// <summary>There is room for two rows. An empty second one is taken away, and comes back when the doubling's chest needs it.</summary>
    /// <returns>How much shorter it has become.</returns>
    public float FitRows()
    {
        var grid = panelRewardGridList.gridsNode.Get<GridGroup>();
        var spare = panelRewardGridList.grids.Count > grid.Columns ? 0 : grid.CellSize.Y + grid.Spacing.Y;
        var saved = spare - spareRow;
        spareRow = spare;
        Object.Rect.OffsetMin += new Vector2(0, saved);
        return saved;
    }

    string titleSuffix
    {
        get
        {
            if (battleReward.star < 1) return TavoLocalization.GetUI("RewardModify_Lose");
            return battleReward.mode == KzGameMode.Pirate ? TavoLocalization.GetUI("RewardModify_Pirate") : "";
        }
    }

    // Not an exit callback: a new login closes all dialogs without calling those.
    protected static Wait Closing(TavoModalDialog dialog) => Wait.Until(() => !TavoModalDialogManager.IsWindowInShown(dialog.Name));

    protected virtual IEnumerator _ShowRewardMsgBox(RewardList list, Action onShowReady)
    {
        var dialog = TavoModalDialogManager.ShowWindow("MessageBoxBattleRewardShow");
        dialog.Get<MessageBoxRewardShow>().Show(list);
        yield return Closing(dialog);

        onShowReady();
        if (DoublingGuide() is { } stage)
        {
            _tutorialCliamDouble = true;
            TavoUIGuide.Show(stage, null);
        }
        _StartAutoGetVideoReward();
    }

    protected virtual string DoublingGuide() => battleReward switch
    {
        { mode: KzGameMode.Tutorial } => "BattleEndViedoTutorial",
        { mode: KzGameMode.Mission, missionId: 1 } => "BattleEndViedo",
        { mode: KzGameMode.Mission, missionId: <= lastMissionWithDoublingTips, oldStar: < 1 } => "BattleEndViedoTips",
        _ => null,
    };

    // ---- doubling ----

    void Offer()
    {
        doubling = Doubling.Offered;
        ShowOffer(true);
        textVideoTips.Content = ConfigPrivilege.disableAds
            ? TavoLocalization.FormatUI("ViewVideoReward_Vip", 3)
            : TavoLocalization.FormatUI("ViewVideoReward_Tips", ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.DisableAds));
    }

    void ShowOffer(bool isShown)
    {
        if (buttonRewardVideo != null) buttonRewardVideo.Object.IsOn = textVideoTips.Object.IsOn = isShown;
    }

    protected virtual void _StartAutoGetVideoReward()
    {
        if (!ConfigPrivilege.disableAds || doubling != Doubling.Offered) return;
        Tween.Number(countdownTime + 1, 1, countdownTime, ShowSecondsLeft).Ease(Ease.Linear).OnRealTime().Tag(textVideoTips).OnDone(OnClickViewVideo);

        void ShowSecondsLeft(float seconds) => textVideoTips.Content = TavoLocalization.FormatUI("ViewVideoReward_Vip", (int)seconds);
    }

    public virtual void StopAutoGetVideoReward() => Tween.Kill(textVideoTips);

    public virtual void OnClickViewVideo()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        if (doubling != Doubling.Offered || !GameClient.isLoginOK) return;
        doubling = Doubling.Asked;
        StopAutoGetVideoReward();
        textVideoTips.Content = "";

        var way = _tutorialCliamDouble ? "newbie_skip" : ConfigPrivilege.disableAds ? "vip_skip" : "video";
        TavoAppTool.AnalyticsEvent("battle_double", "mode", way);
        if (way != "video" || hasClaimFailed)
        {
            GetDoubleReward();
            return;
        }
        TavoAppTool.AutoAdsInit((_, _) => GetDoubleReward());
        TavoAppTool.AutoAdsShowVideo();
    }

    public virtual void GetDoubleReward()
    {
        if (this == null || doubling is Doubling.Claiming or Doubling.Claimed) return;
        doubling = Doubling.Claiming;
        var chest = KzChestPanel.Open();
        List<IReward> wheel = [];
        var request = battleReward.GetDoubleReward(DrawChest(chest, wheel, out var luck), luck);

        // The first claim may have been booked although its answer was lost. Then the server refuses this one, and all is well.
        if (hasClaimFailed) request.AllowError(true);
        chest.ShowSpin(wheel, request);
        Run(FollowClaim(request, chest.Get<TavoModalDialog>()));
        if (!ConfigPrivilege.disableAds && !_tutorialCliamDouble) TavoUIGuide.Show("SkipAdsTips", null);
    }

    protected virtual IReward DrawChest(KzChestPanel chest, List<IReward> wheel, out DtrlPlayerStateGoodLuckOpenChest luck)
    {
        luck = null;
        var cLevel = KzBattle.loot.CLevel;
        var id = battleReward.missionId;
        return battleReward.mode switch
        {
            KzGameMode.Endless => chest.InitEndlessSpin(cLevel, wheel, out luck),
            KzGameMode.Pirate => chest.InitPirateSpin(ConfigCLevel.GetRandom_Shop(), wheel, out luck),
            KzGameMode.Tutorial => chest.InitTutorial(wheel, id)
                ?? chest.InitMissionDoubleRewardSpin(ConfigCLevel.GetRandom_Shop(), wheel, true, out luck),
            KzGameMode.Cruise => (KzCruiseMode)battleReward.diffcult switch
            {
                KzCruiseMode.Guerrilla => chest.InitMissionCruiseGuerrilla(wheel, cLevel, out luck),
                KzCruiseMode.Normal => chest.InitMissionCruiseNormal_DoubleReward(wheel, cLevel, out luck),
                KzCruiseMode.Boss => chest.InitMissionCruiseBoss_Endless(wheel, cLevel, out luck),
                _ => chest.InitMissionCruisePVP_DoubleRewardSpecial(wheel, cLevel, out luck),
            },
            _ => chest.InitMissionSpecial(wheel, id) ?? chest.InitMissionDoubleRewardSpin(cLevel, wheel, battleReward.oldStar < 1, out luck),
        };
    }

    IEnumerator FollowClaim(TavoRequest request, TavoModalDialog chest)
    {
        yield return Closing(chest);
        yield return Answers.Await(request);

        if (request.isRspOK) _UpdateDoubleRewardUI();
        else if (request.rspState == RspState.RspFail)
        {
            // The records here have taken what the server has not.
            GameClient.Relogin();
            CloseOffer();
            if (request.rspCode != RspCode.Doubted) yield break;
            textVideoTips.Object.IsOn = true;
            textVideoTips.Content = RspCode.GetMsg(request.rspCode);
        }
        else
        {
            doubling = Doubling.Offered;
            hasClaimFailed = true;
            textVideoTips.Content = TavoLocalization.GetUI("DoublingFailed");
        }
    }

    protected virtual void _UpdateDoubleRewardUI()
    {
        CloseOffer();
        foreach (var cell in panelRewardGridList.grids) cell.Refresh();
        panelRewardGridList.Add(battleReward.vidoeChestReward);
        Grown?.Invoke();
    }

    void CloseOffer()
    {
        doubling = Doubling.Claimed;
        buttonRewardVideo.Interactable = false;
        buttonRewardVideo.Get<CanvasGroup>().Alpha = 0.35f;
        textVideoTips.Object.IsOn = false;
    }
}
