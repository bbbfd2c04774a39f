using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The colours and the style of one side.</summary>
public class InfoFaction
{
    public int faction;
    public Color mainColor;
    public Style Style;
}
