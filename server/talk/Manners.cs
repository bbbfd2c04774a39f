using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>How players may call themselves and their ships, and what they may say to each other. Forbidden words are forbidden in every language.</summary>
sealed class Manners
{
    const int longestShipName = 40;

    readonly TavoBadWordMask words = new();

    public Manners()
    {
        foreach (var language in MailTexts.Languages) words.Init(Resources.Load<string>($"Data/Lang/{language}/BadWord"));
    }

    public bool IsClean(string text) => words.Check(text);

    public bool IsNickName(string name) => KzUtils.NameFault(name, words) == null;

    /// <summary>Ships are called by their hulls at first, so more is allowed than for players.</summary>
    public string ShipName(string name) => name.Length <= longestShipName && name.IndexOfAny(['<', '>', '|', '\n']) < 0 && IsClean(name) ? name : throw new Refusal("Not a name for a ship.");
}
