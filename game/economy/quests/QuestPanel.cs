using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Shows one quest: what to do, how far the player is, what it brings, and the button that claims that.</summary>
public abstract class QuestPanel : Component
{
    public Text textDesc, textProgress, textProgressLabel;
    public TavoButton buttonClaim;

    /// <summary>A bar that shows the same progress as the figures; may be missing.</summary>
    public Image imageProgress;

    protected DataQuestBase quest;

    Color openColor;

    protected abstract Color finishColor { get; }

    /// <summary>Called when the player has seen the reward.</summary>
    protected abstract void OnClaimed();

    protected override void Created()
    {
        openColor = textProgress.Color;
        buttonClaim.AddListener(OnClickClaim, OnCheckClaim, KzUIUtils.ButtonClickError);
    }

    protected static RewardList RewardsOf(InfoQuest info) => new(info.rewards.Select(RewardFactory.CreateFromQuest));

    protected void ShowProgress(int progress, int count)
    {
        textProgress.Content = $"{Math.Min(progress, count)}/{count}";
        textProgress.Color = progress >= count ? finishColor : openColor;
        if (textProgressLabel != null) textProgressLabel.Color = textProgress.Color;
        if (imageProgress != null) imageProgress.FillAmount = Math.Min(1, (float)progress / count);
    }

    bool OnCheckClaim(TavoButton button) =>
        Room.ForParts(quest != null && quest.info.rewards.Exists(reward => reward.clazz == RewardClazz.Part) ? 1 : 0, out button.errorMsg);

    void OnClickClaim(TavoButton button)
    {
        if (quest is not { isReady: true } || !OnCheckClaim(button) || !quest.dtrl.Claim(out var rewards)) return;
        // The quest's record holds the next quest already.
        quest = null;
        OnClaim();
        MessageBoxRewardShow.ShowQuestRewards(rewards, OnClaimed);
    }

    protected virtual void OnClaim() { }
}
