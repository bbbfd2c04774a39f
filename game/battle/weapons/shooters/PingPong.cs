using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Whose turn it is among some fire points: 0, 1, 2, 1, 0, 1 … or, switched off, always the first.</summary>
public class PingPong
{
    bool isOn = true;
    int step = 1;

    public int index { get; private set; }

    public void Read(XmlNode definition) => isOn = TavoXmlUtils.ReadAttrBool(definition, "firePointPingPong", isOn);

    public void Reset(int start = 0)
    {
        index = start;
        step = 1;
    }

    public void Step(int count)
    {
        if (!isOn || count < 2) return;
        if (index + step >= count || index + step < 0) step = -step;
        index += step;
    }
}
