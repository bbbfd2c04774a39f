using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Sells or takes apart many parts at once: those that the player picks, or all plain ones of a quality.</summary>
public class PartShopMainPanel : Component
{
    public TavoNetButton buttonBatchSell, buttonAutoSell0, buttonAutoSell1, buttonBatchResolve, buttonAutoResolve0, buttonAutoResolve1;

    static int sellLimit => ConfigMisc._.PartShopBatchSellCount + ConfigPrivilege.partShopBatchCountAdd;
    static int resolveLimit => ConfigMisc._.PartShopBatchResolveCount + ConfigPrivilege.partShopBatchCountAdd;

    public void Show()
    {
        var batchVip = ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.PartShopBatchCountAdd);
        Offer(buttonBatchSell, () => sellLimit > 0, batchVip, PickForSale);
        Offer(buttonBatchResolve, () => resolveLimit > 0, batchVip, PickToResolve);

        // Common parts are only those that a ship comes with. What drops is better.
        OfferAutomatic(buttonAutoSell0, PartQuality.Superior1, Sell);
        OfferAutomatic(buttonAutoSell1, PartQuality.Excellent2, Sell);
        OfferAutomatic(buttonAutoResolve0, PartQuality.Superior1, Resolve);
        OfferAutomatic(buttonAutoResolve1, PartQuality.Excellent2, Resolve);
    }

    public void OnClickForge()
    {
        Feedback.Click();
        LobbyPageManager.instance.Show("Armory", "Forge");
    }

    public void OnClickWarehouse()
    {
        Feedback.Click();
        PartWarehouseMsgBox.ShowSubWindow();
    }

    /// <param name="vipLevel">Named on the button while it does not work; -1 when no level opens it.</param>
    static void Offer(TavoNetButton button, Func<bool> works, int vipLevel, Action<TavoButton> onClick)
    {
        button.AddListener(onClick, _ => Feedback.Allows(button, works() ? null : KzUIUtils.Msg("NoEnoughVipLevel")), KzUIUtils.ButtonClickError);
        var lacksLevel = !works() && KzWorldData.topUp.vipLevel < vipLevel;
        button.textTips.Content = lacksLevel ? $"{TavoLocalization.Get("VipLevelRequire")} {vipLevel}" : "";
        button.UpdateState();
    }

    static void OfferAutomatic(TavoNetButton button, int quality, Action<TavoButton, List<DataPart>> dispose)
    {
        var vipLevel = ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.PartShopAuto, quality);
        Offer(button, () => ConfigPrivilege.GetPartShopAuto(quality), vipLevel, _ =>
        {
            var parts = PartWarehouseSelectMsgBox.Spare().SetQuality(quality).SetLevel(1, 1).Get();
            if (parts.Count > 0) dispose(button, parts);
            else Feedback.Say(button, KzUIUtils.Msg("NoSpecifiedPart"));
        });
    }

    static void PickForSale(TavoButton button) =>
        Pick(box => box.ShowMultiSelect_Sell(sellLimit), "BatchPartSellMsg", "PartSellConfirm", parts => Sell(button, parts));

    static void PickToResolve(TavoButton button) =>
        Pick(box => box.ShowMultiSelect_Resolve(resolveLimit), "BatchPartResolveMsg", "PartResolveConfirm", parts => Resolve(button, parts));

    static void Pick(Action<PartWarehouseSelectMsgBox> list, string questionKey, string yesKey, Action<List<DataPart>> dispose)
    {
        var box = TavoModalDialogManager.ShowWindow(PartWarehouseSelectMsgBox.windowName).Get<PartWarehouseSelectMsgBox>();
        list(box);
        box.SetExitCallback(ModalDialogExitCode.Yes, _ =>
        {
            var parts = box.selectList.GetList();
            if (parts.Exists(PartDisposal.IsValuable)) Feedback.Ask(TavoLocalization.GetUI(questionKey), yesKey, () => dispose(parts));
            else dispose(parts);
        });
    }

    static void Sell(TavoButton button, List<DataPart> parts)
    {
        if (PartDisposal.Sell(parts, out var request) is { } money)
            AfterTheWork(button, request, () => KzUIUtils.ShowRewardPopupText(money, button.Object));
    }

    static void Resolve(TavoButton button, List<DataPart> parts)
    {
        if (PartDisposal.Resolve(parts, out var request) is { } rewards)
            AfterTheWork(button, request, () => KzUIUtils.ShowRewardListPopupText(rewards, button.Object));
    }

    // The request has gone already; the bar only lets it feel like work.
    static void AfterTheWork(TavoButton button, TavoRequest request, Action announce) =>
        button.Get<ProgressButton>().Show(ConfigMisc._.PartShopBatchWaitTime, () => Answers.WhenAgreed(request, () =>
        {
            announce();
            Feedback.Play(KzAudio.UIGetItem);
        }));
}
