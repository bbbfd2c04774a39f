using System.Buffers;
using System.Net;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using System.Threading.Channels;
using System.Threading.RateLimiting;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// One game at the other end of a WebSocket, spoken to as socket.io 2 does it: text frames "42[event, body]", a packet id
/// before the bracket when an answer is wanted. The game pings, the server only answers.
/// </summary>
public sealed class Connection
{
    // Before its login a game has little to say.
    const int LargestFrame = 1 << 20, LargestFrameOfStranger = 128 << 10;

    // Bytes of questions that wait for their answer, and of answers that the game has not read. With more it is not listened to. A small
    // question can have a large answer, so each counts for at least LeastQuestion.
    const int MostUnderWay = 1 << 20, LeastQuestion = 64 << 10;

    // A game that is there pings every few seconds.
    static readonly TimeSpan longestSilence = TimeSpan.FromMinutes(1);

    // 50 messages a second, but a login and the first moments of a day may bring more at once.
    static readonly FixedWindowRateLimiterOptions messages = new() { PermitLimit = 500, Window = TimeSpan.FromSeconds(10) };

    readonly GameServer server;
    readonly WebSocket socket;
    readonly Channel<string> outgoing = Channel.CreateUnbounded<string>(new UnboundedChannelOptions { SingleReader = true });
    long underWay;

    internal Connection(GameServer server, WebSocket socket, IPAddress home)
    {
        this.server = server;
        this.socket = socket;
        Home = home;
    }

    /// <summary>The household that the game belongs to.</summary>
    internal IPAddress Home { get; }

    /// <summary>Who has logged in here, and the token that their requests must carry. Only the worker's thread touches them.</summary>
    public string? Account { get; internal set; }

    internal string Token { get; set; } = "";

    /// <summary>The digest of the login token that the game came with.</summary>
    internal byte[] Login { get; set; } = [];

    /// <summary>Whether the game has its data and shows itself to friends.</summary>
    public bool IsSeen { get; internal set; }

    internal List<Dispatcher.Message> Waiting { get; } = [];

    /// <summary>Tells the game something unasked.</summary>
    public void Push(string name, object body) => Send($"42[{JsonSerializer.Serialize(name)},{WireFormat.Write(body)}]");

    internal void Send(string frame)
    {
        Interlocked.Add(ref underWay, frame.Length);
        outgoing.Writer.TryWrite(frame);
    }

    /// <summary>Counts the bytes of messages that wait for their answer; negative when one has been answered.</summary>
    internal void Work(int bytes) => Interlocked.Add(ref underWay, Math.Sign(bytes) * Math.Max(Math.Abs(bytes), LeastQuestion));

    /// <summary>Lets go of the game after what was sent so far. It will connect again and log in anew.</summary>
    internal void Close()
    {
        // The game's library does not notice when only the WebSocket ends, and would wait until its pings are overdue.
        Send("41");
        outgoing.Writer.TryComplete();
    }

    internal async Task Run(CancellationToken stop)
    {
        Send($$"""0{"sid":"{{Guid.NewGuid():N}}","upgrades":[],"pingInterval":5000,"pingTimeout":15000}""");
        Send("40");
        var receiving = Receive(stop);
        var sending = SendAll();
        if (await Task.WhenAny(receiving, sending) == sending) await Task.WhenAny(receiving, Task.Delay(5000, stop));
        socket.Abort();
        // What came in before the end is done first: a game that quits sends its last changes and leaves.
        server.Worker.Post(() => Dispatcher.Leave(server, this), _ => Close(), Home);
        await receiving;
        await sending;
    }

    async Task Receive(CancellationToken stop)
    {
        // A game that brings its server along loads the tables only now that it is connected.
        await Common.WhenConfigLoaded.WaitAsync(stop);
        using var limit = new FixedWindowRateLimiter(messages);
        while (!server.IsAlone || limit.AttemptAcquire().IsAcquired)
        {
            if (await NextFrame(stop) is not { } frame) return;
            using var turn = await server.Households.Reading.AcquireAsync(Home, 1, stop);
            if (!Take(frame.Span)) return;
        }
    }

    // Null when the game has left, or when its message is too long.
    async Task<ReadOnlyMemory<byte>?> NextFrame(CancellationToken stop)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        patience.CancelAfter(longestSilence);
        while (Interlocked.Read(ref underWay) > MostUnderWay) await Task.Delay(10, patience.Token);
        var frame = new ArrayBufferWriter<byte>(4096);
        while (true)
        {
            await Task.Yield();    // a game that always has more to say would keep a thread to itself
            var part = await socket.ReceiveAsync(frame.GetMemory(4096), patience.Token);
            frame.Advance(part.Count);
            var most = Account == null ? LargestFrameOfStranger : LargestFrame;
            if (part.MessageType != WebSocketMessageType.Text || frame.WrittenCount > most) return null;
            if (part.EndOfMessage) return frame.WrittenMemory;
        }
    }

    // Takes one frame from the game; false ends the connection.
    bool Take(ReadOnlySpan<byte> frame)
    {
        switch (frame)
        {
            case [(byte)'2']:
                Send("3");
                return true;
            case [(byte)'4', (byte)'2', .. var packet]:
                Dispatcher.Receive(server, this, packet);
                return true;
            case [(byte)'1', ..] or [(byte)'4', (byte)'1', ..]:
                return false;
            default:
                return true;
        }
    }

    async Task SendAll()
    {
        try
        {
            await foreach (var frame in outgoing.Reader.ReadAllAsync())
            {
                await socket.SendAsync(Encoding.UTF8.GetBytes(frame), WebSocketMessageType.Text, true, CancellationToken.None);
                Interlocked.Add(ref underWay, -frame.Length);
            }
            using var patience = new CancellationTokenSource(2000);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, patience.Token);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)
        {
            socket.Abort();
        }
    }
}
