using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The row of one product: what it is, what it costs, how many are left, and the button that buys it.</summary>
public class KzShopItemPanel : Component
{
    public Text textName, textDesc, textState, textPrice, textCornerMark;
    public Image imageIcon, imageQuality, imageGridBottom;
    public SceneObject panelRecommend, panelCornerMark;
    public TavoNetButton buttonBuy;
    public Button buttonDesc, buttonIcon;

    /// <summary>Shows the row even when the product's limit would hide it.</summary>
    public bool alwaysShow;

    public Shop shop { get; private set; }
    public string descText { get; private set; } = "";

    /// <summary>What stands for the placeholders in the product's texts.</summary>
    [NotAuthored] public readonly Dictionary<string, string> attrDict = [];

    protected InfoShopProduct product => shop.infoShopProduct;
    public bool isCommonReward => shop.purchaseController is PurchaseCommonReward;

    /// <summary>The rewards that the product brings; empty for what is not simply a list of rewards.</summary>
    public RewardList rewards => (shop.purchaseController as PurchaseCommonReward)?.rewards ?? [];

    // ---- once, while the game loads ----

    public virtual KzShopItemPanel New(Shop shop)
    {
        this.shop = shop;
        buttonBuy.AddListener(OnBuyClick, OnBuyCheck, OnBuyError);
        buttonDesc.Click += OnDescClick;
        if (buttonIcon != null) buttonIcon.Click += OnIconClick;
        CollectPlaceholders();
        Cells.Switch(panelRecommend, shop.IsRecommmend());
        _SetState_New();
        return this;
    }

    void CollectPlaceholders()
    {
        if (!isCommonReward)
        {
            foreach (var (key, value) in product.infoPurchaseController ?? []) attrDict.TryAdd(key, value);
            return;
        }
        foreach (var row in product.rewardList ?? [])
            attrDict[row.name == "" ? $"Reward.{row.clazz}" : $"Reward.{row.clazz}.{row.name}"] = $"{row.amount}";
        foreach (var (key, value) in (product.paramList ?? []).SelectMany(values => values)) attrDict[key] = value;
    }

    /// <summary>A product of plain rewards looks like the first of them, wherever its row and its texts do not say otherwise.</summary>
    protected virtual void _SetState_New()
    {
        var first = rewards.FirstOrDefault();
        var color = first != null && product.quality < 0 ? first.qualityColor : productColor;
        ShowLook(TextOf("Shop") ?? first?.nameText ?? "", color, product.icon != "" ? LoadIcon() : first?.image);
        if (first != null) Cells.Draw(imageGridBottom, first.gridBottom);
        ShowDesc();
    }

    protected Color productColor => Common.normalColors[Math.Clamp(product.quality, 0, Common.normalColors.Count - 1)];

    protected void ShowLook(string name, Color color, Sprite icon)
    {
        Cells.Write(textName, Cells.AsHeading(name), isColored: true, color);
        imageQuality.Color = color;
        imageIcon.Sprite = icon;
    }

    protected void ShowDesc()
    {
        var contents = rewards.Count == 0 ? null : OfferTexts.shop.Get("RewardListStr_Get", string.Join(' ', rewards.Select(reward => reward.desc)));
        if (contents != null) attrDict["desc"] = contents;
        descText = TextOf("ShopDesc") ?? (rewards is [RewardPart part] ? part.kindText : null) ?? contents ?? "";
        textDesc.Content = descText != "" ? descText : textName.Content;
    }

    protected Sprite LoadIcon()
    {
        var resources = TavoResourceManager.instance;
        var slash = product.icon.LastIndexOf('/');
        return resources.LoadAsset_Sprite("GUI/ShopIcon", product.icon)
            ?? (slash > 0 ? resources.LoadAsset_Sprite(product.icon[..slash], product.icon[(slash + 1)..]) : null);
    }

    /// <summary>The product's entry in a section of the shop's texts, or null.</summary>
    protected string TextOf(string section) => TavoLocalization.GetNullIfNull(Common.Shop, section, product.name) == null
        ? null
        : TavoLocalization.Format(Common.Shop, section, product.name, attrDict);

    // ---- on a screen ----

    public virtual KzShopItemPanel Init()
    {
        // A caption that the template has chosen stays.
        if (buttonBuy.textTitle.Get<TavoTextLocalize>() is not { disableTextTransfer: false }) buttonBuy.textTitle.Content = shop.GetButtonTitle();
        ShowState();
        OnUpdate();
        return this;
    }

    /// <summary>The screen calls it now and then, even while the row is hidden.</summary>
    public virtual void OnUpdate() => Object.IsOn = alwaysShow || shop.IsShow();

    protected override void Frame()
    {
        if (GameClient.isLoginOK) ShowState();
    }

    void ShowState()
    {
        if (textState != null)
        {
            textState.Content = shop.GetStateDesc();
            textState.Object.IsOn = textState.Content != "";
        }
        var mark = shop.GetCornerMark();
        Cells.Write(textCornerMark, mark);
        Cells.Switch(panelCornerMark, mark != "");
        if (buttonBuy.Object.IsOn) buttonBuy.UpdateState();
    }

