using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How the editor screens answer the player: a sound, a few words beside a control, a question.</summary>
public static class Feedback
{
    const float showTime = 3, untilNextTouch = 60;

    /// <summary>How far a text stands from a control's middle, in half heights of the control: a little beyond its edge.</summary>
    public const float Clear = 1.25f;

    public static void Play(KzAudio sound) => KzAudioPlayer.PlayOneShot(sound);
    public static void Click() => Play(KzAudio.UIButtonClick);

    /// <param name="side">In half heights from the control's middle; negative is below.</param>
    public static Vector2 PointBeside(Component control, float side, float distance = 0) =>
        TavoPopupWindowHelper.GetPopupScreenPoint(control.Object.Rect, new Vector2(0, side), distance);

    /// <summary>The side of a control that faces the middle of the screen.</summary>
    public static float RoomySide(Component control) => TavoPopupWindowHelper.IsUpperOrLower(control.Object) ? -1 : 1;

    public static void Say(Component control, string message, float side = 1)
    {
        if (!string.IsNullOrEmpty(message)) TavoPopupTextWindow.ShowMsg(message, PointBeside(control, side), showTime);
    }

    public static void Refuse(Component control, string reason, float side = 1)
    {
        Play(KzAudio.UIError);
        Say(control, reason, side);
    }

    /// <summary>Refuses what opens only at a higher player level.</summary>
    public static void RefuseTooEarly(Component control) => Refuse(control, KzUIUtils.Msg("GrowthQuestDisable"), RoomySide(control));

    /// <summary>Ends a button's check: true without a reason against it.</summary>
    public static bool Allows(TavoButton button, string reasonAgainst)
    {
        button.errorMsg = reasonAgainst ?? "";
        return reasonAgainst == null;
    }

    /// <summary>A longer text that stays until the next touch. Without a text nothing happens.</summary>
    public static void Explain(Component control, string text, float side = 1, float distance = 25)
    {
        if (string.IsNullOrEmpty(text)) return;
        Click();
        TavoPopupFixWidthWindow.ShowMsg(text, PointBeside(control, side, distance));
    }

    public static void ExplainAt(PointerEvent pointer, string text)
    {
        Click();
        if (!string.IsNullOrEmpty(text)) TavoPopupTextWindow.ShowMsg(text, pointer.Position, untilNextTouch);
    }

    /// <summary>A question with "Cancel" as the other answer.</summary>
    /// <param name="yesSound">In place of the usual click; None where the deed itself makes a sound.</param>
    public static TavoMessageBox Ask(string question, string yesKey, Action onYes, KzAudio? yesSound = null, string window = null)
    {
        var box = TavoModalDialogManager.ShowWindow(window ?? TavoModalDialogManager.MESSAGEBOX_YES_NO).Get<TavoMessageBox>().Init();
        box.ShowLabelWithText(TavoLocalization.GetUI("Button", yesKey)).ShowMsgWithText(question).ShowYes(yesKey).ShowNo("Cancel");
        if (yesSound != null) box.SetExitAudio(ModalDialogExitCode.Yes, yesSound);
        box.SetExitCallback(ModalDialogExitCode.Yes, _ => onYes());
        return box;
    }

    // ---- amounts ----

    /// <summary>An amount of money with its icon. A price is red while the player cannot pay it.</summary>
    public static string Money(int amount, bool isPrice = true) => AmountChange.Create(AmountClazz.Account, nameof(AccountType.Money), amount)
        .ToString(TavoAmount.Format.ThousandSeparated, "", isPrice, false, AmountStringFormat.PrefixInlineIcon);

    /// <summary>"37/200"; the count is red when it is beyond the room.</summary>
    public static string Capacity(int count, int room) => count > room ? $"{Palette.Red.Write(count.ToString())}/{room}" : $"{count}/{room}";
}
