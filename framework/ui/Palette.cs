using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>The colours that mean something, for scripts. Their values stand in content/GUI/Styles.xml.</summary>
public static class Palette
{
    /// <summary>The player's own, and what is active.</summary>
    public static Color Cyan => Styles.Color("cyan");

    /// <summary>Rewards, prices, and what waits to be done.</summary>
    public static Color Amber => Styles.Color("amber");

    /// <summary>Enemies, refusals, and what is short.</summary>
    public static Color Red => Styles.Color("red");

    /// <summary>Gains, and what is fulfilled.</summary>
    public static Color Green => Styles.Color("green");

    /// <summary>What is off or still to come.</summary>
    public static Color Faint => Styles.Color("text3");

    /// <summary>The words with the markup that shows them in this colour.</summary>
    public static string Write(this Color color, string words) => $"<color=#{color}>{words}</color>";
}
