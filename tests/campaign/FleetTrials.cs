using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// Cruise fleets that dice have put together against those of another player. The server does not believe a victory over a fleet that is
/// far stronger than the player's own; here one sees how much stronger those are that were really beaten.
/// </summary>
static class FleetTrials
{
    const int Places = 5;

    static readonly string[] squadrons =
    [
        "Human_Fighter", "Human_Frigate", "Human_Cruiser", "Human_SmallTank", "Human_Tank", "Human_Shootgun", "Human_BattleShip", "Human_Flash",
        "Human_Ranger", "Human_Bomber", "Human_Fortress", "Human_Boss1", "Human_Boss2", "Human_Boss3",
    ];

    /// <returns>0 when the server believed every victory.</returns>
    public static int Play(int battles, int seed)
    {
        using var game = new WholeGame();
        var dice = new Random(seed);
        game.Cruise(playerLevel: 25, battles: 1);
        var past = new Veteran();
        using var rival = Task.Run(() => Rival.Arrive(game.Server.Live, past)).Result;
        Task.Run(() => rival.Sail(score: 1)).Wait();
        for (var battle = 0; battle < battles; battle++)
        {
            var level = dice.Next(30, ConfigCommon._.PlayerBaseMaxLevel + 1);
            var (own, theirs) = (Compose(level, dice), Compose(level, dice));
            game.Cruise(level, battles: 1, player =>
            {
                own(player);
                Luck.Of(player).Finds = [];    // he meets nobody but players, all day long
            });
            var threat = game.Server.Live.Worker.Ask(() =>
            {
                var player = game.Server.Live.Players.Get(rival.Id);
                theirs(player);
                return Opponents.Threat(Opponents.Show(game.Server.Live, rival.Id, player.CruiseFleets[0]));
            }).Result;
            var worth = game.OnServer(player => Opponents.Worth(player, player.CruiseFleets[0]));
            game.Meet(KzCruiseMode.PVP);
            game.StartCruiseBattle(seed * 1000 + battle);
            Console.WriteLine($"{WholeGame.WatchFleets()}  against {(float)threat / worth:0.00} times its own worth");
            game.Return();
        }
        return CampaignRun.TellComplaints(game) ? 0 : 1;
    }

    // Some flagships and some squadrons, neither all of the player's level.
    static Action<Player> Compose(int level, Random dice)
    {
        var flagships = Enumerable.Range(0, dice.Next(Places + 1)).Select(_ => Build(dice)).ToList();
        var types = dice.GetItems(squadrons, squadrons.Length).Distinct().Take(Places - flagships.Count).ToList();
        var (partLevel, squadronLevel, stars) = (Level(), Level(), dice.Next(4));
        return player =>
        {
            player.Parts.Clear();
            player.CustomUnits.Clear();
            foreach (var ship in flagships)
            {
                foreach (var (slot, part) in ship)
                {
                    (part.level, part.star) = (partLevel, Math.Min(stars, ConfigCommon._.PartMaxStar[part.quality]));
                    Shipyard.Give(player, part);
                    if (slot != "") player.CustomUnits[^1].Slots.Add(new ShipSlot { Name = slot, Part = player.Parts[^1].Id });
                }
            }
            foreach (var type in player.ShipTypes.Where(type => types.Contains(type.Name))) type.Level = squadronLevel;
            var empty = Places - flagships.Count;
            player.FleetInUse.CustomUnits = [0, 0, 0];
            player.CruiseFleets[0].CustomUnits = [.. player.CustomUnits.Select(ship => ship.Id), .. new int[empty]];
            player.CruiseFleets[0].Units = [.. Enumerable.Repeat("", Places - types.Count), .. types];
        };

        int Level() => Math.Max(1, (int)(level * (0.3 + 0.7 * dice.NextDouble())));
    }

    /// <summary>Puts any part that fits into each slot of any hull.</summary>
    static List<(string Slot, DataPart Part)> Build(Random dice)
    {
        var hull = Any(PartSub.MainFrame, "");
        var model = Resources.Load<Template>("Model/" + PartDefine.GetModelRefName(hull)).Original;
        return [("", PartRandom.CreatePart_DefaultQPI(hull)),
            .. model.AllBelow<Slot>(inactiveToo: true).Select(slot => (slot.Name, PartRandom.CreatePart_DefaultQPI(Any(slot.slotEnable, hull))))];

        string Any(PartSub kind, string hull)
        {
            string[] fitting = [.. PartDefine.Names.Where(name => PartDefine.GetSub(name) == kind &&
                (PartDefine.GetItem(name).limitMainFrame is not { } hulls || hulls.Contains(hull)))];
            return fitting[dice.Next(fitting.Length)];
        }
    }
}
