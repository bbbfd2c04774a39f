using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>While the server settles the week, fleets cannot be changed. Read at the login, then kept up to date by what the server tells.</summary>
public static class ServerState
{
    public static bool cruiseSettle;

    public static void InitNetwork() => GameClient.IOClient.RegisterEvent(NetEventName.ServerStateChange, IOEventServerStateChange);

    static void IOEventServerStateChange(SocketEvent e)
    {
        TavoLog.MDebug("ServerState", $"IOEventServerStateChange:{e.name}:{e.data}");
        _OnRefreshData(e.data);
    }

    public static void _OnRefreshData(Json data)
    {
        var was = cruiseSettle;
        Read(data);
        if (cruiseSettle && !was) KzWorldData.OnSettleStart();
    }

    /// <summary>Whoever logs in during the settlement gets settled data already.</summary>
    public static void FillData(ITavoRequest request) => Read(request.dataRsp);

    static void Read(Json data)
    {
        if (data.Find("serverState") is { } state && state.Find("cruiseSettle") is { IsFlag: true } flag) cruiseSettle = flag.Flag;
    }

    public static TavoRequest Refresh()
    {
        var request = DataAPI.ServerState_Get();
        request.AddRspSucc(r => _OnRefreshData(r.dataRsp));
        return request;
    }
}
