using System.Text.Json;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Ends a request without a trace of it. No honest game is refused, except where it expects that it may be.</summary>
public sealed class Refusal(string why, int code = RspCode.ClientError) : Exception(why)
{
    public int Code { get; } = code;

    /// <summary>Leaves everything as it is and answers that all is well: the same was done before.</summary>
    public static Refusal AlreadyDone => new("This was done before.", RspCode.Succ);
}

/// <summary>One message of a game: who sent it, what it says, and the answer that it gets.</summary>
public sealed class Request
{
    /// <summary>Games set their clocks by the server's, but not to the second.</summary>
    public static readonly TimeSpan ClockDifference = WrongClock.SmallError;

    readonly List<KeyValuePair<string, object?>> answer = [];
    Action? afterCommit;
    Player? player;
    bool isApplied;

    internal Request(GameServer server, Connection connection, Event what, JsonElement body)
    {
        Server = server;
        Connection = connection;
        Event = what;
        Body = body;
    }

    public GameServer Server { get; }
    public Connection Connection { get; }
    public Event Event { get; }
    public JsonElement Body { get; }

    public Store Store => Server.Store;
    public DateTime Now => Server.Now;

    /// <summary>Who asks; always the one of the connection, whatever the body says.</summary>
    public string PlayerId => Connection.Account ?? throw new Refusal("Nobody is logged in here.", RspCode.TokenError);
    public Player Player => player ??= Server.Players.Get(PlayerId);

    // ---- reading ----

    public bool Has(string name) => Body.TryGetProperty(name, out _);

    /// <summary>A member of the body in the given form; refused when it is missing or of another form.</summary>
    public T Read<T>(string name) => Body.TryGetProperty(name, out var member) ? Read<T>(name, member) : throw new Refusal($"\"{name}\" is missing.");

    public T? Find<T>(string name) where T : class => Body.TryGetProperty(name, out var member) ? Read<T>(name, member) : null;

    static T Read<T>(string name, JsonElement member) => (T)Read(typeof(T), name, member);

    internal static object Read(Type type, string name, JsonElement member)
    {
        try
        {
            return member.Deserialize(type, WireFormat.Options) ?? throw new Refusal($"\"{name}\" is null.");
        }
        catch (Exception error) when (error is JsonException or FormatException) { throw new Refusal($"\"{name}\": {error.Message}"); }
    }

    // ---- changing ----

    /// <summary>
    /// Does to the stored player what the game has done to its own copy. Happens by itself when the rules are through;
    /// a rule that needs the state after the changes asks for it earlier.
    /// </summary>
    public void Apply()
    {
        if (isApplied) return;
        isApplied = true;
        ChangeRecords.Apply(this);
    }

    /// <summary>Logs what is unsound but no reason to refuse the whole request.</summary>
    public void Complain(string complaint) => Server.Complaints.Write(Connection, $"{Event.Name} of {PlayerId}: {complaint}");

    /// <summary>Whether it is the result of a battle that brings nothing, because the server has doubted it.</summary>
    public bool IsUnpaid { get; private set; }

    /// <summary>
    /// Gives nothing for what cannot be right. The game then logs in again and goes on without it. How a battle has ended stands all the
    /// same; anything else is as if it had not been asked for. On a player's own machine it is only written down: nobody else is cheated.
    /// </summary>
    public void Doubt(Refusal refusal)
    {
        Complain(refusal.Message);
        if (Server.Settings.TrustsBattles) return;
        IsUnpaid = Event.Mark.IsResult ? true : throw new Refusal(refusal.Message, RspCode.Doubted);
    }

    // ---- answering ----

    public void Answer(string name, object? value) => answer.Add(new(name, value));

    /// <summary>Runs once the request's changes are saved: what others are told of them may only go out when they are sure.</summary>
    public void AfterCommit(Action action) => afterCommit += action;
    internal void Committed() => afterCommit?.Invoke();

    /// <summary>How it went, and the answers, as they are now.</summary>
    internal string Reply()
    {
        using var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, new JsonWriterOptions { Encoder = WireFormat.Options.Encoder }))
        {
            writer.WriteStartObject();
            writer.WriteNumber("rspCode", IsUnpaid ? RspCode.Doubted : RspCode.Succ);
            foreach (var (name, value) in answer)
            {
                writer.WritePropertyName(name);
                JsonSerializer.Serialize(writer, value, WireFormat.Options);
            }
            writer.WriteEndObject();
        }
        return System.Text.Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
    }
}
