using Lampwarden.Framework;

namespace Lampwarden.Game;

public class PartInfoOperButtonInfoSell(Action<TavoButton> onClickPost) : PartOperation("Sell", KzAudio.None, onClickPost)
{
    protected override void Run(PartInfoOperButton button)
    {
        var part = button.panelPartInfo.partData;
        if (!MayGiveAway(button, part)) return;
        var question = part.quality < PartQuality.Epic3 ? "PartLevelOrStarUpSellMsg" : "PartHQSellMsg";
        if (!PartDisposal.IsValuable(part)) Sell();
        else AskInstead(question, Feedback.Money(part.GetSellMoney(), isPrice: false), "PartSellConfirm", Sell);

        void Sell()
        {
            if (PartDisposal.Sell([part]) is not { } money) return;
            onClickPost?.Invoke(button);
            KzUIUtils.ShowRewardPopupText(money, null);
            Feedback.Play(KzAudio.UIGetItem);
        }
    }
}
