using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class GrowthQuestTests
{
    [Fact]
    public async Task A_step_of_growth_is_paid_once_the_player_has_had_what_it_asks_for_even_if_that_is_sold()
    {
        const int step = 12;    // six parts of quality 2
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => Purse.StateOf(player, "MajorQuestGrowth").Text = $"{step},0,0");
        Assert.Equal(0, await game.Code("playerStates.setStrOne", $$"""{"playerStateStr":{"id":3,"s":"{{step}},6,0","old":"{{step}},0,0"} }"""));
        var claim = $$"""
            {"quest":{"type":"MajorGrowth","id":{{step}}},"playerStateStr":{"id":3,"s":"{{step + 1}},0,0","old":"{{step}},6,0"} }
            """;
        Assert.Equal(RspCode.Doubted, await game.Code("quest.claimMajor", claim));
        await server.Set(game, player => player.Parts.AddRange(
            Enumerable.Range(1, 6).Select(id => new OwnedPart { Id = id, Name = "AP_Iron_B", Quality = 2, Level = 1 })));
        Assert.Equal(0, await game.Code("parts.userFlagSet", """{"partUserFlagSet":{"id":1,"userFlag":"1"} }"""));
        await server.Set(game, player => player.Parts.Clear());
        Assert.Equal(0, await game.Code("quest.claimMajor", claim));
    }
}
