using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Battles that are won without being played: missions that were won with three stars, and those of cruise fleets.</summary>
static class Sweeps
{
    const int most = 10, allStars = 3;

    [Event("mission.fastFight", Records = Event.Gain + "playerItemCosts fuelCost playerStateValues missionCounterSets " + CruiseRecords.Counters)]
    static void Sweep(Request request)
    {
        var mission = request.Read<MissionEvents.Mission>("mission");
        if (mission.FightCount is < 1 or > most) throw new Refusal($"{mission.FightCount} battles at once.");
        request.MayOnlySet("GoodLuckN_Battle_");
        request.MayWin(mission.GameMode switch
        {
            KzGameMode.Mission => OfMission(request, mission),
            KzGameMode.Cruise => CruiseBattles.Sweep(request, mission.FightCount),
            _ => throw new Refusal($"{mission.Mode} is always played."),
        });
        QuestCounter.CountVictory(request, mission, mission.FightCount);
        if (mission.GameMode == KzGameMode.Mission) MissionCounters.Count(request, mission, mission.FightCount);
    }

    static Allowance OfMission(Request request, MissionEvents.Mission mission)
    {
        var count = mission.FightCount;
        var misc = ConfigMisc._;
        var tables = ConfigBattleDrop._;
        if (StarChart.Stars(request.Player, mission.Diffcult, mission.Id) < allStars)
            throw new Refusal($"{mission.Label} was not won with three stars.");
        request.MayCount(0, 0);
        MustPay(request, count, misc.BattleFastFightTokenCost, misc.BattleFuelCost);
        var money = ConfigBattleDrop.GetQuestMoneyBase(mission.GameMode, mission.Diffcult, mission.Id);
        var levels = new Loot.Levels(new(0, StarChart.HighestContent(request.Player)), MagicFind: 0);
        return Loot.OfSweep(tables, count, allStars, money, levels, [(tables.FastRewardRandom, 1)], MissionEvents.OwnDrop(mission))
            .DrawLucky(request, tables, count, money, levels);
    }

    public static void MustPay(Request request, int battles, int tokens, int fuel)
    {
        request.MustPay(new Price().Item(PlayerItemName.FastFightToken, battles * tokens));
        if (fuel > 0 && request.Read<FuelTank.Cost>("fuelCost").FuelCost < battles * fuel)
            throw new Refusal($"Too little fuel for {battles} battles.");
    }
}
