using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>When a stage of the endless dark has taken all attempts, the player begins again at the first.</summary>
sealed class RestartsEndless : Habit
{
    public override bool Act() => KzWorldData.endless.battleCounter == 0 && Sent(KzWorldData.endless.Reset());
}
