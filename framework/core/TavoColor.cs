using System.Globalization;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Colours as eight hex digits RRGGBBAA, as tables and texts hold them.</summary>
public static class TavoColor
{
    public static Color Alpha(Color c, float a) => c.WithAlpha(a);

    public static Color HexToColor(int hex)
    {
        var bits = (uint)hex;
        return new Color((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
    }

    public static Color HexStrToColor(string hex) => HexToColor(int.Parse(hex, NumberStyles.AllowHexSpecifier));

    public static string ColorToHexStr(Color color) => color.ToString();
}
