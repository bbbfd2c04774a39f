using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class NumberTableTests : IDisposable
{
    readonly Tables tables = new();
    public void Dispose() => tables.Dispose();

    [Theory]
    [InlineData(1, 1.5f, 30)]
    [InlineData(4, 1f, 50)]
    [InlineData(4, 1.25f, 62)]
    public void Ships_pay_for_the_level_they_leave(int level, float factor, int money)
    {
        tables.Set("Data/Config/Price", "<Price><UnitLevelUpMoneyCost basic='20' addition='10'/></Price>", ConfigPrice.Init);
        Assert.Equal(money, ConfigPrice.GetUnitLevelUpMoneyCost(level, factor));
    }

    [Theory]
    [InlineData(KzGameMode.Pirate, 3, 100)]     // 150 is capped
    [InlineData(KzGameMode.Pirate, 0, 0)]       // -3.7 is cut and raised
    [InlineData(KzGameMode.Mission, 0, 7)]
    [InlineData(KzGameMode.Cruise, 0, 0)]
    public void Magic_find_stays_between_0_and_100(KzGameMode mode, int diffcult, int level)
    {
        tables.Set("Data/Config/BattleDrop",
            "<BattleDrop><MFLevelMission><Diffcult basic='2' addition='1'/></MFLevelMission>" +
            "<MFLevelPirate basic='-3.7' addition2='51.3'/></BattleDrop>",
            ConfigBattleDrop.Init);
        Assert.Equal(level, ConfigBattleDrop.GetMFLevel(mode, diffcult, 5));
        Assert.Equal(200, ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Cruise, 0, 5));
    }

    [Theory]
    [InlineData(0, 100.9f, 100)]
    [InlineData(0, 200f, 100)]
    [InlineData(0, -2.5f, -2)]
    [InlineData(3, 1f, 2)]
    public void Content_levels_are_cut_and_end_at_100(int mission, float constant, int level)
    {
        tables.Set("Data/Config/CLevel", $"<CLevel><Mission a='0.5' c='{constant}'/></CLevel>", ConfigCLevel.Init);
        Assert.Equal(level, ConfigCLevel.Get_MissionCLevel(mission, 0));
    }

    [Theory]
    [InlineData(59, 10, 19)]
    [InlineData(60, 10, 49)]
    public void A_random_quest_gets_better_at_the_highest_level_only(int playerLevel, int lowest, int highest)
    {
        tables.Set("Data/Config/CLevel", "<CLevel><RandomQuest bottom='10' top='20' topAdd='30'/></CLevel>", ConfigCLevel.Init);
        var drawn = Enumerable.Range(0, 2000).Select(_ => ConfigCLevel.GetRandom_RandomQuest(playerLevel)).ToList();
        Assert.Equal((lowest, highest), (drawn.Min(), drawn.Max()));
    }

    [Theory]
    [InlineData(0, 10, 20)]
    [InlineData(50, 20, 30)]
    [InlineData(100, 30, 40)]
    [InlineData(200, 50, 55)]     // the range ends at 60, but nothing exceeds stMax
    [InlineData(300, 50, 55)]
    [InlineData(-5, 10, 20)]
    public void Item_levels_lie_on_the_line_through_both_ranges(float cLevel, int lowest, int highest)
    {
        var range = new ConfigPartRandom.SRange { min = 10, max = 20, clMin = 30, clMax = 40, stMax = 55 };
        var drawn = Enumerable.Range(0, 2000).Select(_ => range.Draw(cLevel)).ToList();
        Assert.Equal((lowest, highest), (drawn.Min(), drawn.Max()));
    }

    [Theory]
    [InlineData(5, 10)]
    [InlineData(0, 13)]
    [InlineData(-1, 13)]
    public void Blueprints_come_in_steps(int align, int count)
    {
        tables.Set("Data/Config/BlueprintRandom",
            "<BlueprintRandom><RewardCount><Quality min='13' max='13' clevelMinExp='13' clevelMaxExp='13' " +
            $"align='{align}'/></RewardCount></BlueprintRandom>",
            ConfigBlueprintRandom.Init);
        Assert.Equal(count, ConfigBlueprintRandom.RandomGet_RewardCount(0, 50));
    }

    [Fact]
    public void A_random_kind_of_part_needs_its_quality()
    {
        string Kinds(string first, string second) =>
            $"<PartRandom><ProbRType><RType weight='{first}' qualityRequire='2'/>" +
            $"<RType weight='{second}' qualityRequire='1'/></ProbRType></PartRandom>";
        tables.Set("Data/Config/PartRandom", Kinds("5", "0"), ConfigPartRandom.Init);
        Assert.Equal(PartRType.WeaponHeavy, ConfigPartRandom.RandomGet_RType(0));     // nobody qualifies
        Assert.Equal(PartRType.WeaponLight, ConfigPartRandom.RandomGet_RType(1));     // alone, it comes at weight 0
        Assert.All(Enumerable.Range(0, 100), _ => Assert.Equal(PartRType.WeaponHeavy, ConfigPartRandom.RandomGet_RType(2)));
    }

    [Theory]
    [InlineData(0, 3, 17)]      // 17.5 is cut
    [InlineData(5, 3, 15)]
    public void Growth_inside_other_tables_aligns_and_cuts(int align, int x, int value) =>
        Assert.Equal(value, new InfoNumberGrowth { basic = 10, addition = 2.5f, align = align }.Calc(x, 0));

    [Fact]
    public void Parts_grow_in_the_order_given()
    {
        tables.Change("Data/Config/PartGrowth", "<StarUpAddFactor value=\"3\"/>", "<StarUpAddFactor value=\"0.333\"/>", ConfigPartGrowth.Init);
        Assert.Equal(0.33f, ConfigPartGrowth.GetGenericLevel(1, 1, 0), 5);     // cut, not rounded
        Assert.Equal(0, ConfigPartGrowth.GetGenericLevel(1, 0, 0));
        Assert.Equal(2.5f, ConfigPartGrowth.GetCharFloat(2.45f, 1, 1, 1, 1, 0, 5, 0), 5);
    }

    [Fact]
    public void Part_prices_follow_the_base_value()
    {
        tables.Set("Data/Config/PartPrice", """
            <PartPrice><PartLevelUpMoneyCost_BaseValueBaseFactor value='1'/><PartLevelUpMoneyCost_BaseValueLevelFactor value='0.5'/>
            <PartSellPrice_BaseValueBaseFactor value='0.5'/><PartSellPrice_BaseValueLevelFactor value='0.1'/></PartPrice>
            """, ConfigPartPrice.Init);
        var part = new DataPart { level = 3, star = 2, baseValue = 100 };
        Assert.Equal(200, ConfigPartPrice.GetPartLevelUpMoneyCost(part, 0));
        Assert.Equal(100, ConfigPartPrice.GetPartLevelUpMoneyCost(part, 1));
        Assert.Equal(50 + 20 + 60, ConfigPartPrice.GetPartSellMoney(part));     // a star counts as 3 levels
    }

    [Fact]
    public void Privileges_add_up_over_levels_and_contracts()
    {
        tables.Set("Data/Config/Privilege", """
            <Privilege>
            <Contract1Privilege><Privilege type='PartCapacityAdd' value='5'/><Privilege type='CruiseFleetUnlock' value='5'/></Contract1Privilege>
            <Contract2Privilege/>
            <VipLevelPrivilegeList>
              <VipLevelPrivilege vipLevel='1'><Privilege type='PartCapacityAdd' value='10'/></VipLevelPrivilege>
              <VipLevelPrivilege vipLevel='3'>
                <Privilege type='PartCapacityAdd' value='20'/><Privilege type='PartShopAuto' value='3'/>
              </VipLevelPrivilege>
            </VipLevelPrivilegeList><VipLevelRewardList/></Privilege>
            """, ConfigPrivilege.Init);
        int Capacity(int vip) => ConfigPrivilege.GetPrivilegeInt(PrivilegeType.PartCapacityAdd, new DataTopUp { vipLevel = vip, contract1 = true });
        Assert.Equal((35, 15), (Capacity(3), Capacity(2)));
        Assert.False(ConfigPrivilege.GetPrivilegeBool(PrivilegeType.PartShopAuto, 4, new DataTopUp { vipLevel = 9 }));
        Assert.Equal(-1, ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.CruiseFleetUnlock, 5));
        Assert.Empty(ConfigPrivilege.GetVipReward(2));
    }

    [Theory]
    [InlineData(null, 50, "50", "+50")]
    [InlineData("Number", 0, "", "+0")]
    [InlineData("Hide", 50, "", "+50")]
    [InlineData("Quality", 3, "", "Epic")]
    public void A_privilege_shows_how_much_it_is(string remark, int value, string amount, string inName)
    {
        var privilege = new InfoPrivilege { type = PrivilegeType.PartCapacityAdd, value = value, valueRemark = remark };
        Assert.Equal(amount, privilege.amountStr);
        Assert.Contains(inName.TrimStart('+'), privilege.nameText + privilege.descText);
    }

    [Theory]
    [InlineData(1, 1, 0)]
    [InlineData(3, 3, 1)]
    [InlineData(2, 3, 1)]
    [InlineData(10, 10, 2)]
    [InlineData(11, null, 0)]
    public void A_band_of_ranks_reaches_down_to_its_own(int place, int? rank, int index)
    {
        var list = new InfoRankRewardList { bands = [.. new[] { 1, 3, 10 }.Select(r => new InfoRankReward { rank = r })] };
        Assert.Same(rank == null ? null : list.bands[index].rewards, list.GetRewards(place));
        Assert.Equal(10, list.GetMaxRewardRank());
    }
}
