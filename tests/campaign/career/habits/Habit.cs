using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Something that the player does in the lobby between two battles, by the operations that its buttons call.</summary>
abstract class Habit
{
    protected static Kz2GenericSourceMainPlayerList Roster => KzWorldData.player.sourceMainPlayerList;
    protected static int Level => KzWorldData.playerBase.level;

    /// <summary>What the player may spend and still level the fleet.</summary>
    protected static int SpareMoney => Deals.money - LevelsFleet.Due;

    /// <summary>The money for the ships' next level; luxuries leave that much in the purse.</summary>
    protected static int PutAside => 2 * LevelsFleet.Ships.Sum(ship => ship.levelUpMoneyCost);

    /// <summary>What the player would pay at once for a stronger fleet, had they the money.</summary>
    public virtual int Wishes => 0;

    /// <summary>Does one thing. It is called again when the server has answered.</summary>
    /// <returns>False when there was nothing to do.</returns>
    public abstract bool Act();

    /// <summary>Only what the buttons offer is asked for, so the game has no reason to keep it back.</summary>
    protected static bool Sent(TavoRequest request)
    {
        Assert.True(Answers.WasSent(request), $"The game did not send what it offered: {request}");
        return true;
    }

    protected static int MoneyOf(AmountChangeList price) =>
        price.amountChanges.Where(part => part.type == nameof(AccountType.Money)).Sum(part => part.amount);

    protected static bool Buy(string product) =>
        ShopMain.GetShop(product) is var shop && shop.IsShow() && shop.PurchaseCheck(out _) && Sent(shop.Purchase(null));
}
