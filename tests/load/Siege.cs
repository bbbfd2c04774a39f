using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;

namespace Lampwarden.Load;

/// <summary>
/// Strangers who trouble the server while the customers play. They come from an address of their own, and live in a process of
/// their own, or the customers would feel them there.
/// </summary>
static class Siege
{
    const int strangers = 400, seconds = 10;

    /// <param name="IsWhole">Whether the message ends with these words.</param>
    sealed record Way(string Words, bool IsWhole = true, bool IsOnce = false);

    static readonly Dictionary<string, Way> ways = new()
    {
        ["nobody"] = new("", IsOnce: true),
        ["say nothing"] = new("2", IsOnce: true),
        ["stop within a message"] = new("42" + new string(' ', 100_000), IsWhole: false, IsOnce: true),
        ["send empty parts"] = new("", IsWhole: false),
        ["ask without end"] = new("""421["helper.version",{"v":"1.9.8a"}]"""),
        ["try to log in"] = new("""421["user.login",{"v":"1.9.8a","id":"x","loginToken":"x"}]"""),
        ["send countless members"] = new($$"""421["helper.version",{{{string.Concat(Enumerable.Repeat("\"a\":1,", 15_000))}}"v":"1.9.8a"}]"""),
    };

    /// <summary>Tells what the players feel of each way, and what it costs the server.</summary>
    public static async Task Watch(Customer[] players, ServerProcess server)
    {
        foreach (var way in ways.Keys)
        {
            using var crowd = way == "nobody" ? null
                : Process.Start("dotnet", [typeof(Siege).Assembly.Location, "--trouble", server.Address.Port.ToString(), way]);
            if (crowd != null) crowd.PriorityClass = ProcessPriorityClass.Idle;    // they have machines of their own
            await Task.Delay(2000);
            var heard = players.Select(player => player.Times.Count).ToArray();
            await Task.Delay(TimeSpan.FromSeconds(seconds));
            var times = players.SelectMany((player, i) => player.Times.GetRange(heard[i], player.Times.Count - heard[i])).Order().ToArray();
            Console.WriteLine($"{way,-24} {times.Length,5} answers: half within {times[times.Length / 2],6:0.0} ms, " +
                $"99 of 100 within {times[times.Length * 99 / 100],6:0.0} ms; {server.Memory} MB");
            crowd?.Kill();
        }
    }

    /// <summary>What the strangers' process does until it is ended.</summary>
    public static Task Trouble(int port, string way) => Task.WhenAll(Enumerable.Range(0, strangers).Select(_ => Stay(port, ways[way])));

    static async Task Stay(int port, Way way)
    {
        var words = Encoding.UTF8.GetBytes(way.Words);
        using var elsewhere = new HttpMessageInvoker(new SocketsHttpHandler
        {
            ConnectCallback = async (_, cancel) =>
            {
                var line = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
                if (OperatingSystem.IsLinux()) line.Bind(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
                await line.ConnectAsync(IPAddress.Loopback, port, cancel);
                return new NetworkStream(line, ownsSocket: true);
            },
            SslOptions = { RemoteCertificateValidationCallback = (_, _, _, _) => true },
        });
        while (true)
        {
            using var socket = new ClientWebSocket();
            try
            {
                await socket.ConnectAsync(new Uri($"wss://localhost:{port}/main/?EIO=4&transport=websocket"), elsewhere, CancellationToken.None);
                do await socket.SendAsync(words, WebSocketMessageType.Text, way.IsWhole, CancellationToken.None);
                while (!way.IsOnce);
                while ((await socket.ReceiveAsync(new byte[4096], CancellationToken.None)).MessageType != WebSocketMessageType.Close) { }
            }
            catch (Exception error) when (error is WebSocketException or IOException) { await Task.Delay(50); }
        }
    }
}
