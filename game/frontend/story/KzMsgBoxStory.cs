using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A page of the story that fills the screen. A touch finishes the line that is being typed.</summary>
public class KzMsgBoxStory : Component, IPointerDown
{
    const float firstSilence = 0.7f, quitDelay = 2.5f;

    public Text textContent;
    public SceneObject textContinue;
    public CanvasGroup buttonQuit;
    public AudioSource audioSource;

    TypedText typed;
    float delayTimer, _nextAddTimer;

    public void Init(string name)
    {
        typed = new TypedText(TavoLocalization.Get(Common.Story, "Default", name));
        delayTimer = firstSilence;
        _nextAddTimer = 0;
        audioSource.Mute = !SystemOptionHelper.soundEnable;
        ShowTyped();
        if (buttonQuit == null) return;
        buttonQuit.Object.IsOn = false;
        buttonQuit.Alpha = 0;
        buttonQuit.FadeTo(1, 0.25f).Delay(quitDelay).OnRealTime().OnBegin(() => buttonQuit.Object.IsOn = !typed.IsComplete);
    }

    protected override void Frame()
    {
        if (typed == null || typed.IsComplete || (delayTimer -= Clock.RealDelta) > 0) return;
        if (typed.EndsLine) audioSource.Stop();
        else if (!audioSource.IsPlaying) audioSource.Play();
        if ((_nextAddTimer += Clock.RealDelta) <= KzMsgBoxDialog.charDuration) return;
        _nextAddTimer -= KzMsgBoxDialog.charDuration;
        typed.Typed++;
        ShowTyped();
    }

    public void OnPointerDown(PointerEvent data)
    {
        if (typed == null || delayTimer > 0) return;
        if (typed.IsComplete)
        {
            Get<TavoModalDialog>().Exit(ModalDialogExitCode.Ok);
            return;
        }
        typed.TypeLine();
        _nextAddTimer = 0;
        ShowTyped();
    }

    void ShowTyped()
    {
        textContent.Content = typed.ToString();
        textContinue.IsOn = typed.IsComplete;
        if (!typed.IsComplete) return;
        audioSource.Stop();
        if (buttonQuit != null) buttonQuit.Object.IsOn = false;
    }
}
