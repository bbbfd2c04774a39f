using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Talents, the gifts of the first levels, fuel boxes, money tokens and the income of settlements.</summary>
static class GrowthEvents
{
    // ---- talents: a digit for each, its level ----

    [Event("talentTech.push", IsAutomatic = true)]
    static void Learn(Request request)
    {
        var levels = request.Read<string>("talentTech");
        var techs = KzTalentTechDefine.inst.techs;
        var isSound = levels.Length <= techs.Count &&
            levels.Select((digit, i) => char.IsAsciiDigit(digit) && digit - '0' <= techs[i].maxLevel).All(fits => fits);
        if (!isSound || levels.Sum(digit => digit - '0') > request.Player.Base.Level + request.Player.Base.TalentTechPoint)
            throw new Refusal($"Talents {levels} at level {request.Player.Base.Level}.");
        if (!LeadsTo(request.Player.TalentTech, levels)) throw new Refusal($"Talents {levels} after {request.Player.TalentTech}.");
        request.Player.TalentTech = levels;
    }

    /// <summary>Whether the wanted talents can be learned one by one: none is forgotten, and none comes before what it stands on.</summary>
    static bool LeadsTo(string known, string wanted)
    {
        var talents = new DataTalentTechList();
        talents.techs.AddRange(KzTalentTechDefine.inst.techs.Select((tech, i) => new DataTalentTech { type = tech.type, level = Level(known, i) }));
        while (talents.techs.Where((tech, i) => tech.level < Level(wanted, i)).FirstOrDefault(tech => talents.IsTechEnable(tech.type)) is { } next)
            next.level++;
        return talents.techs.Select((tech, i) => tech.level == Level(wanted, i)).All(isReached => isReached);

        static int Level(string levels, int place) => place < levels.Length ? levels[place] - '0' : 0;
    }

    [Event("talentTech.reset", Records = Event.Price)]
    static void Forget(Request request)
    {
        // When the request names no price, the game has not reset its talents either.
        if (!request.Has("accountCosts")) return;
        request.MustPay(ConfigPrice._.TalentTechResetCost);
        request.Player.TalentTech = new string('0', KzTalentTechDefine.inst.techs.Count);
    }

    // ---- gifts ----

    /// <summary>Sends the next gift for the first levels. The game asks for them one by one as the levels come.</summary>
    [Event("newUserMailGift.require", Records = "playerStateValues", IsAutomatic = true)]
    static void AskForGift(Request request)
    {
        const string counter = "NewUserMailGift";
        request.MayOnlySet(counter);
        var tier = Purse.StateOf(request.Player, counter).Number;
        request.Apply();
        if (Purse.StateOf(request.Player, counter).Number != tier + 1 || InfoNewUserGift.Get(tier) is not { } gift ||
            request.Player.Base.Level < gift.level) throw new Refusal($"Gift {tier} at level {request.Player.Base.Level}.");
        Mails.Send(request.Server, request.PlayerId, "NewUser", gift.rewards, gift.level);
    }

    // ---- fuel and money ----

    [Event("playerInfo.fuelAdd", Records = "fuelAdd playerItemCosts")]
    static void OpenFuelBoxes(Request request)
    {
        var fuel = request.Read<FuelTank.Gain>("fuelAdd").FuelAdd;
        if (Gains.Sum(request.Player.Info.Fuel, ChangeRecords.CheckedAmount(fuel)) > FuelTank.Size(request.Player))
            throw new Refusal($"{fuel} fuel is too much.");
        request.MustPay(new Price().Item(PlayerItemName.FuelBox, fuel));
    }

    [Event("account.moneyToToken", Records = "accountCosts playerItemAdds", IsAutomatic = true)]
    static void MoneyToTokens(Request request)
    {
        var money = (request.Find<Purse.Money[]>("accountCosts") ?? []).Where(c => c.Type == "money").Sum(c => (long)c.Amount);
        request.MayGain(new Allowance().Item(PlayerItemName.MoneyToken, money / ConfigMisc._.MoneyTokenAmount));
    }

    [Event("account.tokenToMoney", Records = "accountAdds playerItemCosts")]
    static void TokenToMoney(Request request)
    {
        var tokens = (request.Find<Purse.Goods[]>("playerItemCosts") ?? []).Where(c => c.Id == InfoPlayerItem.Get(PlayerItemName.MoneyToken).id)
            .Sum(c => (long)c.Amount);
        request.MayGain(new Allowance().Money(tokens * ConfigMisc._.MoneyTokenAmount));
    }
}
