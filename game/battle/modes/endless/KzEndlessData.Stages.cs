using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// How a stage is made: its number says what kind it is and how strong, the dice say the rest.
public partial class KzEndlessData
{
    const int stagesOfCycle = 9, stagesOfStar = 6;

    enum StageKind { Forces, ForcesInClearSky, BossesInAllLanes, GreatBoss, RebelFlagship }

    static readonly string[] baseSkills = ["BaseAOEMissleCircle", "BaseAOEMissleArray", "BaseBigBomb", "BaseLaser"];
    static readonly string[] turretsOfAliens = ["Alien_TurretNormal", "Alien_TurretMissile", "Alien_TurretAOE", "Alien_TurretLance"];

    /// <summary>The rebels' lance would be the one that players buy, so they have missiles in its place.</summary>
    static readonly string[] turretsOfRebels = ["Human_TurretNormal", "Human_TurretMissile", "Human_TurretAOE", "Human_TurretMissile"];

    static readonly string[] shipsOfBothSides =
    [
        "Fighter", "Ranger", "Frigate", "Flash", "SmallTank", "Cruiser", "Assassin", "Bomber", "Carry", "Flamer", "Shootgun",
        "BattleShip", "Guard", "Tank", "Medic", "Fortress",
    ];

    static readonly string[] shipsOfRebelsOnly = ["Carrier", "Factory"];

    /// <summary>The rebels send the plain ship in place of these elites.</summary>
    static readonly string[] elitesOfAliensOnly = ["Shootgun", "Guard", "Carrier", "BattleShip"];

    /// <summary>The classes of the three ships that the enemy buys.</summary>
    static readonly DefenceType[][] rosters =
    [
        [DefenceType.Light, DefenceType.Middle, DefenceType.Heavy],
        [DefenceType.Light, DefenceType.Middle, DefenceType.Middle],
        [DefenceType.Light, DefenceType.Heavy, DefenceType.Heavy],
        [DefenceType.Middle, DefenceType.Middle, DefenceType.Heavy],
        [DefenceType.Middle, DefenceType.Heavy, DefenceType.Heavy],
    ];

    public static int StarOf(int levelId) => (levelId - 1) / stagesOfStar;
    static string NameOf(int levelId) => "Endless" + levelId;
    static string[] TurretsOf(bool isRebel) => isRebel ? turretsOfRebels : turretsOfAliens;

    static StageKind KindOf(int levelId) => ((levelId - 1) % stagesOfCycle) switch
    {
        1 => StageKind.ForcesInClearSky,
        2 => StageKind.BossesInAllLanes,
        5 => StageKind.GreatBoss,
        8 => StageKind.RebelFlagship,
        _ => StageKind.Forces,
    };

    bool isRebelStage => mission.faction == KzConst.rebelFaction;

    internal void _CreateNewState(int levelId)
    {
        colorNebulaColor = Color.FromHsb(TavoRandom.Value(), TavoRandom.Range(0.25f, 0.5f), TavoRandom.Range(0.5f, 0.75f)).ToString();
        plantAgentId = TavoRandom.Range(0, 10000);

        var kind = KindOf(levelId);
        var isRebel = kind switch
        {
            StageKind.BossesInAllLanes or StageKind.GreatBoss => false,
            StageKind.RebelFlagship => true,
            _ => TavoRandom.ChooseInTwo(),
        };
        mission = BareMission(levelId, isRebel);
        if (kind != StageKind.ForcesInClearSky) AddOneOf(EndlessLines.weather);
        switch (kind)
        {
            case StageKind.BossesInAllLanes:
                AddOneOf(EndlessLines.bossesInAllLanes, TavoRandom.ChooseInTwo() ? EndlessLines.guardingEscorts : EndlessLines.strikingEscorts);
                enemyMsgList = "EnemyMsg_Force2;EnemyMsg_Boss;";
                break;
            case StageKind.GreatBoss:
                AddOneOf(EndlessLines.greatBosses, EndlessLines.miniBosses, EndlessLines.strikingEscorts);
                enemyMsgList = "EnemyMsg_Boss;";
                break;
            case StageKind.RebelFlagship:
                AddOneOf(EndlessLines.rebelFlagships, EndlessLines.rebelCommanders, EndlessLines.raiders);
                enemyMsgList = "EnemyMsg_Boss;";
                break;
            default:
                var leaders = isRebel ? EndlessLines.rebelCommanders : EndlessLines.miniBosses;
                AddOneOf(leaders, AnyForces(), AnyForces(), EndlessLines.forcesInAllLanes, EndlessLines.raiders);
                enemyMsgList = "EnemyMsg_Force;";
                break;
        }

        static string[] AnyForces() => TavoRandom.ChooseInTwo() ? EndlessLines.forcesInTwoRows : EndlessLines.forcesInThreeRows;
    }

    static KzMissionList.Mission BareMission(int levelId, bool isRebel)
    {
        var side = isRebel ? "Human" : "Alien";
        var bare = new KzMissionList.Mission
        {
            missionSpecialName = NameOf(levelId),
            faction = isRebel ? KzConst.rebelFaction : KzConst.alienFaction,
            quest = new() { quest2 = MissionQuestType.TurretNoDamaged, questParam2 = 2, questParam3 = 240, loseQuestParam2 = 480 },
            aiPerference = new() { rushLevel = TavoRandom.Range(1, 3), cheatLevel = 4 },
            build = new() { initPoint = 12, pointRecoverSpeed = 1.3f, rocoverScaleOnBoss = 0.5f },
            skill = TavoRandom.OneInArray(baseSkills),
            turret = TavoRandom.OneInArray(TurretsOf(isRebel)),
            baseInfo = new() { unitName = side + "_Base" },
            units = [.. DrawRoster(side, isRebel).Select(name => new DataGenericUnit { name = name })],
        };
        bare.SetLevel(levelId, StarOf(levelId));
        return bare;
    }

    static string[] DrawRoster(string side, bool isRebel)
    {
        var left = shipsOfBothSides.Concat(isRebel ? shipsOfRebelsOnly : []).Select(ship => $"{side}_{ship}")
            .Where(name => ClassOf(name) != DefenceType.Super).ToList();
        return TavoRandom.ArrayDisorder(Array.ConvertAll(TavoRandom.OneInArray(rosters), Take));

        string Take(DefenceType wanted)
        {
            var fitting = left.FindAll(name => ClassOf(name) == wanted);
            var taken = TavoRandom.OneInArray(fitting.Count > 0 ? fitting : left);
            left.Remove(taken);
            return taken;
        }
    }

    static DefenceType ClassOf(string ship)
    {
        var type = SimpleUnitDefine.GetDefenceType(ship);
        return type is DefenceType.Middle or DefenceType.Heavy or DefenceType.Super ? type : DefenceType.Light;
    }

    /// <summary>Adds a line of each of the tables to the stage's script.</summary>
    void AddOneOf(params string[][] tables)
    {
        foreach (var line in tables.Select(TavoRandom.OneInArray)) mission.eventList += isRebelStage ? ForRebels(line) : line;
    }

    static string ForRebels(string line) =>
        elitesOfAliensOnly.Aggregate(line.Replace("Alien", "Human"), (text, ship) => text.Replace($"Human_{ship}_Elite", $"Human_{ship}"));
}
