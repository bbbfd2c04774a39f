using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The markup that draws an icon inside a text, by name.</summary>
[XmlRoot("InlineIcon")]
public class ConfigInlineIcon : TavoXmlDictionary_ItemValue, ITavoConfigInlineIcon
{
    public static ConfigInlineIcon _ = [];
    public static bool Init() => TableFile.Load<ConfigInlineIcon>("Data/Config", "InlineIcon", table => _ = table);
    public static string Get(string name) => _.GetValueOrDefault(name, "");
    public string GetIconText(string name) => Get(name);
}
