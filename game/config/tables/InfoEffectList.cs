using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An effect that a model, a skin or a projectile plays by name.</summary>
[XmlRoot("Effect")]
public class InfoEffect
{
    [XmlAttribute] public string name, effectType = "", effectName = "";
}

[XmlRoot("EffectList")]
public class InfoEffectList : TavoXmlDictionary_Item<InfoEffect>
{
    /// <summary>Of two with one name the merged one stays.</summary>
    public void Merge(InfoEffectList other)
    {
        if (other == null) return;
        foreach (var (name, effect) in other) this[name] = effect;
    }
}
