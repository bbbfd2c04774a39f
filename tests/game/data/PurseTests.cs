using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>What players hold, gain and pay, and how they write it down for the server.</summary>
public sealed class PurseTests : Records
{
    readonly Json body = new();

    public PurseTests()
    {
        KzWorldData.account.FillData(Reply("""  "account":{"moneyStr":"100","billStr":"20","crystalStr":"0","productPointStr":"0"}  """));
        KzWorldData.items.FillData(Reply($"\"playerItems\":[{{\"id\":{InfoPlayerItem.Get("FuelBox").id},\"a\":3}},{{\"id\":9999,\"a\":1}}]"));
    }

    static AccountChange Money(int amount) => new(AccountType.Money, amount);

    [Fact]
    public void Costs_stand_one_by_one_and_gains_come_together()
    {
        var account = KzWorldData.account;
        Assert.True(account.AS_Cost(Money(30), body) && account.AS_Cost(Money(0), body) && account.AS_Cost(Money(70), body));
        Assert.False(account.AS_Cost(Money(1), body));
        Assert.Equal("DataAccount.Cost: Exception to data control", Complaint);
        account.AS_Add(Money(5), body);
        account.AS_Add(new(AccountType.Bill, 1), body);
        account.AS_Add(Money(7), body);
        Assert.Equal((12, 21), (account.money, account.bill));

        var boxes = KzWorldData.items;
        Assert.True(boxes.AS_Add(new("FuelBox", 2), body) && boxes.AS_Add(new("FuelBox", 4), body));
        Assert.True(boxes.CheckBalance("FuelBox", 9) && boxes.AS_Cost(new("FuelBox", 9), body));
        Assert.False(boxes.AS_Cost(new("FuelBox", 1), body));
        var id = InfoPlayerItem.Get("FuelBox").id;
        Assert.Equal(
            """{"accountCosts":[{"type":"money","amount":30},{"type":"money","amount":70}]""" +
            ""","accountAdds":[{"type":"money","amount":12},{"type":"bill","amount":1}]""" +
            $$""","playerItemAdds":[{"id":{{id}},"old":3,"amount":6}],"playerItemCosts":[{"id":{{id}},"old":9,"amount":9}]}""", body.ToString());
    }

    [Fact]
    public void A_price_of_several_things_is_paid_whole_or_not_at_all()
    {
        var price = AmountChangeList.Create([AmountChange.Create(AmountClazz.Account, "Money", 60),
            AmountChange.Create(AmountClazz.PlayerItem, "FuelBox", 1), AmountChange.Create(AmountClazz.Account, "Money", 60)]);
        Assert.False(price.AS_Cost(body));
        Assert.Equal((100, 3, "{}"), (KzWorldData.account.money, KzWorldData.items["FuelBox"], body.ToString()));
        KzWorldData.account.money = 120;
        Assert.True(price.AS_Cost(body));
        Assert.Equal((0, 2), (KzWorldData.account.money, KzWorldData.items["FuelBox"]));
    }

    [Theory]
    [InlineData(50, 2.5, 2, 2)]     // the begun interval goes on
    [InlineData(59, 2.5, 1, 2.5)]   // the tank is full, and the next interval begins now
    [InlineData(60, 1.2, 0, 1.2)]
    [InlineData(75, 1.2, 0, 1.2)]   // what a box has put above stays
    [InlineData(10, -3, 0, -3)]     // somebody has moved the clock
    [InlineData(10, 0.9, null, 0)]
    public void Fuel_comes_back(int fuel, double intervals, int? added, double newStart)
    {
        var since = new DateTime(2026, 3, 1);
        DateTime After(double count) => since.AddMinutes(count * ConfigMisc._.FuelIncreaseMinutes);
        Assert.Equal(added is { } more ? (more, After(newStart)) : null, DataPlayerInfo.Recovered(fuel, 60, since, After(intervals)));
    }

