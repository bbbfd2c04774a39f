using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What a player begins with, besides what <see cref="NewTables"/> gives to everybody.</summary>
static class NewPlayer
{
    const string firstShip = "Human_Cruiser";
    public const int FirstMoney = 3000, FirstBills = 50;

    public static void Begin(Player player)
    {
        player.Base.Level = 1;
        player.Account.Money = FirstMoney;
        player.Account.Bill = FirstBills;
        player.Info.Fuel = ConfigMisc._.FuelCapacityBase;
        foreach (var difficulty in new[] { "normal", "hard", "crazy" })
            for (var chapter = 1; chapter <= 3; chapter++) player.MissionPass[difficulty + chapter] = "";
        var given = InfoGenericUnitResearch.researchDict.Values.Where(type => type.unlockCount == 0).OrderBy(type => type.sort)
            .ToLookup(type => type.genericType, type => type.name);
        player.FleetInUse.Units = [.. given[GenericType.Unit].OrderByDescending(name => name == firstShip).Take(4)];
        player.FleetInUse.CustomUnits = [0, 0, 0];
        player.FleetInUse.Turret = given[GenericType.Turret].FirstOrDefault("");
        player.FleetInUse.Skill = given[GenericType.BaseSkill].FirstOrDefault("");
        player.FleetSimpleInUse.Units = ["", "", "", ""];
        player.FleetSimpleInUse.CustomUnits = [0, 0, 0];
        player.P5v5Fleets.Add(new P5v5Fleet { Id = 1, Level = 1 });
    }
}
