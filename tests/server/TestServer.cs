using System.Diagnostics;
using System.Net;
using System.Net.WebSockets;
using System.Text;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Tests.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>A real server on an empty folder, with a clock that stands still until it is moved.</summary>
public sealed class TestServer : IAsyncDisposable
{
    public static readonly byte[] Key = Enumerable.Range(0, 24).Select(i => (byte)i).ToArray();
    readonly HttpClient http = new(new HttpClientHandler { ServerCertificateCustomValidationCallback = (_, _, _, _) => true });
    readonly LogWatch log = new();
    readonly TempFolder folder = new();

    public string Folder => folder.Path;
    /// <summary>When it starts: on a Monday.</summary>
    public static readonly DateTime Noon = new(2026, 3, 2, 12, 0, 0, DateTimeKind.Utc);
    public DateTime Now { get; set; } = Noon;
    public GameServer Live { get; private set; } = null;

    // Time stands still for most tests. A game that sits in its lobby would take that for a broken clock.
    readonly Stopwatch running = new();

    // As on the player's own machine.
    bool trustsBattles;

    // Open to other machines, and guarded against them.
    bool isShared;

    int mostPlayers;

    public static async Task<TestServer> Start(bool clockRuns = false, bool trustsBattles = false, bool isShared = false, int mostPlayers = 1000)
    {
        Tables.Load();
        var server = new TestServer { trustsBattles = trustsBattles, isShared = isShared, mostPlayers = mostPlayers };
        if (clockRuns) server.running.Start();
        await server.Open();
        return server;
    }

    async Task Open() => Live = await GameServer.Start(new ServerSettings(
        Folder, Key, Certificate: isShared ? new ServerKeys(Folder).OwnCertificate("localhost") : null, Clock: () => Now + running.Elapsed,
        TrustsBattles: trustsBattles, OnlyAt: isShared ? IPAddress.Loopback : null, MostPlayers: mostPlayers));

    /// <summary>Lets time pass while the server runs. To change <see cref="Now"/> is to set its clock.</summary>
    public async Task Pass(TimeSpan time)
    {
        for (var end = Now + time; Now < end; await Live.Worker.Ask(() => true)) Now += TimeSpan.FromSeconds(1);
    }

    /// <param name="meanwhile">Happens while it is off.</param>
    public async Task Restart(Action meanwhile = null)
    {
        await Live.DisposeAsync();
        meanwhile?.Invoke();
        await Open();
    }

    /// <summary>What the server has refused or failed at since the last look.</summary>
    public string[] Complaints()
    {
        Log.DeliverWaiting();
        string[] lines = [.. log.Lines];
        log.Lines.Clear();
        return lines;
    }

    public async Task<Json> Post(string path, string body)
    {
        var reply = await http.PostAsync(new Uri(new Uri(Live.Address), path), new StringContent(body));
        return Json.Parse(await reply.Content.ReadAsStringAsync());
    }

    /// <summary>What the account service says to it: 0 when it agrees.</summary>
    public async Task<int> Code(string what, Json body) => (await Post("/user/" + what, body.ToString()))["rspCode"].Int;

    /// <summary>A new guest, logged in.</summary>
    public async Task<RawGame> Guest(string device = "a device") =>
        await Enter(await Post("/user/newGuest", new Json { { "deviceId", device }, { "auth", TavoSecurity.Encrypt(Key, device) } }.ToString()));

    public async Task<RawGame> Enter(Json signedIn)
    {
        var game = await RawGame.Connect(Live.Address);
        await game.Login(signedIn["id"].Text, TavoSecurity.Decrypt(Key, signedIn["loginToken"].Text));
        return game;
    }

    /// <summary>Changes what the server knows of a player, before their game asks.</summary>
    public Task Set(RawGame player, Action<Player> change) => Set(player.Id, change);

    public Task Set(string id, Action<Player> change) => Live.Worker.Ask(() =>
    {
        change(Live.Players.Get(id));
        return true;
    });

    public async ValueTask DisposeAsync()
    {
        await Live.DisposeAsync();
        http.Dispose();
        log.Dispose();
        folder.Dispose();
    }
}

/// <summary>Speaks to a server frame by frame, so that a test sees what really travels.</summary>
public sealed class RawGame : IDisposable
{
    readonly ClientWebSocket socket = new();
    readonly List<Json> heard = [];
    int packet;

    public string Id { get; private set; } = "";
    public string Token { get; private set; } = "";
    public string LoginToken { get; private set; } = "";

    public static async Task<RawGame> Connect(string entry)
    {
        var game = new RawGame();
        game.socket.Options.RemoteCertificateValidationCallback = (_, _, _, _) => true;
        await game.socket.ConnectAsync(new Uri(new Uri(entry.Replace("http", "ws")), "/main/?EIO=4&transport=websocket"), CancellationToken.None);
        return game;
    }

    public async Task Send(string frame, bool isLastPart = true) =>
        await socket.SendAsync(Encoding.UTF8.GetBytes(frame), WebSocketMessageType.Text, isLastPart, CancellationToken.None);

    /// <summary>The next frame, or null when the server has closed.</summary>
    public async Task<string> Receive()
    {
        using var patience = new CancellationTokenSource(60_000);
        var text = new MemoryStream();
        var buffer = new byte[65536];
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer, patience.Token);
            if (part.MessageType == WebSocketMessageType.Close) return null;
            text.Write(buffer, 0, part.Count);
            if (part.EndOfMessage) return Encoding.UTF8.GetString(text.ToArray());
        }
    }

    /// <summary>The code with which the server answers.</summary>
    public async Task<int> Login(string id, string loginToken)
    {
        (Id, LoginToken) = (id, loginToken);
        var answer = await Ask("user.login", new Json { { "loginToken", loginToken } });
        Token = answer.Find("token")?.Text ?? "";
        return answer["rspCode"].Int;
    }

    /// <summary>Sends an event in its envelope and gives the answer.</summary>
    public async Task<Json> Ask(string name, Json body = null)
    {
        var envelope = new Json { { "v", "1.9.8a" }, { "id", Id }, { "token", Token } };
        if (body != null) for (var i = 0; i < body.Count; i++) envelope.Add(body.Names[i], body[i]);
        var start = $"43{++packet}[";
        await Send($"42{packet}[\"{name}\",{envelope}]");
        while (true)
        {
            var frame = await Receive() ?? throw new IOException($"The server has closed instead of answering {name}.");
            if (frame.StartsWith(start)) return Json.Parse(frame[(start.Length - 1)..])[0];
            if (frame.StartsWith("42")) heard.Add(Json.Parse(frame[2..]));
        }
    }

    /// <summary>What the server has told by itself under this name; waits for it.</summary>
    public async Task<Json> Hear(string name)
    {
        int place;
        while ((place = heard.FindIndex(push => push[0].Text == name)) < 0)
            if (await Receive() is var frame && frame.StartsWith("42")) heard.Add(Json.Parse(frame[2..]));
        var body = heard[place][1];
        heard.RemoveAt(place);
        return body;
    }

    public async Task<int> Code(string name, Json body = null) => (await Ask(name, body))["rspCode"].Int;

    /// <summary>Sends an event with the body as it travels, and gives the answer.</summary>
    public Task<Json> Ask(string name, string body) => Ask(name, Json.Parse(body));
    public Task<int> Code(string name, string body) => Code(name, Json.Parse(body));

    public void Dispose() => socket.Dispose();
}
