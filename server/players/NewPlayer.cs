using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What a player begins with, beside what <see cref="NewTables"/> gives to everybody.</summary>
static class NewPlayer
{
    const string firstShip = "Human_Cruiser", firstTurret = "Human_TurretNormal", firstSkill = "BaseLaser";
    public const int FirstMoney = 3000, FirstBills = 50;

    public static void Begin(Player player)
    {
        player.Base.Level = 1;
        (player.Account.Money, player.Account.Bill) = (FirstMoney, FirstBills);
        player.Info.Fuel = ConfigMisc._.FuelCapacityBase;
        foreach (var difficulty in new[] { "normal", "hard", "crazy" })
            for (var chapter = 1; chapter <= 3; chapter++) player.MissionPass[difficulty + chapter] = "";
        var ships = InfoGenericUnitResearch.researchDict.Values
            .Where(t => t is { genericType: GenericType.Unit, unlockCount: 0 } && t.name != firstShip).OrderBy(t => t.sort).Select(t => t.name);
        player.FleetInUse.Units = [.. ships.Prepend(firstShip).Take(4)];
        player.FleetInUse.CustomUnits = [0, 0, 0];
        (player.FleetInUse.Turret, player.FleetInUse.Skill) = (firstTurret, firstSkill);
        (player.FleetSimpleInUse.Units, player.FleetSimpleInUse.CustomUnits) = (["", "", "", ""], [0, 0, 0]);
        player.P5v5Fleets.Add(new P5v5Fleet { Id = 1, Level = 1 });
    }
}
