using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Shown until one request succeeds.</summary>
public class TavoRTRequestWaitingPanel : Component
{
    public ITavoRequest request;
    public object data;

    protected override void Created()
    {
        if (request == null) Object.IsOn = false;
    }

    public virtual void Show(ITavoRequest request, object data)
    {
        this.request = request;
        this.data = data;
        request.AddRspSucc(OnRspSucc).AddRspFail(OnRspFail);
        if (Object.Rect is { } rect) rect.LocalPosition = Vector2.Zero;
        Object.IsOn = true;
    }

    protected virtual void OnRspSucc(ITavoRequest request)
    {
        Object.IsOn = false;
        OnRspFail(request);
    }

    protected virtual void OnRspFail(ITavoRequest request)
    {
        this.request = null;
        data = null;
    }
}

/// <summary>Shows that something is awaited, then what has come, or why nothing has.</summary>
public class TavoRequestWaitingController : Component
{
    /// <summary>How the screen judges a good answer.</summary>
    public readonly struct SuccProcessResult(bool succ, string msg)
    {
        public readonly bool succ = succ;
        public readonly string msg = msg;
    }

    public SceneObject waiting, error, target;
    public Text textErrorMsg;
    public Func<ITavoRequest, SuccProcessResult> onSuccProcess;

    public void StartRequest(ITavoRequest request, Func<ITavoRequest, SuccProcessResult> onSuccProcess)
    {
        this.onSuccProcess = onSuccProcess;
        request.AddRspSucc(OnRspSucc).AddRspFail(OnRspFail);
        ShowOnly(waiting);
    }

    public void SkipAndShow() => ShowOnly(target);

    protected virtual void OnRspSucc(ITavoRequest request)
    {
        ShowOnly(target);
        if (onSuccProcess == null) return;
        try
        {
            var result = onSuccProcess(request);
            if (!result.succ) ShowError(result.msg);
        }
        catch (Exception ex)
        {
            TavoLog.Error("TavoRequestWaitingController: ex=" + ex.Message, ex.StackTrace, this);
            ShowError("");
        }
    }

    protected virtual void OnRspFail(ITavoRequest request) => ShowError(RspCode.GetMsg(request.rspCode));

    void ShowError(string msg)
    {
        ShowOnly(error);
        if (textErrorMsg != null) textErrorMsg.Content = msg;
    }

    void ShowOnly(SceneObject one)
    {
        foreach (var thing in (ReadOnlySpan<SceneObject>)[waiting, error, target])
            if (thing != null) thing.IsOn = thing == one;
    }
}

/// <summary>Comes into sight only when it stays for a while.</summary>
public class ShowLater : Component
{
    public float delay = 1, fadeTime = 0.2f;

    protected override void Enabled()
    {
        var group = Object.Get<CanvasGroup>();
        group.Alpha = 0;
        group.FadeTo(1, fadeTime).Delay(delay).OnRealTime().Tag(this);
    }

    protected override void Disabled() => Tween.Kill(this);
}
