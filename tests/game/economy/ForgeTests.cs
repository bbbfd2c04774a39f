using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ForgeTests : Market
{
    static Forge Offer(string name) => ForgeMain.GetList("Normal").Find(forge => forge.infoForge.name == name);

    static void PickParts(Forge forge)
    {
        foreach (var cost in forge.consumes.OfType<ConsumePart>()) cost.Pick(cost.partFilter.Get()[0]);
    }

    RewardList Make(Forge forge)
    {
        PickParts(forge);
        Assert.True(forge.CreateCheck(out var why), $"{forge.fullName}: {why}");
        var made = forge.rewards;
        game.Do(forge.Create);
        return made;
    }

    [Fact]
    public void Every_offer_can_be_made_and_takes_its_whole_price()
    {
        Assert.Equal(InfoForge.normalList.offers.Count, ForgeMain.GetList("Normal").Count(forge => ForgeMain.GetItemPanel(forge) != null));
        foreach (var forge in ForgeMain.GetList("Normal"))
        {
            int Held(RewardClazz clazz, int balance) => clazz == RewardClazz.Part ? KzWorldData.parts.count : balance;
            var (cost, gain) = (forge.consumes[0], forge.rewards[0]);
            Assert.DoesNotContain("%", cost.nameText + gain.nameText);
            var before = (Cost: Held(cost.clazz, cost.balance), Gain: Held(gain.clazz, gain.balance));
            Make(forge);
            var expected = forge.needPick ? (before.Cost - 2, before.Gain - 2) : (before.Cost - cost.amount, before.Gain + gain.amount);
            Assert.Equal(expected, (Held(cost.clazz, cost.balance), Held(gain.clazz, gain.balance)));
        }
        Restart();
    }

    [Theory]
    [InlineData(1, 0, 40, true)]
    [InlineData(1, 0, 39, false)]
    [InlineData(0, 0, 40, false)]    // the Frigate needs them itself
    [InlineData(1, 1, 40, false)]    // the Rogue is there already
    public void Spare_blueprints_are_redrawn_for_a_ship_that_is_missing(int levelOfSpare, int levelOfOther, int blueprints, bool isOffered)
    {
        Change(player =>
        {
            var spare = player.ShipTypes.Find(type => type.Name == "Human_Frigate");
            var other = player.ShipTypes.Find(type => type.Name == "Human_Rogue");
            (spare.Level, spare.Blueprints, other.Level) = (levelOfSpare, blueprints, levelOfOther);
        });
        Assert.Equal(isOffered, Offer("BlueprintRogueOfFrigate").IsShow());
    }

    [Fact]
    public void No_ships_spare_blueprints_are_waste_while_another_is_missing()
    {
        var taken = ForgeMain.GetList("Normal").SelectMany(forge => forge.consumes).Select(cost => cost.name).ToHashSet();
        Assert.All(InfoGenericUnitResearch.researchDict.Values.Where(entry => entry.genericType == GenericType.Unit),
            ship => Assert.Contains(ship.name, taken));
    }

    [Fact]
    public void Three_parts_become_another_one_each_time_even_in_a_full_warehouse()
    {
        ConfigMisc._.PartCapacityBase.value = 0;
        var names = Enumerable.Range(0, 5).Select(_ => Make(Offer("Part2"))[0].name).ToList();
        Assert.True(names.Distinct().Count() > 1, string.Join(' ', names));
        Restart();
    }

    [Fact]
    public void Parts_that_were_picked_are_free_again_when_the_dialog_closes()
    {
        var forge = Offer("Part2");
        var dialog = MessageBoxForge.ShowWindow(forge, null);
        var spare = ((ConsumePart)forge.consumes[0]).partFilter.Get().Count;
        PickParts(forge);
        Assert.Equal(3, forge.consumes.OfType<ConsumePart>().Select(cost => cost.dataPartPicked).Distinct().Count());
        dialog.Exit();
        Assert.Equal((false, spare), (forge.CreateCheck(out _), ((ConsumePart)forge.consumes[0]).partFilter.Get().Count));
    }

    [Theory]
    [InlineData("ForgeControllerCountLimit", 0, 0, 0)]
    [InlineData("ForgeControllerCountLimit maxCount=2", 2, 0, 0)]
    [InlineData("ForgeControllerDailyLimit limitCount=45 addCount=10", 4, 4, 4)]
    [InlineData("ForgeControllerDailyRandom minCLevel=-1", 1, 1, 1)]
    [InlineData("ForgeControllerDailyRandom quality=2 limitCount=2", 2, 2, 2)]
    [InlineData("ForgeControllerCountTimeLimit maxCount=3 sellTime=2026-03-03 endTime=2026-03-05", 0, 3, 0)]
    [InlineData("ForgeControllerCountTimeLimitLoop maxCount=2 referenceTime=2026-02-16 loopCircle=1w sellDay=0 endDay=6", 2, 0, 2)]
    [InlineData("ForgeControllerTimeLimit maxCount=30 openDuration=1d12h", 5, 5, 0)]
    public void Limits_turn_with_day_and_week(string controller, int today, int tomorrow, int nextWeek)
    {
        var forge = OfferToForge(controller);
        var made = new List<int>();
        foreach (var days in new[] { 0, 1, 7 })
        {
            Wait(TimeSpan.FromDays(days));
            Restart();
            var count = 0;
            for (; count < 5 && forge.IsShow() && forge.CreateCheck(out _); count++) Make(forge);
            made.Add(count);
            Assert.DoesNotContain("%", forge.GetStateDesc());
        }
        Restart();
        Assert.Equal([today, tomorrow, nextWeek], made);
    }

    [Fact]
    public void A_price_of_which_one_thing_is_missing_is_not_touched()
    {
        var forge = OfferToForge("ForgeControllerCountLimit maxCount=1");
        forge.consumes.Add(new ConsumePlayerItem("StarCore", int.MaxValue, 0));
        ExpectNothingPaid(forge);
    }

    static void ExpectNothingPaid(Forge forge)
    {
        var before = WorldCopy.Take();
        using var log = new LogWatch();
        Assert.False(Answers.WasSent(forge.Create()));
        log.Lines.Clear();
        Assert.Empty(WorldCopy.Take().Except(before));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_star_is_celebrated_only_when_the_server_has_granted_it(bool isGranted)
    {
        var data = KzWorldData.parts.all.Values.First(part => part is { quality: 6, isInstalled: false });
        Change(player => player.Parts.Find(part => part.Id == data.id).Level = 10);
        data = KzWorldData.parts.all[data.id];
        if (!isGranted) KzWorldData.items.Get("StarDust").amount++;    // the server knows better

        var dialog = MessageBoxPartStarUp.ShowWindow(Part.CreateSinglePartForShow(data));
        Assert.NotEqual("", dialog.textStarUpAddAttributeInfo.Content);
        dialog.buttonStarUp.Get<Button>().Click();
        dialog.buttonStarUp.Get<Button>().Click();
        Assert.True(FullScreenBlockController.instance.inputBlock.shown);
        LiveGame.Until(() => !dialog.shown);
        Assert.Equal((isGranted, false), (dialog.exitCode == ModalDialogExitCode.Yes, FullScreenBlockController.instance.inputBlock.shown));

        game.LogInAgain();
        Assert.Equal(isGranted ? 1 : 0, KzWorldData.parts.all[data.id].star);
    }

    [Fact]
    public void Blueprints_of_two_ships_are_no_price_since_the_server_would_hear_of_one()
    {
        var forge = OfferToForge("ForgeController");
        forge.consumes.AddRange([new ConsumeBlueprint("Human_Frigate", 5, 0), new ConsumeBlueprint("Human_Fighter", 5, 0)]);
        ExpectNothingPaid(forge);
    }
}
