using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Gives stars to the hull and the good parts of the first flagship, the cheapest star first. Cores are forged as needed.</summary>
sealed class StarsParts : Habit
{
    public override bool Act()
    {
        if (Level < ConfigMisc._.StarUpOpenLevelCondition) return false;
        var ship = BuildsFlagships.Flagships.First();
        var next = ship.allParts.Where(part => DeservesStar(part.dataPart, ship)).MinBy(part => PriceOf(part.dataPart)[0].amount);
        if (next == null) return false;

        var price = PriceOf(next.dataPart);
        if (!price.isAllBalanceEnoughOrPicked) return price[0].isBalanceEnoughOrPicked && ForgeCore();
        Sent(next.dataPart.DTRL_StarUp(price));
        next.SetStar(next.dataPart.star);
        ship.Recalc();
        return true;
    }

    static bool DeservesStar(DataPart part, CustomUnit ship)
    {
        var rules = ConfigCommon._;
        if (part.quality < PartQuality.Excellent2 || part.star >= rules.PartMaxStar[part.quality]) return false;
        var morePower = part.GetPowerCost(part.level, part.star + 1) - part.powerCost;
        return part.level >= rules.PartStarLevelRequire[part.star] && morePower <= BuildsFlagships.FreePower(ship);
    }

    static ConsumeList PriceOf(DataPart part) =>
        ConsumeFactory.Create(ConfigPartPrice.GetStarUpConsumes(part), part.star, 0, part, new ConsumeLock());

    static bool ForgeCore() =>
        ForgeMain.GetList("Normal").Find(forge => forge.infoForge.name == "Core1") is var core && core.CreateCheck(out _) && Sent(core.Create());
}
