using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A record that ends with the week, such as fleets and their enemies.</summary>
public interface ISettledData
{
    void DTRL_OnEvent_SettleStart();
}

// What time does to the records while the player is in the lobby, and how the player's own changes go out.
public static partial class KzWorldData
{
    static bool isRunning => TavoNetworkTime.isStateOK && GameClient.isLoginOK;

    public static void TimeRefreshPerSecond()
    {
        if (!isRunning) return;
        playerInfo.Refresh();
        settlement.Refresh();
        playerBase.CheckLevelUp();
        dailyQuests.Refresh();
        normalQuests.Refresh();
        missionCounters.Refresh();
        cruiseFleets.DTRL_Refresh();
    }

    /// <param name="counter">From 0 to 19, over and over: long lists take turns.</param>
    public static void TimeRefresh20PerSecond(int counter)
    {
        if (isRunning) cruiseFleets.DTRL_Refresh20(counter);
    }

    public static void TimeRefreshOnMinute()
    {
        if (isRunning) p5v5Fleets.DTRL_Refresh();
    }

    /// <summary>Times that were written while a clock was ahead are set to now, as in the server's own copy.</summary>
    static void PutTimesRight()
    {
        var now = TavoNetworkTime.time;
        playerInfo.fuelRefreshTime = WrongClock.Since(playerInfo.fuelRefreshTime, now);
        missionCounters.PutTimesRight(now);
        foreach (var fleet in cruiseFleets.fleets.Where(fleet => fleet != null))
        {
            fleet.refreshTime = WrongClock.Since(fleet.refreshTime, now);
            fleet.sailTime = WrongClock.Since(fleet.sailTime, now);
        }
        foreach (var fleet in p5v5Fleets.fleets.Where(fleet => fleet != null)) fleet.refreshTime = WrongClock.DoneAt(fleet.refreshTime, now);
    }

    /// <summary>Sends what the player has arranged: ships, fleets, talents. Every few seconds, and before they leave.</summary>
    public static void LazyPush()
    {
        customUnits.LazyPush();
        fleetInUse.LazyPush();
        talentTech.LazyPush();
        cruiseFleets.DTRL_LazyPush();
        fleetSimpleInUse.DTRL_LazyPush();
        p5v5Fleets.DTRL_LazyPush();
    }

    /// <summary>
    /// What was arranged or won while the line broke has not reached the server. A new login sends it before it asks how things stand, and
    /// then takes the answer as the truth.
    /// </summary>
    public static void SendWhatWaits()
    {
        DataAPI.ReportAgain();
        isDataOK = true;
        LazyPush();
        isDataOK = false;
    }

    /// <summary>The week is being settled: what fleets have gathered and prepared is lost, as it is on the server.</summary>
    public static void OnSettleStart()
    {
        foreach (var list in (ISettledData[])[cruiseFleets, cruiseEnemies, p5v5Fleets]) list.DTRL_OnEvent_SettleStart();
    }

    /// <summary>Keeps the scores of all ships up to date, one a frame. Fleets are told when any has changed.</summary>
    public static IEnumerator UpdateScoreTask()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            TavoLog.MDebug("KzWorldData", "UpdateScoreTask Loop start");
            var hasChanged = false;
            foreach (var id in customUnits.unitIdList.ToArray())
            {
                if (GameClient.isLoginOK && customUnits.Get(id) is { } unit)
                    hasChanged |= Rescore(unit.GetScore(player), ref unit.scoreNew, ref unit.scoreOld);
                yield return null;
            }
            foreach (var name in units.allUnitNames.ToArray())
            {
                if (GameClient.isLoginOK && units.Get(name) is { } unit)
                    hasChanged |= Rescore(unit.GetScore(player, 0), ref unit.scoreNew, ref unit.scoreOld);
                yield return null;
            }
            if (!hasChanged) continue;
            if (GameClient.isLoginOK) p5v5Fleets.OnScoreUpdate(player);
            yield return null;
            if (GameClient.isLoginOK) cruiseFleets.OnScoreUpdate(player);
        }
    }

    static bool Rescore(int score, ref int scoreNew, ref int scoreOld)
    {
        var hasChanged = score != scoreOld;
        scoreNew = scoreOld = score;
        return hasChanged;
    }
}
