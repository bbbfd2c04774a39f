using Lampwarden.Framework;

namespace Lampwarden.Game;

// How battles end, and what they bring.
public static partial class DataAPI
{
    /// <summary>The result of a battle that had no answer yet when the line broke.</summary>
    static TavoANRequest unansweredResult;

    /// <summary>
    /// Like Tell, for the result of a battle. When the line breaks before the answer, the next login sends it again. Two battles can have
    /// the same result, so each says when it ended.
    /// </summary>
    static TavoRequest Report(string ev, Action<Json> steps)
    {
        var request = Tell(ev, body =>
        {
            body.Add("endedAt", TavoDateTime.DateTimeToTimestamp(TavoNetworkTime.time));
            steps(body);
        });
        request.AddRspFail(_ =>
        {
            if (request.isError) unansweredResult = request as TavoANRequest;
        });
        return request;
    }

    /// <summary>Sends the unanswered result again. A server that has it already recognises it, and pays only once.</summary>
    internal static void ReportAgain()
    {
        if (unansweredResult is not { } result || result.dataReq["id"].Text != DataUser.instance.id) return;
        unansweredResult = null;
        result.dataReq["token"] = KzWorldData.user.token;
        result.AllowError(true);
        GameClient.ANRequestManager.Add(result);
    }

    public static TavoRequest Mission_Complete(KzGameMode mode, int id, int diffcult, int star, string label,
        IEnumerable<IReward> rewards, int endlessWinPoint, DtrlPlayerStateGoodLuck glDrop) =>
        Report("mission.complete", body =>
        {
            AddMission(body, mode, id, diffcult, label).Add("star", star);
            switch (mode)
            {
                case KzGameMode.SimpleMission:
                    KzWorldData.missionSimplePass.AS_Set(id, body);
                    break;
                case KzGameMode.Endless:
                    KzWorldData.endless.AS_MissionComplete(id, endlessWinPoint, body);
                    break;
                case KzGameMode.Mission:
                    KzWorldData.missionCounters.AS_Set(KzUtils.GetBigMissionId(mode, diffcult, id), 1, body);
                    KzWorldData.missionPass.AS_SetStar(id, diffcult, star, body);
                    break;
            }
            AddGoodLuck(body, glDrop);
            Grant(rewards, body);
        });

    public static TavoRequest Mission_Fail(KzGameMode mode, int id, int diffcult, int star, string label,
        IEnumerable<IReward> rewards, DtrlPlayerStateGoodLuck glDrop) =>
        Report("mission.fail", body =>
        {
            AddMission(body, mode, id, diffcult, label).Add("star", star);
            AddGoodLuck(body, glDrop);
            Grant(rewards, body);
        });

    /// <summary>
    /// Grants the doubled reward of a victory, with a chest on top. The player has watched a video for it, or is a beginner or VIP.
    /// </summary>
    public static TavoRequest Mission_DoubleReward(KzGameMode mode, int id, int diffcult, string label,
        IEnumerable<IReward> rewards, DtrlPlayerStateGoodLuck dtrl) =>
        Tell("mission.doubleReward", body =>
        {
            AddMission(body, mode, id, diffcult, label);
            AddGoodLuck(body, dtrl);
            Grant(rewards, body);
        });

    /// <summary>Fights won in a row without a battle. They are paid for first.</summary>
    public static TavoRequest Mission_FastFight(KzGameMode mode, int id, int diffcult, string label, int fightCount,
        IEnumerable<IReward> rewards, PlayerItemChange playerItemCost, int fuelCost, DtrlPlayerStateGoodLuck glDrop) =>
        Change("mission.fastFight", body =>
        {
            AddMission(body, mode, id, diffcult, label).Add("fightCount", fightCount);
            if (!KzWorldData.items.AS_Cost(playerItemCost, body) || !KzWorldData.playerInfo.AS_FuelCost(fuelCost, body)) return false;
            AddGoodLuck(body, glDrop);
            if (mode == KzGameMode.Mission) KzWorldData.missionCounters.AS_Set(KzUtils.GetBigMissionId(mode, diffcult, id), fightCount, body);
            Grant(rewards, body);
            return true;
        }, How.RefusalIsRequest);

    /// <summary>How often missions were played today.</summary>
    public static TavoRequest MissionCounters_Set(List<DataMissionCounter> setList) =>
        Tell("missionCounters.set", body => KzWorldData.missionCounters.AS_Set(setList, body));

    // ---- cruise ----

    public static TavoRequest Mission_Complete(KzGameMode mode, int id, int diffcult, int star, string label,
        IEnumerable<IReward> rewards, DataCruiseFleet fleet,
        int winPointAdd, KzCruiseMode cruiseMode, string oppUserId, int oppFleetId, string pvpRecordId, DtrlPlayerStateGoodLuck glDrop) =>
        Report("mission.complete", body =>
        {
            AddCruiseMission(body, mode, id, diffcult, star, label, cruiseMode);
            AddGoodLuck(body, glDrop);
            KzWorldData.cruiseFleets.AS_WinPointAdd(fleet, winPointAdd, body);
            KzWorldData.cruiseFleets.AS_WinCountAdd(fleet, 1, body);
            KzWorldData.cruiseFleets.AS_BattlePlaySet(fleet, KzBattleResult.Win, body);
            if (cruiseMode == KzCruiseMode.PVP)
                AddDuel(body, "pvpRecordResultSet", "pvpRecordId", pvpRecordId, "cruiseRank", KzBattleResult.Win, fleet.id, oppUserId, oppFleetId);
            Grant(rewards, body);
        });

