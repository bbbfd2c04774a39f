using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Reveals what the player has just received, one cell after another. A touch closes it, but only after the last.</summary>
public class MessageBoxRewardShow : Component, IPointerDown
{
    public SceneObject panelMulti, panelSingle;

    /// <summary>The hint that a touch closes the dialog. It is hidden until that is so.</summary>
    public SceneObject closeTips;
    public GridGroup gridLayoutGroup;

    /// <summary>The band behind the rewards, which grows with their lines.</summary>
    public SceneObject band;
    public float heightOfOneLine;

    /// <summary>Rewards in a line before another line begins, and the most lines.</summary>
    public int columnCount = 10, maxColumn = 2;

    List<RewardGridPanel> rewardGrids;
    RewardGridPanel rewardGridSingle;

    public bool enableClose { get; private set; }

    /// <summary>Opens the dialog for what a quest has brought.</summary>
    public static void ShowQuestRewards(IReadOnlyList<IReward> rewards, Action onClose) =>
        TavoModalDialogManager.ShowWindow("MessageBoxQuestRewardShow").SetExitCallback(_ => onClose()).Get<MessageBoxRewardShow>().Show(rewards);

    public void Show(IReadOnlyList<IReward> rewards)
    {
        var isSingle = rewards.Count == 1 && panelSingle != null;
        panelMulti.IsOn = !isSingle;
        Cells.Switch(panelSingle, isSingle);
        StopAll();
        if (band != null)
            band.Rect.Height = heightOfOneLine + (LinesFor(rewards.Count) - 1) * (gridLayoutGroup.CellSize.Y + gridLayoutGroup.Spacing.Y);
        if (isSingle)
        {
            if (rewardGridSingle == null) rewardGridSingle = panelSingle.GetBelow<RewardGridPanel>();
            Run(Reveal(rewards, [rewardGridSingle]));
            return;
        }
        rewardGrids ??= panelMulti.AllBelow<RewardGridPanel>();
        if (gridLayoutGroup != null) gridLayoutGroup.Columns = ColumnsFor(Math.Clamp(rewards.Count, 1, rewardGrids.Count));
        Run(Reveal(rewards, rewardGrids));
    }

    int LinesFor(int count) => Math.Min(maxColumn, (count - 1) / columnCount + 1);

    // The lines are about equally long.
    int ColumnsFor(int count) => (count + LinesFor(count) - 1) / LinesFor(count);

    IEnumerator Reveal(IReadOnlyList<IReward> rewards, List<RewardGridPanel> cells)
    {
        foreach (var cell in cells) cell.Object.IsOn = false;
        AllowClosing(false);
        yield return Wait.RealSeconds(0.2f);
        foreach (var (reward, cell) in rewards.Zip(cells))
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
            cell.Object.IsOn = true;
            cell.Show(reward);
            cell.Object.LocalScale = new Vector2(0.1f);
            cell.Object.ScaleTo(1, 0.2f).OnRealTime();
            yield return Wait.RealSeconds(0.3f);
        }
        AllowClosing(true);
    }

    void AllowClosing(bool isAllowed)
    {
        enableClose = isAllowed;
        Cells.Switch(closeTips, isAllowed);
    }

    public void OnPointerDown(PointerEvent data)
    {
        if (!enableClose) return;
        TavoUISoundPlayer.Play(TavoUISoundId.Close);
        Get<TavoModalDialog>().Exit(ModalDialogExitCode.Close);
    }
}
