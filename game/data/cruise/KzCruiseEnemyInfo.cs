using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The enemy of one cruise battle.</summary>
public class KzCruiseEnemyInfo
{
    public KzCruiseMode mode;
    public PlayerData player;
    public int fleetId;
    public string nameKey = "";
    public int MFLevel;

    /// <summary>The id of the other player whose fleet it is.</summary>
    public string userId = "";

    /// <returns>Null for a fleet that cannot be shown.</returns>
    public static KzCruiseEnemyInfo OfComputer(KzCruiseFleetPVEInfo pve, KzCruiseMode mode)
    {
        if (!pve.isKnown) return null;
        var enemy = new KzCruiseEnemyInfo { mode = mode, nameKey = pve.nameKey, player = new PlayerData() };
        enemy.player.LoadCruiseFleetPVE(pve, mode);
        return enemy.Readied();
    }

    /// <param name="pvp">The other player's data, as a login would bring it.</param>
    /// <returns>Null without data, and for a fleet that cannot be shown.</returns>
    public static KzCruiseEnemyInfo OfPlayer(Json pvp)
    {
        if (pvp?.Find("id") is not { IsText: true } id || !pvp.Has(DataCruiseFleetList.dataTarget)) return null;
        if (PlayerData.Readable(player => player.LoadCruiseFleetPVP(pvp)) is not { } owner) return null;
        return new KzCruiseEnemyInfo { mode = KzCruiseMode.PVP, userId = id.Text, player = owner }.Readied();
    }

    KzCruiseEnemyInfo Readied()
    {
        if (player.cruiseFleets.Get() is not { } fleet || !fleet.IsFitToFight(player)) return null;
        fleetId = fleet.id;
        player.LoadSourceList();
        player.CalcGlobal();
        return this;
    }

    /// <summary>Tells the battle that is about to be loaded who fights it.</summary>
    public void ApplyToSettingBattleCruise(int player0FleetId, string pvpRecordId)
    {
        KzGlobalBattleCruise.enemyInfo = this;
        (KzGlobalBattleCruise.player0FleetId, KzGlobalBattleCruise.player1FleetId) = (player0FleetId, fleetId);
        KzGlobalBattleCruise.player1UserId = userId;
        KzGlobalBattleCruise.pvpRecordId = pvpRecordId;
        KzSetting.gameMode.value = KzGameMode.Cruise;
        KzSetting.missionId.value = KzWorldData.cruiseFleets.Get(player0FleetId).winPoint;
        KzSetting.diffcult.value = (int)mode;
    }
}
