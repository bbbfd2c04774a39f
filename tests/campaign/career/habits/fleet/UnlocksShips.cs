using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Unlocks every ship, turret and skill whose blueprints are there: first those that the player wants to fight with.</summary>
sealed class UnlocksShips : Habit
{
    static IEnumerable<Kz2GenericSource> Ready => Roster.allGeneric.Where(source => source.isReadyForUnlock);

    public override int Wishes => Ready.Sum(source => source.research.cost);

    public override bool Act()
    {
        if (Ready.FirstOrDefault(IsAffordable) is not { } next) return false;
        Sent(DataAPI.GenericUnits_Unlock(next.name, next.research.unlockCount, Deals.Money(next.research.cost)));
        next.Refresh();
        return true;
    }

    static bool IsAffordable(Kz2GenericSource source) => source.research.cost <= (ChoosesFleet.Likes(source.name) ? Deals.money : SpareMoney);
}
