using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The first address of all: it tells where everything else is.</summary>
public class EntryServer : TavoStdWebService
{
    const int timeout = 5;

    public string url = "";

    public void Init(string url) => this.url = url.EndsWith('/') ? url : url + "/";

    public EntryInfoRequest GetEntryInfo() => Post<EntryInfoRequest>(url + "info", GameClient.GenReqJsonVersionWithoutIdToken(), timeout);

    public void ClientLog(string type, string msg, string trace)
    {
        TavoLog.HandleCharForJSON(ref msg);
        TavoLog.HandleCharForJSON(ref trace);
        var body = GameClient.GenReqJsonVersionWithoutIdToken();
        body.Add("deviceId", Device.Id);
        body.Add("type", type);
        body.Add("msg", msg);
        body.Add("trace", trace);
        PostSilent(url + "log", body, timeout);
    }
}

/// <summary>One game server of the list.</summary>
public class ServerInfo
{
    public const int State_Normal = 0, State_Crowd = 1, State_Full = 2, State_Offline = 101, State_Stop = 102;

    public string id = "", name = "";
    public int state, recommond;
    public string mainURL = "wss://nowhere.invalid:19089/main/?EIO=4&transport=websocket";
    public string liteURL = "wss://nowhere.invalid:19089/lite/";

    public bool isValid => state != State_Stop;
}

/// <summary>What the entry service has told.</summary>
public class EntryInfoRspBody : TavoStdResponseBody
{
    // Until the reply is there, addresses lead nowhere.
    public string urdataURL = "https://nowhere.invalid:19083/urdata/";
    public string userURL = "https://nowhere.invalid:19081/user/";
    public string cfgURL = "https://nowhere.invalid:19083/cfg/";
    public string announcementURL = "https://nowhere.invalid:19083/announcement/";
    public int urDownloadConcurrency = 1;
    public readonly List<ServerInfo> servers = [];
    public Json clientConfig;

    public void Load(Json reply)
    {
        var service = reply["publicService"];
        urdataURL = Address("urdata");
        cfgURL = Address("cfg");
        announcementURL = Address("announcement");
        userURL = Address("user");
        urDownloadConcurrency = service["cfg"]["urDownloadConcurrency"].Int;
        var main = service["serverUrl"]["main"].Text;
        var lite = service["serverUrl"]["lite"].Text;
        servers.Clear();
        foreach (var server in reply["servers"])
        {
            var host = server["host"]["main"].Text;
            servers.Add(new ServerInfo
            {
                id = server["id"].Text,
                name = (server["name"].Find(TavoLocalization.langFileName) ?? server["name"].Find("Default"))?.Text ?? "",
                state = server["state"].Int,
                recommond = server["recommond"].Int,
                mainURL = main.Replace("${host}", host),
                liteURL = lite.Replace("${host}", host),
            });
        }
        clientConfig = reply.Find("clientConfig");

        string Address(string name) => service["url"][name].Text.Replace("${host}", service["host"][name].Text);
    }
}

public class EntryInfoRequest : TavoStdWebServiceRequest
{
    public readonly EntryInfoRspBody data = new();

    public EntryInfoRequest() => onReply = data.Load;

    public bool HasValidServer => data.servers.Exists(s => s.isValid);
    public ServerInfo Find(string id) => data.servers.Find(s => s.id == id);

    /// <summary>A server that a player remembers may be gone.</summary>
    public ServerInfo FindOrRecommended(string id) => Find(id) ?? Find(GetFirstRecommandServerId());

    /// <summary>Where a new player begins: the first of the most recommended, else any that runs.</summary>
    public string GetFirstRecommandServerId()
    {
        var running = data.servers.Where(s => s.isValid).ToList();
        return (running.Where(s => s.recommond > -1).MaxBy(s => s.recommond) ?? running.FirstOrDefault() ?? data.servers.FirstOrDefault())?.id ?? "";
    }
}

/// <summary>Asks each server in the list for a few words about the player.</summary>
public class LiteServer : TavoStdWebService
{
    const int timeout = 5;

    public static LiteServer instance;

    public static LiteServer Create(SceneObject goAttachOn) =>
        instance != null ? instance : (goAttachOn != null ? goAttachOn : new SceneObject("LiteServer")).Add<LiteServer>();

    protected override void Created() => instance = this;

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }

    public TavoStdWebServiceRequest Query_User_BaseInfo(string url = null) =>
        Post((string.IsNullOrEmpty(url) ? GlobalLoginServerInfo.liteURL : url) + "query/user/baseInfo",
            GameClient.GenReqJsonWithLoginToken(), timeout);
}
