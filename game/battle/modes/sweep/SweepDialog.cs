using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Waits for the answer to a sweep, and shows battle by battle what it has brought. Nothing can be touched until the last is seen.</summary>
public abstract class SweepDialog : ModalDialogMoveShow
{
    const float fadeTime = 0.15f, recordTime = 0.3f;

    public Text textMissionTitle;
    public SceneObject goWaiting, goResult;
    public ScrollView scrollRect;

    List<KzFastFightRecordPanel> recordList;
    readonly InputHold input = new();

    /// <summary>The rewards of each battle.</summary>
    protected abstract List<List<IReward>> records { get; }

    /// <summary>What the dialog shows after the last battle's row.</summary>
    protected virtual IEnumerator ShowEnd()
    {
        yield break;
    }

    protected virtual void ShowRecord(KzFastFightRecordPanel row, int index) => row.Show(records[index]);

    protected override void Created()
    {
        recordList = goResult.AllBelow<KzFastFightRecordPanel>(inactiveToo: true);
        for (var i = 0; i < recordList.Count; i++) recordList[i].textTitle.Content = "#" + (i + 1);
    }

    protected void Await(TavoRequest sweep, string title)
    {
        BlockInput(true);
        textMissionTitle.Content = title;
        foreach (var record in recordList) record.Object.IsOn = false;
        KeepRoomFor(Math.Min(records.Count, recordList.Count));
        goResult.IsOn = false;
        goWaiting.IsOn = true;
        goWaiting.Get<CanvasGroup>().Alpha = 1;
        Run(Follow(sweep));
    }

    // The plate has its size before the first row comes.
    void KeepRoomFor(int rows)
    {
        var list = recordList[0].Object.Parent.Get<VerticalGroup>();
        Object.GetBelow<RoomForRows>().Least = list.Padding.Top + rows * (recordList[0].Object.Rect.Height + list.Spacing);
    }

    IEnumerator Follow(TavoRequest request)
    {
        yield return Answers.Await(request);
        if (request.isRspOK) yield return Reveal();
        BlockInput(false);
        if (request.isRspOK) yield break;
        Answers.TellFailure(request);
        Exit(ModalDialogExitCode.Close);
    }

    IEnumerator Reveal()
    {
        goWaiting.Get<CanvasGroup>().FadeTo(0, fadeTime).OnRealTime().OnDone(() => goWaiting.IsOn = false);
        yield return null;
        goResult.IsOn = true;
        yield return Wait.RealSeconds(fadeTime);
        for (var i = 0; i < Math.Min(records.Count, recordList.Count); i++)
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
            ShowRecord(recordList[i], i);
            yield return LingerAtEnd(recordTime);
        }
        yield return ShowEnd();
    }

    protected IEnumerator LingerAtEnd(float seconds)
    {
        yield return null;    // the list has grown
        scrollRect.Position = Vector2.Zero;
        yield return Wait.RealSeconds(seconds);
    }

    // A new login closes the dialog in the middle of all this.
    protected override void Disabled() => BlockInput(false);

    void BlockInput(bool yes)
    {
        input.Set(yes);
        BalancePanel.isHeld = yes;
    }
}

/// <summary>One battle of a sweep.</summary>
public class KzFastFightRecordPanel : Component
{
    public Text textTitle;
    public RewardGridListPanel panelRewardList;

    public void Show(List<IReward> rewards)
    {
        Object.IsOn = true;
        panelRewardList.Show(WithMoneyInOne(rewards));
    }

    // What a battle pays and what was found in it may both be money. Two such cells would only puzzle.
    static List<IReward> WithMoneyInOne(List<IReward> rewards)
    {
        List<IReward> shown = [];
        foreach (var reward in rewards)
        {
            var same = reward is RewardAccount ? shown.FindIndex(other => other is RewardAccount && other.name == reward.name) : -1;
            if (same < 0) shown.Add(reward);
            else shown[same] = RewardAccount.MergeAndCreateNewOne((RewardAccount)shown[same], (RewardAccount)reward);
        }
        return shown;
    }
}
