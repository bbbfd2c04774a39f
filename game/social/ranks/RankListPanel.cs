using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A weekly ranking with what each place earns. Below it stand the player's own entries that did not make the list.</summary>
public class RankListPanel : ModalDialogMoveShow
{
    const int rowsOneByOne = 10;

    public Template playerRow, cruiseFleetRow, p5v5FleetRow, ownPlayerRow, ownCruiseFleetRow, ownP5v5FleetRow;
    public SceneObject nodeList, nodeMainPlayerList, goWaiting, goEmpty, goScrollTips, goMainPlayerRankTitle;
    public Text textTitle, textRewardSendDesc;
    public ScrollView scrollRect;

    /// <summary>The player's own rows. Without them the list takes their room.</summary>
    public SceneObject[] myItems = [];

    readonly InputHold input = new();

    /// <param name="fleedId">The fleet whose own row is brought into view; 0 for none.</param>
    public static TavoModalDialog ShowWindow(RankType rankType, int fleedId)
    {
        var dialog = TavoModalDialogManager.ShowWindow("MessageBoxRankList");
        dialog.Get<RankListPanel>().Init(rankType, fleedId);
        return dialog;
    }

    public void Init(RankType rankType, int fleedId)
    {
        StopAll();
        ListRows.DestroyAll(nodeList);
        ListRows.DestroyAll(nodeMainPlayerList);
        textTitle.Content = TavoLocalization.Get("Rank", rankType.ToString());
        textRewardSendDesc.Content = "";
        goEmpty.IsOn = goScrollTips.IsOn = goMainPlayerRankTitle.IsOn = false;
        foreach (var item in myItems) item.IsOn = false;
        Run(Load(new DataRankList(rankType), fleedId));
    }

    protected override void Disabled() => input.Set(false);

    IEnumerator Load(DataRankList ranking, int fleetInView)
    {
        input.Set(true);
        goWaiting.IsOn = true;
        var request = DataAPI.UserRank_GetRankList(ranking.rankType);
        request.AddRspSucc(ranking.FillData);
        yield return Answers.Await(request);
        goWaiting.IsOn = false;
        input.Set(false);
        if (!request.isRspOK)
        {
            ExitIncludeAbove(ModalDialogExitCode.Close);
            yield break;
        }

        var lastRewarded = InfoRankRewardList.GetRewardList(ranking.rankType).GetMaxRewardRank();
        textRewardSendDesc.Content = TavoLocalization.FormatUIType("Rank", "RankRewardDesc", lastRewarded,
            $"{ranking.rewardSendTime:yyyy-MM-dd HH:mm}");
        var own = ranking.UnlistedOwnEntries();
        foreach (var item in myItems) item.IsOn = own.Count > 0;
        goEmpty.IsOn = ranking.list.Count == 0;
        scrollRect.Position = Vector2.One;
        for (var i = 0; i < ranking.list.Count; i++)
        {
            AddRow(ranking.rankType, i + 1, ranking.list[i]);
            if (i < rowsOneByOne) yield return Wait.RealSeconds(0.05f);
        }

        goScrollTips.IsOn = own.Count > 1;
        goMainPlayerRankTitle.IsOn = own.Count > 0;
        foreach (var fleetId in own) AddOwnRow(ranking.rankType, fleetId);
        yield return null;    // the rows are laid out
        if (own.IndexOf(fleetInView) is >= 0 and var index) ScrollToOwnRow(index, own.Count);
    }

    void AddRow(RankType rankType, int place, IDataRankItem item)
    {
        var template = rankType switch
        {
            RankType.CruiseFleetPVPWeek => cruiseFleetRow,
            RankType.P5v5WLScoreWeek => p5v5FleetRow,
            _ => playerRow,
        };
        var row = template.Copy<RankItemPanel>(nodeList);
        row.Init(rankType, place, item);
        var look = row.Get<CanvasGroup>();
        look.Alpha = 0;
        look.FadeTo(1, 0.1f).OnRealTime();
    }

    void AddOwnRow(RankType rankType, int fleetId)
    {
        var list = nodeMainPlayerList;
        switch (rankType)
        {
            case RankType.CruiseFleetPVPWeek: ownCruiseFleetRow.Copy<RankItemCruiseFleetMainPlayerPanel>(list).Init(rankType, fleetId); break;
            case RankType.P5v5WLScoreWeek: ownP5v5FleetRow.Copy<RankItemP5v5FleetMainPlayerPanel>(list).Init(rankType, fleetId); break;
            default: ownPlayerRow.Copy<RankItemMainPlayerPanel>(list).Init(rankType); break;
        }
    }

    void ScrollToOwnRow(int index, int count)
    {
        var view = nodeMainPlayerList.GetAbove<ScrollView>();
        view.Position = view.Position with { Y = index == 0 ? 1 : (count - 1f - index) / (count - 1) };
    }
}
