namespace Lampwarden.Game;

/// <summary>A quest that counts: each event that fits it brings it a step on, up to its goal.</summary>
public abstract class DtrlCountedQuest : DtrlQuest
{
    protected abstract void Send(int progress);

    /// <summary>Whether there is a quest to count for: a random quest's place can be empty.</summary>
    protected virtual bool isOpen => true;

    bool Add(Func<int> steps) => isOpen && !isComplete && Reach(dataQuest.progress + steps());

    bool Reach(int progress)
    {
        if (progress <= dataQuest.progress) return false;
        Send(Math.Min(progress, info.count));
        return true;
    }

    public override bool Refresh() => Add(() => info.MissionPassCheck() ? 1 : 0);

    public override bool OnGameWin(KzGameMode gameMode, int diffcult, int missionId, int star, int winCount, List<IReward> loots) =>
        Add(() => info.GameWinCheck(gameMode, diffcult, missionId, star, winCount, loots));

    public override bool OnShopPurchase(string name, int count) => Add(() => info.ShopPurchaseCheck(name, count));
    public override bool OnAccountUse(string name, int count) => Add(() => info.AccountUseCheck(name, count));
    public override bool OnFuelUse(int count) => Add(() => info.FuelUseCheck(count));
    public override bool OnPlayerItemUse(string name, int count) => Add(() => info.PlayerItemUseCheck(name, count));
    public override bool OnPlayerItemGet(string name, int count) => Add(() => info.PlayerItemGetCheck(name, count));
    public override bool OnDriverCreate(string name, int count) => Add(() => info.DriverCreateCheck(name, count));

    // What the player has is a sum, not a step.
    public override bool OnPartChange() => !isComplete && Reach(info.PartTotalCount());
    public override bool OnUnitChange() => !isComplete && Reach(info.UnitTotalCount());
}

public class DtrlDailyQuest(DataDailyQuest data) : DtrlCountedQuest
{
    public override DataQuestBase dataQuest => data;
    protected override void Send(int progress) => DataAPI.DailyQuest_Progress(data, progress);

    public override bool Claim(out List<IReward> rewardsGet)
    {
        rewardsGet = null;
        if (!data.isReady) return false;
        rewardsGet = CreateRewards();
        TavoAppTool.AnalyticsEvent("quest_claim_daily", "quest_id", data.id);
        DataAPI.DailyQuest_Claim(data, rewardsGet);
        CheckBaseLevelUp(rewardsGet);
        return true;
    }
}

public class DtrlRandomQuest(DataRandomQuest data) : DtrlCountedQuest
{
    public override DataQuestBase dataQuest => data;
    protected override bool isOpen => data.isValid;
    protected override void Send(int progress) => DataAPI.RandomQuest_Progress(data, progress);

    /// <summary>Claims the reward. Another quest takes the place.</summary>
    public override bool Claim(out List<IReward> rewardsGet)
    {
        rewardsGet = null;
        if (!data.isValid || !data.isComplete) return false;
        rewardsGet = CreateRewards();
        TavoAppTool.AnalyticsEvent("quest_claim_random", "quest_id", data.id);
        DataAPI.RandomQuest_Claim(data, rewardsGet);
        KzWorldData.randomQuests.RefreshList();
        CheckBaseLevelUp(rewardsGet);
        return true;
    }
}
