using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Takes a part apart for its material. One with stars gives back what they have cost, for a price.</summary>
public class PartInfoOperButtonInfoResolve(Action<TavoButton> onClickPost) : PartOperation("Resolve", KzAudio.None, onClickPost)
{
    const string yes = "PartResolveConfirm";

    protected override void Run(PartInfoOperButton button)
    {
        var part = button.panelPartInfo.partData;
        if (!AreStarsOpen(button) || !MayGiveAway(button, part)) return;

        if (part.star > 0) AskAboutStars(button, part);
        else if (part.quality >= PartQuality.Epic3) Ask("PartResolveConfirmMsg_HQ", button, part);
        else if (part.level > 1) Ask("PartResolveConfirmMsg_LevelUp", button, part);
        else if (KzProgressSetting.instance.PartResolveConfirmNormalDisable) Resolve(button, part);
        else AskUntilTicked(button, part);
    }

    TavoMessageBox Ask(string messageKey, PartInfoOperButton button, DataPart part, string window = null)
    {
        var material = string.Join(", ", part.GetResolveReward().Select(reward => KzUtils.TextColor(reward.desc, reward.qualityColor)));
        return AskInstead(messageKey, material, yes, () => Resolve(button, part), window);
    }

    void Resolve(PartInfoOperButton button, DataPart part)
    {
        if (PartDisposal.Resolve([part]) is not { } rewards) return;
        onClickPost?.Invoke(button);
        KzUIUtils.ShowRewardListPopupText(rewards, null);
        Feedback.Play(KzAudio.UIGetItem);
    }

    void AskUntilTicked(PartInfoOperButton button, DataPart part)
    {
        var box = Ask("PartResolveConfirmMsg_Normal", button, part, "MessageBoxPartResolveConfirmNormal");
        var neverAgain = box.Object.GetBelow<Toggle>();
        neverAgain.IsOn = Preferences.Int("PartResolve_toggleDisable", 0) == 1;
        box.SetExitCallback(ModalDialogExitCode.Yes, _ =>
        {
            KzProgressSetting.instance.PartResolveConfirmNormalDisable = neverAgain.IsOn;
            KzProgressSetting.Save();
        });
    }

    // The material of a special quality comes by mail.
    void AskAboutStars(PartInfoOperButton button, DataPart part)
    {
        var comesAtOnce = PartQuality.IsRandomQuality(part.quality);
        int bills;
        RewardPlayerItem reward;
        if (comesAtOnce) part.GetResolveStarUp_RandomQuality(out bills, out reward);
        else part.GetResolveStarUp_SpecialQuality(out bills, out reward);

        Feedback.Click();
        if (!comesAtOnce) PartInfoPopupWindow.Hide();
        var key = comesAtOnce ? "PartResolveConfirmMsg_StarUp_RandomQuality" : "PartResolveConfirmMsg_StarUp_SpecialQuality";
        var question = TavoLocalization.FormatUIType("Default", key, bills, KzUtils.TextColor(reward.desc, reward.qualityColor));
        var gained = comesAtOnce ? reward : null;
        var box = Feedback.Ask(question, yes, () => ResolveStars(button, part, gained), KzAudio.None, "MessageBoxPartResolveConfirmStarUp");

        var pay = box.Object.GetBelow<TavoNetButton>();
        pay.textTips.Content = new TavoAmount(bills).Prefix(ConfigInlineIcon.Get("Bill")).ErrorCheck(IsShort()).ToString();
        pay.AddListener(_ => box.Exit(ModalDialogExitCode.Yes), _ => !IsShort() || pay.Refuse("NoEnoughBill"), KzUIUtils.ButtonClickError);
        pay.UpdateState();

        bool IsShort() => KzWorldData.account.bill < bills;
    }

    void ResolveStars(PartInfoOperButton button, DataPart part, IReward gained)
    {
        if (!PartDisposal.Prepare([part]) || !Answers.WasSent(part.DTRL_ResolveStarUp())) return;
        Feedback.Play(KzAudio.UIGetItem);
        onClickPost?.Invoke(button);
        if (gained != null) KzUIUtils.ShowRewardPopupText(gained, null);
        else TavoPopupTextWindow.ShowMsg(TavoLocalization.GetUI("PartResolveMailTips"), TavoPopupWindowHelper.GetCenterPoint(), 3);
    }
}
