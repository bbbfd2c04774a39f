namespace Lampwarden.Game;

/// <summary>Who fights in the five-against-five battle that begins. Its page fills this in when the server has found the opponent.</summary>
public static class KzGlobalBattleP5v5
{
    /// <summary>The name of the player's own image, which is the opponent when there is nobody else.</summary>
    public const string sparringPartner = "Echo";

    public static int player0FleetId, player1FleetId;
    public static PlayerData enemyPlayer;

    // The opponent and the record of the battle, which go back to the server with the result.
    public static string player1UserId = "", pvpRecordId = "";

    public static PlayerData OwnerOf(int side) => side == 0 ? KzWorldData.player : enemyPlayer;
    public static DataP5v5Fleet FleetOf(int side) => OwnerOf(side).p5v5Fleets.Get(FleetIdOf(side));
    public static string FleetNameOf(int side) => KzUtils.GetP5v5FleetName(FleetIdOf(side), OwnerOf(side));

    static int FleetIdOf(int side) => side == 0 ? player0FleetId : player1FleetId;
}
