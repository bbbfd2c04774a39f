namespace Lampwarden.Tests.Campaign;

/// <summary>Opens all chests that are free or found, and turns bills and the points of the endless dark into more.</summary>
sealed class OpensChests : Habit
{
    static readonly string[] products =
    [
        "Chest_Vedio", "Chest_Part_Found", "Chest_Blueprint_Found", "Chest_EpicPart", "Chest_EpicBlueprint", "Chest_EpicPart_Bill",
        "Endless.PartChest",
    ];

    public override bool Act() => products.Any(Buy);
}
