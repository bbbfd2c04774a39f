namespace Lampwarden.Game;

/// <summary>A quest that the player has. What happens in the game reaches it through its controller.</summary>
public abstract class DataQuestBase
{
    public InfoQuest info;
    public bool isMajor;
    public int progress = 1;
    public bool claimed;
    public DtrlQuest dtrl;

    public bool isComplete => progress >= info.count;

    /// <summary>Whether the quest is complete and its reward waits.</summary>
    public virtual bool isReady => isComplete && !claimed;

    public bool bringsExperience => info.rewards.Exists(reward => reward.clazz == RewardClazz.PlayerBaseExp);
}
