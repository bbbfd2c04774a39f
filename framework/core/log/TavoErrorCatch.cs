using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Shows a tip for whatever goes wrong, and reports each fault once to those who can mend it.</summary>
public class TavoErrorCatch : Component
{
    const int charCountLimit = 150, remembered = 10;

    /// <summary>Sends a report: type, message, call stack.</summary>
    public static Action<string, string, string> logSendAPI;

    public bool showUI = true;
    public SceneObject errorTips;
    public Text textErrorMsg, textErrorMsgDetail;

    readonly Queue<string> _lastMsg = [];

    protected override void Created()
    {
        if (errorTips == null) errorTips = Object;
        if (textErrorMsg == null) textErrorMsg = Get<Text>();
        if (textErrorMsgDetail == null) textErrorMsgDetail = Get<Text>();
    }

    protected override void Enabled() => Log.Entry += Hear;
    protected override void Disabled() => Log.Entry -= Hear;
    protected override void Destroyed() => Tween.Kill(this);

    void Hear(string message, string stack, LogType type)
    {
        if (type == LogType.Log || TavoErrorMask.IsMasked(message, type)) return;
        TavoLog.HandleMessageAndTrace(ref message, ref stack);
        if (showUI) ShowTip(message, type);
        TavoLog.HandleColorForPureText(ref message, ref stack);
        Send(type.ToString(), message, stack);
    }

    void ShowTip(string message, LogType type)
    {
        if (textErrorMsg == null) return;
        Tween.Kill(this);
        errorTips.IsOn = true;
        var tip = $"Bug found: {type},{message}";
        textErrorMsg.Content = tip.Length > charCountLimit ? tip[..charCountLimit] : tip;
        textErrorMsg.Color = type == LogType.Warning ? TavoLogUIText.yellow : TavoLogUIText.red;
        Tween.To(textErrorMsg, () => textErrorMsg.Alpha, a => textErrorMsg.Alpha = a, 0, 1).Delay(9).Tag(this);
        Tween.After(10, HideTip).Tag(this);
    }

    void HideTip()
    {
        textErrorMsg.Content = "";
        // The tips may be this very object. Switched off, it would hear of no further error.
        if (errorTips != Object) errorTips.IsOn = false;
    }

    // Sends each report once. It is noted as sent before that, since sending may itself log the same error.
    void Send(string type, string message, string stack)
    {
        var report = $"{type}: {message}\n{stack}";
        if (logSendAPI == null || _lastMsg.Contains(report)) return;
        _lastMsg.Enqueue(report);
        if (_lastMsg.Count > remembered) _lastMsg.Dequeue();
        logSendAPI(type, message, stack);
    }
}
