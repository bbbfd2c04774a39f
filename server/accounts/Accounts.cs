using System.Net;
using System.Security.Cryptography;
using System.Text.Json;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Guests, registered accounts and their sign-ins. Codes from 100 to 199 make a game forget its account, so they are sent
/// only when the account surely does not exist or the secret is wrong.
/// </summary>
sealed class Accounts(GameServer server)
{
    sealed record Account(string Id, byte[]? Device, string? Phone, string? Email, byte[]? Salt, byte[]? Password, bool IsFrozen)
    {
        public bool IsGuest => Password == null;
    }

    // The salt for comparing a password when the name is unknown, so that the answer takes as long as for a known one.
    static readonly byte[] nobodysSalt = new byte[16];

    /// <param name="from">The household that asks.</param>
    public async Task<Reply> Answer(string word, JsonElement body, IPAddress from)
    {
        if (server.IsAlone && !IsInvited(body)) throw new Refusal("Somebody who has not got the server's line.");
        var device = Secret.Digest(Required(body, "deviceId"));
        return word switch
        {
            "newGuest" => await NewGuest(device, from),
            "newRegister" => await NewRegistered(body, device, from),
            "register" => await RegisterGuest(body, device, from),
            "signIn" => await SignIn(body, device, from),
            "saveSignIn" => await SignInAgain(body, device, from),
            "passwordModify" => await ChangePassword(body, device, from),
            "removeGuest" => await Ask(from, () => RemoveGuest(body, device)),
            "socialPlatformSignIn" => new Reply(RspCode.UserError_SocialPlatformNoBind),
            "socialPlatformBind" => new Reply(RspCode.UserError_SocialPlatformError),
            "userAgentSignIn" => new Reply(RspCode.UserError_UserAgentLoginCheckFail),
            _ => new Reply(RspCode.ClientError),
        };
    }

    // The line that the operator gives to the players has a key, and their games show that they know it.
    bool IsInvited(JsonElement body)
    {
        try
        {
            return TavoSecurity.Decrypt(server.Settings.MainKey, body.Text("auth"))
                .StartsWith(body.Text("deviceId") + body.Text("password") + body.Text("hello"), StringComparison.Ordinal);
        }
        catch (Exception error) when (error is CryptographicException or FormatException) { return false; }
    }

    Task<T> Ask<T>(IPAddress from, Func<T> question) => server.Worker.Ask(question, from);

    void CountNewPlayer(IPAddress from)
    {
        if (!server.Households.NewPlayers.AttemptAcquire(from).IsAcquired)
            throw new Refusal("Too many new players from there.", RspCode.SystemError);
    }

    /// <summary>A few words on the player for the list of servers; nothing without the player's own token.</summary>
    public Task<Reply> Summary(JsonElement body, IPAddress from) => Ask(from, () =>
    {
        var reply = new Reply(RspCode.Succ);
        var id = Logins.Check(server, body.Text("loginToken"));
        if (id == null || id != body.Text("id")) return reply;
        var (name, avatar) = server.Store.Rows($"SELECT nickName, avatar FROM players WHERE id = {id}",
            row => (row.GetString(0), row.GetString(1))).FirstOrDefault();
        if (name == null) return reply;
        var standing = server.Store.Value<string>($"SELECT data FROM sections WHERE player = {id} AND name = 'playerBase'");
        reply["userBaseInfo"] = new { playerBaseLevel = standing == null ? 1 : WireFormat.Read<Standing>(standing).Level, avatar, nickName = name };
        return reply;
    });

    // ---- guests ----

    Task<Reply> NewGuest(byte[] device, IPAddress from)
    {
        CountNewPlayer(from);
        return Ask(from, () =>
        {
            // Nobody else can be at this machine's own server: whoever has lost the local record gets the guest back.
            var known = server.IsAlone ? null : Find($"device = {device} AND password IS NULL");
            return SignedIn(known ?? new Account(Create(device), device, null, null, null, null, false), device);
        });
    }

