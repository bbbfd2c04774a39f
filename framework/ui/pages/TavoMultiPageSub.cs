using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A page of a frame. It fades in and out by itself.</summary>
public class TavoMultiPageSub : Component
{
    /// <summary>How long the page fades, in seconds.</summary>
    public float time = 0.1f;

    CanvasGroup canvasGroup => Get<CanvasGroup>();

    /// <summary>Called when the page is about to be seen.</summary>
    public virtual void OnShow() { }

    public virtual void OnHide() => Tween.Kill(this);

    public virtual void Hide(bool fade, Action action)
    {
        Tween.Kill(this);
        if (fade && time > 0.0001f)
        {
            Fade(1, 0).OnDone(() =>
            {
                OnHide();
                SetAlpha(0);
                Object.IsOn = false;
                action?.Invoke();
            });
            return;
        }
        Object.IsOn = false;
        OnHide();
        action?.Invoke();
    }

    public virtual void Show(bool fade)
    {
        Tween.Kill(this);
        var fades = fade && time > 0.00001f;
        SetAlpha(fades ? 0 : 1);
        Object.IsOn = true;
        OnShow();
        if (fades) Fade(0, 1);
    }

    /// <summary>The new page comes when this one has gone.</summary>
    public void ChangeTo(TavoMultiPageSub newSub, bool fade) => Hide(fade, () => newSub.Show(fade));

    Tween Fade(float from, float to) => Tween.Number(from, to, time, SetAlpha).OnRealTime().Tag(this);

    void SetAlpha(float alpha)
    {
        if (canvasGroup != null) canvasGroup.Alpha = alpha;
    }

    internal void BackToTop()
    {
        if (Object.GetBelow<ScrollView>(inactiveToo: true) is { } list) list.Position = Vector2.One;
    }
}
