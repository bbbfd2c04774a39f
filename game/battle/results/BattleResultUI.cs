using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What all result screens share: the name of the battle, the rewards, and the way back.</summary>
public abstract class BattleResultUI : Component
{
    const float fadeTime = 0.15f, overlayFade = 0.2f;

    /// <summary>All that is seen; it fades in when the rewards are known.</summary>
    public CanvasGroup content;
    public Text textMission;

    /// <summary>Null after a battle without loot.</summary>
    public Kz2BattleRewardUI panelReward;

    protected KzGameMode _mode;
    protected int _missionId, _diffcult;
    bool hasReturned;

    public virtual void Init(KzGameMode mode, int missionId, int diffcult)
    {
        _mode = mode;
        _missionId = missionId;
        _diffcult = diffcult;
        textMission.Content = MissionTexts.Title(mode, missionId, diffcult);
        Object.IsOn = false;
        if (panelReward != null) panelReward.Grown += FitPlate;
    }

    protected void Appear()
    {
        Cover();
        panelReward.Show(Reveal);
    }

    /// <summary>The screen lies over the field, but shows nothing yet.</summary>
    protected void Cover()
    {
        Object.IsOn = true;
        content.Alpha = 0;
        content.Interactable = false;
    }

    protected virtual void Reveal()
    {
        FitPlate();
        content.Interactable = true;
        content.FadeTo(1, fadeTime).OnRealTime();
    }

    // The plate is as long as what it holds, and all stands in the middle of the screen.
    void FitPlate()
    {
        var all = content.Object.Rect;
        var emblem = content.Object.Find("Emblem").Rect;
        var plate = content.Object.Find("Plate").Rect;
        if (panelReward != null) plate.OffsetMin += new Vector2(0, panelReward.FitRows());
        var (above, below) = (-emblem.OffsetMax.Y, all.Height + plate.OffsetMin.Y);
        all.AnchoredPosition = new Vector2(0, (above - below) / 2);
    }

    /// <summary>
    /// Waits behind an overlay until the server has answered the result. When the line breaks before that, the next login sends it again.
    /// Whoever can no longer sign in is told why, and sees no result.
    /// </summary>
    public static IEnumerator AwaitAnswer(TavoRequest result)
    {
        var overlay = FullScreenBlockController.instance.rspWaitingDelay;
        if (!Answers.IsOver(result)) overlay.Show(1, false, overlayFade, 0);
        yield return Answers.Await(result);
        overlay.Hide(false, overlayFade, 0);
        yield return Wait.Until(() => GameClient.isLoginOK && result.rspState is RspState.RspSucc or RspState.RspFail);
    }

    public virtual void OnClickReturn()
    {
        if (hasReturned) return;
        hasReturned = true;
        if (panelReward != null) panelReward.StopAutoGetVideoReward();
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        Run(ReturnOnceCleared());
    }

    IEnumerator ReturnOnceCleared()
    {
        yield return Wait.Until(() => KzBattleClear.instance.cleanUp);
        Return();
    }

    protected virtual void Return() => BattleMain.ReturnToLobby(_mode, _missionId, _diffcult, openPirateInfo: true);
}

public class Kz2BattleLoseUI : BattleResultUI
{
    /// <summary>What may turn the battle the next time.</summary>
    public Text textAdvice;

    public void PrepareData(KzGameMode mode, int missionId, int diffcult) => panelReward.MissionCompletePrepareData(mode, missionId, diffcult, 0, 0);

    public void Show(KzGameMode mode, int missionId, int diffcult)
    {
        textAdvice.Content = TavoLocalization.GetUI("KzBattle", AdviceFor(KzMissionDefine.Get(mode, missionId, diffcult).quest.quest1));
        Appear();
    }

    static string AdviceFor(MissionQuestType goal)
    {
        var hasLimit = KzBattle.gameMode != KzGameMode.SimpleMission;
        if (!hasLimit || KzBattle.gameTimer <= KzBattle.gameTime) return "DefeatAdvice";
        if (goal == MissionQuestType.EnemyTowerKill) return "TowersStandAdvice";
        return Kz2BattleMain.instance is { eventTurretShieldLock: true } ? "BossLivesAdvice" : "TimeIsUpAdvice";
    }
}

/// <summary>A victory in the lanes, with its three stars.</summary>
public class Kz2BattleWinUI : BattleResultUI
{
    public Text[] textQuest;
    public Image[] imageQuest;
    public Sprite spriteStarOn, spriteStarOff;
    public Color colorDone, colorMissed, colorStarOn, colorStarOff;

    public override void Init(KzGameMode mode, int missionId, int diffcult)
    {
        base.Init(mode, missionId, diffcult);
        var quest = KzMissionDefine.Get(mode, missionId, diffcult).quest;
        (MissionQuestType Type, int Param)[] quests =
            [(quest.quest1, quest.questParam1), (quest.quest2, quest.questParam2), (quest.quest3, quest.questParam3)];
        for (var i = 0; i < quests.Length; i++)
        {
            textQuest[i].Content = TavoLocalization.FormatType("QuestType", quests[i].Type.ToString(), quests[i].Param);
            textQuest[i].Object.Parent.IsOn = i == 0 || mode != KzGameMode.Tutorial;
        }
    }

    public void PrepareData(KzGameMode mode, int missionId, int diffcult, bool[] questComplete, int star, int oldStar) =>
        panelReward.MissionCompletePrepareData(mode, missionId, diffcult, star, oldStar);

    public void Show(KzGameMode mode, int missionId, int diffcult, bool[] questComplete, int star)
    {
        Cover();
        panelReward.Show(() =>
        {
            ShowStars(questComplete, isPaid: panelReward.reqMissionComplete.rspCode != RspCode.Doubted);
            Reveal();
        });
    }

    void ShowStars(bool[] questComplete, bool isPaid)
    {
        for (var i = 0; i < questComplete.Length; i++)
        {
            var isDone = questComplete[i];
            if (i > 0 && isPaid) textQuest[i].Content += "  " + TavoLocalization.GetUI(isDone ? "PassMoneyStarAdd" : "PassMoneyStarMissed");
            textQuest[i].Color = isDone ? colorDone : colorMissed;
            (imageQuest[i].Sprite, imageQuest[i].Color) = isDone ? (spriteStarOn, colorStarOn) : (spriteStarOff, colorStarOff);
        }
    }

    public override void OnClickReturn()
    {
        if (_mode == KzGameMode.Tutorial)
        {
            TavoUIGuide.Close();
            GlobalTutorial.Reset();
        }
        base.OnClickReturn();
    }
}
