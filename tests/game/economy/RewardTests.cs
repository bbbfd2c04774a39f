using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>What players are given, and what things cost.</summary>
public sealed class RewardTests : Records
{
    readonly Json body = new();

    public RewardTests()
    {
        KzWorldData.account.FillData(Reply("""  "account":{"moneyStr":"100","billStr":"0","crystalStr":"0","productPointStr":"0"}  """));
        FillPages(KzWorldData.parts, "\"parts\":[]");
        FillPages(KzWorldData.customUnits, "\"customUnits\":[]");
    }

    [Theory]
    [InlineData("""{"c":"Account","n":"Money","a":500}""", "Account Money 500 q0")]
    [InlineData("""{"c":"PlayerItem","n":"FuelBox","a":3}""", "PlayerItem FuelBox 3 q1")]
    [InlineData("""{"c":"Blueprint","n":"Human_Fighter","a":50}""", "Blueprint Human_Fighter 50 q3")]
    [InlineData("""{"c":"Part","q":1,"n":"SH_S_Rp","pm":"Special","ps":2}""", "Part SH_S_Rp 1 q6")]
    [InlineData("""{"c":"Part","q":2,"n":"MS_MCL","pm":"Random","pc":10}""", "Part MS_MCL 1 q2")]
    [InlineData("""{"c":"TopUpPoint","a":30}""", "TopUpPoint  30 q0")]
    [InlineData("""{"c":"Account","q":12,"n":"Money","a":500}""", null)]
    [InlineData("""{"c":"PlayerItem","n":"Moonshine","a":3}""", null)]
    [InlineData("""{"c":"Blueprint","n":"Human_Ark","a":50}""", null)]
    [InlineData("""{"c":"CustomUnit","n":"Human_Ark"}""", null)]
    [InlineData("""{"c":"Part","n":"SH_S_Rp","pm":"Borrowed"}""", null)]
    [InlineData("""{"c":"Sunshine","a":1}""", null)]
    [InlineData("""{"c":"Part","q":1,"pm":"Template"}""", null)]
    public void Mails_name_what_they_bring(string attachment, string reward)
    {
        var read = RewardFactory.CreateFromJson(Json.Parse(attachment));
        Assert.Equal(reward, read == null ? null : $"{read.clazz} {read.name} {read.amount} q{read.quality}");
        Assert.Equal(reward == null, log.Lines.Count > 0);
    }

    [Fact]
    public void The_part_that_was_shown_is_the_part_that_comes()
    {
        var reward = new RewardPart().Init_Random(2, "", 30, PartRType._Error, 0).CreateData();
        var shown = reward.dataPart;
        Assert.Equal(2, shown.quality);
        Assert.Same(shown, reward.CreateData().dataPart);
        reward.AS_ApplyAdd(body);
        Assert.Same(shown, KzWorldData.parts.all.Values.Single());
        Assert.Equal(shown.name, body["partAdds"][0]["n"].Text);
    }

    [Fact]
    public void A_hull_is_a_ship_at_once()
    {
        new RewardPart().Init_Special("MF_Citadel", 0).AS_ApplyAdd(body);
        var (hull, ship) = (KzWorldData.parts.all.Values.Single(), KzWorldData.customUnits.all.Values.Single());
        Assert.Equal((hull.id, ship.id), (ship.rootId, hull.installOn));
        Assert.NotEqual("", ship.nickName);
    }

    [Fact]
    public void A_part_of_a_newer_game_stops_this_one_before_anything_is_lost()
    {
        using var game = new LiveGame();
        var reward = new RewardPart().Init_Special("SH_Of_Tomorrow", 0);
        Assert.False(reward.isValid);
        reward.AS_ApplyAdd(body);
        Assert.Equal(("{}", RspCode.ClienVersionNoSupport), (body.ToString(), GameClient.errorRspCode));
    }

    [Fact]
    public void A_summary_names_each_thing_once()
    {
        var list = new RewardList([new RewardAccount("Money", 5, 0), null, new RewardPlayerItem("FuelBox", 1, 0),
            new RewardPart().Init_Special("SH_S_Rp", 0), new RewardAccount("Money", 7, 0), new RewardAccount("Bill", 1, 0)]);
        list.Summary();
        Assert.Equal(["Money 12", "FuelBox 1", "Bill 1"], list.Select(reward => $"{reward.name} {reward.amount}"));
    }

    // ---- prices ----

    DataPart Own(string name, Action<DataPart> change = null)
    {
        var part = PartRandom.CreatePart_DefaultQPI(name);
        KzWorldData.parts.AS_Add(part, new Json());
        change?.Invoke(part);
        return part;
    }

    [Fact]
    public void Only_spare_parts_pay_a_price_and_each_once()
    {
        var target = Own("SH_S_Rp");
        var (spare, other) = (Own("SH_S_Rp"), Own("MS_MCL"));
        Own("SH_S_Rp", part => part.installOn = 7);
        Own("SH_S_Rp", part => part.userFlag = "01");
        var same = new InfoConsume { clazz = RewardClazz.Part, name = ConsumeBlueprint.bind, quality = -1 };
        var consumeLock = new ConsumeLock();
        consumeLock.AddParts(target.id);
        var price = ConsumeFactory.Create([same, same], 0, 0, target, consumeLock);
        var (first, second) = ((ConsumePart)price[0], (ConsumePart)price[1]);

        Assert.Equal([spare], first.partFilter.Get());
        first.Pick(other);
        Assert.False(first.isPicked);
        first.Pick(spare);
        Assert.Equal((true, 0), (first.isPicked, second.partFilter.Get().Count()));
        Assert.False(price.AS_ApplyCost(body));
        Assert.Equal("{}", body.ToString());
        first.Unpick();
        Assert.Equal([spare], second.partFilter.Get());
        log.Lines.Clear();
    }

    [Fact]
    public void Two_prices_in_one_currency_must_be_covered_together()
    {
        var price = new ConsumeList([new ConsumeAccount("Money", 60, 0), new ConsumeAccount("Money", 60, 0)]);
        Assert.False(price.AS_ApplyCost(body));
        Assert.Equal((100, "{}"), (KzWorldData.account.money, body.ToString()));
        KzWorldData.account.money = 120;
        Assert.True(price.AS_ApplyCost(body));
        Assert.Equal(0, KzWorldData.account.money);
    }
}
