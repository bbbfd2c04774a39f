using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;

namespace Lampwarden.Load;

/// <summary>
/// Strangers who trouble the server while the customers play and others arrive. They live in a process of their own, or the
/// customers would feel them there.
/// </summary>
static class Siege
{
    /// <param name="Do">What one of them does again and again, until the server ends it.</param>
    /// <param name="Strangers">How many there are, behind all addresses together.</param>
    sealed record Way(Func<ClientAddress, Task> Do, int Strangers = 1000);

    static readonly string much = Lists(Lists("[]", 999), 100);

    static readonly Dictionary<string, Way> ways = new()
    {
        ["nobody"] = new(_ => Task.CompletedTask, Strangers: 0),
        ["come and stay"] = new(async origin => await End(await origin.Connect()), Strangers: 10_000),
        ["come and go"] = new(async origin => (await origin.Connect()).Dispose()),
        ["shake hands"] = new(async origin => (await origin.Whisper()).Dispose()),
        ["stop within a request"] = new(async origin => await Half(origin, "POST /user/newGuest HTTP/1.1\r\nHost:")),
        ["stop within a body"] = new(async origin =>
            await Half(origin, "POST /user/newGuest HTTP/1.1\r\nHost: localhost\r\nContent-Length: 60000\r\n\r\n" + new string(' ', 50_000))),
        ["break off within a body"] = new(BreakOff),
        ["send big bodies"] = new(async origin => await origin.Post("/user/newGuest", new string(' ', 60_000), default)),
        ["are refused"] = new(async origin => await origin.Account("saveSignIn", id: "x")),
        ["guess passwords"] = new(async origin => await origin.Account("signIn", id: "a@b.c", password: "x")),
        ["say nothing"] = new(origin => Talk(origin, "2", once: true)),
        ["stop within a message"] = new(origin => Talk(origin, "42" + new string(' ', 100_000), isWhole: false, once: true)),
        ["send empty parts"] = new(origin => Talk(origin, "", isWhole: false)),
        ["send tiny parts"] = new(origin => Talk(origin, " ", isWhole: false)),
        ["ask without end"] = new(origin => Talk(origin, """421["helper.version",{"v":"1.9.8a"}]""")),
        ["try to log in"] = new(origin => Talk(origin, """421["user.login",{"v":"1.9.8a","id":"x","loginToken":"x"}]""")),
        ["send countless members"] = new(origin =>
            Talk(origin, $$"""421["helper.version",{{{string.Concat(Enumerable.Repeat("\"a\":1,", 15_000))}}"v":"1.9.8a"}]""")),
        ["play, ask and never read"] = new(origin => Shout(origin, "dataPull.playerItems")),
        ["play and never end"] = new(async origin => await (await Customer.New(origin)).Babble(500_000), Strangers: 4000),
        ["play and look at ranks"] = new(origin => Shout(origin, "userRank.getEndless")),
        ["play and look at fleets"] = new(origin => Shout(origin, "userRank.getRankList", """{"rankType":"CruiseFleetPVPWeek"}""")),
        ["play and are refused"] = new(origin => Shout(origin, "friend.require")),
        ["play and say much"] = new(origin => Shout(origin, "userRank.getEndless", $$"""{"a":{{much}}}""")),
        ["log in and stay"] = new(Settle, Strangers: 200),
        ["log in again and again"] = new(async origin =>
        {
            var player = await Customer.New(origin);
            await Persist(() => player.Enter(origin));
        }),
        ["sign in again and again"] = new(async origin =>
        {
            var guest = await origin.Account("newGuest", device: "x");
            await Persist(() => origin.Account("saveSignIn", device: "x", id: (string)guest["id"]!));
        }),
        ["sign in with passwords"] = new(async origin =>
        {
            var name = $"{Guid.NewGuid()}";
            await origin.Account("newRegister", device: name, password: "x", id: name);
            await Persist(() => origin.Account("signIn", device: $"{Guid.NewGuid()}", password: "x", id: name));
        }),
        ["send slowly"] = new(Trickle),
        ["do all of this"] = new(origin => ways!.Values.ElementAt(Random.Shared.Next(1, ways.Count)).Do(origin), Strangers: 4000),
        // The last, since from then on their addresses may have no others.
        ["are new guests"] = new(async origin => await origin.Account("newGuest", device: $"{Guid.NewGuid()}")),
    };

