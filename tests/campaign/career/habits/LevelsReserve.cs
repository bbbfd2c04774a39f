using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Levels ships that he does not fight with only when the quest of growth asks for it.</summary>
sealed class LevelsReserve : Habit
{
    public override bool Act()
    {
        if (KzWorldData.normalQuests.majorGrowth is not { isComplete: false, info: { quest: QuestType.GenericUnitLevel } quest }) return false;
        var wanted = int.Parse(quest.target);
        var nearest = Roster.allUnits.Where(ship => ship.isInFleet && ship.levelBase < wanted).MaxBy(ship => ship.levelBase);
        return wanted <= Level && nearest != null && LevelsFleet.Raise(nearest, wanted, SpareMoney);
    }
}
