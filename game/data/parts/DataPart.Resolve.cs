using Lampwarden.Framework;

namespace Lampwarden.Game;

// What comes back when a part is taken apart, and what the owner asks the server for.
public partial class DataPart
{
    public RewardList GetResolveReward() => RewardFactory.Create(ConfigPartPrice._.Resolve[quality].rewards);

    /// <summary>A starred part of a random quality gives the material of its stars back, and what it is worth itself for each of them.</summary>
    public void GetResolveStarUp_RandomQuality(out int billCost, out RewardPlayerItem reward)
    {
        (billCost, reward) = (0, null);
        if (!PartQuality.IsRandomQuality(quality))
        {
            TavoLog.Error("DataPart: a special quality part use GetResolveStarUp_RandomQuality");
            return;
        }
        (billCost, reward) = (starBillCost, GetStarMaterial());
        reward?.AmountAdd(ConfigPartPrice._.Resolve[quality].rewards[0].amount * (star + 1));
    }

    public void GetResolveStarUp_SpecialQuality(out int billCost, out RewardPlayerItem reward)
    {
        (billCost, reward) = (0, null);
        if (PartQuality.IsRandomQuality(quality)) TavoLog.Error("DataPart: a random quality part use GetResolveStarUp_SpecialQuality");
        else (billCost, reward) = (starBillCost, GetStarMaterial());
    }

    int starBillCost => star * ConfigPartPrice._.ResolvePrice_BillCostPerStar[quality];

    /// <summary>All that its stars have cost, in the one item that is the first of each star's costs.</summary>
    RewardPlayerItem GetStarMaterial()
    {
        var prices = type == PartType.MainFrame ? ConfigPartPrice._.StarUpMainFrame : ConfigPartPrice._.StarUp;
        RewardPlayerItem material = null;
        for (var stars = 0; stars < star; stars++)
        {
            var cost = ConsumeFactory.Create(prices[quality].consumes[0], stars, 0);
            if (material == null) material = new RewardPlayerItem(cost.name, cost.amount, -1);
            else material.AmountAdd(cost.amount);
        }
        return material;
    }

    // ---- requests ----

    public TavoRequest DTRL_StarUp(ConsumeList consumes) => DataAPI.Parts_StarUp(this, consumes);

    /// <param name="rewards">Empty when the part could not be taken apart.</param>
    public TavoRequest DTRL_Resolve(out RewardList rewards)
    {
        rewards = GetResolveReward();
        var request = DataAPI.Parts_Resolve(this, rewards);
        if (request is null or { isError: true }) rewards = [];
        return request;
    }

    public TavoRequest DTRL_ResolveStarUp()
    {
        if (PartQuality.IsRandomQuality(quality))
        {
            GetResolveStarUp_RandomQuality(out var price, out var material);
            return DataAPI.Parts_ResolveStarUpRQ(this, new AccountChange(AccountType.Bill, price), material);
        }
        GetResolveStarUp_SpecialQuality(out var billCost, out var reward);
        return DataAPI.Parts_ResolveStarUpSQ(this, new AccountChange(AccountType.Bill, billCost), reward);
    }

    public TavoRequest DTRL_UnsetUserFlag_New() => DataAPI.Parts_UserFlagSet(this, CalcUserFlag_New_Unset());
    public TavoRequest DTRL_UnsetUserFlag_Lock() => DataAPI.Parts_UserFlagSet(this, CalcUserFlag_Lock_Unset());
    public TavoRequest DTRL_SetUserFlag_Lock() => DataAPI.Parts_UserFlagSet(this, CalcUserFlag_Lock_Set());
}
