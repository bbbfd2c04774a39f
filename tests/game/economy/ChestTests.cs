using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ChestTests : Market
{
    static string[] Marks => [.. KzWorldData.userState.tutorial];

    static void Watch() => LiveGame.Until(() => openChest == null || openChest.blockExit.On, "the chest is open");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_prize_under_the_pointer_is_the_one_that_the_player_has(bool isSkipped)
    {
        KzOption.skipChestAnim.Set(isSkipped);
        for (var i = 0; i < 3; i++)
        {
            var had = KzWorldData.parts.all.Keys.ToList();
            Buy(ShopMain.GetShop("Chest_EpicPart"));
            Assert.False(openChest.blockExit.On);
            Watch();
            var prize = Assert.Single(openChest.Object.AllBelow<KzChestItem>(), cell => cell.cg.CatchesHits);
            Assert.Equal(Screen.Center.X, prize.Object.Position2.X, 0.01f);
            Assert.Same(KzWorldData.parts.all[KzWorldData.parts.all.Keys.Except(had).Single()], ((RewardPart)prize.reward).dataPart);
        }
        KzOption.skipChestAnim.Set(false);
        Restart();
    }

    [Fact]
    public void The_purse_tells_nothing_before_the_chest_does()
    {
        var purse = Resources.Load<Template>("GUI/Lobby/AccountBar").Copy(TavoModalDialogManager.instance.Object).GetBelow<KzMoneyPanel>();
        LiveGame.Until(() => purse.textValue.Content != "", "the purse shows something");
        var before = purse.textValue.Content;
        Buy(ShopMain.GetShop("Chest_Blueprint_Ten"));
        LiveGame.Until(() =>
        {
            Assert.Equal(before, purse.textValue.Content);
            return openChest.blockExit.On;
        }, "the chest is open");
        LiveGame.Until(() => purse.textValue.Content != before, "the purse follows");
    }

    [Fact]
    public void Ten_chests_show_the_ten_prizes()
    {
        int Blueprints() => KzWorldData.units.allUnits.Sum(unit => unit.blueprint);
        var (blueprints, money) = (Blueprints(), KzWorldData.account.money);
        Buy(ShopMain.GetShop("Chest_Blueprint_Ten"));
        Watch();
        var prizes = openChest.Object.AllBelow<KzChestItem>().ConvertAll(cell => cell.reward);
        int Shown(RewardClazz clazz) => prizes.Where(prize => prize.clazz == clazz).Sum(prize => prize.amount);
        Assert.Equal(10, prizes.Count);
        Assert.Equal((blueprints + Shown(RewardClazz.Blueprint), money - 7200 + Shown(RewardClazz.Account)),
            (Blueprints(), KzWorldData.account.money));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("_TMF", false)]    // the lessons were left without a chest
    public void A_new_player_finds_one_free_chest_and_no_second(string lesson, bool isPresent)
    {
        Change(player => player.UserState.Tutorial = lesson == "" ? [] : [lesson]);
        KzWorldData.userState.tutorialMainFinish = !isPresent;
        ShopMain.RefreshAll();
        var free = ShopMain.GetShop("Chest_Vedio");
        Assert.Null(Refusal(free));
        var had = KzWorldData.parts.all.Values.ToList();
        var request = free.Purchase(null);
        Assert.DoesNotContain("VR", Marks);
        LiveGame.Until(() =>
        {
            ShopMain.RefreshAll();
            return request.isRsp && !GameClient.isInWaiting;
        });
        Assert.Contains("VR", Marks);
        Assert.NotNull(Refusal(free));
        if (isPresent) Assert.Equal(PartSub.WeaponLight, KzWorldData.parts.all.Values.Except(had).Single().sub);
        Assert.Contains(KzWorldData.dailyQuests.GetQuestList(), quest => quest.info.target == "FreeChest" && quest.isComplete);
        Restart();
    }

    [Fact]
    public void A_present_that_the_server_refuses_is_not_shown_and_stays_due()
    {
        Change(player => player.UserState.Tutorial = []);
        var (chest, shown) = (KzChestPanel.Open(), new List<IReward>());
        Assert.Equal("Human_Frigate", chest.InitMissionSpecial(shown, 3).name);
        KzWorldData.playerInfo.fuel += 10;    // any request that the server refuses
        chest.ShowSpin(shown, DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost));
        Watch();
        Assert.Null(openChest);
        Assert.False(BalancePanel.isHeld);
        Assert.StartsWith("That did not go through", notice);

        game.LogInAgain();
        game.Server.Complaints();
        KzChestPanel.Open().ShowSpin(shown, DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost));    // another chest, without a present
        Watch();
        Assert.NotNull((chest = KzChestPanel.Open()).InitMissionSpecial(shown, 3));
        chest.ShowSpin(shown, DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost));
        Watch();
        Assert.Null(chest.InitMissionSpecial(shown, 3));
    }

    [Fact]
    public void Whenever_the_line_breaks_a_chest_is_paid_and_there_or_neither()
    {
        var shop = ShopMain.GetShop("Chest_EpicPart");
        for (var frames = 0; frames < 4; frames++)
        {
            var sum = shop.gameCost.balance + KzWorldData.parts.count;
            TavoModalDialogManager.ExitAllWindow();
            shop.Purchase(null);
            game.BreakLineAfter(frames);
            Watch();
            Assert.True(openChest != null || notice.StartsWith("The line went quiet"), notice);
            LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
            Restart();
            Assert.Equal(sum, shop.gameCost.balance + KzWorldData.parts.count);
        }
    }

    [Fact]
    public void A_single_draw_keeps_to_its_content_level_and_ten_do_not()
    {
        static ConfigChest.Item Row(int hundreds, float prob, int from = 0, int showMax = 0) =>
            new() { type = "Money", min = hundreds * 100, max = hundreds * 100, prob = prob, CLevelReq = from, showMax = showMax };
        static int[] Percents(Func<IReward> draw) =>
            [.. Enumerable.Range(0, 5000).Select(_ => draw().amount).CountBy(amount => amount).OrderBy(row => row.Key)
                .Select(row => (int)Math.Round(row.Value / 500.0) * 10)];

        ConfigChest.Item[] list = [Row(1, 30), Row(2, 50, from: 40), Row(3, -1, showMax: -1)];
        Assert.Equal([30, 50, 20], Percents(() => ChestDraws.One(list, 40)));
        Assert.Equal([30, 70], Percents(() => ChestDraws.One(list, 39)));
        Assert.Equal([30, 50, 20], Percents(ChestDraws.OfTen(list)));

        var decoys = new List<IReward>();
        ChestDraws.AddDecoys(list[..2], decoys, 21);    // no row of these fills the strip
        Assert.Equal(21, decoys.Count);
    }

    [Fact]
    public void An_opening_chest_stays_at_its_last_picture()
    {
        var chest = new SceneObject().Add<KzChestAnim>();
        chest.image = chest.Object.Add<Image>();
        chest.sprites_Normal = [.. "Pause Layers Power Medal".Split(' ').Select(name => Resources.Load<Sprite>("GUI/Icon/" + name))];
        chest.Init(normalChest: true);
        var seen = new List<int>();
        for (var i = 0; i < 8; i++)
        {
            GameLoop.Step(0.3f);
            seen.Add(Array.IndexOf(chest.sprites_Normal, chest.image.Sprite));
        }
        Assert.Equal([0, 1, 1, 2, 3, 3, 3, 3], seen);
    }
}
