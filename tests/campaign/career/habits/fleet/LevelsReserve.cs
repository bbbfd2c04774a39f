using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// Levels with spare money the ships that the quest of growth asks for, and the flagships that come when the first is lost.
/// </summary>
sealed class LevelsReserve : Habit
{
    static IEnumerable<CustomUnit> LaterFlagships => BuildsFlagships.Flagships.Skip(1);

    public override int Wishes => LaterFlagships.Sum(LevelsFleet.PriceOfParts);

    public override bool Act() => RaiseForQuest() || LevelsFleet.Due == 0 && LaterFlagships.Any(LevelsFleet.Raise);

    static bool RaiseForQuest()
    {
        if (KzWorldData.normalQuests.majorGrowth is not { isComplete: false, info: { quest: QuestType.GenericUnitLevel } quest }) return false;
        var wanted = int.Parse(quest.target);
        var nearest = Roster.allUnits.Where(ship => ship.isInFleet && ship.levelBase < wanted).MaxBy(ship => ship.levelBase);
        return wanted <= Level && nearest != null && LevelsFleet.Raise(nearest, wanted, SpareMoney);
    }
}
