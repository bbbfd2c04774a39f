using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// What the events of the game mean for a quest, and how its reward is claimed. An event that counts changes the quest and
/// tells the server at once; the result says whether it counted.
/// </summary>
public abstract class DtrlQuest
{
    const float levelUpDelay = 0.5f;

    public abstract DataQuestBase dataQuest { get; }
    public bool isComplete => dataQuest.isComplete;
    protected InfoQuest info => dataQuest.info;

    public virtual bool OnGameWin(KzGameMode gameMode, int diffcult, int missionId, int star, int winCount, List<IReward> loots) => false;

    /// <summary>Called once a second.</summary>
    public abstract bool Refresh();
    public abstract bool Claim(out List<IReward> rewardsGet);

    public virtual bool OnShopPurchase(string name, int count) => false;
    public virtual bool OnAccountUse(string name, int count) => false;
    public virtual bool OnFuelUse(int count) => false;
    public virtual bool OnPlayerItemUse(string name, int count) => false;
    public virtual bool OnPlayerItemGet(string name, int count) => false;
    public virtual bool OnDriverCreate(string name, int count) => false;
    public virtual bool OnPartChange() => false;
    public virtual bool OnUnitChange() => false;

    protected List<IReward> CreateRewards() => [.. info.rewards.Select(RewardFactory.CreateFromQuest).Where(reward => reward != null)];

    /// <summary>The player sees the reward first, and a moment later the level that it has brought.</summary>
    protected static void CheckBaseLevelUp(List<IReward> rewards)
    {
        if (!rewards.Exists(reward => reward.clazz == RewardClazz.PlayerBaseExp)) return;
        Tween.After(levelUpDelay, () =>
        {
            if (GameClient.isLoginOK) KzWorldData.playerBase.CheckLevelUp();    // after a new login, the next second does it
        }).OnRealTime();
    }
}
