using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;
using static Lampwarden.Game.KzTalentTechType;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// The player whom a mission expects: all before it are won, the ships are at about the enemy's level and the newest of their kind to be had,
/// all talent points are spent, and every seat that is open at that level holds a plain driver.
/// </summary>
public static class ExpectedPlayer
{
    const int FirstMissionWithCommander = 6;
    const string FourthShip = "Human_Flash";

    // The ships that make a battle line; specialists and support need a better captain.
    internal static readonly string[][] classes =
    [
        ["Human_Fighter", "Human_Frigate"],
        ["Human_Cruiser"],
        ["Human_SmallTank", "Human_Tank", "Human_Shootgun", "Human_BattleShip"],
    ];

    internal static readonly string[] commanders = ["Human_Boss1", "Human_Boss2", "Human_Boss3", "Human_Boss4", "Human_Boss5"];
    static readonly string[] drivers = ["Gunner", "Welder", "Plater"];

    internal static readonly (int FromMission, string Name)[] turrets =
        [(1, "Human_TurretNormal"), (13, "Human_TurretMissile"), (31, "Human_TurretAOE"), (131, "Human_TurretLance")];

    // The talents in the order in which they are learned, each to its end before the next. What one needs stands before it.
    static readonly KzTalentTechType[] talents =
    [
        MiddleAttackAdd, MiddleHpAdd, CommonBuildPointRecoverAdd, HeavyAttackAdd, HeavyHpAdd, LightAttackAdd, CommonAntiDamageAdd,
        LightHpAdd, CommonSkillPointRecoverAdd, HeavyHP, CommonBasePowerUp, CommonBuildPointInit, CommonTurretGetSkillPoint, LightSpeedUp,
    ];

    static int HighestLevel => ConfigCommon._.GenericUnitMaxLevel;

    /// <param name="levelsAhead">Compared with what is expected. Those beyond the highest level become stars on the flagships.</param>
    public static void Become(Player player, int mission, int levelsAhead = 0)
    {
        var enemyLevel = KzMissionDefine.missionList.missions[mission]._levelBackup;
        Equip(player, mission, Math.Max(enemyLevel + LeadAt(mission) + levelsAhead, 1));
    }

    /// <summary>The same player after the last mission, on the way through hard mode.</summary>
    public static void BecomeHardened(Player player, int mission, int levelsAhead = 0)
    {
        Equip(player, KzMissionDefine.misssionCount + 1, HighestLevel + levelsAhead);
        for (var won = 1; won < mission; won++) StarChart.Win(player, difficulty: 1, won, stars: 1);
    }

    /// <summary>The same player, who has just reached a level, and flies breakthroughs with the same ships.</summary>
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

    static void Equip(Player player, int mission, int worth)
    {
        if (!player.UserState.Tutorial.Contains("_All")) Veteran.School(player);
        Rest(player);
        for (var won = 1; won < mission; won++) StarChart.Win(player, difficulty: 0, won, stars: 1);

        var level = Math.Min(worth, HighestLevel);
        (player.Base.Level, player.Base.Exp, player.Info.Fuel) = (level, 0, ConfigMisc._.FuelCapacityBase);
        player.TalentTech = Talents(points: level >= ConstTutorial.talentTechPointOpenLevel ? level : 0);
        ExpectedFlagships.Build(player, mission, moreStars: worth - level);

        var fleet = player.FleetInUse;
        fleet.Units = [.. classes.Select(ships => Newest(ships, mission))];
        fleet.Units.Add(mission >= FirstMissionWithCommander ? Newest(commanders, mission) : FourthShip);
        fleet.Turret = turrets.Last(turret => turret.FromMission <= mission).Name;
        string[] inUse = [.. fleet.Units, fleet.Turret, fleet.Skill];
        foreach (var type in player.ShipTypes.Where(type => inUse.Contains(type.Name))) type.Level = level;
        foreach (var type in player.ShipTypes.Where(type => fleet.Units.Contains(type.Name))) Man(type);
    }

    // The captain plays more battles in a minute than anybody in a day. For the server each is the first of its day.
    static void Rest(Player player)
    {
        player.MissionCounters.Clear();
        MissionCounters.Won(player).Clear();
    }

    static string Talents(int points)
    {
        var levels = new int[KzTalentTechDefine.inst.techs.Count];
        foreach (var talent in talents.Select(KzTalentTechDefine.Get))
            points -= levels[KzTalentTechDefine.inst.techs.IndexOf(talent)] = Math.Min(points, talent.maxLevel);
        return string.Concat(levels);
    }

    static void Man(ShipType type)
    {
        var seats = Enumerable.Range(0, ConfigDriver._.SlotUnlockLevelRequire.Count(needed => needed <= type.Level));
        type.Drivers = [.. seats.Select(seat => new Driver { Id = seat + 1, Name = drivers[seat], Level = type.Level / 4 })];
        type.Installed = [.. type.Drivers.Select(driver => driver.Id)];
        type.SlotLevels = [.. seats.Select(_ => 1)];
    }

    // The player's levels over the enemy's: one behind at first, and one gained with each of the first three chapters.
    static int LeadAt(int mission) => Math.Min(mission / 60, 3) - 1;

    // The newest ship of a kind that the player can have. The first is given; another comes once the missions that drop its blueprints are won.
    static string Newest(string[] kind, int mission) =>
        kind.Skip(1).LastOrDefault(ship => InfoMissionDrop.GetMission(ship).All(dropsAt => dropsAt < mission), kind[0]);
}
