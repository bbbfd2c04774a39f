using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;

namespace Lampwarden.Load;

/// <summary>
/// Strangers who trouble the server while the customers play and others arrive. They live in a process of their own, or they would slow the customers
/// down themselves.
/// </summary>
static class Siege
{
    // At all addresses together.
    const int strangers = 4000;

    static readonly string much = Lists(Lists("[]", 999), 100);

    // What each of them does again and again, until the server ends it.
    static readonly Dictionary<string, Func<ClientAddress, Task>> ways = new()
    {
        ["nobody"] = _ => Task.Delay(-1),
        ["come and stay"] = async origin => await End(await origin.Connect()),
        ["shake hands"] = async origin => (await origin.Whisper()).Dispose(),
        ["stop within a body"] = origin =>
            Half(origin, "POST /user/newGuest HTTP/1.1\r\nHost: localhost\r\nContent-Length: 60000\r\n\r\n" + new string(' ', 50_000)),
        ["guess passwords"] = origin => origin.Account("signIn", id: "a@b.c", password: "x"),
        ["sign in with passwords"] = async origin =>
        {
            var name = $"{Guid.NewGuid()}";
            await origin.Account("newRegister", device: name, password: "x", id: name);
            await Persist(() => origin.Account("signIn", device: $"{Guid.NewGuid()}", password: "x", id: name));
        },
        ["stop within a message"] = origin => Talk(origin, "42" + new string(' ', 100_000), isWhole: false),
        ["ask without end"] = origin => Talk(origin, """421["helper.version",{"v":"1.9.8a"}]"""),
        ["send countless members"] = origin =>
            Talk(origin, $$"""421["helper.version",{{{string.Concat(Enumerable.Repeat("\"a\":1,", 15_000))}}"v":"1.9.8a"}]"""),
        ["play and stay"] = async origin => await (await Customer.New(origin)).Stay(),
        ["play, ask and never read"] = origin => Shout(origin, "dataPull.playerItems"),
        ["play and look at ranks"] = origin => Shout(origin, "userRank.getEndless"),
        ["play and say much"] = origin => Shout(origin, "userRank.getEndless", $$"""{"a":{{much}}}"""),
        // The last, since their addresses get no more new guests after it.
        ["are new guests"] = origin => origin.Account("newGuest", device: $"{Guid.NewGuid()}"),
    };

    /// <summary>Prints what players and newcomers feel of each way, and what it costs the server.</summary>
    /// <param name="time">For each way.</param>
    /// <param name="addresses">From how many the strangers come.</param>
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

    // The milliseconds until the newcomer is in; null when they could not get in for as long as a game waits.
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
        for (var i = 0; i < strangers; i++)
        {
            var origin = new ClientAddress(IPAddress.Parse($"127.0.1.{1 + i % addresses}"), port, key);
            _ = Persist(() => ways[way](origin));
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

    /// <param name="isWhole">Otherwise the stranger stops within the message.</param>
    static async Task Talk(ClientAddress origin, string message, bool isWhole = true)
    {
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(origin.Play, origin.Web, default);
        var words = Encoding.UTF8.GetBytes(message);
        do await socket.SendAsync(words, WebSocketMessageType.Text, isWhole, default);
        while (isWhole);
        await socket.ReceiveAsync(new byte[4096], default);
    }
}
