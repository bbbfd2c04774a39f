using System.Diagnostics;
using System.Text.Json;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Takes the games' messages: checks the sender, calls the method that answers the event, and sends the reply.</summary>
static class Dispatcher
{
    const int mostWaiting = 8, mostMembers = 1000, longestComplaint = 2000;
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(10);

    /// <param name="Packet">The number under which the game waits for an answer; null for a mere notice.</param>
    internal sealed record Message(Connection Connection, string Name, JsonElement Body, int Size, int? Packet)
    {
        // Looked for before the message goes to the players' thread: it takes long for a large one.
        public string? Fault { get; } = FaultOf(Body);

        readonly long received = Stopwatch.GetTimestamp();    // a clock can be set meanwhile

        public bool MayWaitLonger => Stopwatch.GetElapsedTime(received) < longestWait;

        public void Reply(string reply)
        {
            if (Packet != null) Connection.Send($"43{Packet}[{reply}]");
        }
    }

    /// <param name="packet">A packet id, if any, and the array of name and body.</param>
    public static void Receive(GameServer server, Connection connection, ReadOnlySpan<byte> packet)
    {
        var digits = packet.IndexOfAnyExceptInRange((byte)'0', (byte)'9');
        if (digits < 0) return;
        int? number = int.TryParse(packet[..digits], out var parsed) ? parsed : null;
        try
        {
            var reader = new Utf8JsonReader(packet[digits..]);
            var parts = JsonElement.ParseValue(ref reader);
            var body = parts.GetArrayLength() > 1 ? parts[1] : default;
            if (body.ValueKind != JsonValueKind.Object) throw new JsonException("The body is no object.");
            if (body.GetPropertyCount() > mostMembers) throw new JsonException("The body has too many members.");
            Serve(server, new Message(connection, parts[0].GetString()!, body, packet.Length, number));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            server.Complaints.Write(connection, $"A message that cannot be read: {error.Message}");
            if (number != null) connection.Send($$"""43{{number}}[{"rspCode":{{RspCode.ClientError}}}]""");
        }
    }

    static void Serve(GameServer server, Message message)
    {
        Request? request = null;
        var reply = "";
        message.Connection.Work(message.Size);
        server.Worker.Post(() =>
        {
            var what = Event.Named(message.Name);
            CheckSender(message, what?.Mark.Needs ?? Needs.Token);
            if (what == null) throw new Refusal("Nobody knows this event.");
            request = new Request(server, message.Connection, what, message.Body);
            if (what.Mark.Needs != Needs.Nothing && message.Fault != null) throw new Refusal(message.Fault);
            what.Answer(request);
            request.Apply();
            reply = request.Reply();    // now, since it is sent after others' jobs, when the player may have left
        }, error =>
        {
            message.Connection.Work(-message.Size);
            Finish(server, message, request, reply, error);
        }, message.Connection.Home);
    }

    // No honest game sends such long texts and lists, or lists that hold null.
    static string? FaultOf(JsonElement part)
    {
        const int longestText = 4096, longestArray = 1000;
        switch (part.ValueKind)
        {
            case JsonValueKind.String when part.GetRawText().Length > longestText: return "A text is too long.";
            case JsonValueKind.Array when part.GetArrayLength() > longestArray: return "An array is too long.";
            case JsonValueKind.Array:
                foreach (var entry in part.EnumerateArray())
                    if ((entry.ValueKind == JsonValueKind.Null ? "An array holds null." : FaultOf(entry)) is { } fault) return fault;
                break;
            case JsonValueKind.Object:
                foreach (var member in part.EnumerateObject())
                    if (FaultOf(member.Value) is { } fault) return fault;
                break;
        }
        return null;
    }

    static void CheckSender(Message message, Needs needs)
    {
        var connection = message.Connection;
        if (needs != Needs.Nothing)
        {
            if (connection.Account == null || message.Body.Text("id") != connection.Account)
                throw new Refusal("Not the player who is logged in here.", RspCode.TokenError);
            if (needs == Needs.Token && message.Body.Text("token") != connection.Token)
                throw new Refusal("The token is not of this login.", RspCode.TokenError);
        }
        if (message.Body.Text("v") != GameServer.Protocol) throw new Refusal("Another version of the game.", RspCode.ClientVersionExpired);
    }

    static void Finish(GameServer server, Message message, Request? request, string reply, Exception? error)
    {
        if (error == null)
        {
            request!.Committed();    // before the answer, or a game's next message could come while it still counts as a stranger
            message.Reply(reply);
            ServeWaiting(server, message.Connection);
            return;
        }
        if (error is StoreFailed)
        {
            message.Connection.Close();
            return;
        }
        var mark = request?.Event.Mark;
        var refusal = error as Refusal;
        if (refusal != null && mark is { MayWait: true } && message.Connection.Waiting.Count < mostWaiting && message.MayWaitLonger)
        {
            message.Connection.Waiting.Add(message);
            _ = Task.Delay(longestWait).ContinueWith(_ => server.Worker.Post(() => { }, _ => ServeWaiting(server, message.Connection)));
            return;
        }
        var code = refusal?.Code ?? RspCode.SystemError;
        if (mark is { IsAutomatic: true }) code = RspCode.Succ;
        message.Reply($$"""{"rspCode":{{code}}}""");
        // Only faults are logged. With any other code the game is told what it must expect now and then.
        var isFault = refusal is null or { Code: RspCode.ClientError };
        if (isFault) Complain(server, message, error);
    }

    static void Complain(GameServer server, Message message, Exception error)
    {
        var body = message.Body.GetRawText();
        var said = Secrets.Mask(body.Length > longestComplaint ? body[..longestComplaint] : body);
        server.Complaints.Write(message.Connection, $"{message.Name} of {message.Connection.Account ?? "somebody"}: {error.Message} {said}",
            error is Refusal ? null : error);
    }

    // Tries the waiting messages again, since the gain that pays for them may have come by now. One that has waited long enough is refused this time.
    static void ServeWaiting(GameServer server, Connection connection)
    {
        if (connection.Waiting.Count == 0) return;
        var messages = connection.Waiting.ToList();
        connection.Waiting.Clear();
        foreach (var message in messages) Serve(server, message);
    }

    public static void Leave(GameServer server, Connection connection)
    {
        connection.Waiting.Clear();
        server.Online.Leave(connection);
    }
}
