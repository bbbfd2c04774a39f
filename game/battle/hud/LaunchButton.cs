using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A button of the battle's lower panel, from which something is dragged into a lane. A preview flies ahead of the finger,
/// and the lane under it lights up.
/// </summary>
public abstract class LaunchButton : Component, IPointerDown, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>How far ahead the preview is, so that the finger does not hide it.</summary>
    const float aimAhead = 400;
    const float previewDepth = -9, pulseTime = 0.2f, dimShare = 0.45f;
    const float halfBreath = 1, faintestFrame = 0.5f, settleTime = 0.1f;
    const int noLane = -1;

    protected enum Look { Unready, Ready, Lit }

    public Image imageIcon, imageFrame;

    /// <summary>Pulses when what the player has waited for is ready.</summary>
    public Image imageLight;
    public Sprite spriteNormal, spriteNoPoint, spriteHighlight;
    public SceneObject panelDisable;
    public bool disable;

    public Kz2PlayerBuilding building { get; protected set; }
    public bool beginDrag { get; private set; }

    /// <summary>What flies ahead of the finger in a drag; none for a button that has nothing to drag.</summary>
    protected SceneObject preview;

    bool lastReadyState, isBreathing;
    int _curSelectWay = noLane;

    protected static LaunchStyle style => LaunchHud.current.style;

    /// <summary>Whether the only thing that the button launches is on the field already: nothing to touch for now.</summary>
    protected virtual bool isOut => false;

    /// <summary>Why there is nothing to launch for now, as a text of the battle; null when there is, or when the reason is plain to see.</summary>
    protected abstract string refusal { get; }

    /// <summary>Called when a drag begins; false refuses it.</summary>
    protected abstract bool TakeUp();

    /// <summary>Called when the finger lets go over a lane.</summary>
    protected abstract void Drop(int lane, Vector2 point);

    /// <summary>Called when the drag is over, wherever it ended.</summary>
    protected virtual void PutDown() { }

    // A drag begins with a touch, so both are answered here.
    public virtual void OnPointerDown(PointerEvent data)
    {
        if (!disable && !beginDrag && !KzBattle.isGameStop && refusal is { } reason) LaunchHud.current.Refuse(reason);
    }

    // ---- dragging ----

    public void OnBeginDrag(PointerEvent data)
    {
        if (disable || KzBattle.isGameStop || !TakeUp())
        {
            data.Dragged = null;
            return;
        }
        beginDrag = preview.IsOn = true;
        OnDrag(data);
    }

    public void OnDrag(PointerEvent data)
    {
        if (!beginDrag) return;
        var point = AimOf(data);
        preview.Position = new Vector3(point, previewDepth);
        LaunchHud.current.ShowChannelAreas();
        var area = Kz2ChannelArea.At(point);
        _curSelectWay = area != null ? area.channelIdx : noLane;
        if (area != null) area.Highlight(true);
    }

    public void OnEndDrag(PointerEvent data)
    {
        if (!beginDrag) return;

        // A drop counts only in the lane that the player has seen lit.
        var point = AimOf(data);
        var area = Kz2ChannelArea.At(AimOf(data));
        if (area != null && area.channelIdx == _curSelectWay && !KzBattle.isGameStop) Drop(_curSelectWay, point);
        CancelDrag();
    }

    protected void CancelDrag()
    {
        if (!beginDrag) return;
        beginDrag = false;
        if (preview != null) preview.IsOn = false;
        if (LaunchHud.current != null) LaunchHud.current.HideChannelAreas();
        PutDown();
    }

    protected override void Disabled() => CancelDrag();

    static Vector2 AimOf(PointerEvent data) =>
        BattleCamera.instance.Get<Camera>().ToWorld(data.Position).AsVector2() + new Vector2(0, aimAhead);

    // ---- looks ----

    protected static Sprite IconOf(string folder, string name) =>
        TavoResourceManager.instance.LoadAsset<Sprite>(folder, name) ?? TavoResourceManager.instance.LoadAsset<Sprite>("GUI/CommonIcon", "None");

    protected static SceneObject HiddenCopyOf(string template)
    {
        var thing = TavoResourceManager.instance.LoadAsset<Template>("Prefab/BattleMisc", template).Copy();
        thing.IsOn = false;
        return thing;
    }

    /// <summary>Makes the mark that is dragged in place of a ship.</summary>
    protected void MakeMark(string template)
    {
        preview = HiddenCopyOf(template);
        preview.LocalScale *= style.MarkScale;
    }

    protected void Show(Look look)
    {
        imageFrame.Sprite = look switch { Look.Lit => spriteHighlight, Look.Ready => spriteNormal, _ => spriteNoPoint };
        imageIcon.Alpha = look == Look.Unready || isOut ? dimShare : 1;
        Breathe(look == Look.Lit && style.BreathesWhenLit);
    }

    // The frame fades and brightens in real time: a lesson slows the battle just when the player holds a button.
    void Breathe(bool yes)
    {
        if (isBreathing == yes) return;
        isBreathing = yes;
        Tween.Kill(imageFrame);
        if (yes) imageFrame.FadeTo(faintestFrame, halfBreath).Ease(Ease.InOutQuad).Loop(LoopKind.BackAndForth).OnRealTime();
        else imageFrame.FadeTo(1, settleTime).OnRealTime();
    }

    /// <summary>Pulses once each time it becomes ready.</summary>
    protected void NoteReady(bool isReady)
    {
        if (isReady && !lastReadyState && style.FlashesWhenReady)
        {
            Tween.Kill(imageLight);
            imageLight.Alpha = 0;
            imageLight.FadeTo(1, pulseTime).Loop(LoopKind.BackAndForth, 2);
        }
        lastReadyState = isReady;
    }

    public void SetLightEnable(bool yes)
    {
        imageLight.On = yes;
        if (yes) lastReadyState = false;
    }
}

/// <summary>A launch button that has to be waited for: a mask over it runs out.</summary>
public abstract class CoolingLaunchButton : LaunchButton
{
    protected static readonly Color waitingMask = new(0.15f, 0.15f, 0.15f, 0.7f), activeMask = new(0, 0.8f, 1, 0.4f);

    public Image imageCDMask;

    protected void Show(Look look, Color mask, float covered)
    {
        Show(look);
        imageCDMask.Color = mask;
        imageCDMask.FillAmount = covered;
    }
}
