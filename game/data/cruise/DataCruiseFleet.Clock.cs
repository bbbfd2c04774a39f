using System.Collections;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// What a cruise fleet does by the clock: it gathers battles, and meets an enemy for the next.
public partial class DataCruiseFleet
{
    static bool isInSettle => ServerState.cruiseSettle;

    /// <summary>Nothing of the fleet counts before all its places are filled and it has left.</summary>
    bool isAtWork => !isLocked && isFull && isInCruising;

    // ---- battles ----

    public IEnumerator DTCL_Refresh()
    {
        if (isAtWork && !isInSettle && Gathered(this, TavoNetworkTime.time) is var (battles, until)) DataAPI.CruiseFleets_Refresh(this, battles, until);
        yield break;
    }

    /// <summary>
    /// The battles that have come since the last time, and up to when that counts; null while it is none. A begun one goes on,
    /// unless the fleet is full of them.
    /// </summary>
    public static (int Battles, DateTime Until)? Gathered(DataCruiseFleet fleet, DateTime now)
    {
        var minutes = fleet.cruiseMinutesPerSupply;
        var battles = (int)MathF.Floor((float)(now - fleet.refreshTime).TotalMinutes / minutes);
        if (battles < 1) return null;
        return fleet.battleCount + battles > fleet.maxBattle
            ? (fleet.maxBattle - fleet.battleCount, now)
            : (battles, fleet.refreshTime.AddMinutes(minutes * battles));
    }

    // ---- score and week ----

    public void DTRL_LazyPushScore()
    {
        if (isAtWork && GameClient.isLoginOK && !isInSettle && scoreRemote != score) DataAPI.CruiseFleets_PushOneScore(this);
    }

    /// <summary>The server does the same on its side.</summary>
    public void DTRL_OnEvent_SettleStart()
    {
        battleCount = winPoint = winCount = battlePlayState = 0;
        refreshTime = sailTime = TavoDateTime.NO_INIT_DATETIME;
    }
}
