namespace Lampwarden.Server;

/// <summary>
/// What others have done to a player: sent at once to a player who is online, and again after every login until it is acknowledged.
/// </summary>
static class Messages
{
    public const int FromPlayer = 0, FromSystem = 9;
    public const string FriendRequest = "friend.requireConfirm.m", FriendAdded = "friend.addNotice.m",
        FriendRemoved = "friend.removeNotice.m", FuelSent = "friend.fuelSend.m";

    record Message(string Name, string Id, string SenderId, string Sender, int Type, Moment SendTimeTS);

    public static void Send(Request request, string player, string name)
    {
        // Of friendships that begin and end, the last news is enough. Each gift counts.
        if (name != FuelSent)
            request.Store.Run($"DELETE FROM messages WHERE player = {player} AND sender = {request.PlayerId} AND name = {name}");
        request.Store.Run(
            $"INSERT INTO messages (player, sender, name, sent) VALUES ({player}, {request.PlayerId}, {name}, {Moment.Unix(request.Now)})");
        var message = Read(request, player, request.Store.Value<long>($"SELECT last_insert_rowid()")).Single();
        request.AfterCommit(() => request.Server.Online.Push(player, name, message));
    }

    /// <summary>
    /// Takes the messages that a request names off the caller's list and returns their senders. Unknown ones and others' are passed over.
    /// </summary>
    public static List<string> Take(Request request, string name)
    {
        var senders = new List<string>();
        foreach (var id in Ids(request))
        {
            if (request.Store.Value<string>(
                $"SELECT sender FROM messages WHERE id = {id} AND player = {request.PlayerId} AND name = {name}") is not { } sender) continue;
            request.Store.Run($"DELETE FROM messages WHERE id = {id}");
            senders.Add(sender);
        }
        return senders;
    }

    static IEnumerable<long> Ids(Request request) =>
        (request.Find<string[]>("messageAckIds") ?? [request.Read<string>("messageAckId")]).Select(WireFormat.Id);

    [Event("message.get")]
    static void Get(Request request) => request.Answer("messages", Read(request, request.PlayerId));

    [Event("message.ack")]
    static void Acknowledge(Request request)
    {
        foreach (var id in Ids(request)) request.Store.Run($"DELETE FROM messages WHERE id = {id} AND player = {request.PlayerId}");
    }

    /// <param name="only">The number of one message; 0 for all.</param>
    static List<Message> Read(Request request, string player, long only = 0) => request.Store.Rows(
        $"""
        SELECT m.name, m.id, m.sender, p.nickName, m.sent FROM messages m JOIN players p ON p.id = m.sender
        WHERE m.player = {player} AND {only} IN (0, m.id) ORDER BY m.id LIMIT 500
        """,
        row => new Message(row.GetString(0), row.GetInt64(1).ToString(), row.GetString(2), row.GetString(3), FromPlayer, Moment.At(row.GetInt64(4))));
}
