using Lampwarden.Game;
using ChestLuck = Lampwarden.Game.DtrlPlayerStateGoodLuckOpenChest;

namespace Lampwarden.Server;

/// <summary>The luck that gathers over chests of one kind, and the rows from which the game draws when it breaks out.</summary>
sealed record LuckOfChests(string State, ConfigGoodLuckOpenChest Rules, ConfigChest.Item[] Rows)
{
    static ConfigChest chests => ConfigChest._;

    public static LuckOfChests Free => new(ChestLuck.stateName_GoodLuckOpenFreeVedioChest, chests.GoodLuckOpenFreeVedioChest, chests.GoodLuck);
    public static LuckOfChests Victory =>
        new(ChestLuck.stateName_GoodLuckOpenDoubleRewardChest, chests.GoodLuckOpenDoubleRewardChest, chests.GoodLuck);

    public static LuckOfChests InShop(bool isPart, bool isBill) => (isPart, isBill) switch
    {
        (true, true) => new(ChestLuck.stateName_GoodLuckOpenPartChestBill, chests.GoodLuckOpenPartChestBill, chests.GoodLuck),
        (true, _) => new(ChestLuck.stateName_GoodLuckOpenPartChest, chests.GoodLuckOpenPartChest, chests.GoodLuck),
        (_, true) => new(ChestLuck.stateName_GoodLuckOpenBlueprintChestBill, chests.GoodLuckOpenBlueprintChestBill, chests.GoodLuckBlueprint),
        _ => new(ChestLuck.stateName_GoodLuckOpenBlueprintChest, chests.GoodLuckOpenBlueprintChest, chests.GoodLuckBlueprint),
    };
}

/// <summary>What can come out of a chest. The game draws; the rows are the bounds.</summary>
static class Chests
{
    const int leastBlueprints = 100;

    /// <param name="luck">Null where there is none.</param>
    /// <param name="draws">How many prizes there are. Luck that breaks out gives one of them.</param>
    public static IEnumerable<Chance> Chances(Request request, ConfigChest.Item[] rows, ContentLevels levels, LuckOfChests? luck, int draws = 1)
    {
        var hasBrokenOut = luck != null && GatheredLuck.HasBrokenOut(
            request, luck.State, draws * luck.Rules.step, luck.Rules.point, luck.Rules.cdHourMin);
        var share = hasBrokenOut ? 1f / draws : 0;
        // Of ten at once, each comes from any row.
        var opening = draws > 1 ? ContentLevels.At(KzConst.MaxCLevel) : levels;
        var plain = Chances(request.Player, rows, 1 - share);
        return hasBrokenOut ? plain.Concat(Chances(request.Player, luck!.Rows, share)) : plain;

        // A row with a negative chance takes what the others leave.
        IEnumerable<Chance> Chances(Player player, ConfigChest.Item[] rows, float share)
        {
            var odds = rows.Select(row => Math.Max(0, row.prob) / 100 * opening.Share(row.IsOpen)).ToList();
            return rows.SelectMany((row, i) => Of(player, row, levels)
                .Select(chance => chance with { Odds = share * chance.Odds * (row.prob < 0 ? 1 - odds.Sum() : odds[i]) }))
                .Where(chance => chance.Odds > 0);
        }
    }

    static IEnumerable<Chance> Of(Player player, ConfigChest.Item row, ContentLevels levels) => row.type switch
    {
        "Part" => [Chance.PartOf(row.quality, levels)],
        "Money" => [Money((int)(row.addition * player.Base.Level), row)],
        // Beginners get parts first, and then enough blueprints to build something plain.
        _ when !StarChart.IsPassed(player, 0, ConstTutorial.unitBlueprintOpenMission) => [Chance.PartOf(row.quality, levels)],
        _ when !StarChart.IsPassed(player, 0, ConstTutorial.skillUnitOpenMission) =>
            Blueprints(UnitRarity.Normal, Math.Max(leastBlueprints, row.min), Math.Max(leastBlueprints, row.max)),
        _ => Blueprints(row.rarity, row.min, row.max),
    };

    // Those of one ship, which is as rare as the row says.
    static IEnumerable<Chance> Blueprints(UnitRarity rarity, int min, int max)
    {
        var ships = InfoGenericUnitResearch.researchDict.Values.Where(ship => rarity == UnitRarity._All || ship.rarity == rarity).ToList();
        return ships.Select(ship => new Chance(RewardClazz.Blueprint, ship.name, max, Odds: ship.prob / ships.Sum(other => other.prob))
        {
            Average = (min + max) / 2f / max, Kind = Chance.AnyBlueprint,
        });
    }

    /// <summary>Doubts that chests hold the blueprints of one ship again and again.</summary>
    public static void NoteShips(Request request, int draws, IEnumerable<Chance> chances)
    {
        var found = (request.Find<ShipTypeRecords.Blueprints[]>("blueprintAdds") ?? []).ToLookup(gain => gain.Id, gain => (double)gain.Amount);
        foreach (var ship in chances.Where(chance => chance.Clazz == RewardClazz.Blueprint).GroupBy(chance => chance.Name))
            Luck.Of(request.Player).Note(request, $"{ship.Key} in chests", draws * ship.Sum(chance => chance.Usual),
                found[InfoGenericUnitResearch.Get(ship.Key).id].Sum(), ship.Max(chance => chance.AtOnce));
    }

    static Chance Money(int ofLevel, ConfigChest.Item row)
    {
        var most = ofLevel + row.max / 100 * 100;
        return Chance.Money(most) with { Average = (ofLevel + (row.min + row.max) / 2f) / most };
    }
}
