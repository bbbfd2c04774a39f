using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One product. Two classes that its row names do the work: the record controller says how often and when it is sold, the
/// purchase controller hands out what it is.
/// </summary>
public class Shop
{
    const float videoTime = 5;

    /// <summary>True while a video is being shown for some product.</summary>
    public static bool inIAP;

    /// <summary>Set by scripts: the next product that asks for a video comes without.</summary>
    public static bool tutorialSkipAds;

    public readonly InfoShopProduct infoShopProduct;
    public readonly ShopRecordController refreshController;
    public readonly ShopPurchaseController purchaseController;

    public bool valid { get; private set; } = true;
    public float inPurchaseTimer { get; private set; }

    public string fullName => $"{infoShopProduct.shopMainTypeName}.{infoShopProduct.name}";
    public AmountChange gameCost => refreshController != null ? refreshController.GetGameCost() : infoShopProduct.gameCost;

    bool isForVideo => infoShopProduct.costType == ShopCostType.VideoReward;
    bool opensWithItem => purchaseController is PurchaseChest && gameCost?.clazz == AmountClazz.PlayerItem;
    static OfferTexts texts => OfferTexts.shop;

    public Shop(InfoShopProduct info)
    {
        infoShopProduct = info;
        if (!isForVideo && info.gameCost == null)
        {
            TavoLog.Error("Shop: 商品未配置gameCost: " + info.name);
            valid = false;
            return;
        }
        refreshController = Make<ShopRecordController>(info.infoRerecordController);
        refreshController?.New(info.infoRerecordController, info);
        purchaseController = Make<ShopPurchaseController>(info.infoPurchaseController);
        purchaseController?.New(info.infoPurchaseController, info);
    }

    T Make<T>(InfoControllerParam param) where T : class
    {
        if (string.IsNullOrEmpty(param?.name)) return null;
        if (Registry<T>.Has(param.name)) return Registry<T>.Make(param.name);
        TavoLog.Error($"Shop: create {typeof(T).Name} fail: {infoShopProduct.name}\nThere is no {param.name}.");
        valid = false;
        return null;
    }

    /// <summary>Called after every login, with the player's records.</summary>
    public void Init()
    {
        if (!valid) return;
        refreshController?.Init();
        purchaseController?.Init();
    }

    public void OnTimeUpdate(DateTime timeNow) => refreshController?.OnTimeUpdate(timeNow);

    public void OnFrameUpdate()
    {
        if (!inIAP || inPurchaseTimer <= 0) return;
        inPurchaseTimer -= Clock.RealDelta;
        if (inPurchaseTimer <= 0) inIAP = false;
    }

    // ---- what its row shows ----

    public bool IsRecommmend() => infoShopProduct.isRecommend;
    public bool IsShow() => refreshController?.IsShow() ?? true;
    public string GetStateDesc() => refreshController?.GetStateDesc() ?? "";
    public string GetCornerMark() => refreshController?.GetCornerMark() ?? "";
    public string GetButtonTitle() =>
        texts.Get(isForVideo && !ConfigPrivilege.disableAds ? "ViewViedo" : isForVideo || opensWithItem ? "Get" : "Buy");

    // ---- buying ----

    public bool PurchaseCheck(out string errorMsg)
    {
        errorMsg = "";
        if (isForVideo && inIAP) return texts.Refuse("InPurchasing", out errorMsg);
        if (refreshController != null && !refreshController.IsReady(out errorMsg)) return false;
        if (purchaseController != null && !purchaseController.HasRoom(out errorMsg)) return false;
        return isForVideo || gameCost.CheckBalance(out errorMsg);
    }

    /// <summary>Buys one, after <see cref="PurchaseCheck"/> has passed.</summary>
    /// <param name="clickButton">Above which the thanks appear; may be null.</param>
    /// <returns>What was sent; null while a video plays.</returns>
    public TavoRequest Purchase(UiRect clickButton)
    {
        TavoAppTool.AnalyticsEvent(isForVideo ? "shop_video_reward" : "shop_game_buy", "product", fullName);
        if (!isForVideo) return Take(gameCost, () => Thank(clickButton));
        if (inIAP) return null;
        if (tutorialSkipAds)
        {
            tutorialSkipAds = false;
            return Take(null, null);
        }
        // The first one is a lesson, and comes without.
        if (ConfigPrivilege.disableAds || !KzWorldData.userState.HasTutorial(KzChestPanel.freeChestMark, true)) return Take(null, PlaySound);

        inIAP = true;
        inPurchaseTimer = videoTime;
        TavoAppTool.AutoAdsInit(OnVideoReward);
        TavoAppTool.AutoAdsShowVideo();
        return null;
    }

    public void OnVideoReward(string type, int amount)
    {
        TavoLog.MInfo("Shop", $"OnVideoReward: type={type}, amount={amount}");
        Take(null, PlaySound);
    }

    TavoRequest Take(AmountChange price, Action onBought)
    {
        var uncount = refreshController?.Remember();
        var request = purchaseController?.Purchase(refreshController?.Purchase(), price);
        if (!Answers.WasSent(request))
        {
            uncount?.Invoke();
            Answers.TellFailure(request);
            return request;
        }
        request.AddRspSucc(_ => onBought?.Invoke()).AddRspFail(_ => Answers.TellFailure(request));
        ShopMain.RefreshAll();
        return request;
    }

    void Thank(UiRect button)
    {
        PlaySound();
        if (!infoShopProduct.showGameBuySucc) return;
        var above = new Vector2(0, 1.25f);
        var point = button != null && button.Object != null
            ? TavoPopupWindowHelper.GetPopupScreenPoint(button, above, 0)
            : TavoPopupWindowHelper.GetCurrentSelectedPoint(above, 0);
        TavoPopupTextWindow.ShowMsg(texts.Get("GameBuySucc"), point, 3);
    }

    void PlaySound() => KzAudioPlayer.PlayOneShot(infoShopProduct.audio);
}