    public static TavoRequest Mission_Fail(KzGameMode mode, int id, int diffcult, int star, string label,
        IEnumerable<IReward> rewards, DataCruiseFleet fleet,
        KzCruiseMode cruiseMode, string oppUserId, int oppFleetId, string pvpRecordId, DtrlPlayerStateGoodLuck glDrop) =>
        Report("mission.fail", body =>
        {
            AddCruiseMission(body, mode, id, diffcult, star, label, cruiseMode);
            AddGoodLuck(body, glDrop);
            KzWorldData.cruiseFleets.AS_BattlePlaySet(fleet, KzBattleResult.Lose, body);
            if (cruiseMode == KzCruiseMode.PVP)
                AddDuel(body, "pvpRecordResultSet", "pvpRecordId", pvpRecordId, "cruiseRank", KzBattleResult.Lose, fleet.id, oppUserId, oppFleetId);
            Grant(rewards, body);
        });

    public static TavoRequest Mission_FastFight(KzGameMode mode, int id, int diffcult, string label, int fightCount,
        IEnumerable<IReward> rewards, PlayerItemChange playerItemCost, int fuelCost,
        DataCruiseFleet fleet, int winPointAdd, DtrlPlayerStateGoodLuck glDrop) =>
        Change("mission.fastFight", body =>
        {
            AddMission(body, mode, id, diffcult, label).Add("fightCount", fightCount);
            if (!KzWorldData.items.AS_Cost(playerItemCost, body) || fuelCost > 0 && !KzWorldData.playerInfo.AS_FuelCost(fuelCost, body)) return false;
            if (!KzWorldData.cruiseFleets.AS_BattleUse(fleet, fightCount, body)) return false;
            AddGoodLuck(body, glDrop);
            Grant(rewards, body);
            KzWorldData.cruiseFleets.AS_WinPointAdd(fleet, winPointAdd, body);
            KzWorldData.cruiseFleets.AS_WinCountAdd(fleet, fightCount, body);
            return true;
        }, How.RefusalIsRequest);

    // ---- five against five ----

    public static TavoRequest Mission_P5v5Complete(KzGameMode mode, int id, int diffcult, int star, string label,
        DataP5v5Fleet fleet, string oppUserId, int oppFleetId, string p5v5RecordId) =>
        Report("mission.p5v5Complete", body =>
        {
            AddMission(body, mode, id, diffcult, label).Add("star", star);
            fleet.AS_BattlePlayWin(body);
            AddDuel(body, "p5v5RecordResultSet", "recordId", p5v5RecordId, "p5v5Rank", KzBattleResult.Win, fleet.id, oppUserId, oppFleetId);
        });

    public static TavoRequest Mission_P5v5Fail(KzGameMode mode, int id, int diffcult, int star, string label,
        DataP5v5Fleet fleet, string oppUserId, int oppFleetId, string p5v5RecordId) =>
        Report("mission.p5v5Fail", body =>
        {
            AddMission(body, mode, id, diffcult, label).Add("star", star);
            fleet.AS_BattlePlayLose(body);
            AddDuel(body, "p5v5RecordResultSet", "recordId", p5v5RecordId, "p5v5Rank", KzBattleResult.Lose, fleet.id, oppUserId, oppFleetId);
        });

    // ---- what the bodies share ----

    static Json AddMission(Json body, KzGameMode mode, int id, int diffcult, string label)
    {
        var mission = new Json { { "mode", mode.ToString() }, { "label", label }, { "id", id }, { "diffcult", diffcult } };
        body.Add("mission", mission);
        return mission;
    }

    static void AddCruiseMission(Json body, KzGameMode mode, int id, int diffcult, int star, string label, KzCruiseMode cruiseMode)
    {
        var mission = AddMission(body, mode, id, diffcult, label);
        mission.Add("star", star);
        mission.Add("cruiseMode", cruiseMode.ToString());
    }

    /// <summary>How often rare luck was drawn, and its new state.</summary>
    static void AddGoodLuck(Json body, DtrlPlayerStateGoodLuck luck)
    {
        if (luck == null) return;
        body.Add("goodLuck", luck.GetGoodLuckCount());
        luck.AS_SetState(body);
    }

    /// <summary>The end of a battle with another player's fleet, and what it means for both in the ranking.</summary>
    static void AddDuel(Json body, string record, string recordKey, string recordId, string rank, int result,
        int ownFleetId, string oppUserId, int oppFleetId)
    {
        body.Add(record, new Json { { recordKey, recordId }, { "result", result } });
        body.Add(rank + (result == KzBattleResult.Win ? "Win" : "Lose"), Side(DataUser.instance.id, ownFleetId, isOffence: true));
        body.Add(rank + (result == KzBattleResult.Win ? "Lose" : "Win"), Side(oppUserId, oppFleetId, isOffence: false));

        static Json Side(string userId, int fleetId, bool isOffence) =>
            new() { { "userId", userId }, { "fleetId", fleetId }, { "isOffence", isOffence } };
    }
}
