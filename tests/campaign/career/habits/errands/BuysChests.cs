using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Money that the fleet does not need goes into the shop's chests, as far as the day's limits allow.</summary>
sealed class BuysChests(Lobby lobby) : Habit
{
    static readonly string[] products = ["Chest_Blueprint", "Chest_Part"];

    public static bool AreSoldOut => !products.Any(product => ShopMain.GetShop(product).refreshController.IsReady(out _));

    public override bool Act() =>
        lobby.Wishes == 0 && products.Any(product => ShopMain.GetShop(product).gameCost.amount <= Deals.money - PutAside && Buy(product));
}
