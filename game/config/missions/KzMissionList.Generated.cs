using Goal = Lampwarden.Game.MissionQuestType;
using Loss = Lampwarden.Game.MissionLoseQuestType;

namespace Lampwarden.Game;

/// <summary>Pirates and special scenarios have no place in a table: they are written into the mission at place 0.</summary>
public partial class KzMissionList
{
    static readonly (string First, string Second)[] pirates =
    [
        ("Human_Medic", "Human_Flamer"), ("Human_Fighter", "Human_Shootgun"), ("Human_Cruiser", "Human_Flash"),
        ("Human_Medic", "Human_Frigate"), ("Human_SmallTank", "Human_Carry"),
    ];

    static readonly string[] pirateWaves =
    [
        "MEWaves_Phalanx_2,Human_Medic/Human_Flamer,3/3,-25,no,8,1,-1,no,R;",
        "MEWaves_Phalanx_2,Human_Fighter/Human_Shootgun,6/3,0,no,8,2,-1,no,R;",
        "MEWaves_Phalanx_2,Human_Flash/Human_Cruiser,6/3,25,no,8,3,-1,no,R;",
        "MEWaves_Phalanx_2,Human_Medic/Human_Frigate,3/6,50,no,8,4,-1,no,R;",
        "MEWaves_Phalanx_2,Human_SmallTank/Human_Carry,6/3,-50,no,8,5,-1,no,R;",
    ];

    // The pirates' turrets by difficulty.
    static readonly string[] pirateTurrets =
        ["Human_TurretNormal", "Human_TurretMissile", "Human_TurretFlamer", "Human_TurretMissile", "Human_TurretAOE"];
    static readonly string[] scenarioTurrets =
        ["Human_TurretNormal", "Human_TurretMissile", "Human_TurretAOE", "Human_TurretLance", "Human_TurretFlamer"];
    static readonly int[] scenarioLevels = [3, 10, 25, 45, 70];

    // The ships of each scenario; the first one flies for either side.
    static readonly string[][] scenarioUnits =
    [
        ["Bomber", "Human_Medic", "Human_BattleShip", "Human_Boss1"],
        ["SmallTank", "Human_Carry", "Human_Guard", "Human_Boss2"],
        ["Cruiser", "Human_Tank", "Human_BattleShip", "Human_Boss3"],
        ["Flash", "Human_Flamer", "Human_Factory", "Human_Boss4"],
        ["Bomber", "Human_Guard", "Human_Fortress", "Human_Boss5"],
    ];

    // The waves of a scenario: a commander in the middle lane, its escort in the other two.
    static readonly (string Middle, string Sides)[] scenarioWaves =
    [
        ("Human_Boss1/Human_Bomber,1/3", "Human_Medic/Human_BattleShip,2/4"),
        ("Human_Boss2/Human_SmallTank,1/6", "Human_Guard/Human_Carry,2/4"),
        ("Human_BattleShip/Human_Boss3,2/1", "Human_Tank/Human_Cruiser,2/7"),
        ("Human_Boss4/Human_Flash,1/6", "Human_Flamer/Human_Factory,5/2"),
        ("Human_Guard/Human_Boss5,2/1", "Human_Fortress/Human_Bomber,3/5"),
    ];

    static string Six(string tower) => string.Join('/', Enumerable.Repeat(tower, 6));
    static string ScenarioWave(string ships, int lane) => $"MEWaves_Phalanx_2,{ships},0,{lane},35,1,1,no,R;";

    /// <summary>Sets up the pirate battle; <see cref="SetRandomLevel"/> then fits it to the player.</summary>
    public void CreateRandom(int faction, int level)
    {
        var mission = missions[0];
        Begin(mission, "Pirate", faction, level);
        SetQuests(mission.quest, (Goal.DestroyBase, 0), (Goal.TurretNoDamaged, 3), (Goal.WinInTime, 60),
            (Loss.DestroyBase, 0), (Loss.WinInTime, 120));
        mission.defenceTypeLimit = DefenceTypeLimit.None;
        SetUnits(mission, "Human_Bomber", "Human_Medic", "Human_SmallTank", "Human_Fighter");
        mission.eventList = "MEPirate;"
            + "MEWaves_Phalanx_2,Human_Fighter/Human_Bomber,6/3,0,no,8,1,-1,no,R;"
            + "MEWaves_Phalanx_2,Human_Medic/Human_SmallTank,3/6,0,no,8,2,-1,no,R;"
            + "MEWaves_Phalanx_2,Human_Medic/Human_SmallTank,3/6,0,no,8,3,-1,no,R;";
    }

