namespace Lampwarden.Game;

// What a skill shows on its unit's model. A name is looked for among the skill's own effects first, then among the model's.
public abstract partial class Skill
{
    Dictionary<string, Effect> effectPlays;
    Delayed<Action> followUps;

    Model model => unit != null ? unit.model : null;

    void MakeEffects()
    {
        if (model == null) return;
        foreach (var (effectName, info) in infoSkill.infoEffectList)
        {
            if (info.playMode == EffectPlayMode.OneOff) continue;
            var effect = model.CreateEffect(info);
            if (effect == null) continue;
            Keep(effect.Object);
            if (info.playMode != EffectPlayMode.Always) (effectPlays ??= [])[effectName] = effect;
        }
    }

    Effect Kept(string effectName) => effectPlays?.GetValueOrDefault(effectName);

    public Effect PlayEffect(string name)
    {
        var effect = Kept(name);
        if (effect != null) effect.Play();
        return effect;
    }

    public void StopEffect(string name)
    {
        var effect = Kept(name);
        if (effect != null) effect.Stop();
    }

    public Effect UseEffect(string name)
    {
        if (model == null) return null;
        var own = infoSkill.infoEffectList.Get(name);
        var info = own ?? model.infoEffectList.Get(name);
        if (info == null || info.playMode == EffectPlayMode.Always) return null;
        if (info.playMode == EffectPlayMode.OneOff) return model.CreateEffect(info);
        return own != null ? PlayEffect(name) : model.PlayEffect(name);
    }

    /// <summary>Animation and effect, with nothing waiting for them. Every cast shows them; kinds that act without casts call this.</summary>
    protected virtual void ShowUse() => UseAnimAndEffect(null);

    /// <summary>Plays the skill's animation and effect, and calls <paramref name="onExec"/> at the moment that they lead up to.</summary>
    public void UseAnimAndEffect(Action onExec)
    {
        if (infoSkill.infoUseAnim.anim != "" && model != null)
        {
            model.UseAnim(infoSkill.infoUseAnim.anim, onExec);
            onExec = null;
        }
        PlayUseEffect(onExec);
    }

    public void UseAnimAndEffectStop()
    {
        if (model == null) return;
        if (infoSkill.infoUseAnim.anim != "") model.UseAnimStop(infoSkill.infoUseAnim.anim);
        var effectName = infoSkill.infoUseEffect.effect;
        if (effectName == "") return;
        if (Kept(effectName) != null) StopEffect(effectName);
        else model.StopEffect(effectName);
    }

    void PlayUseEffect(Action onExec)
    {
        var use = infoSkill.infoUseEffect;
        if (infoSkill.infoEffectList.Get(use.effect) is { } own)
        {
            var hasFollowUp = onExec != null || use.onExecEffect != "";
            if (hasFollowUp && own.execTimePoint > 0) (followUps ??= Later<Action>(FollowUp, realTime: true)).Add(own.execTimePoint, onExec);
            else FollowUp(onExec);
            UseEffect(use.effect);
        }
        else if (model != null && model.infoEffectList.Get(use.effect) != null) model.UseEffect(use, onExec);
        else FollowUp(onExec);
    }

    void FollowUp(Action onExec)
    {
        onExec?.Invoke();
        if (infoSkill.infoUseEffect.onExecEffect != "") UseEffect(infoSkill.infoUseEffect.onExecEffect);
    }
}
