using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Turns sounds or music on and off. It is dead in battles that are drawn with low effects or save power.</summary>
[Needs(typeof(Button))]
public abstract class KzOptionAudioButton(TavoPerfBool option) : Component
{
    /// <summary>Lit while it is on.</summary>
    public SceneObject highlight;

    static bool isDead => SystemOptionHelper.displayEffectLevel >= DisplayEffectLevel.Low;

    protected override void Created() => Get<Button>().Click += OnClick;

    protected override void Enabled()
    {
        Get<Button>().Interactable = !isDead;
        highlight.IsOn = !isDead && option;
    }

    void OnClick()
    {
        if (isDead) return;
        option.value = !option;
        KzAudioPlayer.ApplyOption();
        highlight.IsOn = option;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
    }
}

public class KzOptionSoundButton() : KzOptionAudioButton(KzOption.soundEnable);
public class KzOptionMusicButton() : KzOptionAudioButton(KzOption.musicEnable);

/// <summary>Opens the choice of how rich battles look.</summary>
[Needs(typeof(Button))]
public class KzOptionDisplayEffectButton : Component
{
    protected override void Created() => Get<Button>().Click += () =>
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzMsgBoxDisplayEffectOption.Show();
    };
}
