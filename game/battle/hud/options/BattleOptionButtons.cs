using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One of the small buttons above a battle.</summary>
[Needs(typeof(Button))]
public abstract class BattleOptionButton : Component
{
    const float tipTime = 3;

    protected override void Created() => Get<Button>().Click += OnClick;

    protected abstract void OnClick();

    protected static void PlayClick(bool isAllowed = true) => KzAudioPlayer.PlayOneShot(isAllowed ? KzAudio.UIButtonClick : KzAudio.UIError);

    // These buttons stand on the upper edge, so what they say goes below them.
    protected void Say(string tip)
    {
        var below = TavoPopupWindowHelper.GetPopupScreenPoint(Object.Rect, new Vector2(0, -4), distanceAdd: 0);
        TavoPopupTextWindow.ShowMsg(tip, below, tipTime);
    }
}

public class Kz2BattleSoundButton : BattleOptionButton
{
    public Image highlight;

    protected override void Enabled() => highlight.On = KzOption.soundEnable;

    protected override void OnClick()
    {
        PlayClick();
        highlight.On = KzOption.soundEnable.value = !KzOption.soundEnable;
        KzAudioPlayer.ApplyOption();
    }
}

public class Kz2BattleShowHpBarButton : BattleOptionButton
{
    public Image highlight;

    protected override void Enabled() => highlight.Object.IsOn = KzOption.battleShowHpBar;

    protected override void OnClick()
    {
        PlayClick();
        highlight.Object.IsOn = KzOption.battleShowHpBar.value = !KzOption.battleShowHpBar;
    }
}

/// <summary>Floating numbers: none, some, all.</summary>
public class Kz2BattleShowPopTextButton : BattleOptionButton
{
    const int modeCount = 3;

    static readonly Color grey = new(0.5f, 0.5f, 0.5f), colorOfAll = new(1, 1, 0.3764706f);

    public Image highlight;
    public Text textTips;

    Color colorText, colorHighlight;

    protected override void Created()
    {
        base.Created();
        colorText = textTips.Color;
        colorHighlight = highlight.Color;
    }

    protected override void Enabled() => Show(Math.Clamp(KzOption.battleShowPopMode, 0, modeCount - 1));

    void Show(int mode)
    {
        highlight.Object.IsOn = mode > 0;
        highlight.Color = mode == 1 ? colorHighlight : colorOfAll;
        textTips.Content = TavoLocalization.GetUI("BattleTextPopShowMode" + mode);
        textTips.Color = mode < 1 ? grey : colorText;
    }

    protected override void OnClick()
    {
        PlayClick();
        var mode = KzOption.battleShowPopMode.value = (Math.Max(KzOption.battleShowPopMode, 0) + 1) % modeCount;
        Show(mode);
        Say(TavoLocalization.GetUI("BattleTextPopShowModeDesc" + mode));
        BattleTextPopManager.UpdateMode();
    }
}

/// <summary>Sends the state of the battle to whoever looks after the server; a few times in a battle, some seconds apart.</summary>
public class KzBattleReportButton : BattleOptionButton
{
    const int mostReports = 3;
    const float leastGap = 5;

    public static int reportCount;

    float time;

    public static void ResetReportCount() => reportCount = 0;

    protected override void Created()
    {
        base.Created();
        time = Clock.RealNow;
    }

    protected override void OnClick()
    {
        var isAllowed = Clock.RealNow - time >= leastGap && reportCount < mostReports;
        PlayClick(isAllowed);
        if (!isAllowed) return;

        HelperAPI.BattleReport(KzBattle.Debug());
        Say(TavoLocalization.GetUI("DebugReport", "Succ"));
        time = Clock.RealNow;
        Get<Button>().Interactable = ++reportCount < mostReports;
    }
}
