namespace Lampwarden.Server;

/// <summary>Who plays right now, and where to reach them.</summary>
public sealed class Online(GameServer server)
{
    // A game whose connection breaks tries to come back in the first seconds.
    static readonly TimeSpan longestWayBack = TimeSpan.FromMinutes(1);

    readonly Dictionary<string, Connection> connections = [];

    public bool IsAnybodyThere => connections.Count > 0;

    /// <summary>Whether a player may come in, or has to wait until somebody leaves. Whoever was there a moment ago always may.</summary>
    internal bool HasRoomFor(string player) => connections.Count < server.Settings.MostPlayers || connections.ContainsKey(player) ||
        server.Store.Value<long>($"SELECT seen FROM players WHERE id = {player}") > Moment.Unix(server.Now - longestWayBack);

    public Connection? Find(string player) => connections.GetValueOrDefault(player);

    /// <summary>Whether friends see the player as present: from the end of the login on.</summary>
    public bool IsSeen(string player) => Find(player)?.IsSeen == true;

    /// <summary>Tells a player something if they are there; what must not be missed is in the store, too.</summary>
    public void Push(string player, string name, object body) => Find(player)?.Push(name, body);

    public void PushAll(string name, object body)
    {
        foreach (var connection in connections.Values) connection.Push(name, body);
    }

    /// <summary>
    /// An older login of the same account ends, but its connection stays until its game has been told: closed, it would
    /// only log in again, and two devices would throw each other out for ever.
    /// </summary>
    internal void Enter(string player, Connection connection, string token)
    {
        if (connection.Account is { } other && other != player) Leave(connection);
        if (Find(player) is { } older && older != connection) older.Account = null;
        connections[player] = connection;
        connection.Account = player;
        connection.Token = token;
        server.Players.Enter(player);
    }

    /// <summary>Ends the player's login if it was taken back: a game that plays on with it is told with its next request.</summary>
    internal void EndIfSignedOut(string player)
    {
        if (Find(player) is { } connection && !Logins.Exists(server, connection.Login)) Leave(connection);
    }

    internal void Leave(Connection connection)
    {
        if (connection.Account is not { } player) return;
        connection.Account = null;
        connection.IsSeen = false;
        connections.Remove(player);
        server.Players.Leave(player);
        server.Store.Run($"UPDATE players SET seen = {Moment.Unix(server.Now)} WHERE id = {player}");
    }
}
