using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What can come out of a chest. The game draws, by the player's level of content; the rows are the bounds.</summary>
static class Chests
{
    const int leastBlueprints = 100;

    public static IEnumerable<Chance> Chances(Player player, ConfigChest.Item[] rows) => rows.Select(row => row.type switch
    {
        "Part" => Chance.PartOf(row.quality),
        "Money" => Chance.Money((int)(row.addition * player.Base.Level) + row.max / 100 * 100),
        // Beginners get parts first, and then enough blueprints to build something.
        _ when !StarChart.IsPassed(player, 0, ConstTutorial.unitBlueprintOpenMission) => Chance.PartOf(row.quality),
        _ when !StarChart.IsPassed(player, 0, ConstTutorial.skillUnitOpenMission) => Chance.Blueprints(Math.Max(leastBlueprints, row.max)),
        _ => Chance.Blueprints(row.max),
    });
}
