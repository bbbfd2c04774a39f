namespace Lampwarden.Game;

/// <summary>Quests that hear what happens in the game and count it.</summary>
public abstract class CountingQuests
{
    protected abstract IEnumerable<DataQuestBase> counting { get; }

    /// <summary>Whether claiming what is finished would bring experience.</summary>
    public bool HasExperience => counting.Any(quest => quest.isReady && quest.bringsExperience);

    void Tell(Action<DtrlQuest> tell)
    {
        foreach (var quest in counting) tell(quest.dtrl);
    }

    public void OnGameWin(KzGameMode gameMode, int diffcult, int missionId, int star, int winCount, List<IReward> loots) =>
        Tell(quest => quest.OnGameWin(gameMode, diffcult, missionId, star, winCount, loots));

    public void OnShopPurchase(string name, int count) => Tell(quest => quest.OnShopPurchase(name, count));
    public void OnAccountUse(string name, int count) => Tell(quest => quest.OnAccountUse(name, count));
    public void OnFuelUse(int count) => Tell(quest => quest.OnFuelUse(count));
    public void OnItemUse(string name, int count) => Tell(quest => quest.OnPlayerItemUse(name, count));
    public void OnItemGet(string name, int count) => Tell(quest => quest.OnPlayerItemGet(name, count));
    public void OnDriverCreate(string name, int count) => Tell(quest => quest.OnDriverCreate(name, count));

    // Only one chain, that of growth, is about what the player owns.
    public virtual void OnPartChange() { }
    public virtual void OnUnitChange() { }
}
