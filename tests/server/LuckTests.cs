using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Honest players, who want one thing and go for it every day.</summary>
public class LuckTests
{
    [Theory]
    [InlineData(RewardClazz.Blueprint)]
    [InlineData(RewardClazz.PlayerItem)]
    public async Task Whoever_sweeps_one_mission_for_what_lies_there_is_believed(RewardClazz clazz)
    {
        const int days = 200, sweeps = 10;
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var mission = Enumerable.Range(1, 240).First(id => InfoMissionDrop.GetReward(0, id)?.clazz == clazz);
        var (drop, number) = (InfoMissionDrop.GetReward(0, mission), KzUtils.GetBigMissionId(KzGameMode.Mission, 0, mission));
        var (record, id) = clazz == RewardClazz.Blueprint
            ? ("blueprintAdds", InfoGenericUnitResearch.Get(drop.name).id)
            : ("playerItemAdds", InfoPlayerItem.Get(drop.name).id);
        var (token, had) = (InfoPlayerItem.Get(PlayerItemName.FastFightToken).id, 0);
        for (var day = 0; day < days; day++, had += sweeps / 2 * drop.amount, server.Now += TimeSpan.FromDays(1))
        {
            await server.Set(game, player =>
            {
                StarChart.Win(player, difficulty: 0, mission, stars: 3);
                player.Items.Find(item => item.Id == token).Amount = sweeps;
                player.Info.Fuel = 60;
                player.MissionCounters.Clear();
            });
            // It lies there every second time.
            Assert.Equal(0, await game.Code("mission.fastFight", $$"""
                {"mission":{"mode":"Mission","label":"{{KzUtils.GetMissionStr(KzGameMode.Mission, 0, mission)}}","id":{{mission}},"diffcult":0,
                 "star":3,"fightCount":{{sweeps}}},
                 "playerItemCosts":[{"id":{{token}},"old":{{sweeps}},"amount":{{sweeps}}}],
                 "fuelCost":{"oldFuel":60,"oldFuelRefreshTS":"","fuelCost":60},
                 "missionCounterSets":[{"id":0,"m":{{number}},"oldm":-1,"c":{{sweeps}},"oldc":0}],
                 "{{record}}":[{"id":{{id}},"name":"{{drop.name}}","old":{{had}},"amount":{{sweeps / 2 * drop.amount}}}]}
                """));
        }
    }
}
