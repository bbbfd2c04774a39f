using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// One line that slides in from the left, rests, and leaves to the right. What comes meanwhile waits its turn. No screen uses it at
/// present.
/// </summary>
public class TavoMsgScrollSimple : Component
{
    const float animTime = 0.25f;
    static TavoMsgScrollSimple inst;

    public Text textMsg;

    /// <summary>Seconds from the first to the last that is seen of a message.</summary>
    public float duration = 5.5f;

    float show, hideStart, hideEnd;

    /// <summary>How far the line is on its way; 0 when there is nothing to tell.</summary>
    float value;

    // True from the moment a message is given: of several that wait only one may go next.
    bool isBusy => Tween.Count(this) > 0;

    protected override void Created() => inst = this;

    protected override void Destroyed()
    {
        if (inst == this) inst = null;
    }

    protected override void Start()
    {
        if (textMsg == null) textMsg = Get<Text>();
        var rect = Object.Rect;
        show = rect.AnchoredPosition.X;
        (hideStart, hideEnd) = (-rect.SizeDelta.X, rect.SizeDelta.X);
        MoveTo(hideStart);
    }

    void MoveTo(float x) => Object.Rect.AnchoredPosition = Object.Rect.AnchoredPosition with { X = x };

    /// <summary>Shows a text of the scene, by its key.</summary>
    public static void ShowMsg(string msg)
    {
        if (inst != null) inst.Show(TavoLocalization.GetScene(msg));
    }

    public void Show(string msg)
    {
        if (textMsg == null) return;
        var isResting = value > animTime && value < duration - animTime;
        if (isResting && textMsg.Content == msg) Go(animTime, duration, duration);    // it stays longer
        else if (isBusy)
        {
            if (isResting) Hide();
            else if (value <= animTime) Run(HideWhenSeen());
            Run(ShowWhenFree(msg));
        }
        else
        {
            textMsg.Content = msg;
            MoveTo(hideStart);
            Go(0, duration, duration);
        }
    }

    IEnumerator HideWhenSeen()
    {
        while (value <= animTime) yield return null;
        Hide();
    }

    IEnumerator ShowWhenFree(string msg)
    {
        while (isBusy) yield return null;
        Show(msg);
    }

    void Hide() => Go(duration - animTime, duration, animTime);

    void Go(float from, float to, float time)
    {
        Tween.Kill(this);
        Tween.Number(from, to, time, _OnUpdate).OnRealTime().Tag(this).OnDone(() => value = 0);
    }

    void _OnUpdate(float v)
    {
        value = v;
        MoveTo(v < animTime ? Maths.Lerp(hideStart, show, v / animTime) :
            v > duration - animTime ? Maths.Lerp(show, hideEnd, (v - (duration - animTime)) / animTime) : show);
    }
}
