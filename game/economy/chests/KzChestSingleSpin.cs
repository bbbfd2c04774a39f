using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A strip of prizes runs past a pointer for as long as the server takes, then slows down and stops on the one that was drawn.</summary>
public class KzChestSingleSpin : Component
{
    const float gridSize = 110, gridInter = 15, space = gridSize + gridInter;
    const float runSpeed = 1500, lastSpeed = 300, scaleAtPointer = 1.5f, longestFrame = 0.5f;

    public SceneObject randomGridNode, goSpinArrow, goSpinTips, skipAnimRspWaiting;
    public Text textTtemDesc;
    public Toggle toggleSkipAnim;
    public KzChestItem skipAnimItem;

    /// <summary>Flares up behind the prize, in its colour.</summary>
    public Image imageShine;

    KzChestItem[] cells;
    KzChestItem prizeCell;
    TavoRequest request;
    Action onChestOpened;
    bool isRunning, isStopping;
    float stopTimer;

    // The cells run from the right edge to the left one, and the pointer stands at 0.
    float edge => gridSize * 0.5f + space * (cells.Length / 2);

    // How long the strip takes to stop: as long as slowing down evenly takes from the edge to the pointer.
    float stopTime => edge / ((runSpeed + lastSpeed) * 0.5f);

    protected override void Created()
    {
        cells = [.. randomGridNode.OfChildren<KzChestItem>()];
        for (var i = 0; i < cells.Length; i++) cells[i].x = -edge + space * i;
        toggleSkipAnim.Object.IsOn = false;
        toggleSkipAnim.ValueChanged += OnSkipChanged;
    }

    protected override void Enabled() => toggleSkipAnim.SetSilently(KzOption.skipChestAnim);
    protected override void Disabled() => isRunning = false;

    static void OnSkipChanged(bool isSkipped)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzOption.skipChestAnim.Set(isSkipped);
    }

    public void Spin(List<IReward> showList, int resultIndex, TavoRequest request, Action onChestOpened)
    {
        this.request = request;
        this.onChestOpened = onChestOpened;
        bool isSkipped = KzOption.skipChestAnim;
        randomGridNode.IsOn = goSpinArrow.IsOn = goSpinTips.IsOn = !isSkipped;
        toggleSkipAnim.Object.IsOn = skipAnimItem.Object.IsOn = skipAnimRspWaiting.IsOn = false;
        textTtemDesc.Content = "";
        Tween.Kill(this);
        imageShine.Alpha = 0;
        if (isSkipped) Run(RevealAtOnce(showList[resultIndex]));
        else StartRun(showList, resultIndex);
    }

    // ---- the strip ----

    void StartRun(List<IReward> showList, int resultIndex)
    {
        var order = TavoRandom.CreateDisorderNumberArray(showList.Count);
        for (var i = 0; i < cells.Length; i++)
        {
            cells[i].Show(showList[order[i]]);
            cells[i].cg.Alpha = 1;
        }
        var prizeIndex = Array.IndexOf(order, resultIndex);
        prizeCell = cells[prizeIndex];
        // The prize begins at the right edge, and the others stand in their order before it.
        for (var i = 0; i < cells.Length; i++) cells[i].x = edge - space * ((prizeIndex - i + cells.Length) % cells.Length);
        isRunning = true;
        isStopping = false;
        Magnify();
    }

    protected override void Frame()
    {
        if (!isRunning || Clock.RealDelta > longestFrame) return;
        var isHurried = Input.Touches.Any(static touch => touch.Phase == TouchPhase.Began);
        var time = Clock.RealDelta * (isHurried ? 2 : 1);
        if (isStopping) SlowDown(time);
        else RunFreely(time);
        Magnify();
    }

    void RunFreely(float time)
    {
        var before = prizeCell.x;
        Move(runSpeed * time);
        var hasComeRound = prizeCell.x > before;
        if (hasComeRound && request.isRspOK)
        {
            isStopping = true;
            stopTimer = stopTime;
        }
    }

    void SlowDown(float time)
    {
        stopTimer -= time;
        var way = float.Lerp(lastSpeed, runSpeed, Math.Clamp(stopTimer / stopTime, 0, 1)) * time;
        var arrives = way >= prizeCell.x;
        Move(arrives ? prizeCell.x : way);
        if (arrives) EndRun();
    }

    void Move(float way)
    {
        foreach (var cell in cells)
        {
            var x = cell.x - way;
            if (cell.x > 0 && x < 0) KzAudioPlayer.PlayOneShot(KzAudio.UIChestRoll);
            cell.x = x < -edge ? x + 2 * edge : x;
        }
    }

    // The cell under the pointer is the largest, and lies over its neighbours.
    void Magnify()
    {
        foreach (var cell in cells)
        {
            var distance = MathF.Abs(cell.x);
            cell.Object.LocalScale = new Vector2(float.Lerp(scaleAtPointer, 1, Math.Min(1, distance / (space * 1.5f))));
            if (distance <= space / 2 && randomGridNode.LastChild != cell.Object) cell.Object.MakeLast();
        }
    }

    void EndRun()
    {
        isRunning = goSpinTips.IsOn = goSpinArrow.IsOn = false;
        foreach (var cell in cells)
            if (cell != prizeCell) cell.cg.FadeTo(0, 0.3f).OnRealTime().Tag(this);
        Celebrate(prizeCell);
        HandOver(prizeCell);
    }

    // ---- without the strip ----

    IEnumerator RevealAtOnce(IReward prize)
    {
        for (var waited = 0f; !request.isRspOK; waited += Clock.RealDelta)
        {
            skipAnimRspWaiting.IsOn = waited > 0.5f;
            yield return null;
        }
        skipAnimRspWaiting.IsOn = false;
        skipAnimItem.Object.IsOn = true;
        skipAnimItem.Show(prize);
        skipAnimItem.Object.LocalScale = Vector2.Zero;
        Celebrate(skipAnimItem);
        yield return skipAnimItem.Object.ScaleTo(scaleAtPointer, 0.3f).Ease(Ease.OutBack).OnRealTime().Tag(this);
        HandOver(skipAnimItem);
    }

    // ---- the prize ----

    void Celebrate(KzChestItem prize)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIChestOpen);
        imageShine.Color = prize.color;
        imageShine.FadeTo(0.45f, 0.6f).OnRealTime().Tag(this);
        imageShine.Object.LocalScale = new Vector2(0.3f);
        imageShine.Object.ScaleTo(1, 0.3f).OnRealTime().Tag(this);
    }

    void HandOver(KzChestItem prize)
    {
        prize.EnableClick();
        textTtemDesc.Content = prize.desc;
        textTtemDesc.Color = prize.color;
        toggleSkipAnim.Object.IsOn = true;
        onChestOpened();
    }
}
