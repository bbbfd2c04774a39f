using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>OneOff: made anew each time. PlayLoop, PlayOneTime: made with the model and played when asked for. Always: runs all the time.</summary>
public enum EffectPlayMode { OneOff, PlayLoop, PlayOneTime, Always }

/// <summary>An effect that a model, a skin or a projectile plays by name.</summary>
[XmlRoot("Effect")]
public class InfoEffect
{
    [XmlAttribute] public string name;
    [XmlAttribute] public string effectType = "", effectName = "", key = "";
    [XmlAttribute] public EffectPlayMode playMode;

    /// <summary>Seconds from the effect's beginning until what it accompanies happens.</summary>
    [XmlAttribute] public float execTimePoint = 1;

    /// <summary>The point of the model at which it plays; empty for its middle.</summary>
    [XmlAttribute] public string pointOn = "";

    /// <summary>Moves with the model.</summary>
    [XmlAttribute] public bool attachOn = true;
    [XmlAttribute] public float referenceDuration = 1, requireDuration;
}

[XmlRoot("EffectList")]
public class InfoEffectList : TavoXmlDictionary_Item<InfoEffect>
{
    public InfoEffect Get(string name) => this.GetValueOrDefault(name);

    /// <summary>Adds the effects of another list. A name that is there already is an error.</summary>
    public void Copy(InfoEffectList other)
    {
        foreach (var (name, effect) in other) Add(name, effect);
    }

    /// <summary>Adds the effects of another list. Of two with the same name the other list's stays.</summary>
    public void Merge(InfoEffectList other)
    {
        if (other == null) return;
        foreach (var (name, effect) in other) this[name] = effect;
    }
}
