using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class UnicodeSpellingTests
{
    [Theory]
    [InlineData("Zoe\u0301", "Zo\u00E9")]
    [InlineData("e\u0302\u0323", "\u1EC7")]          // both accents of a Vietnamese letter,
    [InlineData("e\u0323\u0302", "\u1EC7")]          // in either order
    [InlineData("\u1112\u1161\u11AB", "\uD55C")]     // the strokes of a Korean syllable
    [InlineData("x\u0301\u0301", "x\u0301\u0301")]   // there is no such letter
    [InlineData("\u0301 🚀", "\u0301 🚀")]
    public void A_letter_has_one_spelling(string written, string shortest) => Assert.Equal(shortest, UnicodeSpelling.Shortest(written));
}