    // ---- buying ----

    public bool OnBuyCheck(TavoButton button)
    {
        var isPaid = product.costType == ShopCostType.Game;
        try
        {
            textPrice.Content = isPaid
                ? shop.gameCost.ToString(TavoAmount.Format.ThousandSeparated, "", true, false, AmountStringFormat.PrefixInlineIcon)
                : " ";
            return shop.PurchaseCheck(out button.errorMsg);
        }
        catch (Exception error)
        {
            var marker = isPaid ? 1 : 0;
            textPrice.Content = "";
            button.errorMsg = $"System Error: {marker}";
            TavoLog.Error($"KzShopItemPanel.OnBuyCheck: debug={marker},{error}");
            return false;
        }
    }

    public void OnBuyError(TavoButton button) => KzUIUtils.ButtonClickError(button);

    public void OnBuyClick(TavoButton button)
    {
        if (!shop.PurchaseCheck(out _)) return;
        if (!product.showConfirmBox || TavoUIGuide.isGuiding)
        {
            buttonBuy.ClickRspMode_Request(shop.Purchase(button.Object.Rect));
            return;
        }
        var offer = product.rewardList;
        var price = shop.gameCost?.amount;
        TavoModalDialogManager.ShowWindow_MessageBoxYesNo()
            .ShowLabelWithText(TextOf("Shop") ?? textName.Content).ShowMsgWithText(Question()).ShowYes("ButtonBuy").ShowNo("ButtonCancel")
            .SetExitAudio(ModalDialogExitCode.Yes, KzAudio.None)
            .SetExitCallback(ModalDialogExitCode.Yes, _ => BuyAsAgreed(offer, price));
    }

    string Question()
    {
        var what = TextOf("ShopDetail") ?? TextOf("ShopDesc") ?? rewards.FirstOrDefault()?.desc;
        return $"{what}\n{TavoLocalization.GetUI("ConfirmPurchase")} {textPrice.Content}".Trim();
    }

    // Midnight may have passed while the question stood there.
    void BuyAsAgreed(InfoReward[] offer, int? price)
    {
        if (offer != product.rewardList || price != shop.gameCost?.amount) KzUIUtils.PopText(buttonBuy, OfferTexts.shop.Get("OfferChanged"));
        else if (OnBuyCheck(buttonBuy)) shop.Purchase(buttonBuy.Object.Rect);
        else OnBuyError(buttonBuy);
    }

    // ---- asking what it is ----

    public virtual void OnIconClick()
    {
        if (rewards.FirstOrDefault() is not RewardPart { isValid: true } part)
        {
            OnDescClick();
            return;
        }
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        Cells.ShowPart(buttonIcon, part.CreateData().dataPart);
    }

    public virtual void OnDescClick()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        var text = TextOf("ShopDetail") ?? (descText != "" ? descText : rewards.FirstOrDefault()?.longDesc);
        if (text != null)
            TavoPopupFixWidthWindow.ShowMsg(text, TavoPopupWindowHelper.GetPopupScreenPoint(buttonDesc.Object.Rect, new Vector2(0, 1.25f), 0));
    }
}

/// <summary>A pack: its row shows all that is in it.</summary>
public class KzShopItemGiftPanel : KzShopItemPanel
{
    const int mostInSmallList = 6;

    public RewardGridListPanel panelRewardList;
    public Text textShopRecommend;

    RewardList shown;

    protected override void _SetState_New()
    {
        ShowLook(TextOf("Shop") ?? "", productColor, LoadIcon());
        textDesc.Content = TextOf("ShopDesc") ?? "";
        Cells.Write(textShopRecommend, TextOf("ShopRecommend") ?? "");
        panelRewardList.Show(shown = rewards);
    }

    // A part that was bought has left the pack, and the next one is another.
    protected override void Frame()
    {
        base.Frame();
        if (isCommonReward && shown != rewards) panelRewardList.Show(shown = rewards);
    }

    public override void OnDescClick()
    {
        var title = TextOf("Shop") ?? "";
        if (rewards.Count > mostInSmallList) MessageBoxRewardList.ShowWindow2(rewards, title, productColor);
        else MessageBoxRewardList.ShowWindow(rewards, title, productColor);
    }
}

/// <summary>A product whose reward is drawn anew from time to time.</summary>
public class KzShopItemRandomPanel : KzShopItemPanel
{
    InfoReward[] curList;
    bool hide;

    public override KzShopItemPanel Init()
    {
        _SetReward();
        return base.Init();
    }

    protected override void Frame()
    {
        base.Frame();
        if (GameClient.isLoginOK && curList != product.rewardList) _SetReward();
    }

    void _SetReward()
    {
        curList = product.rewardList;
        if (rewards.FirstOrDefault() is { } first) ShowLook(first.nameText, first.qualityColor, first.image);
        ShowDesc();
    }

    public override void OnUpdate()
    {
        if (!hide) base.OnUpdate();
    }

    public void Show() => (hide, Object.IsOn) = (false, true);
    public void Hide() => (hide, Object.IsOn) = (true, false);
}
