using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using System.Threading.Channels;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Microsoft.Extensions.DependencyInjection;
using SocketIOClient;
using SocketIOClient.Common;
using SocketIOClient.Protocol.WebSocket;

namespace Lampwarden.Game;

/// <summary>Something that the server tells unasked.</summary>
public sealed record SocketEvent(string name, Json data);

/// <summary>
/// Keeps one socket.io connection up. What comes in on its threads waits for the next frame: first what the server tells,
/// then answers, then at most one question that has waited too long.
/// </summary>
[Order(-300)]
public sealed class SocketLink : Component
{
    sealed class Question(Action<Json> onAnswer)
    {
        public readonly Action<Json> OnAnswer = onAnswer;
        public readonly long Asked = Stopwatch.GetTimestamp();
    }

    public string url = "";
    public float reconnectDelay, ackExpirationTime, pingInterval, pingTimeout, inBackgroundDisconnectTime;

    /// <summary>On the connection's own threads: only flags and log lines belong here.</summary>
    public event Action onOpen, onClose, onError, onPingTimeout;
    public event Action onConnect, onDisconnect, onBeforeQuitClose;

    readonly ConcurrentQueue<SocketEvent> events = new();
    readonly ConcurrentQueue<(Question Question, Json Answer)> answers = new();
    readonly List<Question> questions = [];
    readonly Dictionary<string, List<Action<SocketEvent>>> listeners = [];

    Session session;
    bool isWanted, isInBackground;
    int failures;
    long retryAt, backgroundSince;

    public bool IsConnected => session is { IsConnected: true };

    /// <summary>Milliseconds of the last ping and its answer.</summary>
    public int PingTime => session?.PingTime ?? -1;

    public void Connect()
    {
        End();
        isWanted = true;
        failures = 0;
        retryAt = 0;
    }

    public void Close()
    {
        isWanted = false;
        End();
    }

    // ---- talking ----

    public void Emit(string name, Json body) => session?.Send(name, body, null);

    /// <param name="onAnswer">Gets the answer's arguments, or null when none has come in time.</param>
    public void Emit(string name, Json body, Action<Json> onAnswer)
    {
        var question = new Question(onAnswer);
        questions.Add(question);
        session?.Send(name, body, answer => answers.Enqueue((question, answer)));
    }

    public void ClearQuestions(bool callThem)
    {
        var open = questions.ToArray();
        questions.Clear();
        if (!callThem) return;
        foreach (var question in open) question.OnAnswer(null);
    }

    public bool Listens(string name, Action<SocketEvent> listener) => listeners.TryGetValue(name, out var all) && all.Contains(listener);

    public void Listen(string name, Action<SocketEvent> listener)
    {
        if (Listens(name, listener)) return;
        if (!listeners.TryGetValue(name, out var all)) listeners[name] = all = [];
        all.Add(listener);
    }

    public void Ignore(string name, Action<SocketEvent> listener)
    {
        if (listeners.TryGetValue(name, out var all)) all.Remove(listener);
    }

    // ---- frame by frame ----

    protected override void Frame()
    {
        while (events.TryDequeue(out var told)) Tell(told);
        while (answers.TryDequeue(out var reply))
            if (questions.Remove(reply.Question)) reply.Question.OnAnswer(reply.Answer);
        if (questions.Count > 0 && Seconds(questions[0].Asked) >= ackExpirationTime)
        {
            var expired = questions[0];
            questions.RemoveAt(0);
            expired.OnAnswer(null);
        }
        KeepUp();
    }

    void Tell(SocketEvent told)
    {
        switch (told)
        {
            case { name: Session.Connected, data: null }:
                failures = 0;
                onConnect?.Invoke();
                break;
            case { name: Session.Lost, data: null }:
                onDisconnect?.Invoke();
                break;
            default:
                if (!listeners.TryGetValue(told.name, out var all)) break;
                foreach (var listener in all.ToArray()) listener(told);
                break;
        }
    }

    // The first attempt follows at once, each further one after a longer rest.
    void KeepUp()
    {
        if (isInBackground && Seconds(backgroundSince) > inBackgroundDisconnectTime) End();
        if (session is { IsOver: true })
        {
            if (session.HasFailed) retryAt = Stopwatch.GetTimestamp() + (long)(reconnectDelay * ++failures * Stopwatch.Frequency);
            session = null;
        }
        session?.Watch();
        if (session == null && isWanted && !isInBackground && Stopwatch.GetTimestamp() >= retryAt) session = new Session(this);
    }

