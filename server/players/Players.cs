using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// The players in memory. Whoever is logged in stays; others are read when somebody asks for them and forgotten soon.
/// What a job has changed is saved at its end, without being told so.
/// </summary>
public sealed class Players(GameServer server)
{
    readonly Store store = server.Store;
    readonly Dictionary<string, Player> known = [];
    readonly HashSet<Player> touched = [];
    readonly HashSet<string> present = [];

    // The latest time that the clock has shown. At the start nobody knows what time it was when the store was closed.
    DateTime? latest;

    /// <summary>Raised when a new player has received what everybody begins with.</summary>
    internal event Action<Player>? Begun;

    public Player Get(string id)
    {
        var player = Read(id);
        if (player.IsReady) return player;
        player.IsReady = true;
        var isNew = player.IsNew;
        if (isNew) NewPlayer.Begin(player);
        NewTables.Fit(server, player);
        TimesAhead.PutRight(player, server.Now);
        if (isNew) Begun?.Invoke(player);
        return player;
    }

    /// <summary>A player just as stored. The end of a week reads thousands, and to make each of them ready takes too long.</summary>
    internal Player Read(string id)
    {
        if (known.TryGetValue(id, out var player)) return player;
        known[id] = player = new Player(id, touched);
        foreach (var (name, data) in store.Rows($"SELECT name, data FROM sections WHERE player = {id}",
            row => (row.GetString(0), row.GetString(1)))) player.Load(name, data);
        return player;
    }

    /// <summary>
    /// Called before each job; at least two come in a second. If it is suddenly later, the clock was set or the machine has slept, and battles
    /// go on where they stood. If it is earlier, all players in memory are read again, and their times are put right.
    /// </summary>
    internal void LookAtClock()
    {
        var now = server.Now;
        var leap = now - (latest ?? now);
        if (leap.Duration() > WrongClock.SmallError) Duels.MoveOpen(store, leap);
        if (latest == null || leap < -WrongClock.SmallError)
        {
            foreach (var player in known.Values) TimesAhead.Move(player, leap);
            Save();
            TimesAhead.PutRight(store, now);
            ForgetAll();
            latest = now;
        }
        else if (now > latest) latest = now;
    }

    internal void Enter(string id) => present.Add(id);
    internal void Leave(string id) => present.Remove(id);

    internal void Save()
    {
        foreach (var player in touched)
        {
            foreach (var (name, data) in player.Changes())
                store.Run(
                    $"INSERT INTO sections (player, name, data) VALUES ({player.Id}, {name}, {data}) ON CONFLICT DO UPDATE SET data = excluded.data");
        }
        touched.Clear();
    }

    /// <summary>Forgets the players that a failed job has touched: what it left in memory is not true.</summary>
    internal void ForgetTouched()
    {
        foreach (var player in touched) known.Remove(player.Id);
        touched.Clear();
    }

    internal void ForgetAll()
    {
        known.Clear();
        touched.Clear();
    }

    internal void ForgetVisitors()
    {
        if (known.Count <= present.Count) return;
        foreach (var id in known.Keys.Where(id => !present.Contains(id)).ToList()) known.Remove(id);
    }
}
