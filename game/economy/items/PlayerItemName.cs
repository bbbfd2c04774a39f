namespace Lampwarden.Game;

/// <summary>The items that the game itself names.</summary>
public static class PlayerItemName
{
    public const string
        EpicBlueprintChestKey = "EpicBlueprintChestKey",
        EpicPartChestKey = "EpicPartChestKey",
        DriverSlotKey = "DriverSlotKey",
        FastFightToken = "FastFightToken",
        FuelBox = "FuelBox",
        MoneyToken = "MoneyToken",
        BlueprintChest = "BlueprintChest",
        PartChest = "PartChest",
        CruiseWinPoint = "CruiseWinPoint",
        EndlessWinPoint = "EndlessWinPoint",
        P5v5WinPoint = "P5v5WinPoint";
}