    protected override void Paused(bool isPaused)
    {
        if (isPaused && !isInBackground) backgroundSince = Stopwatch.GetTimestamp();
        else if (!isPaused && isInBackground && Seconds(backgroundSince) > inBackgroundDisconnectTime) End();
        isInBackground = isPaused;
    }

    // The last words reach the server before the program ends.
    protected override void Quit() => Leave()?.Wait(2000);
    protected override void Destroyed() => Leave();

    Task Leave()
    {
        if (IsConnected) onBeforeQuitClose?.Invoke();
        isWanted = false;
        return End();
    }

    Task End()
    {
        var ended = session;
        session = null;
        return ended?.End();
    }

    static double Seconds(long since) => Stopwatch.GetElapsedTime(since).TotalSeconds;

    /// <summary>One connection from its attempt to its end; another one follows with another session.</summary>
    sealed class Session
    {
        public const string Connected = "connect", Lost = "disconnect";

        readonly SocketLink link;
        readonly SocketIO client;
        readonly Channel<Func<Task>> sending = Channel.CreateUnbounded<Func<Task>>(new UnboundedChannelOptions { SingleReader = true });
        readonly Task life;
        long lastPong;
        int isOver;

        public Session(SocketLink link)
        {
            this.link = link;
            var address = new UriBuilder(link.url);
            // The library takes a path in the address for a room of the server.
            client = new SocketIO(new Uri($"{(address.Scheme is "wss" or "https" ? "https" : "http")}://{address.Uri.Authority}"), new SocketIOOptions
            {
                EIO = EngineIO.V3,
                Transport = TransportProtocol.WebSocket,
                Path = address.Path,
                Reconnection = false,
                AutoUpgrade = false,
                ConnectionTimeout = TimeSpan.FromSeconds(10),
            }, services => services.AddSingleton(new WebSocketOptions { RemoteCertificateValidationCallback = ServerTrust.Accepts }));
            client.OnPong += (_, time) =>
            {
                lastPong = Stopwatch.GetTimestamp();
                PingTime = (int)time.TotalMilliseconds;
            };
            client.OnDisconnected += (_, _) => sending.Writer.TryComplete();
            client.OnError += (_, _) => link.onError?.Invoke();
            client.OnAny((name, told) =>
            {
                var parts = Json.Parse(told.RawText);
                if (!IsOver) link.events.Enqueue(new SocketEvent(name, parts.Count > 1 ? parts[1] : new Json()));
                return Task.CompletedTask;
            });
            life = Live();
        }

        public bool IsConnected { get; private set; }
        public bool HasFailed { get; private set; }
        public int PingTime { get; private set; } = -1;
        public bool IsOver => isOver != 0;

        public void Send(string name, Json body, Action<Json> onAnswer)
        {
            // Written now: the body may grow before its turn comes.
            var content = JsonSerializer.Deserialize<JsonElement>(body.ToString());
            sending.Writer.TryWrite(onAnswer == null
                ? () => client.EmitAsync(name, [content])
                : () => client.EmitAsync(name, [content], answer =>
                {
                    onAnswer(Json.Parse(answer.RawText));
                    return Task.CompletedTask;
                }));
        }

        async Task Live()
        {
            try
            {
                await Task.Run(client.ConnectAsync);
                lastPong = Stopwatch.GetTimestamp();
                IsConnected = true;
                link.onOpen?.Invoke();
                if (!IsOver) link.events.Enqueue(new SocketEvent(Connected, null));
                await foreach (var send in sending.Reader.ReadAllAsync()) await send();
                await client.DisconnectAsync(new CancellationTokenSource(2000).Token);
            }
            catch (Exception error)
            {
                TavoLog.MInfo("SocketLink", error.Message);
                HasFailed = !IsConnected;
                link.onError?.Invoke();
            }
            TellEnd();
            client.Dispose();
        }

        void TellEnd()
        {
            if (Interlocked.Exchange(ref isOver, 1) != 0 || !IsConnected) return;
            IsConnected = false;
            link.onClose?.Invoke();
            link.events.Enqueue(new SocketEvent(Lost, null));
        }

        /// <summary>A dead connection says nothing; only the missing answers to pings tell.</summary>
        public void Watch()
        {
            if (!IsConnected || Seconds(lastPong) < link.pingInterval + link.pingTimeout) return;
            link.onPingTimeout?.Invoke();
            End();
        }

        /// <summary>Closes after what was sent so far. Nothing more is heard of it, however long that takes.</summary>
        public Task End()
        {
            TellEnd();
            sending.Writer.TryComplete();
            return life;
        }
    }
}
