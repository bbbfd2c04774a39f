using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>What the player fights with, in a few lines.</summary>
static class Belongings
{
    public static string Describe()
    {
        string[] lines =
        [
            string.Join(", ", LevelsFleet.InUse.Select(source => $"{source.name} {source.levelBase}")),
            $"talents {KzWorldData.talentTech.GetTechPointUsed()}, VIP {KzWorldData.topUp.vipLevel}, " +
            $"quest of growth {KzWorldData.normalQuests.majorGrowth.info.paramInt}, " +
            $"drivers' levels [{string.Join(' ', Seat.Manned.Select(seat => seat.Driver.level))}]",
            .. BuildsFlagships.Flagships.Select(ship => string.Join(", ", ship.allParts.Select(part => Describe(part.dataPart)))),
        ];
        return string.Join('\n', lines.Select(line => "  " + line.Replace("Human_", "")));
    }

    static string Describe(DataPart part) => $"{part.name} q{part.quality} L{part.level}{(part.star > 0 ? $" *{part.star}" : "")}";
}
