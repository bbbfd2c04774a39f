using Lampwarden.Framework;

namespace Lampwarden.Game;

// What the game reads from the server: everything at a login, and a part again before each battle.
public static partial class DataAPI
{
    public static readonly string[] DataPullAPI =
    [
        "dataPull.info", "dataPull.mission", "dataPull.fleet", "dataPull.quest", "dataPull.fleets",
        "dataPull.playerItems", "dataPull.playerStates", "dataPull.cruise", "dataPull.state",
    ];

    public static readonly string[] DataPullCursorAPI =
    [
        "dataPull.cr_parts2", "dataPull.cr_shopRecords", "dataPull.cr_forgeRecords", "dataPull.cr_genericUnits", "dataPull.cr_customUnits",
    ];

    public static void CreateLoginTask(LoadTaskQueue queue)
    {
        queue.AddTask(new LoadTaskSimpleSync("KzWorldData.SendWhatWaits", () =>
        {
            KzWorldData.SendWhatWaits();
            return true;
        }));
        queue.AddTask(new LoadTaskSimpleUpdateSync("What has waited arrives", () =>
            GameClient.ANRequestManager.inRspWaiting ? LoadTaskSimpleUpdateSync.State.Doing : LoadTaskSimpleUpdateSync.State.Complete));
        queue.AddTask(new LoadTaskSimpleSync("KzWorldData.OnDataFillStart", () =>
        {
            KzWorldData.OnDataFillStart();
            return true;
        }));
        foreach (var ev in DataPullAPI)
            queue.AddTask(new LoadTaskRequest(GameClient.IOClient, ev, GameClient.GenReqJson, KzWorldData.OnDataPulling, null));
        foreach (var ev in DataPullCursorAPI)
            queue.AddTask(new LoadTaskCursorRequest(GameClient.IOClient, ev, GameClient.GenReqJson, KzWorldData.OnDataPullingCursor));
        queue.AddTask(new LoadTaskSimpleSync("KzWorldData.OnDataFillEnd", () =>
        {
            if (GameClient.isClientSideNoError) KzWorldData.OnDataFillEnd();
            return KzWorldData.isDataOK;
        }));
        queue.AddTask(new LoadTaskRequest(GameClient.IOClient, "serverState.get", GameClient.GenReqJson, ServerState.FillData, null));
    }

    // ---- before a battle ----

    /// <summary>Each battle checks one kind of record; four in a row check everything once.</summary>
    internal static int battleCheckCounter;

    public static void CreateBattleCheckTask(LoadTaskQueue queue)
    {
        var fleet = KzWorldData.fleetInUse;
        CheckNext(queue, 4, fleet.GetCustomUnitPartIds, fleet.GetCustomUnitIds, fleet.GetUnitNames);
    }

    public static void CreateBattleCruiseCheckTask(LoadTaskQueue queue)
    {
        var fleet = KzWorldData.player.cruiseFleets.Get(KzGlobalBattleCruise.player0FleetId);
        CheckNext(queue, 4, fleet.GetCustomUnitPartIds, fleet.GetCustomUnitIds, fleet.GetUnitNames);
    }

    /// <summary>The check before a battle of five against five, whose fleets have only own designs.</summary>
    public static void CreateBattleP5v5CheckTask(LoadTaskQueue queue)
    {
        var fleet = KzWorldData.player.p5v5Fleets.Get(KzGlobalBattleP5v5.player0FleetId);
        CheckNext(queue, 2, fleet.GetCustomUnitPartIds, fleet.GetCustomUnitIds, null);
    }

    static void CheckNext(LoadTaskQueue queue, int kinds, Func<List<int>> partIds, Func<List<int>> customUnitIds, Func<List<string>> unitNames)
    {
        switch (battleCheckCounter % kinds)
        {
            case 0: Compare("parts_sp", body => AddPartIds(body, partIds()), KzWorldData.parts.CheckData); break;
            case 1: Compare("customUnits_sp", body => AddCustomUnitIds(body, customUnitIds()), KzWorldData.customUnits.CheckData); break;
            case 2: Compare("genericUnits_sp", body => AddUnitNames(body, unitNames()), KzWorldData.units.CheckData); break;
            case 3: Compare("battleCheckCommon", _ => { }, CheckCommon); break;
        }
        battleCheckCounter = (battleCheckCounter + 1) % kinds;

        void Compare(string what, Action<Json> write, Action<ITavoRequest> check)
        {
            queue.AddTask(new LoadTaskRequest(GameClient.IOClient, "dataPull." + what, Write, check, null));

            Json Write()
            {
                var body = GameClient.GenReqJson();
                write(body);
                return body;
            }
        }
    }

    static void CheckCommon(ITavoRequest answer)
    {
        KzWorldData.playerBase.CheckData(answer);
        KzWorldData.talentTech.CheckData(answer);
    }

    static void AddPartIds(Json body, List<int> ids) => body.Add("partIds", Json.Array(ids));
    static void AddCustomUnitIds(Json body, List<int> ids) => body.Add("customUnitIds", Json.Array(ids));
    static void AddUnitNames(Json body, List<string> names) => body.Add("unitNames", Json.Array(names));

    /// <summary>Checks all kinds of records at once.</summary>
    public static TavoRequest BattleCheck_Pull()
    {
        var fleet = KzWorldData.fleetInUse;
        return PullBattleCheck(fleet.GetCustomUnitPartIds(), fleet.GetCustomUnitIds(), fleet.GetUnitNames());
    }

    public static TavoRequest BattleCruiseCheck_Pull()
    {
        var fleet = KzWorldData.player.cruiseFleets.Get(KzGlobalBattleCruise.player0FleetId);
        return PullBattleCheck(fleet.GetCustomUnitPartIds(), fleet.GetCustomUnitIds(), fleet.GetUnitNames());
    }

    static TavoRequest PullBattleCheck(List<int> partIds, List<int> customUnitIds, List<string> unitNames) => Tell("userData.pullBattleCheck", body =>
    {
        AddCustomUnitIds(body, customUnitIds);
        AddPartIds(body, partIds);
        AddUnitNames(body, unitNames);
    }, How.Unguarded);

    public static TavoRequest CruiseFleet_Pull(string targetId, int cruiseFleetId) => Tell("userData.pullCruiseFleet", body =>
    {
        body.Add("targetId", targetId);
        body.Add("cruiseFleetId", cruiseFleetId);
    }, How.Unguarded);
}
