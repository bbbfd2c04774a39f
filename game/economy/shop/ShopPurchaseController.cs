using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Hands out what a product sells, and sends that to the server together with price and record.</summary>
public abstract class ShopPurchaseController
{
    protected InfoControllerParam param;
    protected InfoShopProduct infoShop;

    public virtual void New(InfoControllerParam p, InfoShopProduct infoShop)
    {
        param = p;
        this.infoShop = infoShop;
    }

    public virtual void Init() { }

    /// <summary>Whether warehouse and dock can take it.</summary>
    public virtual bool HasRoom(out string errorMsg)
    {
        errorMsg = "";
        return true;
    }

    /// <param name="gameCost">Null when it is paid by a video.</param>
    /// <returns>What was sent; null or an error when nothing was, and then nothing has changed.</returns>
    public abstract TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost);

    /// <summary>Quests count a purchase only when it has come about.</summary>
    protected TavoRequest Counted(TavoRequest request, int count = 1)
    {
        if (Answers.WasSent(request)) KzWorldData.OnShopPurchase(infoShop.content, count);
        return request;
    }

    protected int amount => param.GetInt("amount", 0);
}

public class PurchaseAccount : ShopPurchaseController
{
    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost) =>
        Counted(DataAPI.Shop_Account(infoShop, record, new AccountChange(param.GetEnum("type", AccountType.Money), amount), gameCost));
}

public class PurchaseBlueprint : ShopPurchaseController
{
    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost) =>
        Counted(DataAPI.Shop_Blueprint(infoShop, record, new RewardBlueprint(param.GetStr("blueprintName", ""), amount, -1), gameCost));
}

public class PurchasePlayerItem : ShopPurchaseController
{
    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost) =>
        Counted(DataAPI.Shop_Item(infoShop, record, new PlayerItemChange(param.GetStr("type", ""), amount), gameCost));
}

public class PurchasePart : ShopPurchaseController
{
    public override bool HasRoom(out string errorMsg) => Room.ForParts(1, out errorMsg);

    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost)
    {
        if (param.GetEnum("mode", RewardPartMode._Error) != RewardPartMode.Special)
        {
            TavoLog.Warning("目前只支持Special");
            return null;
        }
        var part = new RewardPart().Init_Special(param.GetStr("partName", ""), 0);
        return part.isValid ? Counted(DataAPI.Shop_Part(infoShop, record, part, gameCost)) : null;
    }
}

/// <summary>A whole ship of a design that the tables know.</summary>
public class PurchaseCustomUnit : ShopPurchaseController
{
    public override bool HasRoom(out string errorMsg) => Room.ForShip(out errorMsg);

    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost)
    {
        var design = param.GetStr("customUnitName", "");
        if (!CustomUnitTemplateDefine.Names.Contains(design))
        {
            TavoLog.Error($"PurchaseCustomUnit: {infoShop.name} sells \"{design}\", and there is no such ship.");
            return null;
        }
        // Making the ship puts it into the player's dock, so it must be certain that it can be paid for.
        if (!GameClient.allowDataAPI || gameCost?.CheckBalance() == false) return null;
        var ship = CustomUnitTemplateDefine.CreateUnit(design, out var parts);
        var request = DataAPI.Shop_CustomUnit(infoShop, record, ship, parts, gameCost);
        RewardCustomUnit.AnnounceNewShips();
        request?.AddRspSucc(_ => Congratulate());
        return request;
    }

    static void Congratulate()
    {
        var box = TavoModalDialogManager.ShowWindow("MessageBoxOKBig");
        if (box != null) box.Get<TavoMessageBox>().Init().ShowMsgWithText(OfferTexts.shop.Get("CustomUnitBuySuccess")).ShowOK("OK");
    }
}

/// <summary>VIP levels are earned, not sold. No product uses it at present.</summary>
public class PurchaseVip : ShopPurchaseController
{
    public override TavoRequest Purchase(DataShopRecord record, IAmountChange gameCost)
    {
        TavoLog.Error("PurchaseVip: not implemented");
        return null;
    }
}
