using Lampwarden.Framework;

namespace Lampwarden.Game;

// What comes back when a part is taken apart, and what the owner asks the server for.
public partial class DataPart
{
    public RewardList GetResolveReward() => RewardFactory.Create(ConfigPartPrice._.Resolve[quality].rewards);

    /// <summary>What taking a starred part apart costs and brings: see <see cref="ConfigPartPrice.GetResolveMaterial"/>.</summary>
    public void GetResolveStarUp_RandomQuality(out int billCost, out RewardPlayerItem reward) =>
        GetResolveStarUp(isRandom: true, out billCost, out reward);
    public void GetResolveStarUp_SpecialQuality(out int billCost, out RewardPlayerItem reward) =>
        GetResolveStarUp(isRandom: false, out billCost, out reward);

    void GetResolveStarUp(bool isRandom, out int billCost, out RewardPlayerItem reward)
    {
        billCost = 0;
        reward = null;
        if (isRandom != PartQuality.IsRandomQuality(quality))
        {
            TavoLog.Error(isRandom
                ? "DataPart: a special quality part use GetResolveStarUp_RandomQuality"
                : "DataPart: a random quality part use GetResolveStarUp_SpecialQuality");
            return;
        }
        billCost = ConfigPartPrice.GetResolveBillCost(this);
        var material = ConfigPartPrice.GetResolveMaterial(this);
        if (star > 0) reward = new RewardPlayerItem(material.name, material.amount, -1);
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
        var isRandom = PartQuality.IsRandomQuality(quality);
        GetResolveStarUp(isRandom, out var billCost, out var reward);
        var cost = new AccountChange(AccountType.Bill, billCost);
        return isRandom ? DataAPI.Parts_ResolveStarUpRQ(this, cost, reward) : DataAPI.Parts_ResolveStarUpSQ(this, cost, reward);
    }

    public TavoRequest DTRL_UnsetUserFlag_New() => DataAPI.Parts_UserFlagSet(this, CalcUserFlag_New_Unset());
    public TavoRequest DTRL_UnsetUserFlag_Lock() => DataAPI.Parts_UserFlagSet(this, CalcUserFlag_Lock_Unset());
    public TavoRequest DTRL_SetUserFlag_Lock() => DataAPI.Parts_UserFlagSet(this, CalcUserFlag_Lock_Set());
}
