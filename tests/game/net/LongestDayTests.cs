using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Game;

/// <summary>
/// Days of players who do nothing but play, and win everything, on a server that gives nothing for what cannot be. The game's own dice draw
/// what falls and what lies in the chests. Battles are over in a moment here: only the server's clock goes on.
/// </summary>
public sealed class LongestDayTests : IDisposable
{
    const int hoursAwake = 16, fleets = 5;

    sealed class Result : Kz2BattleRewardUI
    {
        readonly KzChestPanel chest = Resources.Load<Template>("GUI/MessageBox/MessageBoxChest").Copy().Get<KzChestPanel>();

        public TavoRequest Double() => battleReward.GetDoubleReward(DrawChest(chest, [], out var luck), luck);
    }

    readonly LiveGame game = LiveGame.Begin();
    readonly TestLane lane = new();
    readonly Result result = new SceneObject("Result").Add<Result>();

    static KzBattleLoot Loot => KzBattle.loot;

    public void Dispose()
    {
        lane.Dispose();
        game.Dispose();
    }

    /// <param name="drops">What is dropped by all enemies that can come before the time is up.</param>
    void Win(KzGameMode mode, int id, int difficulty, int stars, int drops, int bosses)
    {
        KzBattle.statistics.enemy1BossTotalCount = bosses;
        for (var i = 0; i < bosses; i++) KzBattle.CreateBossDrop(lane.Foe("Alien_Boss1a"));
        for (var (i, count) = (0, 0); i < drops; i++, count = 0) Loot.GetDrop("", ref count, isHQ: false);
        game.Do(() =>
        {
            result.MissionCompletePrepareData(mode, id, difficulty, stars, oldStar: stars);
            return result.reqMissionComplete;
        });
        game.Do(result.Double);
    }

    void SellParts()
    {
        if (KzWorldData.parts.isFull) game.Change(player => player.Parts.Clear());
    }

    /// <summary>Each victory is the first of somebody who has what is expected at that level.</summary>
    /// <param name="drops">A third more than the captain of tests/campaign finds, who does not wait for the last enemy.</param>
    [Theory]
    [InlineData(KzGameMode.Mission, 0, 60, 600, 19, 1)]
    [InlineData(KzGameMode.Mission, 1, 60, 200, 40, 2)]
    [InlineData(KzGameMode.Pirate, 4, 9, 200, 9, 0)]
    [InlineData(KzGameMode.SimpleMission, 0, 31, 640, 3, 2)]
    [InlineData(KzGameMode.Endless, 0, 60, 100, 20, 4)]
    public void Battles_to_the_last_second_are_paid(KzGameMode mode, int difficulty, int level, int battles, int drops, int bosses)
    {
        game.Change(player =>
        {
            ExpectedPlayer.BecomeAtLevel(player, level);
            if (difficulty > 0 && mode == KzGameMode.Mission) ExpectedPlayer.BecomeHardened(player, KzMissionDefine.misssionCount);
            ExpectedPlayer.ReachStage(player, stage: 1, best: 1);
        });
        (KzBattle.gameMode, KzBattle.diffcult) = (mode, difficulty);
        for (var battle = 0; battle < battles; battle++, SellParts())
        {
            var id = KzBattle.missionId = mode switch
            {
                KzGameMode.Mission => 1 + battle / ConfigMisc._.MissionBattleCount,
                KzGameMode.SimpleMission => Math.Min(1 + battle, KzMissionSimpleDefine.misssionCount),
                KzGameMode.Endless => 1 + battle,
                _ => 1,
            };
            game.Server.Set(DataUser.instance.id, player => PaidBattles.Of(player).Ticket = 99).Wait();
            KzBattle.loot = new KzBattleLoot(isBattleKz: true);
            if (mode != KzGameMode.SimpleMission) Loot.SetForLaneBattle(mode, id, difficulty, KzBattle.player0);
            else
            {
                Loot.SetRules(ConfigSimpleDrop._);
                (Loot.bossDropRandom, Loot.goodLuckDropRandom, Loot.goodLuckDrop) = (null, null, null);
                Loot.questMoneyBase = ConfigSimpleDrop.GetQuestMoneyBase(id);
            }
            Win(mode, id, difficulty, stars: mode == KzGameMode.SimpleMission ? 1 : 3, drops, bosses);
        }
    }

    [Fact]
    public void Five_fleets_are_paid_that_fight_from_morning_to_night()
    {
        game.Change(player =>
        {
            player.Base.Level = ConfigCommon._.PlayerBaseMaxLevel;
            var ships = player.ShipTypes.FindAll(type => Fleets.HasType(player, type.Name, GenericType.Unit)).ConvertAll(type => type.Name);
            for (var id = 1; id <= fleets; id++)
                player.CruiseFleets.Add(new CruiseFleet
                {
                    Id = id, Level = 1, Battles = ConfigCruise.GetFleetInfo(id).maxBattle, Units = [.. ships.Take(5)],
                    SailTime = game.Server.Now, RefreshTime = game.Server.Now,
                });
        });
        var battles = 0;
        for (var night = game.Server.Now.AddHours(hoursAwake); game.Server.Now < night; game.Server.Now += TimeSpan.FromMinutes(10))
        {
            game.LogInAgain();    // which sets the game's clock
            for (var id = 1; id <= fleets; id++)
            {
                if (DataCruiseFleet.Gathered(Fleet(id), TavoNetworkTime.time) is var (more, until))
                    game.Do(() => DataAPI.CruiseFleets_Refresh(Fleet(id), more, until));
                for (; Fleet(id).battleCount > 0; battles++, game.Server.Now += TimeSpan.FromSeconds(45), SellParts()) Fight(Fleet(id));
            }
        }
        Assert.InRange(battles, 1000, 1500);
    }

    static DataCruiseFleet Fleet(int id) => KzWorldData.cruiseFleets.Get(id);

    void Fight(DataCruiseFleet fleet)
    {
        var enemy = fleet.RandomMode_NoPVP();
        var raiders = new KzCruiseFleetPVEInfo { nameKey = "Raiders", faction = 3, unitItems = [new() { unit = "Human_Fighter", count = 4 }] };
        game.Do(() => DataAPI.CruiseEnemies_PreparePVE(fleet, fleet.cruiseEnemy, enemy, raiders));
        game.Do(() => DataAPI.CruiseFleets_BattlePlayStart(fleet, fleet.cruiseEnemy, 0));
        (KzGlobalBattleCruise.player0FleetId, KzGlobalBattleCruise.enemyInfo) = (fleet.id, new KzCruiseEnemyInfo { mode = enemy });
        KzBattle.loot = new KzBattleLoot(isBattleKz: false);
        Loot.SetRules(ConfigCruiseDrop._);
        Loot.questMoneyBase = ConfigCruiseDrop.GetQuestMoneyBase(enemy);
        if (enemy == KzCruiseMode.Guerrilla) Loot.bossDropRandom = null;
        Loot.SetLevels(fleet.RollCLevel(enemy), fleet.MFLevel);
        Win(KzGameMode.Cruise, 0, (int)enemy, stars: 1, drops: 5, bosses: enemy == KzCruiseMode.Boss ? 1 : 0);
        game.Do(() => DataAPI.CruiseFleets_BattlePlayReset(fleet));
    }
}
