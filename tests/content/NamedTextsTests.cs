using Lampwarden.Engine;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Content;

/// <summary>A text that only a rare event asks for is missed by nobody until a player meets it.</summary>
public sealed class NamedTextsTests
{
    [Fact]
    public void Every_text_that_the_game_asks_for_by_its_plain_name_is_there()
    {
        Tables.Load();
        var mistakes = new Mistakes();
        CodeNames.Check(mistakes);
        Assert.Empty(mistakes.Lines);
    }
}
