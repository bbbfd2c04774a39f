using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Has the parts of the day drawn anew, for a price and a few times a day.</summary>
[Needs(typeof(TavoNetButton))]
public abstract class KzShopRefreshButton : Component
{
    public KzShopItemRandomListRefreshPanel refreshListPanel;
    public Text textLimit;

    TavoNetButton button;
    DtrlPlayerStateRefreshCount dtrl;

    protected abstract AmountChange cost { get; }
    protected abstract DtrlPlayerStateRefreshCount LoadCounter();

    protected override void Created()
    {
        button = Get<TavoNetButton>();
        button.AddListener(OnClick, OnCheck, KzUIUtils.ButtonClickError);
    }

    // The count is read again and again: midnight, a new login and the same button on another page all change it.
    protected override void Frame()
    {
        dtrl = GameClient.isLoginOK ? LoadCounter() : null;
        button.UpdateState();
        if (dtrl == null) return;
        dtrl.OnTimeUpdate();
        textLimit.Content = TavoLocalization.FormatUIType("Default", "DailyLimitTextFormat", $"{dtrl.count}/{dtrl.maxCount}");
        button.textTips.Content = cost.ToString();
    }

    bool OnCheck(TavoButton _)
    {
        button.errorMsg = "";
        if (dtrl == null || !cost.CheckBalance(out button.errorMsg)) return false;
        if (dtrl.count >= dtrl.maxCount) button.errorMsg = TavoLocalization.GetScene("Msg", "MaxLimit");
        return dtrl.count < dtrl.maxCount;
    }

    void OnClick(TavoButton _)
    {
        if (!OnCheck(button)) return;
        var request = dtrl.DTRL_RefreshShop(cost);
        button.ClickRspMode_Request(request);
        FullScreenBlockController.ShowCommonRspWaitingScreen(request);
        refreshListPanel.Hide();
        refreshListPanel.RefreshShow(after: request);
    }
}

public class KzShopBlackMarketRefreshButton : KzShopRefreshButton
{
    protected override AmountChange cost => ConfigPrice._.ShopBlackMarketeRefreshCost;
    protected override DtrlPlayerStateRefreshCount LoadCounter() => new DtrlPlayerStateBlackMarketRefreshCount();
}

public class KzShopP5v5RefreshButton : KzShopRefreshButton
{
    protected override AmountChange cost => ConfigPrice._.ShopP5v5RefreshCost;
    protected override DtrlPlayerStateRefreshCount LoadCounter() => new DtrlPlayerStateP5v5ShopRefreshCount();
}

/// <summary>On a list of products: takes them all away, and deals them out again one by one.</summary>
public class KzShopItemRandomListRefreshPanel : Component
{
    const float stepTime = 0.15f;

    public bool inRefreshShow { get; private set; }

    public void Hide()
    {
        foreach (var child in Object.Children)
        {
            if (child.Get<KzShopItemRandomPanel>() is { } random) random.Hide();
            else child.IsOn = false;
        }
    }

    /// <param name="after">The rows come back when this has ended, whatever the answer.</param>
    public void RefreshShow(TavoRequest after)
    {
        StopAll();
        inRefreshShow = true;
        Run(DealOut(after));
    }

    IEnumerator DealOut(TavoRequest after)
    {
        yield return Answers.Await(after);
        if (!after.isRspOK) Answers.TellFailure(after);
        foreach (var child in Object.Children)
        {
            Show(child);
            child.LocalScale = Vector2.Zero;
            child.ScaleTo(1, stepTime).OnRealTime();
            yield return Wait.RealSeconds(stepTime);
        }
        inRefreshShow = false;
    }

    // The player has left in the middle of it.
    protected override void Enabled()
    {
        if (!inRefreshShow) return;
        inRefreshShow = false;
        foreach (var child in Object.Children)
        {
            Show(child);
            child.LocalScale = Vector2.One;
        }
    }

    static void Show(SceneObject child)
    {
        child.IsOn = true;
        if (child.Get<KzShopItemRandomPanel>() is not { } random) return;
        random.Show();
        random.Init();
    }
}
