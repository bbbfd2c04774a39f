namespace Lampwarden.Server;

/// <summary>The login tokens that players' devices hold. Only digests of them are here.</summary>
static class Logins
{
    const int MostDevices = 20;

    static readonly TimeSpan life = TimeSpan.FromDays(90);

    // Tokens that were not used since then have ended. A player's own machine keeps them for ever: its clock may have been years
    // behind at the sign-in.
    static long Oldest(GameServer server) => server.IsAlone ? Moment.Unix(server.Now - life) : long.MinValue;

    public static void ForgetEnded(GameServer server) => server.Store.Run($"DELETE FROM logins WHERE used < {Oldest(server)}");

    /// <summary>A device has one token for an account; a new one ends it. Of too many devices, the one unused for longest loses its token.</summary>
    public static string New(GameServer server, string account, byte[] device)
    {
        var token = Secret.NewToken();
        server.Store.Run(
            $"""
            DELETE FROM logins WHERE account = {account} AND (device = {device} OR token NOT IN (
                SELECT token FROM logins WHERE account = {account} AND device <> {device} ORDER BY used DESC LIMIT {MostDevices - 1}))
            """);
        server.Store.Run($"INSERT INTO logins VALUES ({Secret.Digest(token)}, {account}, {device}, {Moment.Unix(server.Now)})");
        return token;
    }

    public static bool Exists(GameServer server, byte[] digest) =>
        server.Store.Value<long>($"SELECT count(*) FROM logins WHERE token = {digest}") > 0;

    /// <summary>Whose token it is, or null. Being used keeps it alive.</summary>
    public static string? Check(GameServer server, string token)
    {
        var digest = Secret.Digest(token);
        var account = server.Store.Value<string>($"SELECT account FROM logins WHERE token = {digest} AND used >= {Oldest(server)}");
        if (account != null) server.Store.Run($"UPDATE logins SET used = {Moment.Unix(server.Now)} WHERE token = {digest}");
        return account;
    }
}
