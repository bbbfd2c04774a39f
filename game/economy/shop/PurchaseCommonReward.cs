using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Sells the rewards that the product's row lists.</summary>
public class PurchaseCommonReward : ShopPurchaseController
{
    RewardList onOffer;
    InfoReward[] offeredRows;

    /// <summary>What the next purchase brings. A part that the player has looked at is the one that they get.</summary>
    public RewardList rewards
    {
        get
        {
            if (onOffer == null || offeredRows != infoShop.rewardList)
                (onOffer, offeredRows) = (RewardFactory.Create(infoShop.rewardList ?? []), infoShop.rewardList);
            return onOffer;
        }
    }

    /// <summary>The first of the rewards.</summary>
    public IReward CreateReward()
    {
        if (rewards.Count == 0) TavoLog.Warning($"{GetType().Name}配置错误：infoShop.rewardList无效");
        return rewards.FirstOrDefault();
    }

    public override bool HasRoom(out string errorMsg) => Room.For(rewards, out errorMsg);

    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost)
    {
        if (CreateReward() == null) return null;
        var request = Counted(Send(record, gameCost));
        if (!Answers.WasSent(request)) return request;
        // Only the server counts top-up points.
        RewardTopUpPoint.FetchAfter(request, rewards);
        onOffer = null;
        return request;
    }

    protected virtual TavoRequest Send(DataShopRecord record, IAmountChange gameCost) =>
        DataAPI.Shop_CommonReward(infoShop, record, rewards, gameCost);
}

/// <summary>Sells the part of the day.</summary>
public class PurchaseRandomCommonReward : PurchaseCommonReward
{
    protected override TavoRequest Send(DataShopRecord record, IAmountChange gameCost) =>
        DataAPI.Shop_RandomCommonReward(infoShop, record, rewards[0], gameCost);
}
