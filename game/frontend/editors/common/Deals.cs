using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>What all purchases of the editor screens have in common.</summary>
public static class Deals
{
    /// <summary>Seconds in which a button that has sent a request takes no second click.</summary>
    public const float DoubleClickGuard = 0.2f;

    public static int money => KzWorldData.account.money;
    public static int playerLevel => KzWorldData.playerBase.level;

    /// <summary>False from the moment a connection is lost until the player is logged in again.</summary>
    public static bool canSend => GameClient.allowDataAPI && KzWorldData.isDataOK;
    public static bool isQueueReady => canSend && GameClient.ANRequestManager.isReady;

    /// <summary>Lets a place take no click for a moment, because the last click has just put another purchase there.</summary>
    public static void IgnoreSecondClick(SceneObject place)
    {
        var group = place.GetOrAdd<CanvasGroup>();
        group.CatchesHits = false;
        Tween.After(2 * DoubleClickGuard, () => group.CatchesHits = true).OnRealTime().Tag(group);
    }

    public static AccountChange Money(int amount) => new(AccountType.Money, amount);

    /// <summary>The level that an upgrade aims at: the player's, or less when only some levels are wanted.</summary>
    /// <param name="maxLevelAdd">Below 1 for as many as possible.</param>
    public static int TargetLevel(int level, int maxLevelAdd, int highest)
    {
        var target = Math.Min(playerLevel, highest);
        return maxLevelAdd > 0 ? Math.Min(target, level + maxLevelAdd) : target;
    }

    /// <summary>How many levels the money buys, and what they cost together.</summary>
    /// <param name="costAt">The price of leaving a level.</param>
    public static (int Levels, int Cost) Affordable(int level, int upTo, int budget, Func<int, int> costAt)
    {
        var levels = 0;
        var cost = 0;
        for (; level < upTo && cost + costAt(level) <= budget; level++)
        {
            cost += costAt(level);
            levels++;
        }
        return (levels, cost);
    }
}
