using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Ten chests at once: what they might hold flickers by until the server has answered, then the prizes come one by one.</summary>
public class KzChestDraw10 : Component
{
    const float leastPreviewTime = 1, flickerTime = 0.1f, revealTime = 0.25f;

    public SceneObject gridNode, showNode;

    public void Draw10(List<IReward> results, List<IReward> previews, TavoRequest request, Action onChestOpened)
    {
        var prizes = Fill(gridNode, TavoRandom.ArrayDisorder(results.ToArray()));
        showNode.IsOn = true;
        StopAll();
        Run(Reveal(prizes, Fill(showNode, previews.Take(KzChestPanel.draw10showItemCount)), request, onChestOpened));
    }

    /// <returns>The cells that have got a reward, all of them hidden.</returns>
    static List<KzChestItem> Fill(SceneObject node, IEnumerable<IReward> rewards)
    {
        var filled = new List<KzChestItem>();
        foreach (var (cell, reward) in node.OfChildren<KzChestItem>().Zip(rewards))
        {
            cell.Show(reward);
            filled.Add(cell);
        }
        foreach (var child in node.Children) child.IsOn = false;
        return filled;
    }

    IEnumerator Reveal(List<KzChestItem> prizes, List<KzChestItem> previews, TavoRequest request, Action onChestOpened)
    {
        var earliest = Clock.RealNow + leastPreviewTime;
        for (var step = 0; Clock.RealNow < earliest || !request.isRspOK; step++)
        {
            var preview = previews[step % previews.Count].Object;
            preview.IsOn = true;
            yield return Wait.RealSeconds(flickerTime);
            preview.IsOn = false;
        }
        showNode.IsOn = false;
        foreach (var prize in prizes)
        {
            prize.Object.IsOn = true;
            prize.EnableClick();
            prize.Object.LocalScale = new Vector2(0.6f);
            prize.Object.ScaleTo(1, 0.15f).OnRealTime();
            KzAudioPlayer.PlayOneShot(KzAudio.UIChestOpen, 0.75f);
            yield return Wait.RealSeconds(revealTime);
        }
        onChestOpened();
    }
}
