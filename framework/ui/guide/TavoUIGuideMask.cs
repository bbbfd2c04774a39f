using System.Numerics;
using Lampwarden.Engine;
using static Lampwarden.Framework.TavoUIGuideInputActionType;

namespace Lampwarden.Framework;

/// <summary>
/// Lies over the whole screen and lets through only what the step asks for. When the player cannot do that, since the
/// control is not there, any touch will do.
/// </summary>
[Needs(typeof(Image))]
public class TavoUIGuideMask : Component, IPointerClick, IPointerDown, IPointerUp, IBeginDrag, IDrag, IEndDrag, IDrop
{
    const float dragFadeTime = 0.15f, pauseAfterInput = 1, patience = 3;

    protected TavoUIGuideFocus[] focus;
    protected Action onLeave;
    protected bool inputValid;
    protected Image _imageMask;
    protected TavoUIGuideInfoMask infoMask;

    float _maskAlpha;
    bool _drag, _finish;
    float lostFor;    // how long there has been nothing to touch

    /// <summary>There is something that the player can do.</summary>
    internal bool takesInput => inputValid && infoMask.inputAction is not (None or Press) && (onLeave != null || lostFor == 0);

    bool isLost => infoMask.inputAction switch
    {
        Click or DownUp => from.isValid && !from.CanBeTouched,
        Drag => !from.CanBeTouched || !to.CanBeTouched,
        _ => false,
    };

    protected override void Created()
    {
        _imageMask = Get<Image>();
        _maskAlpha = _imageMask.Alpha;
    }

    public virtual void Hide()
    {
        Tween.Kill(this);
        Object.IsOn = false;
    }

    /// <summary>Covers the screen; the step has yet to begin.</summary>
    public virtual void Show()
    {
        Object.IsOn = true;
        _imageMask.Alpha = _maskAlpha;    // a drag may have left it faded
        focus = null;
        inputValid = _drag = _finish = false;
    }

    /// <param name="onLeave">Called when the player has done it; null when the step ends for another reason.</param>
    /// <param name="inputDelay">Seconds in which nothing is taken yet.</param>
    public virtual void Execute(TavoUIGuideFocus[] focus, TavoUIGuideInfoMask infoMask, Action onLeave, float inputDelay)
    {
        this.focus = focus;
        this.infoMask = infoMask;
        this.onLeave = onLeave;
        inputValid = _drag = _finish = false;
        lostFor = 0;
        if (inputDelay > 0) Tween.After(inputDelay, () => inputValid = true).OnRealTime().Tag(this);
        else inputValid = true;
    }

    bool Takes(TavoUIGuideInputActionType input) => inputValid && !_finish && infoMask.inputAction == input;

    TavoUIGuideFocus from => focus[0];
    TavoUIGuideFocus to => focus[1];

    /// <summary>Where the step would now take a touch; for a drag, from and to.</summary>
    public IEnumerable<Vector2> Asked => isOpen ? focus.Where(area => area.CanBeTouched).Select(area => area.position) : [];

    /// <summary>Whether a touch that begins there would now reach what the step points at.</summary>
    public bool LetsThrough(Vector2 point) => isOpen && from.CanBeTouched && from.IsTouchedAt(point);

    bool isOpen => Object.IsActive && focus != null && inputValid && !_finish;

    protected override void Frame()
    {
        if (inputValid) lostFor = isLost ? lostFor + Clock.RealDelta : 0;
    }

    void Finish()
    {
        _finish = true;
        if (onLeave != null) onLeave();
        else Tween.After(pauseAfterInput, TakeAgain).OnRealTime().Tag(this);
    }

    // Takes touches again: what the player has done may not have led anywhere.
    void TakeAgain()
    {
        _finish = false;
        FadeMask(_maskAlpha);
    }

    // ---- touches ----

    public virtual void OnPointerClick(PointerEvent data)
    {
        if (Takes(Click)) PassTouch(data, PointerAction.Click);
    }

    public virtual void OnPointerDown(PointerEvent data)
    {
        if (Takes(TouchAnywhere) || inputValid && !_finish && lostFor > patience) Finish();
        else if (Takes(DownUp) && from.isValid && from.IsTouchedAt(data.Position)) Pass(from.target, PointerAction.Down, data);
    }

    public virtual void OnPointerUp(PointerEvent data)
    {
        OnEndDrag(data);
        if (Takes(DownUp)) PassTouch(data, PointerAction.Up);
    }

    void PassTouch(PointerEvent data, PointerAction action)
    {
        if (!from.isValid) Finish();
        else if (lostFor == 0 && from.IsTouchedAt(data.Position))
        {
            Pass(from.target, action, data);
            Finish();
        }
    }

    // Hands the event to the target itself, whatever lies on it; without a target, to whatever is there.
    bool Pass(SceneObject target, PointerAction action, PointerEvent data)
    {
        if (target != null && Pointer.Deliver(target, action, data)) return true;
        foreach (var hit in Pointer.HitsAt(data.Position))
            if (hit != Object && (target == null || hit.IsOrIsBelow(target)))
                for (var at = hit; at != null; at = at.Parent)
                    if (Pointer.Deliver(at, action, data)) return true;
        return false;
    }

    // ---- drags ----

    public virtual void OnBeginDrag(PointerEvent data)
    {
        if (!Takes(Drag) || lostFor > 0 || !from.IsTouchedAt(data.PressPosition)) return;
        data.Dragged = from.target;
        _drag = Pass(from.target, PointerAction.BeginDrag, data) && data.Dragged != null;
        data.Dragged = Object;
        if (_drag) FadeMask(0);
    }

    public virtual void OnDrag(PointerEvent data)
    {
        if (_drag) Pointer.Deliver(from.target, PointerAction.Drag, data);
    }

    // Called as soon as the finger is lifted: the drop that comes next would tell what lies below that the mask was dragged.
    public virtual void OnEndDrag(PointerEvent data)
    {
        if (!_drag) return;
        _drag = false;
        data.Dragged = from.target;
        if (to.IsTouchedAt(data.Position) && Pass(to.target, PointerAction.Drop, data)) Finish();
        else
        {
            Pointer.Deliver(from.target, PointerAction.EndDrag, data);
            FadeMask(_maskAlpha);
        }
        data.Dragged = null;
    }

    public virtual void OnDrop(PointerEvent data) { }

    void FadeMask(float alpha) => _imageMask.FadeTo(alpha, dragFadeTime).OnRealTime().Tag(this);
}
