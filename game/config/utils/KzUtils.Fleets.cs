using Lampwarden.Framework;

namespace Lampwarden.Game;

public static partial class KzUtils
{
    // ---- titles of fleets ----

    /// <summary>A fleet's title in two lines, the owner small above the fleet.</summary>
    public static string GetCruiseFleetName2l(DataCruiseFleet fleet, PlayerData player) => player.playerType switch
    {
        PlayerType.Computer => $"{Small(EnemyKind(fleet))}\n{EnemyName(fleet)}",
        PlayerType.MainUser => FleetName(fleet, player),
        _ => $"{Small(player.playerBase.nickName)}\n{FleetName(fleet, player)}",
    };

    public static string GetCruiseFleetNameWithUserName(DataCruiseFleet fleet, PlayerData player) =>
        player.playerType == PlayerType.Computer
            ? GetCruiseFleetName_FleetNameOnly(fleet, player)
            : $"{OwnerName(player)} {FleetName(fleet, player)}";

    public static string GetCruiseFleetName_FleetNameOnly(DataCruiseFleet fleet, PlayerData player) =>
        player.playerType == PlayerType.Computer ? $"{EnemyKind(fleet)} {EnemyName(fleet)}" : FleetName(fleet, player);

    public static string GetP5v5FleetName(int fleetId, PlayerData player) => OwnerName(player);

    static string Small(string text) => KzConst.GetFontSizeStr(text, KzConst.uiFontSizeVerySmall);
    static string OwnerName(PlayerData player) => player.playerType == PlayerType.MainUser ? KzWorldData.user.nickName : player.playerBase.nickName;
    static string EnemyKind(DataCruiseFleet fleet) => TavoLocalization.Get("CruiseMisc", fleet.fleetMode == KzCruiseMode.Boss ? "Boss" : "PVE");
    static string EnemyName(DataCruiseFleet fleet) => TavoLocalization.Get("CruiseFleetPVETypeName", fleet.name);

    // A fleet is named after its first ship; another player's data may name one that is gone.
    static string FleetName(DataCruiseFleet fleet, PlayerData player)
    {
        var first = fleet.customUnits?.FirstOrDefault(id => id != 0) ?? 0;
        return GetCruiseFleetTitle(first == 0 ? "" : player.customUnits.Get(first)?.nickName);
    }

    public static string GetCruiseFleetTitle(string firstShipName) => string.IsNullOrEmpty(firstShipName)
        ? TavoLocalization.Get("CruiseMisc", "FleetNameNoSet")
        : TavoLocalization.FormatType("CruiseMisc", "FleetNameTextFormat", firstShipName);
}
