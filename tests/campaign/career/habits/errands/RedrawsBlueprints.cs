using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Spare blueprints go into the missing ship that is nearest to being built.</summary>
sealed class RedrawsBlueprints : Habit
{
    static bool IsOpen(Forge forge) =>
        forge.infoForge.showColumn == "Blueprint" && forge.IsShow() && !KzWorldData.units.Get(forge.rewards[0].name).isReadyForUnlock;

    public override bool Act() =>
        ForgeMain.GetList("Normal").Where(IsOpen).MaxBy(forge => forge.rewards[0].balance) is { } best && Sent(best.Create());
}