    /// <summary>Tells what players and newcomers feel of each way, and what it costs the server.</summary>
    /// <param name="time">For each way.</param>
    /// <param name="addresses">From so many the strangers come.</param>
    /// <param name="only">A part of the name of those ways that are wanted.</param>
    public static async Task Watch(Customer[] players, ServerProcess server, TimeSpan time, int addresses, string only)
    {
        foreach (var way in ways.Keys.Where(way => way.Contains(only)))
        {
            using var crowd = Process.Start("dotnet",
                [typeof(Siege).Assembly.Location, "--trouble", server.Port.ToString(), Convert.ToHexString(server.Key), way, addresses.ToString()]);
            crowd.PriorityClass = ProcessPriorityClass.Idle;    // they have machines of their own
            await Task.Delay(3000);
            var heard = players.Select(player => player.Times.Count).ToArray();
            var fromElsewhere = Arrivals(server, time, i => $"127.0.2.{i}");
            var fromAmongThem = Arrivals(server, time, i => $"127.0.1.{1 + i % addresses}");
            await Task.Delay(time);
            var times = players.SelectMany((player, i) => player.Times.GetRange(heard[i], player.Times.Count - heard[i])).Order().ToArray();
            Console.WriteLine($"{way,-24} {Tell(times)}; newcomers {Tell(await fromElsewhere)}, from their addresses {Tell(await fromAmongThem)}; " +
                $"{server.Memory} MB, store {server.Store} KB");
            crowd.Kill();
            await crowd.WaitForExitAsync();
        }
    }

    public static string Tell(double[] times) =>
        times.Length == 0 ? "  0" : $"{times.Length,3} (half {times[times.Length / 2],5:0} ms, most {times[times.Length * 99 / 100],5:0} ms)";

    /// <summary>Twenty new players come one after the other, half of them with a password; the times of those who have got in.</summary>
    static async Task<double[]> Arrivals(ServerProcess server, TimeSpan time, Func<int, string> address)
    {
        var coming = new List<Task<double?>>();
        for (var i = 1; i <= 20; i++)
        {
            coming.Add(Come(server.ClientAt(IPAddress.Parse(address(i))), password: i % 2 == 0 ? "" : "secret"));
            await Task.Delay(time / 20);
        }
        return [.. (await Task.WhenAll(coming)).OfType<double>().Order()];
    }

    // The milliseconds until he is in; null when he could not get in while a game waits.
    static async Task<double?> Come(ClientAddress origin, string password)
    {
        var begun = Stopwatch.StartNew();
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(5));
        try
        {
            await Customer.New(origin, password, patience.Token);
            return begun.Elapsed.TotalMilliseconds;
        }
        catch (Exception error) when (IsRefusal(error)) { return null; }
    }

    static bool IsRefusal(Exception error) => error is WebSocketException or IOException or SocketException or HttpRequestException
        or ObjectDisposedException or OperationCanceledException;

    /// <summary>What the strangers' process does until it is ended.</summary>
    public static Task Trouble(int port, byte[] key, string way, int addresses)
    {
        for (var i = 0; i < ways[way].Strangers; i++)
            {
            var origin = new ClientAddress(IPAddress.Parse($"127.0.1.{1 + i % addresses}"), port, key);
            _ = Persist(() => ways[way].Do(origin));
        }
        return Task.Delay(-1);
    }

    static async Task Persist(Func<Task> what)
    {
        while (true)
        {
            try { await what(); }
            catch (Exception error) when (IsRefusal(error)) { await Task.Delay(50); }
        }
    }

    static async Task Shout(ClientAddress origin, string question, string body = "{}")
    {
        var player = await Customer.New(origin);
        while (true) await player.Shout(question, JsonNode.Parse(body)!.AsObject());
    }

    // Takes one place after the other with one account.
    static async Task Settle(ClientAddress origin)
    {
        for (var player = await Customer.New(origin); ; player = player.Twin())
        {
            await player.LogIn(origin);
            _ = player.Stay();
        }
    }

    static async Task BreakOff(ClientAddress origin)
    {
        using var socket = await origin.Connect();
        await using var line = await ClientAddress.Whisper(socket);
        await line.WriteAsync("POST /user/newGuest HTTP/1.1\r\nHost: localhost\r\nContent-Length: 60000\r\n\r\n{"u8.ToArray());
        await Task.Delay(100);
        socket.Close(0);    // as when a machine goes off: not even a good-bye
    }

    static async Task Trickle(ClientAddress origin)
    {
        await using var line = await origin.Whisper();
        await line.WriteAsync("POST /user/newGuest HTTP/1.1\r\nHost: localhost\r\nContent-Length: 60000\r\n\r\n"u8.ToArray());
        for (; ; await Task.Delay(500)) await line.WriteAsync(new byte[150]);
    }

    static string Lists(string one, int count) => $"[{string.Join(',', Enumerable.Repeat(one, count))}]";

    static async Task Half(ClientAddress origin, string words)
    {
        await using var line = await origin.Whisper();
        await line.WriteAsync(Encoding.ASCII.GetBytes(words));
        while (await line.ReadAsync(new byte[4096]) > 0) { }
    }

    static async Task End(Socket line)
    {
        using (line) await line.ReceiveAsync(new byte[1]);
    }

    static async Task Talk(ClientAddress origin, string message, bool isWhole = true, bool once = false)
    {
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(origin.Play, origin.Web, default);
        var words = Encoding.UTF8.GetBytes(message);
        do await socket.SendAsync(words, WebSocketMessageType.Text, isWhole, default);
        while (!once);
        while ((await socket.ReceiveAsync(new byte[4096], default)).MessageType != WebSocketMessageType.Close) { }
    }
}
