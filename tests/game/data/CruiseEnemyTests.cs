using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>Whom a fleet meets on its way.</summary>
public sealed class CruiseEnemyTests : SignedIn
{
    readonly DataCruiseFleet fleet;
    readonly SceneObject scripts = new("Scripts");
    readonly bool modeBefore = TavoURConfig.devMode;

    public CruiseEnemyTests()
    {
        KzWorldData.cruiseFleets.FillData(
            Json.Parse("""{"cruiseFleets":[{"id":1,"l":1,"b":3,"p":0,"w":0,"y":0,"u":["A","B","C","D","E"],"c":[]}]}"""));
        fleet = KzWorldData.cruiseFleets.Get(1);
        fleet.refreshTime = TavoNetworkTime.time;
        TavoURConfig.devMode = true;
        scripts.Add<TavoLuaManager>().Init();
        Said();
    }

    public override void Dispose()
    {
        scripts.Destroy();
        TavoURConfig.devMode = modeBefore;
        base.Dispose();
    }

    [Fact]
    public void A_computers_fleet_comes_from_the_scripts()
    {
        fleet.nextModeSuggest = KzCruiseMode.Boss;
        fleet.DTCL_RefreshEnemy();
        Assert.StartsWith("cruiseEnemies.preparePVE", Said());
        var enemy = fleet.cruiseEnemy;
        Assert.Equal((KzCruiseMode.Boss, KzCruiseMode._None, false), (enemy.mode, fleet.nextModeSuggest, enemy.isReady));
        fleet.DTCL_RefreshEnemy();
        Assert.Equal("", Said());

        enemy.inPrepare = false;
        var met = enemy.CreateEnemyInfo();
        Assert.Equal((1, 5, PlayerType.Computer, enemy.pve.nameKey),
            (met.fleetId, met.player.cruiseFleets.Get().counts.Count, met.player.playerType, met.nameKey));
        Assert.True(met.player.cruiseFleets.Get().LM_GetScore(met.player) > 0);
    }

    [Fact]
    public void A_fleet_that_cannot_fight_lets_its_enemy_go()
    {
        fleet.cruiseEnemy.mode = KzCruiseMode.Normal;
        fleet.battleCount = 0;
        fleet.DTCL_RefreshEnemy();
        fleet.DTCL_RefreshEnemy();
        Assert.Equal("""cruiseEnemies.clear{"id":1}""", Said("cruiseEnemyClear"));
        Assert.Equal((true, 1), (fleet.cruiseEnemy.isEmpty, fleet.lockRefreshEnemy));
    }

    [Theory]
    [InlineData(100, 0, 0, KzCruiseMode.PVP, false)]
    [InlineData(0, 100, 0, KzCruiseMode.Boss, false)]
    [InlineData(0, 0, 100, KzCruiseMode.Normal, false)]
    [InlineData(0, 0, 0, KzCruiseMode._None, true)]
    public void Some_enemies_must_be_met_in_person(float pvp, float boss, float normal, KzCruiseMode waiting, bool isFought)
    {
        ConfigCruise._.FleetInfoList[1] = new() { battlePVPProb = pvp, battleBossProb = boss, battleNormalProb = normal };
        Assert.Equal(isFought, fleet.GetForFastFight(out var info));
        Assert.Equal((waiting, isFought), (fleet.nextModeSuggest, info is { mode: KzCruiseMode.Guerrilla, nameKey.Length: > 0 }));
    }

    [Theory]
    [InlineData("""[{"rspCode":8}]""")]
    [InlineData("""[{"rspCode":0}]""")]
    public void A_search_without_success_leaves_the_place_free(string answer)
    {
        var request = fleet.cruiseEnemy.DTRL_PreparePVP(fleet);
        Assert.Equal((KzCruiseMode.PVP, false), (fleet.cruiseEnemy.mode, fleet.cruiseEnemy.isEmpty));
        request.rspState = RspState.Waiting;    // as with a connection
        request.OnRsp(Json.Parse(answer));
        Assert.True(fleet.cruiseEnemy.isEmpty);
    }
}
