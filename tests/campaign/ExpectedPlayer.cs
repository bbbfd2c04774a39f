using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// The player as the missions expect him: all before this one are won, everything he has is at about the enemy's level, and his
/// fleet is the newest he can have of each class. His flagship is the one that he was given at the start.
/// </summary>
public static class ExpectedPlayer
{
    const int FirstMissionWithCommander = 6;
    const string Commander = "Human_Boss1", FourthShip = "Human_Flash";

    // Those that make a battle line; specialists and support need a better captain.
    static readonly string[][] classes =
    [
        ["Human_Fighter", "Human_Frigate"],
        ["Human_Cruiser"],
        ["Human_SmallTank", "Human_Tank", "Human_Shootgun", "Human_BattleShip"],
    ];

    /// <param name="levelsAhead">Compared with what is expected.</param>
    public static void Become(Player player, int mission, int levelsAhead = 0)
    {
        if (!player.UserState.Tutorial.Contains("_All")) Veteran.School(player);
        for (var won = 1; won < mission; won++) StarChart.Win(player, difficulty: 0, won, stars: 1);

        var level = Math.Max(KzMissionDefine.missionList.missions[mission]._levelBackup + LeadAt(mission) + levelsAhead, 1);
        (player.Base.Level, player.Base.Exp, player.Info.Fuel) = (level, 0, ConfigMisc._.FuelCapacityBase);
        foreach (var part in player.Parts) part.Level = level;

        var fleet = player.FleetInUse;
        fleet.Units = [.. classes.Select(ships => ships.Last(ship => IsFoundBefore(ship, mission)))];
        fleet.Units.Add(mission >= FirstMissionWithCommander ? Commander : FourthShip);
        fleet.CustomUnits = [player.CustomUnits[0].Id, 0, 0];
        string[] inUse = [.. fleet.Units, fleet.Turret, fleet.Skill];
        foreach (var type in player.ShipTypes.Where(type => inUse.Contains(type.Name))) type.Level = level;
    }

    /// <summary>The same player when he has just reached a level. He flies breakthroughs with the same ships.</summary>
    public static void BecomeAtLevel(Player player, int level)
    {
        var missions = KzMissionDefine.missionList.missions;
        var mission = missions.Find(one => one.id > 0 && one._levelBackup > level) ?? missions[^1];
        Become(player, mission.id, level - (mission._levelBackup + LeadAt(mission.id)));
        player.FleetSimpleInUse.Units = [.. player.FleetInUse.Units];
        player.FleetSimpleInUse.CustomUnits = [.. player.FleetInUse.CustomUnits];
    }

    public static void ReachStage(Player player, int stage, int best)
    {
        Purse.StateOf(player, KzEndlessData.stateEndlessCurrentLevel).Number = stage;
        Purse.StateOf(player, KzEndlessData.stateEndlessBestLevel).Number = best;
    }

    // His levels over the enemy's: one behind at first, and one gained with each of the first three chapters.
    static int LeadAt(int mission) => Math.Min(mission / 60, 3) - 1;

    static bool IsFoundBefore(string ship, int mission) =>
        InfoGenericUnitResearch.Get(ship).unlockCount == 0 || InfoMissionDrop.GetMission(ship).Any(dropsAt => dropsAt < mission);
}
