using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A chest of parts or of blueprints: plain or epic, one or ten.</summary>
public class PurchaseChest : ShopPurchaseController
{
    string chestType => param.GetStr("chestType", "");
    bool isPart => chestType == "Part";
    bool isEpic => param.GetBool("epic", false);
    bool isBill => param.GetBool("bill", false);
    int count => param.GetBool("tenfold", false) ? 10 : 1;

    public override bool HasRoom(out string errorMsg) => Room.ForParts(!isPart ? 0 : isEpic ? 1 : count, out errorMsg);

    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost)
    {
        if (chestType is not ("Part" or "Blueprint"))
        {
            TavoLog.Error("PurchaseChest: invalid chestType found");
            return null;
        }
        var chest = Open();
        var shown = new List<IReward>();
        var prizes = Draw(chest, shown, out var luck);
        var extra = isEpic ? PlayerItemChange.None : new PlayerItemChange(param.GetStr("itemName", ""), count);
        var request = Counted(DataAPI.Shop_Chest(infoShop, record, prizes, extra, gameCost, luck), count);
        if (prizes.Count > 1) chest.ShowDraw10(prizes, shown, request);
        else chest.ShowSpin(shown, request);
        return request;
    }

    List<IReward> Draw(KzChestPanel chest, List<IReward> shown, out DtrlPlayerStateGoodLuckOpenChest luck)
    {
        luck = null;
        if (isEpic) return [isPart ? chest.InitShopEpicPartSpin(shown) : chest.InitShopEpicBlueprintSpin(shown)];
        if (count > 1) return isPart ? chest.InitShopPartOpen10(shown, isBill, out luck) : chest.InitShopBlueprintOpen10(shown, isBill, out luck);
        return [isPart ? chest.InitShopPartSpin(shown, isBill, out luck) : chest.InitShopBlueprintSpin(shown, isBill, out luck)];
    }

    protected KzChestPanel Open() => KzChestPanel.Open(TavoLocalization.GetNullIfNull(Common.Shop, "Shop", infoShop.name));
}

/// <summary>The free chest.</summary>
public class PurchaseVideoChest : PurchaseChest
{
    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost)
    {
        var chest = Open();
        var shown = new List<IReward>();
        DtrlPlayerStateGoodLuckOpenChest luck = null;
        var prize = chest.InitFreeSpecial(shown) ?? chest.InitFreeSpin(shown, out luck);
        var request = Counted(DataAPI.Shop_Chest(infoShop, record, [prize], PlayerItemChange.None, gameCost, luck));
        chest.ShowSpin(shown, request);
        if (!ConfigPrivilege.disableAds && !TavoUIGuide.isGuiding) TavoUIGuide.Show("SkipAdsTips", null);
        return request;
    }
}
