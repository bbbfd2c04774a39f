using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Takes what the settlements have earned, doubled.</summary>
sealed class CollectsRent : Habit
{
    public override bool Act() => KzWorldData.settlement.HasMoneyAmount() && Sent(KzWorldData.settlement.CollectMoney(isDouble: true));
}
