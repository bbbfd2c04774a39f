namespace Lampwarden.Game;

/// <summary>What the cruise battle that begins needs to know. The screen that starts it says so.</summary>
public static class KzGlobalBattleCruise
{
    public static int player0FleetId, player1FleetId;
    public static KzCruiseEnemyInfo enemyInfo;

    // The opponent and the record of the battle; only filled against another player.
    public static string player1UserId = "", pvpRecordId = "";
}
