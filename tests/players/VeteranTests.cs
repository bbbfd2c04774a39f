using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Players;

public sealed class VeteranTests
{
    [Fact]
    public void The_game_finds_nothing_to_repair_in_a_veteran()
    {
        using var game = LiveGame.BeginAsVeteran();
        game.ExpectServerToAgree();
        Assert.Equal(Veteran.Level, KzWorldData.playerBase.level);
        Assert.All(Enumerable.Range(1, 6), id => Assert.True(KzWorldData.customUnits.Get(id).slots.Count >= 8));
    }
}
