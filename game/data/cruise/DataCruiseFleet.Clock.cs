using System.Collections;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// What a cruise fleet does by the clock: it gathers battles, and meets an enemy for the next.
public partial class DataCruiseFleet
{
    static bool isInSettle => ServerState.cruiseSettle;

    /// <summary>The fleet does nothing before all its places are filled and it has sailed.</summary>
    bool isAtWork => !isLocked && isFull && isInCruising;

    // ---- battles ----

    public IEnumerator DTCL_Refresh()
    {
        if (isAtWork && !isInSettle && Gathered(this, TavoNetworkTime.time) is var (battles, until))
            DataAPI.CruiseFleets_Refresh(this, battles, until);
        yield break;
    }

    /// <summary>
    /// The battles that have come since the last time, and up to when they are counted; null while there are none. The wait for
    /// the next one goes on, unless the fleet has as many as it can hold.
    /// </summary>
    public static (int Battles, DateTime Until)? Gathered(DataCruiseFleet fleet, DateTime now)
    {
        var (battles, end) = now.StepsSince(fleet.refreshTime, fleet.cruiseMinutesPerSupply);
        if (battles < 1) return null;
        return fleet.battleCount + battles > fleet.maxBattle
            ? (fleet.maxBattle - fleet.battleCount, now)
            : (battles, end);
    }

    // ---- enemies ----

    public KzCruiseMode RandomMode() =>
        Roll((KzCruiseMode.PVP, battlePVPProb), (KzCruiseMode.Boss, battleBossProb), (KzCruiseMode.Normal, battleNormalProb));
    public KzCruiseMode RandomMode_NoPVP() => Roll((KzCruiseMode.Boss, battleBossProb), (KzCruiseMode.Normal, battleNormalProb));

    static KzCruiseMode Roll(params (KzCruiseMode Mode, float Percent)[] chances)
    {
        var roll = TavoProbabilityFloat.New(100);
        foreach (var (mode, percent) in chances)
            if (roll.Test(percent)) return mode;
        return KzCruiseMode.Guerrilla;
    }

    public void DTCL_RefreshEnemy()
    {
        if (!GameClient.isLoginOK || isInSettle || lockRefreshEnemy >= 1) return;
        var enemy = cruiseEnemy;
        if (!isAtWork || battleCount <= 0)
        {
            enemy.DTRL_Clear(this);
            return;
        }
        if (!enemy.isEmpty) return;
        var mode = nextModeSuggest != KzCruiseMode._None ? nextModeSuggest : RandomMode();
        nextModeSuggest = KzCruiseMode._None;
        if (mode != KzCruiseMode.PVP)
        {
            enemy.DTRL_PreparePVE(this, mode);
            return;
        }
        enemy.DTRL_PreparePVP(this)?.AddRspFail(request =>
        {
            if (request.rspCode == RspCode.PVPError_NoPlayerMatched) enemy.DTRL_PreparePVE(this, RandomMode_NoPVP());
        });
    }

    /// <summary>The next enemy for a fight that is not played. One that the player must fight in person ends the row, and waits.</summary>
    public bool GetForFastFight(out KzCruiseEnemyInfo info)
    {
        var mode = RandomMode();
        var isAllowed = mode switch
        {
            KzCruiseMode.Guerrilla => true,
            KzCruiseMode.Normal => ConfigPrivilege.cruiseNormalModeFastBattle,
            KzCruiseMode.Boss => ConfigPrivilege.cruiseBossModeFastBattle && KzOption.cruiseBossModeFastFightEnable,
            _ => false,
        };
        nextModeSuggest = isAllowed ? KzCruiseMode._None : mode;
        info = isAllowed ? DataCruiseEnemy.CreateEnemyInfoForFastFight(this, mode) : null;
        return isAllowed;
    }

    // ---- score and week ----

    public void DTRL_LazyPushScore()
    {
        if (isAtWork && GameClient.isLoginOK && !isInSettle && scoreRemote != score) DataAPI.CruiseFleets_PushOneScore(this);
    }

    /// <summary>Takes away what the fleet has gathered in the week. The server does the same on its side.</summary>
    public void DTRL_OnEvent_SettleStart()
    {
        battleCount = winPoint = winCount = battlePlayState = 0;
        refreshTime = sailTime = TavoDateTime.NO_INIT_DATETIME;
    }
}
