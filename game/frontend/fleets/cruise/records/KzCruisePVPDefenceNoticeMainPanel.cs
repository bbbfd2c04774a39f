using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Comes up by itself when other players have attacked the player's fleets, and pays for every attack that was beaten off.</summary>
public class KzCruisePVPDefenceNoticeMainPanel : CruiseRecordDialog
{
    public const string windowName = "MessageBoxCruisePVPDefenceNotice";
    const float growTime = 0.2f, firstRowDelay = 0.2f, allRowsTime = 1.5f, shortestRowTime = 0.1f, longestRowTime = 0.3f;

    public static readonly DataCruisePVPRecordList pvpDefenceNoticeList = [];

    static readonly TavoCooldown cd = new(1, Fetch);
    static TavoRequest fetch;

    public Button buttonReturn;
    public Text textDesc;

    public static bool inGetting => fetch != null && !Answers.IsOver(fetch);

    /// <summary>Asks now and then whether there are attacks to tell of. The pages that care call it every frame.</summary>
    public static void CheckShow() => cd.Update(Clock.RealDelta).Do();

    static void Fetch()
    {
        var hasNews = GameClient.isLoginOK && KzWorldData.heart.pvpDefenceNoticeCount > 0;
        if (!hasNews || inGetting || TavoModalDialogManager.IsWindowInShown(windowName)) return;
        fetch = DataAPI.CruisePVPRecord_GetDefenceNotice();
        fetch.AddRspSucc(Open);
    }

    static void Open(ITavoRequest answer)
    {
        // The player has since set off for a battle. The news can wait.
        if (ScreenLoading.instance.curBattleSceneName != "") return;
        pvpDefenceNoticeList.FillDataFromRsp(answer);
        KzWorldData.heart.pvpDefenceNoticeCount = 0;
        if (pvpDefenceNoticeList.Count > 0) TavoModalDialogManager.ShowWindow(windowName).Get<KzCruisePVPDefenceNoticeMainPanel>().Init();
    }

    static IReward RewardFor(int defences) =>
        defences > 0 ? RewardFactory.CreateFromAmountChange(ConfigCruise._.PVPDefenceWinReward.Multiply(defences)) : null;

    void Init()
    {
        var notices = pvpDefenceNoticeList;
        ClearRows();
        textDesc.Content =
            TavoLocalization.FormatUIType("CruisePVPRecord", "CruisePVPRecordDesc", notices.totalWin, notices.totolLose, notices.Count);
        Run(Acknowledge());
        Run(ShowRows());
    }

    IEnumerator Acknowledge()
    {
        buttonReturn.Interactable = false;
        var reward = RewardFor(pvpDefenceNoticeList.totalWin);
        var request = DataAPI.CruisePVPRecord_DefenceNoticeAck(pvpDefenceNoticeList, reward == null ? [] : [reward]);
        yield return Answers.Await(request);
        buttonReturn.Interactable = true;
    }

    IEnumerator ShowRows()
    {
        yield return Wait.RealSeconds(firstRowDelay);
        var rowTime = Math.Clamp(allRowsTime / pvpDefenceNoticeList.Count, shortestRowTime, longestRowTime);
        foreach (var notice in pvpDefenceNoticeList.ToArray())
        {
            AddRow<KzCruisePVPNoticeItemPanel>(growTime).Init(notice, RewardFor(notice.isWin ? 1 : 0));
            ScrollToEnd();
            yield return Wait.RealSeconds(rowTime);
        }
    }
}
