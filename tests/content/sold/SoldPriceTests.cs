using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Content;

/// <summary>What has a price is better than what is there for less, or for nothing.</summary>
public class SoldPriceTests
{
    const float frame = 1 / 20f;
    const int secondsOfWave = 45;

    static readonly string[][] waves =
    [
        ["Fighter", "Fighter", "Cruiser", "Cruiser", "Tank"], ["Flash", "Flash", "Ranger", "Ranger", "SmallTank", "SmallTank"],
        ["Carry", "Shootgun", "Cruiser", "Bomber"],
    ];

    public SoldPriceTests() => Tables.Load();

    // How much of three waves a turret shoots down, and how much of it they leave.
    static double Worth(string name) => waves.Sum(wave =>
    {
        GameLoop.Rewind(1);
        using var lane = new TestLane(turret: name);
        Dice.Seed(1);
        var turret = lane.Bases[0].GetBase(1).turret;
        var enemies = wave.Select((ship, i) => lane.Launch(1, $"Alien_{ship}", x: 80 * i - 200, y: turret.position.Y + 1100)).ToList();
        var strength = enemies.Sum(ship => (double)ship.hp);
        for (var time = 0f; time < secondsOfWave; time += frame) lane.Frame(frame);
        return 1 - enemies.Where(ship => ship.isAlive).Sum(ship => ship.curHp) / strength + (double)Math.Max(0, turret.curHp) / turret.hp;
    });

    [Fact]
    public void Every_turret_that_costs_money_defends_better_than_the_one_that_everybody_has()
    {
        var turrets = InfoGenericUnitResearch.researchDict.Values.Where(entry => entry.genericType == GenericType.Turret)
            .ToDictionary(entry => entry.name, entry => (entry.cost, Worth: Worth(entry.name)));
        var free = turrets.Values.Single(turret => turret.cost == 0).Worth;
        Assert.All(turrets.Where(turret => turret.Value.cost > 0), turret => Assert.True(turret.Value.Worth > free, $"{turret} beside {free}"));
    }

    [Fact]
    public void The_shops_of_the_modes_offer_first_the_ships_that_players_lack_when_the_mode_opens()
    {
        var rules = ConfigMisc._;
        foreach (var (shop, level) in new[]
        {
            (InfoShopProduct.shopEndlessProductList, (int)rules.EndlessModeOpenLevelCondition),
            (InfoShopProduct.shopCruiseProductList, rules.CruiseModeOpenLevelCondition),
            (InfoShopProduct.shopP5v5ProductList, rules.P5v5ModeOpenLevelCondition),
        })
        {
            var won = KzMissionDefine.missionList.missions.FindLast(mission => mission.Recommend <= level).id;
            var ships = shop.products.SelectMany(product => product.rewardList ?? []).Where(gain => gain.clazz == RewardClazz.Blueprint).ToList();
            Assert.All(ships[..4], ship => Assert.True(InfoMissionDrop.GetMission(ship.name).Max() > won, $"{ship.name} is found before level {level}."));
        }
    }

    [Fact]
    public void A_starred_part_gives_more_dust_than_the_bills_for_taking_it_apart_would_buy()
    {
        var offer = InfoShopProduct.shopProductList.products.Single(product => product.name == "StarDust");
        var dustOfBill = (float)offer.rewardList[0].amount / offer.gameCost.amount;
        for (var quality = PartQuality.Common0; quality <= PartQuality.Unique9; quality++)
        {
            var part = new DataPart { name = "WL_Gun", quality = quality, level = 5, star = 1 };
            var bills = ConfigPartPrice.GetResolveBillCost(part);
            Assert.True(ConfigPartPrice.GetResolveMaterial(part).amount > 2 * bills * dustOfBill, $"Quality {quality} for {bills} bills.");
        }
    }
}
