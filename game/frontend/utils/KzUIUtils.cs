using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What many screens do alike.</summary>
public static partial class KzUIUtils
{
    const float popTime = 3;

    // ---- a few words ----

    /// <summary>Says something for a moment, just above a control.</summary>
    public static void PopText(Component control, string message) => PopText(control.Object, message, Vector2.UnitY);

    /// <param name="side">From the object's middle, in halves of its size.</param>
    public static void PopText(SceneObject control, string message, Vector2 side) =>
        TavoPopupTextWindow.ShowMsg(message, TavoPopupWindowHelper.GetPopupScreenPoint(control.Rect, side, 0), popTime);

    /// <summary>One of the texts Scene/Msg, with which the game says no.</summary>
    public static string Msg(string key, params object[] values) => TavoLocalization.FormatSceneType("Msg", key, values);

    /// <summary>For a button's check: notes the reason, a <see cref="Msg"/>, and answers false.</summary>
    public static bool Refuse(this TavoButton button, string key, params object[] values)
    {
        button.errorMsg = Msg(key, values);
        return false;
    }

    /// <summary>For a click on a blocked button: tells the reason.</summary>
    public static void ButtonClickError(TavoButton button)
    {
        if (!string.IsNullOrEmpty(button.errorMsg)) PopText(button, button.errorMsg);
    }

    /// <summary>False when the player has not reached the level yet; the control then says when it opens.</summary>
    public static bool CheckLevel(Component control, int level)
    {
        if (KzWorldData.playerBase.level >= level) return true;
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        PopText(control, Msg("OpenLevelConditionRequire", level));
        return false;
    }

    /// <summary>Opens what a game mode says about itself.</summary>
    /// <param name="section">Of the interface's texts.</param>
    public static void ShowHelp(string section, params object[] values)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoModalDialogManager.ShowWindow("MessageBoxHelp").Get<TavoMessageBox>().ShowOK("OK")
            .ShowLabelWithText(TavoLocalization.GetUI(section, "HelpTitle"))
            .ShowMsgWithText(TavoLocalization.FormatUIType(section, "HelpMsg", values));
    }

    public static void ClosePopup()
    {
        ScreenPointerShow.Clear();
        TavoPopupTextWindow.HideMsg();
        TavoPopupFixWidthWindow.HideMsg();
        TavoPopupFixWindow.HideMsg();
        TavoPopupHyperFixWidthWindow.HideMsg();
        TavoPopupHyperFixWidthLongWindow.HideMsg();
        KzPopupTechInfoWindow.HideTech();
        if (TavoModalDialogManager.instance != null) TavoModalDialogManager.instance.ExitAllPopup();
    }

    // ---- what the player has just got: above a control, or in the middle of the screen ----

    public static void ShowRewardPopupText(IReward reward, SceneObject t = null) => ShowRewardListPopupText([reward], t);

    public static void ShowRewardListPopupText(IEnumerable<IReward> rewards, SceneObject t = null)
    {
        var text = KzUtils.GetRewardGetText(rewards);
        if (t != null) PopText(t, text, Vector2.UnitY);
        else TavoPopupTextWindow.ShowMsg(text, Screen.Center, popTime);
    }

    public static void HideRewardListPopupText() => TavoPopupTextWindow.HideMsg();

    // ---- pictures ----

    public static Sprite LoadSprite(string folder, string name) => Resources.Load<Sprite>($"{folder}/{name}");

    public static Sprite LoadUserAvaterIcon(string avatar) =>
        LoadSprite("GUI/UserAvatar", string.IsNullOrEmpty(avatar) ? "Default" : avatar) ?? LoadSprite("GUI/UserAvatar", "Unknown");

    /// <summary>The shine around a cell of the highest qualities.</summary>
    /// <param name="qualityEffect">What was returned for this cell the last time, if anything.</param>
    public static SceneObject CreateQualityEffect(int quality, SceneObject qualityEffect, SceneObject parent)
    {
        var name = "QualityEffect" + quality;
        var shines = quality is PartQuality.Peerless4 or PartQuality.Artifact7 or PartQuality.Set8;
        if (qualityEffect != null) qualityEffect.IsOn = shines;
        if (!shines || qualityEffect != null && qualityEffect.Name == name) return qualityEffect;
        if (qualityEffect != null) qualityEffect.Destroy();
        var effect = Resources.Load<Template>("GUI/Effect/" + name).Copy(parent);
        effect.LocalScale = new Vector2(parent.Rect.Width / 100 * 0.8f);
        effect.LocalPosition = default;
        return effect;
    }

    public static bool IsShowEffect(Unit unit) => true;
}
