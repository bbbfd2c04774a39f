using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A reward that is taken by tapping its cell: grey until it is earned, beating while it waits, ticked afterwards.</summary>
public class RewardGridClaimButton : RewardGridPanel
{
    public enum State { Locked, Active, Claimed }

    public Material matGrayUI;
    public SceneObject goStateClaimed, goStateActive;

    /// <summary>What the button's owner recognises it by.</summary>
    [NotAuthored] public object userData;
    [NotAuthored] public Action<object, TavoButton> onClickClaim;

    public State state { get; private set; }
    public TavoNetButton button { get; private set; }

    protected override void Created()
    {
        button = Object.GetOrAdd<TavoNetButton>();
        button.AddListener(OnClick, null, null);
    }

    public override void Show(IReward reward) => Show(reward, State.Locked);

    public void Show(IReward reward, State state)
    {
        this.reward = reward;
        Refresh(state);
    }

    public void Refresh(State state)
    {
        this.state = state;
        Refresh();
    }

    public override void Refresh()
    {
        base.Refresh();
        RefreshState(state);
    }

    public void RefreshState(State state)
    {
        this.state = state;
        if (imageIcon != null) imageIcon.Material = state == State.Locked ? matGrayUI : null;
        if (imageGlow != null) imageGlow.Object.IsOn = state != State.Locked;
        Cells.Switch(goStateClaimed, state == State.Claimed);
        Cells.Switch(goStateActive, state == State.Active);

        Tween.Kill(this);
        if (state == State.Active) Beat();
        else Object.ScaleTo(1, 0.1f).OnRealTime().Tag(this);
    }

    void Beat()
    {
        Object.LocalScale = Vector2.One;
        var swell = Object.ScaleTo(1.1f, 0.2f).Ease(Ease.InOutBounce).Loop(LoopKind.BackAndForth, 2);
        new TweenSequence().Then(swell).Idle(0.1f).Loop().OnRealTime().Tag(this);
    }

    void OnClick(TavoButton pressed)
    {
        if (state == State.Active) onClickClaim?.Invoke(userData, pressed);
        else if (state == State.Claimed) KzUIUtils.PopText(this, TavoLocalization.GetUI("Default", "ClaimStateClaimed"));
    }
}
