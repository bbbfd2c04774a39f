using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class LuckTests : SignedIn
{
    const string state = DtrlPlayerStateGoodLuckOpenChest.stateName_GoodLuckOpenPartChest;

    static DtrlPlayerStateGoodLuckOpenChest Chest(int step, float prob = 100) =>
        new(state, new ConfigGoodLuckOpenChest { point = 100, prob = prob, step = step, cdHourMin = 12, cdHourMax = 14 });

    [Fact]
    public void Points_gather_until_luck_comes_and_then_it_rests()
    {
        var chest = Chest(30);
        Assert.Equal([false, false, false, true, false], Enumerable.Range(0, 5).Select(_ => chest.CheckGoodLuck()));
        Assert.Equal(1, chest.GetGoodLuckCount());
        var body = new Json();
        chest.AS_SetState(body);
        Assert.Equal(0, KzWorldData.states.GetInt(state));
        var (time, total) = KzWorldData.states.GetStr(state).Split(',') is [var t, var n] ? (TavoNetworkTime.StringToMoment(t), n) : default;
        Assert.Equal("1", total);
        Assert.InRange((time - TavoNetworkTime.time).TotalHours, 11.9, 14);

        chest.AS_SetState(body = new Json());
        Assert.Equal("{}", body.ToString());
        Assert.False(Chest(100).CheckGoodLuck());
    }

    /// <summary>A clock that was ahead may have noted a rest that ends later than any can.</summary>
    [Theory]
    [InlineData(-1, true)]
    [InlineData(13, false)]
    [InlineData(15, true)]
    [InlineData(2400, true)]
    public void Luck_never_rests_for_longer_than_it_can(int hoursLeft, bool isThere)
    {
        Set(state, $"{TavoNetworkTime.MomentToString(TavoNetworkTime.time.AddHours(hoursLeft))},1");
        Assert.Equal(isThere, Chest(100).CheckGoodLuck());
    }

    [Fact]
    public void Something_rare_by_itself_costs_points()
    {
        KzWorldData.states.Get(state).valueInt = 75;
        var chest = Chest(1);
        chest.ReduceGoodLuck();
        chest.AS_SetState(new Json());
        Assert.Equal(37, KzWorldData.states.GetInt(state));
    }

    [Theory]
    [InlineData(40, 29, 0)]
    [InlineData(40, 30, 5)]
    [InlineData(40, 45, 10)]
    [InlineData(40, 61, 15)]
    [InlineData(95, 100, 15)]      // the window ends at 100
    [InlineData(150, 100, 0)]      // and may have no width
    public void Harder_battles_give_more_points(int own, int battle, int step) =>
        Assert.Equal(step,
            DtrlPlayerStateGoodLuckBattleDrop.Step(new() { stepMin = 5, stepMax = 15, CLevelRelativeReqMin = -10, CLevelRelativeMax = 20 },
                own, battle));

    [Fact]
    public void Battles_without_luck_have_none()
    {
        var loot = new KzBattleLoot(false);
        Assert.False(loot.dtrlGoodLuckBattleDrop.CheckGoodLuck(true));
        loot.goodLuckDrop = new ConfigGoodLuckDrop { point = 10, prob = 100, stepMax = 10 };
        Assert.True(loot.dtrlGoodLuckBattleDrop.CheckGoodLuck(true));
    }

    // ---- counted by the day, or by the level ----

    [Fact]
    public void A_shop_changes_its_offers_only_so_often_a_day()
    {
        ConfigMisc._.ShopP5v5MaxRefreshCountBasePerDay.value = 1;
        KzWorldData.states.Get("P5v5ShopRefreshCount").valueInt = 5;
        Set("P5v5ShopRefreshCount", "2020-01-01");
        var count = new DtrlPlayerStateP5v5ShopRefreshCount();
        Assert.Equal(5, count.count);
        Assert.True(count.DTRL_RefreshShop(null).isError);
        Assert.Contains(log.Lines, line => line.Contains("DtrlPlayerStateP5v5ShopRefreshCount: count >= maxCount"));
        Assert.Equal(0, new DtrlPlayerStateBlackMarketRefreshCount().count);
    }

    [Theory]
    [InlineData(0, 2, false)]
    [InlineData(0, 3, true)]
    [InlineData(0, 15, true)]
    [InlineData(4, 15, true)]
    [InlineData(5, 15, false)]
    [InlineData(5, 18, true)]
    [InlineData(6, 20, false)]
    [InlineData(0, 21, false)]
    public void Gifts_for_new_players(int asked, int level, bool isDue) => Assert.Equal(isDue, DtrlPlayerStateNewMailGift.IsDue(asked, level));
}
