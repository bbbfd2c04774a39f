using System.Collections;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A row of reward cells. Its object's layout group places them.</summary>
public class RewardGridListPanel : Component
{
    public Template gridTemplate;
    [NotAuthored] public readonly List<RewardGridPanel> grids = [];

    public void Show(IEnumerable<IReward> rewards)
    {
        Clear();
        foreach (var reward in rewards ?? []) Add(reward);
    }

    public void Add(IReward reward) => Add(reward, gridTemplate);

    protected void Add(IReward reward, Template template)
    {
        var cell = Cells.Add<RewardGridPanel>(template, Object);
        cell.Show(reward);
        grids.Add(cell);
    }

    public void Clear() => Cells.Clear(Object, grids);

    public virtual void Refresh(bool stateOnly)
    {
        foreach (var cell in grids)
        {
            if (stateOnly) cell.RefreshState();
            else cell.Refresh();
        }
    }
}

/// <summary>A row whose rewards look different once they are taken, or while they are out of reach.</summary>
public class RewardGridListPanel_State : RewardGridListPanel
{
    public Template gridTemplateStateOff;

    public void Show(IEnumerable<IReward> rewards, bool state)
    {
        Clear();
        foreach (var reward in rewards ?? []) Add(reward, state);
    }

    public void Add(IReward reward, bool state) => Add(reward, state ? gridTemplate : gridTemplateStateOff);
}

/// <summary>More reward cells than a plate holds, in a window that scrolls.</summary>
public class RewardGridScrollListPanel : Component
{
    public Template gridTemplate;
    public SceneObject gridsNode;
    public ScrollView scrollRect;
    [NotAuthored] public readonly List<RewardGridPanel> grids = [];

    public void Show(IEnumerable<IReward> rewards)
    {
        Clear();
        foreach (var reward in rewards) Add(reward);
    }

    public void Add(IReward reward)
    {
        var cell = Cells.Add<RewardGridPanel>(gridTemplate, gridsNode);
        cell.Show(reward);
        grids.Add(cell);
    }

    public void Clear()
    {
        grids.Clear();
        foreach (var child in gridsNode.Children) child.Destroy();
    }

    /// <summary>Shows one reward after another. Each arrives with a sound, and the window follows the newest. The caller runs it.</summary>
    public IEnumerator ShowOneByOne(IEnumerable<IReward> rewards)
    {
        Clear();
        yield return Wait.RealSeconds(0.05f);
        foreach (var reward in rewards)
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
            Add(reward);
            scrollRect.Position = Vector2.Zero;
            yield return Wait.RealSeconds(0.1f);
        }
        scrollRect.Position = Vector2.Zero;
    }
}