    string Create(byte[] device)
    {
        var id = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(8));
        server.Store.Run($"INSERT INTO accounts (id, device) VALUES ({id}, {device})");
        return id;
    }

    Reply RemoveGuest(JsonElement body, byte[] device)
    {
        var guest = LoggedIn(body);
        if (!guest.IsGuest || !Secret.Same(guest.Device, device))
            throw new Refusal("The guest of another device.", RspCode.UserError_DeviceIdUnmatch);
        server.Store.Run($"UPDATE accounts SET removed = {Moment.Unix(server.Now)} WHERE id = {guest.Id}");
        server.Store.Run($"DELETE FROM logins WHERE account = {guest.Id}");
        server.Online.EndIfSignedOut(guest.Id);
        return new Reply(RspCode.Succ);
    }

    // ---- registered accounts ----

    // Passwords take long to hash, so that is done before the question goes to the players' thread.

    async Task<Reply> NewRegistered(JsonElement body, byte[] device, IPAddress from)
    {
        CountNewPlayer(from);
        var (salt, hash) = await NewPassword(body, from);
        return await Ask(from, () => SignedIn(Register(Create(device), device, body, salt, hash), device));
    }

    async Task<Reply> RegisterGuest(JsonElement body, byte[] device, IPAddress from)
    {
        await Ask(from, LoggedInGuest);
        var (salt, hash) = await NewPassword(body, from);
        return await Ask(from, () =>
        {
            Register(LoggedInGuest().Id, device, body, salt, hash);
            return new Reply(RspCode.Succ);
        });

        Account LoggedInGuest() =>
            LoggedIn(body) is { IsGuest: true } guest ? guest : throw new Refusal("The account is registered already.", RspCode.ClientError);
    }

    async Task<Reply> SignIn(JsonElement body, byte[] device, IPAddress from)
    {
        var phone = body.Text("phoneNumber").Trim();
        var email = body.Text("email").Trim();
        var account = await Ask(from, () =>
            Find($"(phone = {phone} AND phone <> '') OR (email = {email} COLLATE NOCASE AND email <> '')"));
        if (!await Fits(account, body.Text("password"), from))
            throw new Refusal("Wrong account or password.", RspCode.UserError_WrongAccountPassword);
        return await Ask(from, () => SignedInWith(account!, device));
    }

    /// <summary>
    /// A game that knows its account signs in by itself. Guests are known by their device, others by their last login or by the password:
    /// so they are not kept out by somebody at their address who guesses passwords.
    /// </summary>
    async Task<Reply> SignInAgain(JsonElement body, byte[] device, IPAddress from)
    {
        var (known, isLoggedIn) = await Ask(from, () => (ById(body), Logins.Check(server, body.Text("loginToken")) == body.Text("id")));
        var account = known ?? throw new Refusal("No such account.", RspCode.UserError_NoUser);
        if (account.IsGuest && !Secret.Same(account.Device, device))
            throw new Refusal("The guest of another device.", RspCode.UserError_DeviceIdUnmatch);
        if (!account.IsGuest && !isLoggedIn && !await Fits(account, body.Text("password"), from))
            throw new Refusal("Wrong password.", RspCode.UserError_WrongAccountPassword);
        return await Ask(from, () => SignedInWith(account, device));
    }

    /// <summary>The other devices have to sign in anew.</summary>
    async Task<Reply> ChangePassword(JsonElement body, byte[] device, IPAddress from)
    {
        var account = await Ask(from, () => ById(body));
        if (!await Fits(account, body.Text("passwordOld"), from))
            throw new Refusal("Wrong password.", RspCode.UserError_WrongAccountPassword);
        var (salt, hash) = await NewPassword(body, from);
        return await Ask(from, () =>
        {
            CheckPasswordIsStill(account!);
            server.Store.Run($"UPDATE accounts SET salt = {salt}, password = {hash} WHERE id = {account!.Id}");
            server.Store.Run($"DELETE FROM logins WHERE account = {account.Id} AND device <> {device}");
            server.Online.EndIfSignedOut(account.Id);
            return new Reply(RspCode.Succ);
        });
    }

    /// <summary>Gives out no new login token: a guest who registers plays on with the old one.</summary>
    Account Register(string id, byte[] device, JsonElement body, byte[] salt, byte[] hash)
    {
        var phone = Name(body, "phoneNumber");
        var email = Name(body, "email");
        if (phone == null && email == null) throw new Refusal("Neither phone number nor e-mail.");
        if (email != null && Find($"email = {email} COLLATE NOCASE") != null) throw new Refusal("The e-mail is used.", RspCode.UserError_EmailUsed);
        if (phone != null && Find($"phone = {phone}") != null) throw new Refusal("The phone number is used.", RspCode.UserError_PhoneNumberUsed);
        server.Store.Run($"UPDATE accounts SET phone = {phone}, email = {email}, salt = {salt}, password = {hash} WHERE id = {id}");
        return new Account(id, device, phone, email, salt, hash, false);
    }

    static string? Name(JsonElement body, string name)
    {
        var text = body.Text(name).Trim();
        if (text.Length > 100) throw new Refusal($"\"{name}\" is too long.");
        return text == "" ? null : text;
    }

    async Task<(byte[] Salt, byte[] Hash)> NewPassword(JsonElement body, IPAddress from)
    {
        var salt = Secret.NewSalt();
        var password = Required(body, "password");
        using var turn = await server.Households.Hashing.AcquireAsync(from);
        return (salt, Secret.Hash(password, salt));
    }

    async Task<bool> Fits(Account? account, string password, IPAddress from)
    {
        using var turn = await server.Households.Hashing.AcquireAsync(from);
        var wrongPasswords = server.Households.WrongPasswords;
        if (!wrongPasswords.AttemptAcquire(from, 0).IsAcquired) throw new Refusal("Too many wrong passwords from there.", RspCode.SystemError);
        var fits = Secret.Same(Secret.Hash(password, account?.Salt ?? nobodysSalt), account?.Password);
        if (!fits) wrongPasswords.AttemptAcquire(from);
        return fits;
    }

    // Refuses a sign-in when the password was changed while the old one was compared, which takes a while.
    void CheckPasswordIsStill(Account known)
    {
        if (Find($"id = {known.Id}") is not { } now || !(now.Password ?? []).SequenceEqual(known.Password ?? []))
            throw new Refusal("The password was changed.", RspCode.UserError_WrongAccountPassword);
    }

    // ---- who ----

    Reply SignedInWith(Account known, byte[] device)
    {
        CheckPasswordIsStill(known);
        return SignedIn(known, device);
    }

    Reply SignedIn(Account account, byte[] device)
    {
        if (account.IsFrozen) throw new Refusal("The account is frozen.", RspCode.UserError_Freeze);
        return new Reply(RspCode.Succ)
        {
            ["id"] = account.Id,
            ["loginToken"] = TavoSecurity.Encrypt(server.Settings.MainKey, Logins.New(server, account.Id, device)),
            ["isRegister"] = !account.IsGuest,
            ["phoneNumber"] = account.Phone,
            ["email"] = account.Email,
        };
    }

    Account LoggedIn(JsonElement body)
    {
        var id = Logins.Check(server, body.Text("loginToken"));
        return id != null && id == body.Text("id") ? ById(body)! : throw new Refusal("Not logged in.", RspCode.TokenError);
    }

    Account? ById(JsonElement body) => Find($"id = {body.Text("id")}");

    Account? Find(FormattableString which) => server.Store.Rows(
        $"SELECT id, device, phone, email, salt, password, frozen FROM accounts WHERE removed IS NULL AND ({which})",
        row =>
            new Account(row.GetString(0), Blob(1, row), Text(2, row), Text(3, row), Blob(4, row), Blob(5, row), row.GetBoolean(6))).FirstOrDefault();

    static byte[]? Blob(int column, Microsoft.Data.Sqlite.SqliteDataReader row) => row.IsDBNull(column) ? null : row.GetFieldValue<byte[]>(column);
    static string? Text(int column, Microsoft.Data.Sqlite.SqliteDataReader row) => row.IsDBNull(column) ? null : row.GetString(column);

    static string Required(JsonElement body, string name) =>
        body.Text(name) is { Length: > 0 and <= 200 } text ? text : throw new Refusal($"\"{name}\" is missing.");
}
