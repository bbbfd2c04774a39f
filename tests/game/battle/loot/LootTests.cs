using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class LootTests : IDisposable
{
    readonly TestLane lane = new();

    public LootTests() => Loot.SetRules(ConfigBattleDrop._);

    public void Dispose() => lane.Dispose();

    static KzBattleLoot Loot => KzBattle.loot;

    static string Drop(string category, int count = 0, bool isHQ = false) => Loot.GetDrop(category, ref count, isHQ);

    static ConfigRewardRandom Table(string category, int maxDrop) => new()
    {
        CategoryList = [new() { category = category, maxDrop = maxDrop }, new() { category = KzBattleLoot.money, items = [new() { prob = 1 }] }],
    };

    [Theory]
    [InlineData(KzGameMode.Mission, 14, 0, 3, false, 0)]
    [InlineData(KzGameMode.Mission, 14, 0, 3, true, 1)]
    [InlineData(KzGameMode.Mission, 29, 0, 3, false, 1)]
    [InlineData(KzGameMode.Mission, 29, 0, 3, true, 2)]
    [InlineData(KzGameMode.Mission, 30, 0, 3, false, 3)]
    [InlineData(KzGameMode.Mission, 30, 1, 3, false, 2)]
    [InlineData(KzGameMode.Mission, 30, 3, 2, false, 1)]
    [InlineData(KzGameMode.Mission, 30, 3, 0, false, 0)]
    [InlineData(KzGameMode.Mission, 30, 3, -1, false, 9)]
    [InlineData(KzGameMode.Endless, 40, 0, 3, false, 1)]
    [InlineData(KzGameMode.Endless, 80, 0, 3, false, 2)]
    [InlineData(KzGameMode.Endless, 150, 0, 3, false, 3)]
    public void Parts_beyond_the_limit_of_a_battle_drop_as_money(KzGameMode mode, int id, int bosses, int tableLimit, bool isHQ, int parts)
    {
        (KzBattle.gameMode, KzBattle.missionId, KzBattle.statistics.enemy1BossTotalCount) = (mode, id, bosses);
        Loot.dropRandom = Loot.bossDropRandom = Table(KzBattleLoot.part, tableLimit);
        Assert.Equal(parts, Enumerable.Range(0, 9).Count(_ => Drop(KzBattleLoot.part, isHQ: isHQ) == KzBattleLoot.part));
    }

    [Fact]
    public void Boxes_of_money_hold_what_counts()
    {
        Loot.lootMoneyAmountMaxLimit = 500;
        Assert.Equal([300, 200, 0], new[] { 300, 300, 300 }.Select(wanted =>
        {
            Loot.GetDrop(KzBattleLoot.money, ref wanted, false);
            return wanted;
        }));
    }

    [Fact]
    public void What_the_table_does_not_know_is_told_once_and_drops_as_money()
    {
        using var log = new LogWatch();
        Loot.dropRandom = new();
        Assert.Equal([KzBattleLoot.money, KzBattleLoot.money], new[] { Drop("PlayerItem.Nothing"), Drop("PlayerItem.Nothing") });
        Assert.Equal((2, 0), (log.Lines.Count, Loot.lootDict[KzBattleLoot.money].count));
    }

    [Theory]
    [InlineData(0, 1, 1f, new[] { 1 })]
    [InlineData(0, 0, 1f, new int[0])]
    [InlineData(0, 7000, 1f, new[] { 2500 })]
    [InlineData(1, 7000, 1.25f, new[] { 333, 6250 })]
    [InlineData(2, 0, 1f, new[] { 499 })]
    [InlineData(3, 10, 1f, new[] { 666, 10 })]
    public void Money_is_capped_before_its_factors_and_stars_raise_the_pay(int stars, int looted, float factor, int[] amounts)
    {
        Loot.questMoneyBase = 333;
        Loot.lootMoneyAmountMaxLimit = 5000;
        Loot.loseLootFactor = 0.5f;
        Loot.lootMoneyFactor = factor;
        if (looted > 0) KzBattle.LootMoney(looted);
        var reward = new Reckoning(stars);
        Assert.Equal(RewardClazz.PlayerBaseExp, reward.rewardList[0].clazz);
        Assert.Equal(amounts, reward.rewardList.Skip(1).Select(one => one.amount));
        Assert.Equal(reward.rewardList.Skip(1), reward.rewardListDouble);
    }

    /// <summary>Endless stages send bosses as long as the battle lasts. The first wave is worth beating, but not all that could come.</summary>
    [Fact]
    public void Bosses_without_end_leave_money_with_an_end()
    {
        KzBattle.gameMode = KzGameMode.Endless;
        Loot.SetForLaneBattle(KzGameMode.Endless, 10, 0, KzBattle.player0);
        var pay = ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Endless, 0, 10);
        Assert.InRange(Looted(waves: 1), 0.2 * pay, 0.8 * pay);
        Assert.InRange(Looted(waves: 30), 0.7 * pay, pay);

        int Looted(int waves)
        {
            for (var boss = 0; boss < 3 * waves; boss++) KzBattle.CreateBossDrop(lane.Foe("Alien_Boss1a"));
            return Loot.lootDict[KzBattleLoot.money].count;
        }
    }

    sealed class Reckoning : KzBattleReward
    {
        public Reckoning(int stars)
        {
            star = stars;
            CalcRewards();
        }
    }

    [Fact]
    public void Something_drops_when_the_strength_of_the_fallen_exceeds_the_mark()
    {
        var points = (int)KzUnitConfigDefine.Get(TestLane.PlainShip).strength * 10;
        KzItemDropper.Reset();
        (KzItemDropper.curDropPoints, KzItemDropper.dropNext, KzItemDropper.categorySpecified) = (0, 2 * points, KzBattleLoot.money);
        KzItemDropper.countSpecified = 250;
        var drops = Enumerable.Range(0, 3).Select(_ =>
        {
            lane.Foe().Object.Add<KzItemDropper>().Drop();
            return Loot.normalDropCount;
        });
        Assert.Equal([0, 0, 1], drops.ToArray());
        Assert.Equal((250, 0, ""), (Loot.lootDict[KzBattleLoot.money].count, KzItemDropper.curDropPoints, KzItemDropper.categorySpecified));
    }

    [Fact]
    public void A_pickup_waits_for_its_collector_and_catches_up_with_it()
    {
        var thing = new SceneObject("Pickup");
        var icon = new SceneObject("Icon", thing).Add<SpriteRenderer>();
        var item = thing.Add<Item>();
        item.moneySprite = Resources.Load<Sprite>("GUI/DropItemIcon/" + KzBattleLoot.money);
        item.itemData = new ItemData { type = ItemType.Money };
        lane.Step(1);
        Assert.Equal((Vector2.Zero, item.moneySprite), (thing.Position2, icon.Sprite));

        var ship = lane.Friend(y: 1200);
        ship.boundRadius = 1;
        item.pick(ship.Object);
        Assert.Equal(1.3f, lane.Until(() => item == null), 0.05f);    // 400 a second would take three
    }

    [Fact]
    public void An_items_bomb_strikes_where_it_is_dropped_and_its_missiles_go_up_one_lane()
    {
        var skill = new KzItemSkill { missilesCount = 12 };
        skill.Init(KzBattle.GetBase(0, 1), 0);
        (skill.attackInfoBomb.attack, skill.attackInfoBomb.aoeEffect, skill.attackInfoBomb.aoeRadius) = (100, "AOE", 200);
        (skill.attackInfoMissiles.attack, skill.attackInfoMissiles.bulletDistance, skill.attackInfoMissiles.bulletSpeed) = (10, 3000, 1000);
        var (left, right) = (lane.Foe(hp: 1000, x: -800, y: -1200), lane.Foe(hp: 1000, x: 800, y: -1200));

        skill.CreateBomb(left.position);
        lane.Step(0.4f);
        Assert.Equal(1000, left.curHp);
        lane.Step(1);
        Assert.Equal((true, 1000), (left.curHp < 1000, right.curHp));

        var afterBomb = left.curHp;
        skill.CreateMissiles(new Vector2(600, 0));
        lane.Step(6);
        Assert.Equal((afterBomb, true), (left.curHp, right.curHp < 1000));
    }
}
