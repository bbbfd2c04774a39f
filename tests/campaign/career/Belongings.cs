using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>What the player fights with, in a few lines.</summary>
static class Belongings
{
    public static string Describe()
    {
        var (fleet, units) = (WorldData.fleetInUse, WorldData.units);
        string[] lines =
        [
            string.Join(", ", fleet.GetUnitNames().Append(fleet.turret).Append(fleet.skill).Distinct().Select(name => $"{name} {units.Get(name).level}")),
            $"talents {WorldData.talentTech.GetTechPointUsed()}, VIP {WorldData.topUp.vipLevel}, " +
            $"quest of growth {KzWorldData.normalQuests.majorGrowth.info.paramInt}, " +
            $"drivers' levels [{string.Join(' ', HiresDrivers.Drivers.Select(driver => driver.level))}]",
            .. BuildsFlagships.Flagships.Select(ship => string.Join(", ", ship.allParts.Select(part => Describe(part.dataPart)))),
        ];
        return string.Join('\n', lines.Select(line => "  " + line.Replace("Human_", "")));
    }

    static string Describe(DataPart part) => $"{part.name} q{part.quality} L{part.level}{(part.star > 0 ? $" *{part.star}" : "")}";
}
