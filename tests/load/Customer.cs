using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Load;

/// <summary>A player who buys tokens: each purchase takes bills and brings tokens, both or neither.</summary>
sealed class Customer(string id, string loginToken)
{
    const int price = 30, tokensInPack = 10;

    static readonly int item = InfoPlayerItem.Get(PlayerItemName.FastFightToken).id;

    ClientWebSocket socket = new();
    string token = "";
    int packet, bills, tokens, told;

    public List<double> Times { get; } = [];

    /// <summary>Somebody who plays for the first time. They come in and get all that they begin with.</summary>
    /// <param name="password">Empty for a guest.</param>
    public static async Task<Customer> New(ClientAddress origin, string password = "", CancellationToken cancel = default)
    {
        var name = $"{Guid.NewGuid()}";
        var guest = await origin.Account(password == "" ? "newGuest" : "newRegister", cancel, name, password, name);
        if ((int)guest["rspCode"]! != 0) throw new IOException($"The player is refused: {guest}");
        var player = new Customer((string)guest["id"]!, TavoSecurity.Decrypt(origin.Key, (string)guest["loginToken"]!));
        await player.Enter(origin).WaitAsync(cancel);
        return player;
    }

    public async Task Enter(ClientAddress origin)
    {
        socket.Dispose();
        socket = new ClientWebSocket();
        await socket.ConnectAsync(origin.Play, origin.Web, CancellationToken.None);
        var login = await Ask("user.login", new JsonObject { ["loginToken"] = loginToken });
        if ((int)login["rspCode"]! != 0) throw new IOException($"The player is refused: {login}");
        token = (string)login["token"]!;
        foreach (var pull in DataAPI.DataPullAPI) await Ask(pull, []);
        foreach (var pull in DataAPI.DataPullCursorAPI) await Ask(pull, new JsonObject { ["cursor"] = 0 });
    }

    /// <summary>Whether every purchase that was confirmed is there; at most one more can have come through unconfirmed.</summary>
    public async Task<bool> FindsPurchases()
    {
        bills = int.Parse((string)(await Ask("dataPull.info", []))["account"]!["billStr"]!);
        tokens = (int)(await Ask("dataPull.playerItems", []))["playerItems"]!.AsArray().Single(i => (int)i!["id"]! == item)!["a"]!;
        var made = tokens / tokensInPack;
        var isWhole = Crowd.Bills - bills == made * price && made >= told && made <= told + 1;
        told = made;
        return isWhole;
    }

    /// <summary>Buys or asks something until the end, or until the server is gone.</summary>
    /// <param name="pace">How often in a second.</param>
    public async Task Play(int pace, CancellationToken end)
    {
        try
        {
            await Task.Delay(Random.Shared.Next(1000), end);
            while (!end.IsCancellationRequested)
            {
                var begun = Stopwatch.StartNew();
                if (Random.Shared.Next(4) == 0) await Ask("common.heart", []);
                else await Buy();
                Times.Add(begun.Elapsed.TotalMilliseconds);
                await Task.Delay(1000 / pace, end);
            }
        }
        catch (Exception error) when (IsEnd(error)) { }
    }

    static bool IsEnd(Exception error) => error is OperationCanceledException or WebSocketException or IOException;

    /// <summary>Looks in, takes the data and leaves, ten times less often than others ask.</summary>
    public async Task ComeAndGo(ClientAddress origin, int pace, CancellationToken end)
    {
        try
        {
            for (; ; await Task.Delay(10_000 / pace, end)) await Enter(origin);
        }
        catch (Exception error) when (IsEnd(error)) { }
    }

    async Task Buy()
    {
        var reply = await Ask("shop.commonReward", new JsonObject
        {
            ["accountCosts"] = new JsonArray(new JsonObject { ["type"] = "bill", ["amount"] = price }),
            ["shop"] = new JsonObject { ["type"] = "commonReward", ["shopMainTypeName"] = "Main", ["name"] = "FastFightToken" },
            ["playerItemAdds"] = new JsonArray(new JsonObject { ["id"] = item, ["old"] = tokens, ["amount"] = tokensInPack }),
        });
        if ((int)reply["rspCode"]! != 0) throw new InvalidOperationException($"A purchase was refused: {reply}");
        tokens += tokensInPack;
        told++;
    }

    /// <summary>Asks and does not wait for the answer.</summary>
    public Task Shout(string name, JsonObject body)
    {
        (body["v"], body["id"], body["token"]) = (GameServer.Protocol, id, token);
        return socket.SendAsync(Encoding.UTF8.GetBytes($"42{++packet}[\"{name}\",{body.ToJsonString()}]"),
            WebSocketMessageType.Text, true, CancellationToken.None);
    }

    /// <summary>Does nothing but show that the player is there, as long as the server allows it.</summary>
    public async Task Stay()
    {
        for (; ; await Task.Delay(20_000)) await Ask("common.heart", []);
    }

    async Task<JsonNode> Ask(string name, JsonObject body)
    {
        await Shout(name, body);
        var start = $"43{packet}[";
        while (true)
        {
            var frame = await Receive();
            if (frame.StartsWith(start)) return JsonNode.Parse(frame[(start.Length - 1)..])![0]!;
        }
    }

    async Task<string> Receive()
    {
        var text = new MemoryStream();
        var buffer = new byte[16384];
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer, CancellationToken.None);
            if (part.MessageType == WebSocketMessageType.Close) throw new IOException("closed");
            text.Write(buffer, 0, part.Count);
            if (part.EndOfMessage) return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
        }
    }
}

static class Crowd
{
    public const int Bills = 1_000_000;

    /// <summary>Guests with money, made before the server opens for all.</summary>
    public static async Task<Customer[]> Gather(string folder, int count)
    {
        var key = new byte[24];
        await using var server = await GameServer.Start(new ServerSettings(folder, key));
        using var http = new HttpClient();
        var customers = new List<Customer>();
        for (var i = 0; i < count; i++)
        {
            var reply = await http.PostAsync(new Uri(new Uri(server.Address), "/user/newGuest"),
                new StringContent($$"""{"deviceId":"device {{i}}"}"""));
            var guest = JsonNode.Parse(await reply.Content.ReadAsStringAsync())!;
            var id = (string)guest["id"]!;
            await server.Worker.Ask(() =>
            {
                server.Store.Run($"INSERT INTO players (id, nickName) VALUES ({id}, {"Customer" + i})");
                return server.Players.Get(id).Account.Bill = Bills;
            });
            customers.Add(new Customer(id, TavoSecurity.Decrypt(key, (string)guest["loginToken"]!)));
        }
        return [.. customers];
    }
}
