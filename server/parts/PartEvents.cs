using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What a player does with single parts: improving, selling and taking them apart.</summary>
static class PartEvents
{
    [Event("parts.levelUp", Records = Event.Price + "partLevelUp partLevelUps")]
    static void LevelUp(Request request) => request.MustPay(new Price().Money(LevelUpPrice(request, request.Steps("partLevelUp"))));

    /// <summary>The price of levelling up, summed over all parts and levels.</summary>
    public static long LevelUpPrice(Request request, Shipyard.LevelUp[] steps)
    {
        var price = 0L;
        foreach (var (id, level, levelAdd) in steps)
        {
            var part = PartRules.Record(Shipyard.Part(request.Player, id));
            if ((long)level + levelAdd > Math.Min(ConfigCommon._.PartMaxLevel, request.Player.Base.Level))
                throw new Refusal($"Part {id} would outgrow its player.");
            for (var i = 0; i < levelAdd; i++) price += ConfigPartPrice.GetPartLevelUpMoneyCost(part, level + i);
        }
        return price;
    }

    [Event("parts.starUp", Records = Event.Price + "partStarUp")]
    static void StarUp(Request request)
    {
        var step = request.Read<Shipyard.StarUp>("partStarUp");
        var part = PartRules.Record(Shipyard.Part(request.Player, step.Id));
        var levels = ConfigCommon._.PartStarLevelRequire;
        if (step.StarAdd != 1 || part.star >= ConfigCommon._.PartMaxStar[part.quality] || part.star < levels.Length && part.level < levels[part.star])
            throw new Refusal($"No star for part {step.Id} of level {part.level}.");
        request.MustPay(StarPrice(part));
    }

    /// <summary>The price of the part's next star.</summary>
    public static Price StarPrice(DataPart part)
    {
        var price = new Price();
        foreach (var cost in ConfigPartPrice.GetStarUpConsumes(part)) price.Add(cost, part.star, part);
        return price;
    }

    [Event("parts.sell", Records = "partCosts accountAdds")]
    static void Sell(Request request) =>
        request.MayGain(new Allowance().Money(Spent(request).Sum(part => (long)ConfigPartPrice.GetPartSellMoney(part))));

    [Event("parts.resolve", Records = "partCosts " + Event.Gain)]
    static void Resolve(Request request)
    {
        var allowance = new Allowance();
        foreach (var part in Spent(request)) allowance.Add(ConfigPartPrice._.Resolve[part.quality].rewards);
        request.MayGain(allowance);
    }

    [Event("parts.resolveStarUpRQ", Records = "partCosts accountCosts " + Event.Gain)]
    static void ResolveRandom(Request request)
    {
        var part = Starred(request, isRandom: true);
        var material = ConfigPartPrice.GetResolveMaterial(part);
        request.MayGain(new Allowance().Item(material.name, material.amount));
    }

    /// <summary>The game grants nothing for a special part: its material comes by mail.</summary>
    [Event("parts.resolveStarUpSQ", Records = "partCosts accountCosts " + Event.Gain)]
    static void ResolveSpecial(Request request)
    {
        var part = Starred(request, isRandom: false);
        var material = ConfigPartPrice.GetResolveMaterial(part);
        request.MayGain(new Allowance().Item(material.name, material.amount));
        if (!request.Has("playerItemAdds"))
            Mails.Send(request.Server, request.PlayerId, "PartResolved",
                [new InfoReward { clazz = RewardClazz.PlayerItem, name = material.name, amount = material.amount }]);
    }

    static DataPart Starred(Request request, bool isRandom)
    {
        if (Spent(request).ToArray() is not [{ star: > 0 } part] || PartQuality.IsRandomQuality(part.quality) != isRandom)
            throw new Refusal("Not a part with stars of this kind.");
        request.MustPay(new Price().Bill(ConfigPartPrice.GetResolveBillCost(part)));
        return part;
    }

    // The parts that a request spends, as they are stored. Whether the request tells the truth about them is seen when they are taken.
    static IEnumerable<DataPart> Spent(Request request) =>
        request.Read<Shipyard.PartEntry[]>("partCosts").DistinctBy(p => p.Id).Select(p => PartRules.Record(Shipyard.Part(request.Player, p.Id)));

    [Event("parts.userFlagSet", Records = "partUserFlagSet")]
    static void Mark(Request request) { }
}
