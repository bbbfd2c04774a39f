namespace Lampwarden.Tests.Campaign;

/// <summary>Bills become fuel before they become anything else.</summary>
sealed class BuysFuel : Habit
{
    public override bool Act() => Buy("FuelBox");
}
