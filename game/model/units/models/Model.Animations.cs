using Lampwarden.Engine;

namespace Lampwarden.Game;

public partial class Model
{
    const int endless = -1;

    Animator[] animators = [];
    SpriteAnim[] spriteAnims = [];

    public Animator animator => animators.Length == 0 ? null : animators[0];

    InfoAnim AnimNamed(string name) => string.IsNullOrEmpty(name) ? null : infoModel?.animList.Get(name);

    /// <param name="onExec">Called at the moment that the animation is played for; at once when the model has none of that name.</param>
    public InfoAnim UseAnim(string animName, Action onExec)
    {
        var info = AnimNamed(animName);
        if (info != null) PlayAnim(info);
        CallAfter(info?.execTimePoint ?? 0, onExec);
        return info;
    }

    public void UseAnimStop(string animName)
    {
        if (AnimNamed(animName) is { } info) StopAnim(info);
    }

    public void PlayAnim(InfoAnim info)
    {
        var loops = info.type == AnimType.Loop;
        if (info.isSpriteAnim)
        {
            foreach (var frames in spriteAnims)
            {
                if (frames.animName != info.name) continue;
                frames.PlayAnim(loops ? endless : 1);
                return;
            }
            return;
        }
        foreach (var each in animators)
        {
            if (!Plays(each, info)) continue;
            if (loops) each.SetBool(info.parameter, true);
            else each.SetTrigger(info.parameter);
        }
    }

    /// <summary>Stops an animation, if it is a loop.</summary>
    public void StopAnim(InfoAnim info)
    {
        if (info.type != AnimType.Loop) return;
        if (info.isSpriteAnim)
        {
            foreach (var frames in spriteAnims)
                if (frames.animName == info.name) frames.StopAnim();
            return;
        }
        foreach (var each in animators)
            if (Plays(each, info)) each.SetBool(info.parameter, false);
    }

    bool Plays(Animator candidate, InfoAnim info) => info.animator == "" ? candidate == animator : candidate.Name == info.animator;

    // ---- for models that are one sprite animation ----

    public void PlaySpriteAnim()
    {
        if (spriteAnims.Length > 0) spriteAnims[0].PlayAnim(1);
    }

    public bool IsSpriteAnimPlaying() => spriteAnims.Length > 0 && spriteAnims[0].IsPlay();
}
