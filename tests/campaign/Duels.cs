using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// Every fighting ship of the League against every other, at equal cost, in one lane, once from each end.
/// A result is what is left of a fleet less what is left of its enemy: +100 is a win without a scratch.
/// </summary>
static class Duels
{
    const int FairWithin = 10, LeastPoints = 24, MostPoints = 40, ShipsInRow = 5;
    const float TriangleShare = 0.9f, Patience = 120;

    public static readonly string[] Roster =
    [
        "Fighter", "Ranger", "Frigate", "Rogue", "Assassin", "Bomber", "Flash", "SmallTank", "Cruiser", "Sapper", "Flamer", "Carry",
        "Shootgun", "BattleShip", "Tank", "Fortress", "Factory", "Carrier",
    ];

    static readonly DefenceType[] classes = [DefenceType.Light, DefenceType.Middle, DefenceType.Heavy];

    /// <returns>0 when no ship is too good or too bad for its price, the class triangle holds, and nothing was logged.</returns>
    public static int Play(int[] seeds)
    {
        using var log = new LogWatch();
        Tables.Load();
        var results = new Dictionary<(string Ship, string Enemy), float>();
        foreach (var (index, ship) in Roster.Index())
        {
            foreach (var enemy in Roster[..index])
            {
                results[(ship, enemy)] = seeds.Average(seed => Fight(ship, enemy, seed) - Fight(enemy, ship, seed)) / 2;
                results[(enemy, ship)] = -results[(ship, enemy)];
            }
        }

        Console.WriteLine("| ship | vs Light | vs Middle | vs Heavy | all | likes | fears |\n|---|---|---|---|---|---|---|");
        foreach (var ship in Roster)
        {
            string[] bestFirst = [.. Roster.Where(enemy => enemy != ship).OrderByDescending(enemy => results[(ship, enemy)])];
            var byClass = classes.Select(kind => Signed(Mean(ship, Roster.Where(enemy => ClassOf(enemy) == kind))));
            Console.WriteLine($"| {ship} | {string.Join(" | ", byClass)} | {Signed(Mean(ship, Roster))} | {bestFirst[0]} | {bestFirst[^1]} |");
        }

        string[] unfair = [.. Roster.Where(ship => Math.Abs(Mean(ship, Roster)) > FairWithin)];
        var hunts = results.Where(duel => Captain.Beats(ClassOf(duel.Key.Ship), ClassOf(duel.Key.Enemy))).ToArray();
        var upsets = HuntsBetween(float.MinValue, 0);
        Console.WriteLine($"Beyond {FairWithin} over the roster: {Listed(unfair)}");
        Console.WriteLine($"The triangle holds in {hunts.Length - upsets.Length} of {hunts.Length} pairings. Upsets: {Listed(upsets)}");
        Console.WriteLine($"Narrowly: {Listed(HuntsBetween(0, FairWithin))}");
        foreach (var complaint in log.Lines.Distinct()) Console.WriteLine(complaint);
        return unfair.Length == 0 && hunts.Length - upsets.Length >= hunts.Length * TriangleShare && !log.Lines.Any() ? 0 : 1;

        string[] HuntsBetween(float above, float upTo) =>
            [.. from duel in hunts where duel.Value > above && duel.Value <= upTo select $"{duel.Key.Ship} {Signed(duel.Value)} {duel.Key.Enemy}"];

        float Mean(string ship, IEnumerable<string> enemies) => enemies.Where(enemy => enemy != ship).Average(enemy => results[(ship, enemy)]);
    }

    static string Signed(float result) => result.ToString("+0;-0;0");
    static string Listed(string[] names) => names.Length == 0 ? "none" : string.Join(", ", names);
    static DefenceType ClassOf(string ship) => SimpleUnitDefine.GetDefenceType("Human_" + ship);
    static int PriceOf(string ship) => KzUnitConfigDefine.Get("Human_" + ship).buildPoint;

    static float Fight(string ship, string enemy, int seed)
    {
        GameLoop.Rewind(seed);    // no fight depends on the ones before it
        using var lane = new TestLane();
        var (ownCount, enemyCount) = CountsAtEqualCost(PriceOf(ship), PriceOf(enemy));
        var (own, other) = (new Fleet(lane, 0, ship, ownCount), new Fleet(lane, 1, enemy, enemyCount));
        while (KzBattle.gameTimer < Patience && own.Left > 0 && other.Left > 0) lane.Step(0.5f);
        return 100 * (own.Left - other.Left);
    }

    // Ships come whole, so the two fleets are those whose costs lie nearest together.
    static (int Own, int Enemy) CountsAtEqualCost(int ownPrice, int enemyPrice)
    {
        var pairs = from own in Counts(ownPrice) from enemy in Counts(enemyPrice) select (own, enemy);
        return pairs.MinBy(pair => Math.Abs(pair.own * ownPrice - pair.enemy * enemyPrice));

        static IEnumerable<int> Counts(int price) => Enumerable.Range(1, MostPoints / price).Where(count => count * price >= LeastPoints);
    }

    sealed class Fleet
    {
        readonly (Unit Ship, int Life)[] ships;

        public Fleet(TestLane lane, int side, string name, int count)
        {
            var back = side == 0 ? -1 : 1;
            ships = new (Unit, int)[count];
            for (var i = 0; i < count; i++)
            {
                var fromMiddle = (i % ShipsInRow + 1) / 2 * (i % ShipsInRow % 2 == 0 ? 1 : -1);
                var ship = lane.Launch(side, "Human_" + name, x: fromMiddle * 150, y: back * (750 + i / ShipsInRow * 130));
                ships[i] = (ship, ship.life);
            }
        }

        /// <summary>The share of the fleet's hulls that is still there. What its ships have launched does not count.</summary>
        public float Left => ships.Average(one => one.Ship.life == one.Life && one.Ship.isAlive ? (float)one.Ship.curHp / one.Ship.hp : 0);
    }
}
