using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the operations on a part share: the lessons may lock them, and their screen is told when they are done.</summary>
public abstract class PartOperation : OperButtonInfo
{
    /// <summary>The screen's answer to a success.</summary>
    protected readonly Action<TavoButton> onClickPost;

    protected PartOperation(string name, KzAudio sound, Action<TavoButton> onClickPost)
    {
        this.name = name;
        audioClick = KzAudio.None;    // a lesson may still refuse it
        this.onClickPost = onClickPost;
        onCheck = button => Feedback.Allows(button, ReasonAgainst((PartInfoOperButton)button));
        onClick = button =>
        {
            if (GlobalTutorial.TestWindowDisable("PartOperButton." + name, button.Object.Rect)) return;
            Feedback.Play(sound);
            Run((PartInfoOperButton)button);
        };
    }

    protected abstract void Run(PartInfoOperButton button);

    /// <summary>Why the button does not work now; null while it works.</summary>
    protected virtual string ReasonAgainst(PartInfoOperButton button) => null;

    /// <summary>Stars, and taking parts apart for their material, come with a player level.</summary>
    protected static bool AreStarsOpen(PartInfoOperButton button)
    {
        var isOpen = Deals.playerLevel >= ConfigMisc._.StarUpOpenLevelCondition;
        if (!isOpen) Feedback.RefuseTooEarly(button);
        return isOpen;
    }

    protected static bool MayGiveAway(PartInfoOperButton button, DataPart part)
    {
        if (part.isInstalled || !part.isInList) return false;
        if (part.isLock) Feedback.Refuse(button, KzUIUtils.Msg("PartOperForbiddenBecauseOfLock"), Feedback.Clear);
        return !part.isLock;
    }

    /// <summary>The popup makes way for the question, which therefore says what the part brings.</summary>
    protected static TavoMessageBox AskInstead(string messageKey, string gain, string yesKey, Action onYes, string window = null)
    {
        Feedback.Click();
        PartInfoPopupWindow.Hide();
        var question = $"{TavoLocalization.GetUI(messageKey)}\n{TavoLocalization.FormatUIType("Default", "PartBrings", gain)}";
        return Feedback.Ask(question, yesKey, onYes, KzAudio.None, window);
    }
}

/// <summary>Buys as many levels as the money allows, up to a number.</summary>
public class PartInfoOperButtonInfoLevel(int maxLevelAdd, Action<TavoButton> onClickPost)
    : PartOperation(LevelUpName(maxLevelAdd), KzAudio.UILevelUp, onClickPost)
{
    (int Levels, int Cost) Offer(DataPart part) =>
        Deals.Affordable(part.level, Deals.TargetLevel(part.level, maxLevelAdd, ConfigCommon._.PartMaxLevel), Deals.money, part.GetLevelUpMoneyCost);

    protected override string ReasonAgainst(PartInfoOperButton button)
    {
        var reason = Limit(button.panelPartInfo);
        var (levels, cost) = Offer(button.panelPartInfo.partData);
        return button.OfferLevels(reason == null ? levels : 0, Feedback.Money(cost)) ?? reason;
    }

    static string Limit(PartInfoPanel panel)
    {
        if (panel.partData.level >= ConfigCommon._.PartMaxLevel) return KzUIUtils.Msg("MaxLevelLimit");
        if (panel.part.level >= Deals.playerLevel) return KzUIUtils.Msg("BaseLevelLimit");
        return Deals.money < panel.partData.GetLevelUpMoneyCost(-1) ? KzUIUtils.Msg("NoEnoughMoney") : null;
    }

    protected override void Run(PartInfoOperButton button)
    {
        GuardAgainstDoubleClick(button);
        var part = button.panelPartInfo.partData;
        var (levels, cost) = Offer(part);
        if (levels > 0 && Deals.isQueueReady && Answers.WasSent(DataAPI.Parts_LevelUp(part, levels, Deals.Money(cost))))
            button.panelPartInfo.FollowRecord();
        onClickPost?.Invoke(button);
    }
}

/// <summary>A locked part is neither sold, nor taken apart, nor levelled with the rest.</summary>
public class PartInfoOperButtonInfoLock(Action<TavoButton> onClickPost) : PartOperation("Lock", KzAudio.None, onClickPost)
{
    // It always works; the check only keeps its title true.
    protected override string ReasonAgainst(PartInfoOperButton button)
    {
        if (button.textTitle != null)
            button.textTitle.Content = TavoLocalization.GetUI("PartOperButton", button.panelPartInfo.partData.isLock ? "Unlock" : "Lock");
        return null;
    }

    protected override void Run(PartInfoOperButton button)
    {
        var part = button.panelPartInfo.partData;
        if (!Deals.canSend || !Answers.WasSent(part.isLock ? part.DTRL_UnsetUserFlag_Lock() : part.DTRL_SetUserFlag_Lock())) return;
        if (part.isLock) Feedback.Say(button, KzUIUtils.Msg("PartOperLock"), Feedback.Clear);
        Feedback.Play(KzAudio.UIRight);
        onClickPost?.Invoke(button);
    }
}

public class PartInfoOperButtonInfoStarUp(Action<TavoButton> onClickPost) : PartOperation("StarUp", KzAudio.None, onClickPost)
{
    protected override string ReasonAgainst(PartInfoOperButton button)
    {
        var part = button.panelPartInfo.partData;
        if (part.star >= ConfigCommon._.PartMaxStar[part.quality]) return KzUIUtils.Msg("MaxLevelLimit");
        var levels = ConfigCommon._.PartStarLevelRequire;
        var required = part.star < levels.Length ? levels[part.star].value : 0;
        return part.level < required ? KzUIUtils.Msg("PartStarLevelRequire", required) : null;
    }

    protected override void Run(PartInfoOperButton button)
    {
        if (!AreStarsOpen(button)) return;
        Feedback.Click();
        PartDisposal.SendPendingDesigns();    // a star is paid with other parts
        MessageBoxPartStarUp.ShowWindow(button.panelPartInfo.part).SetExitCallback(ModalDialogExitCode.Yes, _ =>
        {
            button.panelPartInfo.FollowRecord();
            onClickPost?.Invoke(button);
            button.OnClickPostRefresh();
        });
    }
}

/// <summary>Opens a menu with the rarer operations.</summary>
public class PartInfoOperButtonInfoMore(PartInfoPanel panel, OperButtonInfo[] buttonInfos) : PartOperation("More", KzAudio.UIButtonClick, null)
{
    public static void HideMoreList() => TavoPopupMenu.HideAllPopup();

    protected override void Run(PartInfoOperButton button)
    {
        var row = TavoResourceLoad.LoadAsset<Template>("GUI/PopupMenu/PartOperButtonMoreList");
        TavoPopupMenu.ShowPopupMenu(TavoPopupWindowHelper.GetPopupScreenPoint(button.Object.Rect, new Vector2(-1, 1), 0), menu =>
        {
            foreach (var info in buttonInfos) menu.AddItem(row, info.name, "", null).Get<PartInfoOperButton>().Show(panel, info);
        });
    }
}
