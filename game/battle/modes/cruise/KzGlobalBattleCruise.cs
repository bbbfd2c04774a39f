namespace Lampwarden.Game;

/// <summary>What a cruise battle needs to know when it begins. The screen that starts it fills this in.</summary>
public static class KzGlobalBattleCruise
{
    public static int player0FleetId, player1FleetId;
    public static KzCruiseEnemyInfo enemyInfo;

    // The opponent and the record of the battle; only filled against another player.
    public static string player1UserId = "", pvpRecordId = "";
}
