namespace Lampwarden.Game;

/// <summary>
/// Decides whether a product is seen and sold, and counts its purchases in a record of the player. Products may share a
/// record, so the record is the only truth: no controller keeps a count of its own.
/// </summary>
public abstract class ShopRecordController
{
    protected InfoControllerParam param;
    protected InfoShopProduct infoShop;

    /// <summary>Set at every login by the kinds that count.</summary>
    protected DataShopRecord record;

    protected static OfferTexts texts => OfferTexts.shop;
    protected virtual string ownRecordName => $"{infoShop.shopMainTypeName}.{infoShop.name}";

    public virtual DataShopRecord GetData()
    {
        var name = param.GetStr("recordName", "") is { Length: > 0 } shared ? shared : ownRecordName;
        return KzWorldData.shopRecords.Get(name, param.GetBool("onServer", true));
    }

    public virtual void New(InfoControllerParam p, InfoShopProduct infoShop)
    {
        param = p;
        this.infoShop = infoShop;
    }

    public virtual void Init() { }
    public virtual AmountChange GetGameCost() => infoShop.gameCost;
    public virtual string GetStateDesc() => "";
    public virtual string GetCornerMark() => "";
    public virtual bool IsShow() => true;
    public virtual bool IsReady(out string errorMsg) => Allow(out errorMsg);
    public virtual void OnTimeUpdate(DateTime timeNow) { }

    /// <summary>Counts one purchase.</summary>
    /// <returns>The record, if it has to go to the server with the purchase.</returns>
    public virtual DataShopRecord Purchase() => null;

    public DataShopRecord PurchaseRecord(DataShopRecord record)
    {
        if (record.onServer) return record;
        KzWorldData.shopRecords.LocalSave(record);
        return null;
    }

    /// <returns>An action that puts the record back as it is now, for a purchase that does not come about.</returns>
    public Action Remember()
    {
        if (record == null) return null;
        var data = record.data;
        var count = record.count;
        return () =>
        {
            record.data = data;
            record.count = count;
            record.DTRL_Record(false);
        };
    }

    // ---- for the kinds ----

    protected DataShopRecord Count(int added)
    {
        record.count += added;
        return PurchaseRecord(record);
    }

    protected static bool Allow(out string errorMsg)
    {
        errorMsg = "";
        return true;
    }

    protected static bool IsClockOK(out string errorMsg) =>
        TavoNetworkTime.isStateOK ? Allow(out errorMsg) : texts.Refuse("NetworkError", out errorMsg);

    protected string heldItems => texts.Get("PlayerItem_State", KzWorldData.items[param.GetStr("type", "")]);
}

// ---- kinds that count nothing ----

public class RecordNormal : ShopRecordController;

/// <summary>Tells how many of an item the player has, such as the keys that the product costs.</summary>
public class RecordPlayerItem : ShopRecordController
{
    public override string GetStateDesc() => heldItems;
}

/// <summary>A product that is not sold while the first contract runs. No product uses it at present.</summary>
public class RecordVip : ShopRecordController
{
    public override string GetStateDesc() => KzWorldData.topUp.contract1 ? texts.Get("Bought") : "";
    public override bool IsReady(out string errorMsg) => KzWorldData.topUp.contract1 ? texts.Refuse("Bought", out errorMsg) : Allow(out errorMsg);
}
