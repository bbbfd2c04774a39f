using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Tables change between versions, and players stay.</summary>
public class NewTablesTests
{
    [Fact]
    public async Task What_has_become_free_belongs_to_everybody_and_talents_that_are_no_more_give_their_points_back()
    {
        await using var server = await TestServer.Start();
        string id;
        using (var game = await server.Guest())
        {
            id = game.Id;
            await server.Set(id, player => (Laser(player).Level, player.TalentTech) = (0, new string('1', 99)));
        }
        await server.Restart();
        await server.Set(id, player => Assert.Equal((1, KzTalentTechDefine.inst.techs.Count), (Laser(player).Level, player.TalentTech.Length)));

        static ShipType Laser(Player player) => player.ShipTypes.Find(type => type.Name == "BaseLaser");
    }

    [Theory]
    [InlineData("MajorQuestMission", "0,999,0,0", "0,240,1,1")]
    [InlineData("MajorQuestBaseLevel", "99,3,0", "60,1,1")]
    [InlineData("MajorQuestBaseLevel", "20,3,0", "20,3,0")]
    public async Task Who_stands_behind_the_end_of_a_shorter_chain_of_quests_has_done_the_last(string chain, string before, string after)
    {
        await using var server = await TestServer.Start();
        string id;
        using (var game = await server.Guest()) await server.Set(id = game.Id, player => Purse.StateOf(player, chain).Text = before);
        await server.Restart();
        await server.Set(id, player => Assert.Equal(after, Purse.StateOf(player, chain).Text));
    }
}
