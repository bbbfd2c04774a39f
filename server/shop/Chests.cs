using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What can come out of a chest. The game draws, by the player's level of content; the rows are the bounds.</summary>
static class Chests
{
    const int leastBlueprints = 100;

    /// <param name="lucky">The rows from which the game draws when luck has gathered over many chests.</param>
    /// <param name="lists">For all other draws: each comes from one of these lists.</param>
    /// <param name="draws">How many prizes there are. Luck that breaks out gives one of them.</param>
    public static IEnumerable<Chance> Chances(Request request, ConfigChest.Item[]? lucky, ConfigChest.Item[][] lists, int draws = 1)
    {
        var luck = lucky != null && Luck.HasBrokenOut(request) ? 1f / draws : 0;
        var plain = lists.SelectMany(rows => Chances(request.Player, rows, (1 - luck) / lists.Length));
        return luck > 0 ? plain.Concat(Chances(request.Player, lucky!, luck)) : plain;
    }

    // A row with a negative chance takes what the others leave.
    static IEnumerable<Chance> Chances(Player player, ConfigChest.Item[] rows, float share)
    {
        var rest = 100 - rows.Where(row => row.prob > 0).Sum(row => row.prob);
        return rows.Select(row => Of(player, row) with { Odds = share * (row.prob < 0 ? rest : row.prob) / 100 });
    }

    static Chance Of(Player player, ConfigChest.Item row) => row.type switch
    {
        "Part" => Chance.PartOf(row.quality),
        "Money" => Chance.Money((int)(row.addition * player.Base.Level) + row.max / 100 * 100),
        // Beginners get parts first, and then enough blueprints to build something.
        _ when !StarChart.IsPassed(player, 0, ConstTutorial.unitBlueprintOpenMission) => Chance.PartOf(row.quality),
        _ when !StarChart.IsPassed(player, 0, ConstTutorial.skillUnitOpenMission) => Chance.Blueprints(Math.Max(leastBlueprints, row.max)),
        _ => Chance.Blueprints(row.max),
    };
}
