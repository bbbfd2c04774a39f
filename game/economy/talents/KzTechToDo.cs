using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>On the button that opens the talents: it turns and glows while points wait to be spent.</summary>
public class KzTechToDo : Component
{
    public Image light;
    public Text text;

    Color ownLight, ownText;
    bool renew;

    protected override void Created()
    {
        if (light != null) ownLight = light.Color;
        if (text != null) ownText = text.Color;
    }

    protected override void Enabled() => renew = true;
    public void MC_Renew() => renew = true;

    protected override void Frame()
    {
        if (!renew) return;
        renew = false;
        var hasPoints = WorldData.talentTech.techPointLeft > 0;
        var ring = Object.FirstChild;
        Get<Image>().On = ring.IsOn = hasPoints;
        if (light != null) light.Color = hasPoints ? Palette.Amber : ownLight;
        if (text != null) text.Color = hasPoints ? Palette.Amber : ownText;
        if (hasPoints && Tween.Count(ring) == 0) ring.TurnBy(360, 4).Ease(Ease.Linear).Loop(LoopKind.Onward).OnRealTime();
    }
}