    /// <param name="diffcult">0 to 4.</param>
    /// <param name="firstPair">Which pair of pirates comes, 0 to 4.</param>
    /// <param name="secondPair">Which other pair comes with it, 0 to 4.</param>
    public void SetRandomLevel(int playerLevel, int diffcult, int firstPair, int secondPair)
    {
        var mission = missions[0];
        int[] levels = [playerLevel / 2 + 1, playerLevel / 2 + 10, playerLevel, playerLevel * 2, playerLevel * 3];
        mission.missionSpecialName = "Pirate";
        mission.level = mission.baseInfo.level = levels[diffcult];
        SetUnits(mission, pirates[firstPair].First, pirates[firstPair].Second, pirates[secondPair].First, pirates[secondPair].Second);
        mission.skill = "";
        mission.turret = pirateTurrets[diffcult];
        mission.baseInfo.unitName = "Human_Base";
        mission.eventList = "MEPirate;" + pirateWaves[firstPair] + pirateWaves[secondPair];
    }

    // ---- scenarios; their level follows from the difficulty alone ----

    public void CreateLeave(int level, int diffcult) => CreateScenario("Leave", diffcult, "Alien_", "MELeave;",
        (Goal.FiveMinutesLive, 90), (Goal.TurretLive, 3), (Goal.TurretNoDamaged, 2), (Loss.DestroyBase, 0), (Loss.WinInTime, 0));

    public void CreateTower(int level, int diffcult) => CreateScenario("Tower", diffcult, "Human_",
        $"METower,6,{Six("Alien_TowerNormal")},-800/0/800/-800/0/800,450/250/450/800/50/800;",
        (Goal.FiveMinutesLive, 90), (Goal.EnemyBossKill, 3), (Goal.WinInTime, 120), (Loss.WinInTime, 180), (Loss.WinInTime, 0));

    public void CreateMyTower(int level, int diffcult) => CreateScenario("MyTower", diffcult, "Human_",
        $"MEMyTower,6,{Six("Human_TowerNormal")},-800/0/800/-800/0/800,-250/-250/-250/-650/-650/-650;",
        (Goal.FiveMinutesLive, 90), (Goal.EnemyBossKill, 3), (Goal.TowerLive, 6), (Loss.PlayerTowerDead, 2), (Loss.WinInTime, 0));

    public void CreateMerchant(int level, int diffcult) => CreateScenario("Merchant", diffcult, "Alien_", "MEMerchant,-300,15,15,-1,Alien_Merchant;",
        (Goal.MerchantNoPass, 90), (Goal.EnemyBossKill, 3), (Goal.WinInTime, 240), (Loss.EnemyMerchantDead, 5), (Loss.WinInTime, 480));

    public void CreateMyMerchant(int level, int diffcult) => CreateScenario("MyMerchant", diffcult, "Alien_",
        "MEMyMerchant,-300,15,15,-1,Human_Merchant;",
        (Goal.MerchantPass, 15), (Goal.EnemyBossKill, 3), (Goal.MerchantDead, 2), (Loss.PlayerMerchantDead, 5), (Loss.WinInTime, 480));

    void CreateScenario(string name, int diffcult, string side, string leadingEvent, (Goal, int) quest1, (Goal, int) quest2,
        (Goal, int) quest3, (Loss, int) lose1, (Loss, int) lose2)
    {
        var mission = missions[0];
        Begin(mission, name, 0, scenarioLevels[diffcult]);
        SetQuests(mission.quest, quest1, quest2, quest3, lose1, lose2);
        SetUnits(mission, [side + scenarioUnits[diffcult][0], .. scenarioUnits[diffcult][1..]]);
        mission.turret = scenarioTurrets[diffcult];
        mission.baseInfo.unitName = "Human_Base";
        var (middle, sides) = scenarioWaves[diffcult];
        mission.eventList = leadingEvent + ScenarioWave(middle, 1) + ScenarioWave(sides, 0) + ScenarioWave(sides, 2);
    }

    // ---- what all have in common ----

    static void Begin(Mission mission, string name, int faction, int level)
    {
        mission.missionSpecialName = name;
        mission.id = 0;
        mission.faction = faction;
        mission.level = level;
        mission.baseInfo.level = level;
        mission.star = 0;
        mission.baseInfo.star = 0;
        mission.aiPerference.rushLevel = 0;
        mission.aiPerference.cheatLevel = 0;
        mission.build.pointRecoverSpeed = 0;
        mission.skill = "";
    }

    static void SetQuests(Quest quest, (Goal, int) quest1, (Goal, int) quest2, (Goal, int) quest3,
        (Loss, int) lose1, (Loss, int) lose2)
    {
        (quest.quest1, quest.questParam1) = quest1;
        (quest.quest2, quest.questParam2) = quest2;
        (quest.quest3, quest.questParam3) = quest3;
        (quest.loseQuest1, quest.loseQuestParam1) = lose1;
        (quest.loseQuest2, quest.loseQuestParam2) = lose2;
    }

    static void SetUnits(Mission mission, params string[] names)
    {
        for (var i = 0; i < names.Length; i++) mission.units[i] = new DataGenericUnit(names[i], mission.level, 0);
    }
}
