using System.Collections.ObjectModel;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The colours and the style of one side. Its file is named after its number.</summary>
[XmlRoot("Faction")]
public class InfoFaction
{
    public string Name;
    public ulong CapitalPlanetId;

    // The faction's colours as RRGGBBAA; only the first must be there.
    public string MainColor, HighlightColor, LightColor, FocusColor, FocusLightColor, FocusHighlightColor, SecondColor;

    /// <summary>Units take the sprite of their name with this number after it, where there is one; 0 for the plain ones.</summary>
    public int DefaultPartLooks;
    public Style Style;

    [XmlIgnore] public int faction;
    [XmlIgnore] public Color mainColor, highlightColor, lightColor, secondColor, focusColor, focusHighlightColor, focusLightColor;

    public static ReadOnlyDictionary<int, InfoFaction> factions { get; private set; }

    public static bool Init() => TableFile.Load(nameof(InfoFaction), () =>
    {
        var found = new Dictionary<int, InfoFaction>();
        TavoResourceManager.instance.LoadAllXmlData<InfoFaction>("Data/Info/Faction", (file, faction) =>
        {
            if (faction?.MainColor == null) throw new FormatException($"Faction/{file}.xml cannot be read or has no MainColor.");
            if (!int.TryParse(file, out faction.faction))
                throw new FormatException($"Faction/{file}.xml is not named after the number of a faction.");
            faction.ReadColors();
            found.Add(faction.faction, faction);
        }, true);
        factions = found.AsReadOnly();
        return true;
    });

    void ReadColors()
    {
        static Color Read(string text) => string.IsNullOrEmpty(text) ? Color.Clear : TavoColor.HexStrToColor(text);
        mainColor = TavoColor.HexStrToColor(MainColor);
        highlightColor = Read(HighlightColor);
        lightColor = Read(LightColor);
        secondColor = Read(SecondColor);
        focusColor = Read(FocusColor);
        focusHighlightColor = Read(FocusHighlightColor);
        focusLightColor = Read(FocusLightColor);
    }
}
