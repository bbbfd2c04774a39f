using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class MissionTests : IDisposable
{
    public MissionTests() => Tables.Load();
    public void Dispose() => KzMissionDefine.Init();

    static KzMissionList.Mission Generated => KzMissionDefine.missionList.missions[0];
    static string[] Ships => [.. Generated.units.Take(4).Select(u => u.name)];

    [Fact]
    public void A_list_is_sorted_and_every_mission_gets_five_slots_at_its_level()
    {
        var list = new KzMissionList { missions = [new() { id = 3 },
            new() { id = 1, level = 12, units = [new("A", 30, 9), new("", 1, 1), new("None", 0, 0)] }] };
        list.Check();
        var first = list.missions[0];
        Assert.Equal((1, 5, 12, 1), (first.id, first.units.Count, first.units[0].level, first.units[0].star));
        Assert.Equal([true, false, true, false, false], first.units.Select(u => u != null));
        Assert.Equal((12, 8), (first.baseInfo.level, first.GetGameTimeInMinute()));
        first.quest.quest3 = MissionQuestType.EnemyBossKill;
        Assert.Equal(10, first.GetGameTimeInMinute());
    }

    [Fact]
    public void Hard_mode_comes_and_goes_and_leaves_generated_missions_alone()
    {
        var mission = KzMissionDefine.Get(KzGameMode.Mission, 3, 0);
        mission.starHard = 4;
        KzMissionDefine.missionList.SetRandomLevel(20, 0, 0, 4);
        KzMissionDefine.SetDiffcult(isHard: true);
        Assert.Equal((60, 4, 60, MissionQuestType.EnemyBossKill),
            (mission.level, mission.units[0].star, mission.baseInfo.level, mission.quest.quest3));
        Assert.Equal(11, Generated.level);
        KzMissionDefine.SetDiffcult(isHard: false);
        Assert.Equal((3, 0, MissionQuestType.WinInTime), (mission.level, mission.units[0].star, mission.quest.quest3));
        Assert.Same(Generated, KzMissionDefine.Get(KzGameMode.Pirate, 57, 1));
    }

    [Theory]
    [InlineData(20, 0, 0, 4, 11, "Human_TurretNormal", "Human_Medic,Human_Flamer,Human_SmallTank,Human_Carry")]
    [InlineData(7, 1, 2, 2, 13, "Human_TurretMissile", "Human_Cruiser,Human_Flash,Human_Cruiser,Human_Flash")]
    [InlineData(30, 4, 1, 3, 90, "Human_TurretAOE", "Human_Fighter,Human_Shootgun,Human_Medic,Human_Frigate")]
    public void Pirates_fit_the_player(int player, int diffcult, int r0, int r1, int level, string turret, string ships)
    {
        KzMissionDefine.missionList.CreateRandom(3, player);
        KzMissionDefine.missionList.SetRandomLevel(player, diffcult, r0, r1);
        Assert.Equal((level, turret, ships), (Generated.level, Generated.turret, string.Join(",", Ships)));
        Assert.All(Generated.units.Take(4), u => Assert.Equal((level, 0), (u.level, u.star)));
        Assert.Equal((MissionQuestType.TurretNoDamaged, 60), (Generated.quest.quest2, Generated.quest.questParam3));
        var lines = Generated.eventList.Split(';', StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(("MEPirate", 3), (lines[0], lines.Length));
    }

    [Fact]
    public void Scenarios_take_their_level_from_the_difficulty()
    {
        KzMissionDefine.missionList.CreateTower(99, 2);
        Assert.Equal((25, "Human_TurretAOE", "Human_Base"), (Generated.level, Generated.turret, Generated.baseInfo.unitName));
        Assert.Equal(["Human_Cruiser", "Human_Tank", "Human_BattleShip", "Human_Boss3"], Ships);
        Assert.EndsWith(
            "MEWaves_Phalanx_2,Human_BattleShip/Human_Boss3,2/1,0,1,35,1,1,no,R;" +
            "MEWaves_Phalanx_2,Human_Tank/Human_Cruiser,2/7,0,0,35,1,1,no,R;" +
            "MEWaves_Phalanx_2,Human_Tank/Human_Cruiser,2/7,0,2,35,1,1,no,R;",
            Generated.eventList);
        KzMissionDefine.missionList.CreateMerchant(1, 0);
        Assert.StartsWith("MEMerchant,-300,15,15,-1,Alien_Merchant;", Generated.eventList);
        Assert.Equal("Alien_Bomber", Ships[0]);
    }
}
