using Lampwarden.Engine;

namespace Lampwarden.Game;

// A name that the model does not know plays nothing, and whoever waits for its moment is called at once.
public partial class Model
{
    /// <summary>The effects that are made with the model and played by name.</summary>
    public readonly Dictionary<string, Effect> effectPlays = [];

    /// <summary>Effects such as lights and drones, on the children that are named after them.</summary>
    public List<Effect> effectOnChildren = [];

    void CreateLastingEffects()
    {
        foreach (var (name, info) in infoEffectList)
        {
            if (info.playMode == EffectPlayMode.OneOff) continue;
            var effect = CreateEffect(info);
            if (effect != null && info.playMode != EffectPlayMode.Always) effectPlays[name] = effect;
        }
    }

    // Ends all effects. The lasting ones stay for the next life, but not alight.
    void EndEffects()
    {
        foreach (var name in effectPlays.Keys) StopEffect(name);
        if (_effectNode == null) return;
        for (var i = _effectNode.ChildCount - 1; i >= 0; i--)
            if (_effectNode.Child(i).Get<Effect>() is { effectPlayMode: EffectPlayMode.OneOff } effect) effect.Free();
    }

    public void ShowChildEffects(bool isShown)
    {
        foreach (var effect in effectOnChildren) effect.Object.IsOn = isShown;
    }

    // ---- making ----

    public Effect CreateEffect(InfoEffect info)
    {
        var effect = info.playMode == EffectPlayMode.OneOff
            ? CreateExternalEffect(info.effectType, info.effectName, info.attachOn, info.pointOn)
            : EffectManager.CreateEffectOnModelPoint(info.effectType, info.effectName, EffectPoint(info.pointOn), faction, color, scale,
                style, mainRenderer, KzConst.sortLayerEffectOrder);
        if (effect == null) return null;
        effect.SetDuration(info.referenceDuration, info.requireDuration);
        effect.effectPlayMode = info.playMode;
        return effect;
    }

    /// <summary>Makes an effect that is not in the model's list, in the model's colour and size.</summary>
    public Effect CreateExternalEffect(string effectType, string effectSubName, bool isAttachOn, string pointOn)
    {
        var point = EffectPoint(pointOn);
        return isAttachOn
            ? EffectManager.CreateEffect(effectType, effectSubName, color, scale, style, point.Position, point.Angle,
                effectTempNode, mainRenderer, KzConst.sortLayerEffectOrder)
            : EffectManager.CreateEffect(effectType, effectSubName, color, scale, style, point.Position, point.Angle);
    }

    SceneObject EffectPoint(string name) => string.IsNullOrEmpty(name) ? effectTempNode : FindPoint_Effect(name);

    // ---- using ----

    InfoEffect EffectNamed(string name) => string.IsNullOrEmpty(name) ? null : infoEffectList.Get(name);

    public Effect UseEffect(string effectName) => EffectNamed(effectName) switch
    {
        null => null,
        { playMode: EffectPlayMode.OneOff } info => CreateEffect(info),
        _ => PlayEffect(effectName),
    };

    /// <param name="onExec">Called at the moment that the effect is played for.</param>
    public Effect UseEffect(string effectName, Action onExec)
    {
        var effect = UseEffect(effectName);
        CallAfter(EffectNamed(effectName)?.execTimePoint ?? 0, onExec);
        return effect;
    }

    /// <summary>Plays an effect, and a second one at the moment that the first is played for.</summary>
    public Effect UseEffect(InfoUseEffect infoUseEffect, Action onExec)
    {
        if (!string.IsNullOrEmpty(infoUseEffect.onExecEffect)) onExec += Using(infoUseEffect.onExecEffect);
        return UseEffect(infoUseEffect.effect, onExec);
    }

    Action Using(string effectName) => () => UseEffect(effectName);

    public void UseEffectStop(string effectName)
    {
        if (EffectNamed(effectName) != null) StopEffect(effectName);
    }

    public void UseEffectStop(InfoUseEffect infoUseEffect) => UseEffectStop(infoUseEffect.effect);

    public Effect PlayEffect(string name)
    {
        if (effectPlays.TryGetValue(name, out var effect)) effect.Play();
        return effect;
    }

    /// <summary>Stops an effect, if it is a loop.</summary>
    public Effect StopEffect(string name)
    {
        if (effectPlays.TryGetValue(name, out var effect) && effect.effectPlayMode == EffectPlayMode.PlayLoop) effect.Stop();
        return effect;
    }
}
