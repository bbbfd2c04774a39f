using System.Text;

namespace Lampwarden.Server;

/// <summary>Names that players would take for each other: of other case, or with letters of other alphabets that are drawn alike.</summary>
static class LookalikeNames
{
    // Latin, Cyrillic and Greek. The large I and the small l are a single stroke, too.
    static readonly string[] alike =
    [
        "AaАаΑ", "BВΒ", "CcСс", "EeЕеΕ", "HНΗ", "iі", "IlІΙӀ", "JjЈј", "KКΚκ", "MМΜ", "NΝ", "OoОоΟο", "PpРр", "SsЅѕ", "TТΤ", "XxХхΧ",
        "YyУуΥ", "ZΖ",
    ];

    /// <summary>Whoever has a name that looks like this one, except the player; null when nobody has.</summary>
    public static string? Owner(Store store, string name, string player) =>
        store.Value<string>($"SELECT id FROM players WHERE nickName GLOB {Pattern(name)} AND id <> {player}");

    // For each letter all that it could be in another name. What has a meaning in a pattern is in no name.
    static string Pattern(string name) => string.Concat(name.EnumerateRunes().Select(letter =>
        $"[{Rune.ToLowerInvariant(letter)}{Rune.ToUpperInvariant(letter)}{string.Concat(alike.Where(group => group.Contains(letter.ToString())))}]"));
}
