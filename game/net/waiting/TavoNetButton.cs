using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum ClickRspMode
{
    Request,
    /// <summary>Until <see cref="TavoNetButton.ManualRsp"/>.</summary>
    Manual,
    Time,
    No,
}

/// <summary>A button that sends something. While that is under way it says so and takes no second click.</summary>
public class TavoNetButton : TavoButton
{
    public SceneObject goWaitingState;
    ClickRspMode waitMode = ClickRspMode.No;
    ITavoRequest waitRequest;
    float waitTime;

    /// <summary>The wait is over; with the request, if there was one.</summary>
    public Action<TavoNetButton, ITavoRequest> onClickRsp;

    public bool inWaiting { get; private set; }

    public void AddListener(Action<TavoButton> onClick, Action<TavoNetButton, ITavoRequest> onClickRsp,
        Func<TavoButton, bool> onCheck, Action<TavoButton> onClickError)
    {
        AddListener(onClick, onCheck, onClickError);
        this.onClickRsp = onClickRsp;
    }

    // ---- how a click waits; set with the button, or by its handler when it has sent the request ----

    public void ClickRspMode_No() => SetMode(ClickRspMode.No);
    public void ClickRspMode_Time(float time) => SetMode(ClickRspMode.Time, time: time);
    public void ClickRspMode_Request(ITavoRequest request) => SetMode(ClickRspMode.Request, request);
    public void ClickRspMode_Manual(ITavoRequest request) => SetMode(ClickRspMode.Manual, request);
    public void NoticeMode() => ClickRspMode_No();
    public void NoticeMode(float time) => ClickRspMode_Time(time);
    public void RTRequestMode(ITavoRequest request) => ClickRspMode_Request(request);
    public void ANRequestMode() => ClickRspMode_No();
    public void ANRequestMode(float time) => ClickRspMode_Time(time);
    public void ANRequestMode(ITavoRequest request) => ClickRspMode_Request(request);

    void SetMode(ClickRspMode mode, ITavoRequest request = null, float time = 0)
    {
        waitMode = mode;
        waitRequest = request;
        waitTime = time;
    }

    // ---- the click ----

    protected override void OnClick()
    {
        if (!AnswerClick()) return;
        switch (waitMode)
        {
            case ClickRspMode.Request when waitRequest is { isWaitingOrNoStart: true }:
                EnterWaitingState();
                waitRequest.AddRspSucc(OnRequestRsp).AddRspFail(OnRequestRsp);
                break;
            case ClickRspMode.Manual:
                EnterWaitingState();
                break;
            case ClickRspMode.Time when waitTime > 0:
                EnterWaitingState();
                Tween.Kill(this);
                Tween.After(waitTime, ManualRsp).OnRealTime().Tag(this);
                break;
            default:
                Recheck();
                break;
        }
    }

    public void ManualRsp() => OnRequestRsp(null);

    void OnRequestRsp(ITavoRequest request)
    {
        if (IsDestroyed) return;
        if (Object.IsActive)
        {
            onClickRsp?.Invoke(this, request);
            Recheck();
        }
        LeaveWaitingState();
    }

    // ---- the look ----

    public virtual void EnterWaitingState() => SetWaiting(true);
    public virtual void LeaveWaitingState() => SetWaiting(false);

    void SetWaiting(bool isWaiting)
    {
        if (IsDestroyed || inWaiting == isWaiting) return;
        ShowWaiting(isWaiting);
    }

    void ShowWaiting(bool isWaiting)
    {
        inWaiting = isWaiting;
        button.Interactable = !isWaiting;
        if (goWaitingState == null) return;
        goWaitingState.IsOn = isWaiting;
        foreach (var part in (ReadOnlySpan<Graphic>)[imageIcon, textTips, textTitle])
            if (part != null) part.Object.IsOn = !isWaiting;
    }

    protected override void Created()
    {
        base.Created();
        if (goWaitingState == null) goWaitingState = Object.Find("Wait");
    }

    // Whoever comes back to a screen finds its buttons ready.
    protected override void Enabled()
    {
        base.Enabled();
        ShowWaiting(false);
    }

    public override void UpdateState()
    {
        if (!inWaiting) base.UpdateState();
    }

    protected override void Frame()
    {
        if (!inWaiting) base.Frame();
    }

    protected override void Destroyed()
    {
        if (!inWaiting) return;
        waitRequest?.RemoveRspSucc(OnRequestRsp).RemoveRspFail(OnRequestRsp);
        Tween.Kill(this);
    }
}