    [Theory]
    [InlineData("2026-03-29T00:30:00Z")]    // the clocks go forward half an hour later
    [InlineData("2026-10-25T00:30:00Z")]    // and back
    public void Fuel_comes_back_by_the_time_that_has_really_passed(string start)
    {
        using var berlin = new InTimeZone("Europe/Berlin");
        var since = DateTimeOffset.Parse(start).UtcDateTime;
        var (added, next) = DataPlayerInfo.Recovered(20, 60, since.ToLocalTime(), since.AddMinutes(65).ToLocalTime()).Value;
        Assert.Equal((8, since.AddMinutes(64)), (added, next.ToUniversalTime()));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_battle_begins_an_interval_only_where_the_tank_was_full(int missing, bool begins)
    {
        var (tank, since) = (KzWorldData.playerInfo, new DateTime(2026, 3, 1));
        (tank.fuel, tank.fuelRefreshTime) = (tank.maxFuel - missing, since);
        Assert.True(tank.AS_FuelCost(6, body));
        Assert.Equal(begins, tank.fuelRefreshTime != since);
    }

    [Fact]
    public void A_step_of_fuel_never_ends_in_the_future()
    {
        var since = new DateTime(2026, 3, 1);
        var now = since.AddMinutes(50 * ConfigMisc._.FuelIncreaseMinutes).AddTicks(-1000);
        Assert.True(DataPlayerInfo.Recovered(0, 60, since, now).Value.Since <= now);
    }

    [Fact]
    public void An_item_without_a_record_reads_as_none()
    {
        using var log = new LogWatch();
        Assert.Equal((0, false), (KzWorldData.items["Moonbeam"], KzWorldData.items.CheckBalance("Moonbeam", 1)));
        log.Expect();
        Assert.False(KzWorldData.items.AS_Add(new PlayerItemChange("Moonbeam", 1), body));
        Assert.Contains("no data found", log.Lines[0]);
    }

    [Fact]
    public void Experience_lifts_over_several_levels_but_not_over_the_last()
    {
        int Need(int level) => ConfigCommon._.PlayerBaseLevelExpRequire.GetInt(level, 0);
        Assert.Equal((5, 7), DataPlayerBase.Rise(3, Need(3) + Need(4) + 7));
        Assert.Equal((4, 0), DataPlayerBase.Rise(3, Need(3)));
        Assert.Equal((3, Need(3) - 1), DataPlayerBase.Rise(3, Need(3) - 1));
        Assert.Equal(ConfigCommon._.PlayerBaseMaxLevel, DataPlayerBase.Rise(3, int.MaxValue).Level);
    }

    [Fact]
    public void Vip_rewards_are_taken_once_and_only_when_the_server_offers_them()
    {
        static string TopUp(string claimed) =>
            $$"""
            "topUp":{"vipLevel":2,"topUpPoint":90,"contract1":false,"contract2":false,"contract1CanSign":true,"contract2CanSign":true,
             "contract1Point":0,"contract2Point":0,"contract1EndTS":"","contract2EndTS":"","vipLevelRewardClaim":[{{claimed}}]}
            """;
        var topUp = KzWorldData.topUp;
        topUp.FillData(Reply(TopUp("true,false,false")));
        Assert.True(topUp.AS_VipLevelRewardClaim(1, body));
        Assert.Equal("""{"vipLevelRewardClaim":{"vipLevel":1}}""", body.ToString());
        foreach (var level in new[] { 1, 0, 3, 99 }) Assert.False(topUp.AS_VipLevelRewardClaim(level, new Json()));
        topUp.FillData(Reply(TopUp("")));
        Assert.False(topUp.AS_VipLevelRewardClaim(1, new Json()));
        log.Lines.Clear();
    }

    [Fact]
    public void Lessons_are_learnt_once()
    {
        var seen = KzWorldData.userState;
        seen.FillData(Reply("""  "userState":{"dialog":["A"],"tutorial":["_TMF"]}  """));
        Assert.True(seen.AS_DialogAdd("B", body) && seen.AS_TutorialAdd("T1", body) && !seen.AS_TutorialAdd("T1", new Json()));
        Assert.Equal("""{"dialogAdd":{"id":1,"name":"B"},"tutorialAdd":{"id":1,"name":"T1"}}""", body.ToString());
        Assert.Equal((true, false, true), (seen.HasTutorial("T9", true), seen.HasTutorial("T9", false), seen.HasTutorial("T1", false)));
    }

    [Fact]
    public void A_heartbeat_puts_no_time_right_while_the_clock_is_in_doubt()
    {
        var ahead = KzWorldData.playerInfo.fuelRefreshTime = TavoNetworkTime.time.AddHours(1);
        KzWorldData.OnHeart(Reply("\"newMailCount\":2,\"pvpDefenceNoticeCount\":0"));
        Assert.Equal((2, ahead), (KzWorldData.heart.newMailCount, KzWorldData.playerInfo.fuelRefreshTime));
    }
}
