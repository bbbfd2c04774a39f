using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The tasks of the day, under a bar that counts those claimed. Along the bar lie further rewards.</summary>
public class QuestDailyListPanel : QuestListPanel
{
    public Template progressRewardGridTemplate;
    public SceneObject progressRewardGridNodeList;
    public Text textProgress;
    public Image imageProgress;

    readonly List<RewardGridClaimButton> progressRewardGrids = [];
    DateTime shownDay;

    public override QuestCategory category => QuestCategory.Daily;

    static DataDailyQuestList quests => KzWorldData.dailyQuests;
    static List<InfoDailyProgressReward> milestones => InfoDailyQuestList.GetProgressRewards();
    static float Share(int count) => (float)count / Math.Max(1, quests.totalCount);

    public override void OnShow()
    {
        quests.Refresh();
        shownDay = KzWorldData.playerInfo.dailyQuestTime;
        PlaceMilestones();
        RefreshProgressReward();
        ShowRows(quests.GetQuestList(), isAnimated: true);
    }

    public override void Refresh()
    {
        quests.Refresh();
        ShowRows(quests.GetQuestList(), isAnimated: false);
        RefreshProgressReward();
    }

    // Midnight may come while the list is open.
    protected override void Frame()
    {
        if (GameClient.isLoginOK && shownDay != KzWorldData.playerInfo.dailyQuestTime) OnShow();
    }

    // ---- the bar ----

    void PlaceMilestones()
    {
        Cells.Clear(progressRewardGridNodeList, progressRewardGrids);
        var bar = progressRewardGridNodeList.Rect;
        for (var i = 0; i < milestones.Count; i++)
        {
            var cell = Cells.Add<RewardGridClaimButton>(progressRewardGridTemplate, progressRewardGridNodeList);
            cell.Object.Rect.LocalPosition = new Vector2(bar.Min.X + Share(milestones[i].count) * bar.Width, 0);
            cell.userData = i;
            cell.onClickClaim = OnClick;
            cell.Show(RewardFactory.CreateFromQuest(milestones[i].reward), StateOf(i));
            progressRewardGrids.Add(cell);
        }
    }

    static RewardGridClaimButton.State StateOf(int milestone) =>
        quests.completeCount < milestones[milestone].count ? RewardGridClaimButton.State.Locked
        : quests.IsProgressRewardClaimed(milestone) ? RewardGridClaimButton.State.Claimed
        : RewardGridClaimButton.State.Active;

    public void RefreshProgressReward()
    {
        textProgress.Content = $"{quests.completeCount}/{quests.totalCount}";
        Tween.Kill(imageProgress);
        imageProgress.FillTo(Share(quests.completeCount), 0.2f).OnRealTime();
        for (var i = 0; i < progressRewardGrids.Count; i++) progressRewardGrids[i].Refresh(StateOf(i));
    }

    void OnClick(object milestone, TavoButton button)
    {
        if (quests.ProgressRewardClaim((int)milestone, out var rewards)) MessageBoxRewardShow.ShowQuestRewards(rewards, RefreshProgressReward);
        else KzAudioPlayer.PlayOneShot(KzAudio.UIError);
    }
}
