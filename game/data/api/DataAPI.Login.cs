namespace Lampwarden.Game;

// What a login pulls.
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
        queue.AddTask(new LoadTaskSimpleSync("KzWorldData.OnDataFillStart", () =>
        {
            KzWorldData.OnDataFillStart();
            return true;
        }));
        foreach (var ev in DataPullAPI) queue.AddTask(new LoadTaskRequest(GameClient.IOClient, ev, GameClient.GenReqJson, KzWorldData.OnDataPulling, null));
        foreach (var ev in DataPullCursorAPI) queue.AddTask(new LoadTaskCursorRequest(GameClient.IOClient, ev, GameClient.GenReqJson, KzWorldData.OnDataPullingCursor));
        queue.AddTask(new LoadTaskSimpleSync("KzWorldData.OnDataFillEnd", () =>
        {
            if (!GameClient.isClientSideNoError) return false;
            KzWorldData.OnDataFillEnd();
            return true;
        }));
        queue.AddTask(new LoadTaskRequest(GameClient.IOClient, "serverState.get", GameClient.GenReqJson, ServerState.FillData, null));
    }
}
