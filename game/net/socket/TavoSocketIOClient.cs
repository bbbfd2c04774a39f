using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How the connection to the game server behaves; times in seconds.</summary>
public class TavoSocketIOCfg
{
    public string url = "";
    public float reconnectDelay = 5;
    public float ackExpirationTime = 18;
    public float pingInterval = 25;
    public float pingTimeout = 60;
    public float inBackgroundDisconnectTime = 180;

    public void Load(string key, TavoINIFile file)
    {
        url = file.Get(key + ".URL", "");
        reconnectDelay = file.GetFloat(key + ".ReconnectDelay", 10);
        ackExpirationTime = file.GetFloat(key + ".AckExpirationTime", 15);
        pingInterval = file.GetFloat(key + ".PingInterval", 5);
        pingTimeout = file.GetFloat(key + ".PingTimeout", 15);
        inBackgroundDisconnectTime = file.GetFloat(key + "SocketIOInBackgroundDisconnectTime", 180);    // this key has no dot
    }

    public void Load(string key, string filePathInRes)
    {
        var file = new TavoINIFile();
        file.LoadResource(filePathInRes);
        Load(key, file);
    }

    public override string ToString() =>
        $"reconnectDelay={reconnectDelay},ackExpirationTime={ackExpirationTime},pingInterval={pingInterval},pingTimeout={pingTimeout}," +
        $"inBackgroundDisconnectTime={inBackgroundDisconnectTime}";
}

/// <summary>
/// The game's one connection to its server: questions that are answered, notices that are not, and what the server tells by itself.
/// </summary>
[Order(-300)]
public class TavoSocketIOClient : Component
{
    const string module = "TavoSocketIOClient";

    /// <summary>The first client that was made; requests without one of their own use it.</summary>
    public static TavoSocketIOClient main;

    public Action onConnected, onDisconnected, onBeforQuitClose;

    /// <summary>These callbacks come on the connection's own threads.</summary>
    public Action onClose, onOpen, onPingTimeout, onError;

    public SocketLink socketIO;

    public static TavoSocketIOClient Create(string name, SceneObject parent)
    {
        var holder = new SceneObject(name, parent);
        if (parent == null) Scene.Keep(holder);
        var client = holder.Add<TavoSocketIOClient>();
        if (main == null) main = client;
        return client;
    }

    public void Init()
    {
        if (socketIO != null) return;
        socketIO = Object.Add<SocketLink>();
        socketIO.onOpen += () => { onOpen?.Invoke(); TavoLog.Debug("[TavoSocketIOClient] OnOpen "); };
        socketIO.onError += () => { onError?.Invoke(); TavoLog.Info("[TavoSocketIOClient] OnError "); };
        socketIO.onClose += () => { onClose?.Invoke(); TavoLog.Debug("[TavoSocketIOClient] OnClose "); };
        socketIO.onConnect += () => { onConnected?.Invoke(); TavoLog.Debug("[TavoSocketIOClient] OnConnect "); };
        socketIO.onDisconnect += () => { onDisconnected?.Invoke(); TavoLog.Debug("[TavoSocketIOClient] OnDisconnect "); };
        socketIO.onPingTimeout += () => { onPingTimeout?.Invoke(); TavoLog.Info("[TavoSocketIOClient] OnPingTimeout "); };
        socketIO.onBeforeQuitClose += () => { onBeforQuitClose?.Invoke(); TavoLog.Info("[TavoSocketIOClient] OnBeforeQuitClose "); };
    }

    public void Connect(TavoSocketIOCfg cfg, string url)
    {
        if (socketIO == null)
        {
            TavoLog.MError(module, "Connect: no Init");
            return;
        }
        socketIO.url = string.IsNullOrEmpty(url) ? cfg.url : url;
        if (!ServerTrust.Allows(socketIO.url))
        {
            TavoLog.MError(module, "Connect: refused to talk unencrypted to " + socketIO.url);
            return;
        }
        socketIO.reconnectDelay = cfg.reconnectDelay;
        socketIO.ackExpirationTime = cfg.ackExpirationTime;
        socketIO.pingInterval = cfg.pingInterval;
        socketIO.pingTimeout = cfg.pingTimeout;
        socketIO.inBackgroundDisconnectTime = cfg.inBackgroundDisconnectTime;
        socketIO.Connect();
    }

    public void Close()
    {
        if (socketIO == null) return;
        TavoLog.MInfo(module, "Close");
        socketIO.Close();
    }

    public void Free()
    {
        if (socketIO == null) return;
        TavoLog.MInfo(module, "Free - Destroy");
        socketIO.Destroy();
        socketIO = null;
    }

    public bool isConnetOK => socketIO != null && socketIO.IsConnected;

    /// <summary>Half the round trip, in milliseconds.</summary>
    public int ping => socketIO == null ? -1 : socketIO.PingTime / 2;

    /// <summary>Without a connection the answer is null, and comes one frame later.</summary>
    public bool Require(string ev, Json dataReq, Action<Json> onRsp)
    {
        var isConnected = isConnetOK;
        if (isConnected) socketIO.Emit(ev, dataReq, onRsp);
        else Run(NextFrame(() => onRsp(null)));
        return isConnected;
    }

    public bool RequireNextFrame(string ev, Json dataReq, Action<Json> onRsp)
    {
        var isConnected = isConnetOK;
        Run(NextFrame(() =>
        {
            if (isConnected && socketIO != null) socketIO.Emit(ev, dataReq, onRsp);
            else onRsp(null);
        }));
        return isConnected;
    }

    static IEnumerator NextFrame(Action action)
    {
        yield return null;
        action();
    }

    public void Notice(string ev, Json dataReq)
    {
        if (!isConnetOK) return;
        TavoLog.Debug2($"notice: {ev}:{Secrets.Mask(dataReq.ToString())}");
        socketIO.Emit(ev, dataReq);
    }

    public void RegisterEvent(string ev, Action<SocketEvent> handler)
    {
        if (socketIO == null) TavoLog.MError(module, "RegisterEvent: no Init");
        else socketIO.Listen(ev, handler);
    }

    public bool HasRegisterEvent(string ev, Action<SocketEvent> handler)
    {
        if (socketIO != null) return socketIO.Listens(ev, handler);
        TavoLog.MError(module, "RegisterEvent: no Init");
        return false;
    }

    public void UnregisterEvent(string ev, Action<SocketEvent> handler)
    {
        if (socketIO != null) socketIO.Ignore(ev, handler);
    }

    /// <param name="callback">Whether those who wait are told that no answer comes.</param>
    public void ClearReqAck(bool callback)
    {
        if (socketIO != null) socketIO.ClearQuestions(callback);
    }
}
