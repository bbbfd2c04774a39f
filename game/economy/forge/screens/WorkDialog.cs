using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A dialog that shows costs, takes them at the press of a button, and lets a bar run while the result is made.</summary>
public abstract class WorkDialog : TavoModalDialog
{
    const float pulseTime = 0.25f;

    public Image imageCreateProgess, imageCreateIcon;
    public SceneObject panelNormal, panelCreating, panelBG, buttonCancel;
    public ConsumeGridListPanel consumeGridListPanel;
    public Text textAccountAmount;

    readonly ForgeWork work = new();
    AmountChangeList acList;

    protected abstract TavoNetButton buttonStart { get; }
    protected abstract bool Check(out string errorMsg);
    protected abstract void Begin();

    protected static T Open<T>() where T : WorkDialog
    {
        TavoModalDialogManager.ExitWindowIncludeAbove(typeof(T).Name, ModalDialogExitCode.No);
        return TavoModalDialogManager.ShowWindow(typeof(T).Name).Get<T>();
    }

    protected override void Created() => buttonStart.AddListener(OnClickStart, button => Check(out button.errorMsg), KzUIUtils.ButtonClickError);
    protected override void Disabled() => work.Stop();

    protected void ShowCosts(ConsumeList costs)
    {
        ShowCreating(false);
        acList = costs.ToAmountList(RewardClazz.Account);
        consumeGridListPanel.Show(costs.Cull(RewardClazz.Account), _ => SetState());
        SetState();
    }

    protected virtual void SetState()
    {
        buttonStart.UpdateState();
        consumeGridListPanel.Refresh(stateOnly: true);
        textAccountAmount.Content = acList.ToString();
    }

    void OnClickStart(TavoButton button)
    {
        if (!work.isRunning && Check(out button.errorMsg)) Begin();
    }

    // ---- the show ----

    /// <param name="onEnd">Hears whether it has really been made.</param>
    protected void Work(TavoRequest request, Sprite result, float time, KzAudio sound, Action<bool> onEnd)
    {
        ShowCreating(true);
        imageCreateIcon.Sprite = result;
        imageCreateIcon.Object.LocalScale = imageCreateProgess.Object.LocalScale = Vector2.One;
        var fillTime = time - pulseTime;
        if (fillTime < 0)
        {
            imageCreateIcon.Alpha = 1;
            imageCreateProgess.FillAmount = 1;
            Pulse();
        }
        else
        {
            imageCreateIcon.Alpha = 0.2f;
            imageCreateProgess.FillAmount = 0;
            imageCreateIcon.FadeTo(1, fillTime / 2).OnRealTime().Tag(this);
            imageCreateProgess.FillTo(1, fillTime).OnRealTime().Tag(this).OnDone(Pulse);
        }
        Tween.After(fillTime < 0 ? pulseTime / 2 : fillTime, () => KzAudioPlayer.PlayOneShot(sound)).OnRealTime().Tag(this);
        work.Begin(this, request, Math.Max(time, pulseTime), isMade =>
        {
            ShowCreating(false);
            onEnd(isMade);
        });
    }

    void Pulse()
    {
        imageCreateProgess.Object.ScaleTo(1.2f, pulseTime / 4).Loop(LoopKind.BackAndForth, 2).OnRealTime().Tag(this);
        imageCreateIcon.Object.ScaleTo(1.1f, pulseTime / 4).Loop(LoopKind.BackAndForth, 2).OnRealTime().Tag(this);
    }

    void ShowCreating(bool isCreating)
    {
        Tween.Kill(this);
        panelCreating.IsOn = isCreating;
        panelNormal.IsOn = panelBG.IsOn = buttonCancel.IsOn = buttonStart.Object.IsOn = !isCreating;
    }
}
