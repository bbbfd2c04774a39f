using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>The effect that a use begins with, and the one for the moment that it leads up to.</summary>
[XmlRoot("UseEffect")]
public class InfoUseEffect
{
    [XmlAttribute] public string effect = "", onExecEffect = "";
}

[XmlRoot("UseAnim")]
public class InfoUseAnim
{
    [XmlAttribute] public string anim = "", onExecEffect = "";
}
