using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Lists what a pack holds before it is bought. The second window is for long lists.</summary>
public class MessageBoxRewardList : TavoModalDialog
{
    const string small = "MessageBoxRewardList", large = "MessageBoxRewardList2";

    public Text textTitle;
    public RewardGridListPanel rewardGridListPanel;

    public static MessageBoxRewardList ShowWindow(RewardList rewardList, string textLabel, Color textColor) =>
        Open(small).Init(rewardList, textLabel, textColor);

    public static MessageBoxRewardList ShowWindow2(RewardList rewardList, string textLabel, Color textColor) =>
        Open(large).Init(rewardList, textLabel, textColor);

    public static void HideWindow() => TavoModalDialogManager.ExitWindow(small, ModalDialogExitCode.No);
    public static void HideWindow2() => TavoModalDialogManager.ExitWindow(large, ModalDialogExitCode.No);

    static MessageBoxRewardList Open(string window)
    {
        TavoModalDialogManager.ExitWindowIncludeAbove(window, ModalDialogExitCode.No);
        return TavoModalDialogManager.ShowWindow(window).Get<MessageBoxRewardList>();
    }

    MessageBoxRewardList Init(RewardList rewards, string title, Color color)
    {
        rewardGridListPanel.Show(rewards);
        textTitle.Content = title;
        textTitle.Color = color;
        Run(FadeIn());
        return this;
    }

    // The cells take a frame to find their places.
    IEnumerator FadeIn()
    {
        var group = Get<CanvasGroup>();
        Tween.Kill(group);
        group.Alpha = 0;
        yield return null;
        group.FadeTo(1, 0.15f).OnRealTime();
    }
}
