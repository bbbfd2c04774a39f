using System.Net;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class AccountTests
{
    static Json Body(string device, string id = "", string loginToken = "", string password = "", string email = "", string old = "",
        string phone = "") => new()
    {
        { "deviceId", device }, { "id", id }, { "loginToken", loginToken }, { "password", password }, { "email", email }, { "passwordOld", old },
        { "phoneNumber", phone },
        { "auth", TavoSecurity.Encrypt(TestServer.Key, device + password) },
    };

    [Fact]
    public async Task A_device_keeps_its_guest_until_they_are_given_up()
    {
        await using var server = await TestServer.Start();
        using var guest = await server.Guest("mine");
        using var again = await server.Guest("mine");
        using var other = await server.Guest("yours");
        Assert.Equal(guest.Id, again.Id);
        Assert.NotEqual(guest.Id, other.Id);

        Assert.Equal(7, await server.Code("removeGuest", Body("mine", guest.Id, other.LoginToken)));
        Assert.Equal(103, await server.Code("removeGuest", Body("yours", again.Id, again.LoginToken)));
        Assert.Equal(0, await server.Code("removeGuest", Body("mine", again.Id, again.LoginToken)));
        Assert.Equal(7, await again.Code("dataPull.info"));
        using var fresh = await server.Guest("mine");
        Assert.NotEqual(guest.Id, fresh.Id);

        // After a month nothing is left of the first guest.
        foreach (var game in new[] { guest, again, other, fresh }) game.Dispose();
        server.Now += TimeSpan.FromDays(31);
        await server.Restart();
        Assert.Equal([other.Id, fresh.Id],
            (await server.Live.Worker.Ask(() => server.Live.Store.Rows($"SELECT DISTINCT player FROM sections", row => row.GetString(0))))
                .OrderBy(id => id == fresh.Id));
    }

    [Fact]
    public async Task A_game_that_goes_to_another_server_can_tell_the_accounts_of_its_own()
    {
        await using var server = await TestServer.Start();
        using var guest = await server.Guest();
        Assert.True(GameServer.HasAccount(server.Folder, guest.Id));
        Assert.False(GameServer.HasAccount(server.Folder, "somebody"));
        Assert.False(GameServer.HasAccount(server.Folder + "/none", guest.Id));
    }

    [Fact]
    public async Task A_guest_registers_and_signs_in_elsewhere()
    {
        await using var server = await TestServer.Start();
        using var guest = await server.Guest("mine");
        Assert.Equal(7, await server.Code("register", Body("mine", guest.Id, "forged", "AB", "a@b.c")));
        Assert.Equal(0, await server.Code("register", Body("mine", guest.Id, guest.LoginToken, "AB", "a@b.c")));
        Assert.Equal(0, await guest.Code("user.login", new Json { { "loginToken", guest.LoginToken } }));    // as after a broken line
        Assert.Equal(104, await server.Code("newRegister", Body("yours", password: "CD", email: "a@b.c")));
        Assert.Equal(102, await server.Code("signIn", Body("yours", password: "CD", email: "a@b.c")));
        Assert.Equal(102, await server.Code("signIn", Body("yours", password: "CD", email: "nobody@b.c")));
        Assert.Equal(102, await server.Code("signIn", Body("yours", password: "AB")));
        using var elsewhere = await server.Enter(await server.Post("/user/signIn", Body("yours", password: "AB", email: "a@b.c").ToString()));
        Assert.Equal(guest.Id, elsewhere.Id);

        // A new password ends the logins of the other devices.
        guest.Dispose();
        elsewhere.Dispose();
        await server.Restart();
        Assert.Equal(102, await server.Code("passwordModify", Body("yours", guest.Id, password: "EF", old: "XX")));
        Assert.Equal(0, await server.Code("passwordModify", Body("yours", guest.Id, password: "EF", old: "AB")));
        Assert.Equal(102, await server.Code("saveSignIn", Body("yours", guest.Id, password: "AB")));
        using var game = await RawGame.Connect(server.Live.Address);
        Assert.Equal(0, await game.Code("user.login", new Json { { "id", guest.Id }, { "loginToken", elsewhere.LoginToken } }));
    }

    [Fact]
    public async Task Nobody_gets_at_anothers_account()
    {
        await using var server = await TestServer.Start(isShared: true);
        using var mia = await server.Guest("hers");
        var registered = await server.Post("/user/newRegister", Body("his", password: "AB", email: "ben@b.c", phone: "12345678").ToString());
        using var ben = await server.Enter(registered);
        var uninvited = Body("x");
        uninvited["auth"] = "x";
        var answers = new List<string>();
        foreach (var (what, word, body) in new[]
        {
            ("a guest from another device", "saveSignIn", Body("thief's", mia.Id)),
            ("somebody without the server's line", "newGuest", uninvited),
            ("a phone number that is used", "register", Body("hers", mia.Id, mia.LoginToken, "CD", "mia@b.c", phone: "12345678")),
            ("another name for an account that has one", "register", Body("his", ben.Id, ben.LoginToken, "CD", "new@b.c")),
            ("an account without a name", "newRegister", Body("x", password: "CD")),
            ("a name without an end", "newRegister", Body("x", password: "CD", email: new string('x', 101))),
            ("nobody", "saveSignIn", Body("x", "nobody")),
        }) answers.Add($"{what}: {await server.Code(word, body)}");
        Assert.Equal(
            [
                "a guest from another device: 103", "somebody without the server's line: 9", "a phone number that is used: 105",
                "another name for an account that has one: 9", "an account without a name: 9", "a name without an end: 9", "nobody: 101",
            ], answers);

        // Of two who change the password at once, one was late.
        var changes = new[] { "C", "D" }.Select(password => server.Code("passwordModify", Body("his", ben.Id, password: password, old: "AB")));
        Assert.Equal([0, 102], (await Task.WhenAll(changes)).Order());

        await server.Live.Worker.Ask(() => server.Live.Store.Run($"UPDATE accounts SET frozen = 1 WHERE id = {mia.Id}"));
        Assert.Equal(109, await server.Code("saveSignIn", Body("hers", mia.Id)));
        Assert.Equal(109, await mia.Code("user.login", new Json { { "loginToken", mia.LoginToken } }));
    }

    [Fact]
    public async Task Nobody_who_signs_in_with_the_old_password_while_it_is_changed_stays()
    {
        await using var server = await TestServer.Start();
        var account = await server.Post("/user/newRegister", Body("mine", password: "AB", email: "a@b.c").ToString());
        var change = server.Post("/user/passwordModify", Body("mine", account["id"].Text, password: "EF", old: "AB").ToString());
        var signIns = new List<Task<Json>>();
        while (!change.IsCompleted)
        {
            signIns.Add(server.Post("/user/signIn", Body("yours" + signIns.Count, password: "AB", email: "a@b.c").ToString()));
            await Task.Delay(10);
        }
        Assert.Equal(0, (await change)["rspCode"].Int);
        foreach (var signedIn in await Task.WhenAll(signIns))
        {
            if (signedIn["rspCode"].Int != 0) continue;
            using var game = await RawGame.Connect(server.Live.Address);
            var login = new Json
            {
                { "id", signedIn["id"].Text },
                { "loginToken", TavoSecurity.Decrypt(TestServer.Key, signedIn["loginToken"].Text) },
            };
            Assert.Equal(7, await game.Code("user.login", login));
        }
    }

    [Fact]
    public async Task Nobody_who_logs_in_while_the_login_is_taken_back_stays()
    {
        await using var server = await TestServer.Start();
        using var guest = await server.Guest("mine");
        using var game = await RawGame.Connect(server.Live.Address);
        using var turn = new ManualResetEventSlim();
        var busy = server.Live.Worker.Ask(() =>
        {
            turn.Wait();
            return true;
        });
        var login = game.Login(guest.Id, guest.LoginToken);
        await Task.Delay(300);
        var removal = server.Code("removeGuest", Body("mine", guest.Id, guest.LoginToken));
        await Task.Delay(300);    // both wait now, and are done together
        turn.Set();
        await Task.WhenAll(busy, login, removal);
        Assert.Equal(0, await removal);
        Assert.Equal(7, await game.Code("dataPull.info"));
    }

    [Fact]
    public async Task Guessing_passwords_does_not_keep_those_out_who_share_the_address()
    {
        await using var server = await TestServer.Start(isShared: true);
        using var mia = await server.Enter(await server.Post("/user/newRegister", Body("hers", password: "AB", email: "mia@b.c").ToString()));
        await server.Restart();    // now nobody has shown a password yet
        await Repeat(server, 102, "signIn", Body("his", password: "CD", email: "mia@b.c"));
        Assert.Equal(0, await server.Code("saveSignIn", Body("hers", mia.Id, mia.LoginToken, "AB")));
    }

    /// <summary>Asks the same until the server has had enough of it.</summary>
    static async Task Repeat(TestServer server, int code, string word, Json body)
    {
        var answers = new List<int>();
        while (answers.Count < 1000 && !answers.Contains(RspCode.SystemError)) answers.Add(await server.Code(word, body));
        Assert.Equal([code, RspCode.SystemError], answers.Distinct());
    }

    [Fact]
    public async Task An_account_is_at_home_on_twenty_devices()
    {
        await using var server = await TestServer.Start();
        using var guest = await server.Guest("mine");
        for (var device = 1; device <= 20; device++)
        {
            server.Now += TimeSpan.FromMinutes(1);
            await server.Live.Worker.Ask(() => Logins.New(server.Live, guest.Id, [(byte)device]));
        }
        Assert.Equal(20, await server.Live.Worker.Ask(() => server.Live.Store.Value<int>($"SELECT count(*) FROM logins")));
        Assert.Equal(7, await guest.Code("user.login", new Json { { "loginToken", guest.LoginToken } }));
    }

    [Theory]
    [InlineData(true, 7)]
    [InlineData(false, 0)]    // on the player's own machine the clock may have been wrong
    public async Task A_login_that_nobody_uses_for_a_season_ends(bool isShared, int code)
    {
        await using var server = await TestServer.Start(isShared: isShared);
        using var guest = await server.Guest();
        var login = new Json { { "loginToken", guest.LoginToken } };
        server.Now += TimeSpan.FromDays(89);
        Assert.Equal(0, await guest.Code("user.login", login));
        server.Now += TimeSpan.FromDays(91);
        Assert.Equal(code, await guest.Code("user.login", login));
    }

    [Fact]
    public async Task No_secret_is_kept_in_clear()
    {
        await using var server = await TestServer.Start();
        using var guest = await server.Guest("the device secret");
        await server.Post("/user/register", Body("the device secret", guest.Id, guest.LoginToken, "0123456789ABCDEF", "a@b.c").ToString());
        guest.Dispose();
        await server.Restart();
        var kept = string.Concat(Directory.GetFiles(server.Folder, "*", SearchOption.AllDirectories)
            .Where(f => !f.EndsWith("lock")).Select(f => System.Text.Encoding.Latin1.GetString(File.ReadAllBytes(f))));
        foreach (var secret in new[] { "the device secret", guest.LoginToken, guest.Token, "0123456789ABCDEF" }) Assert.DoesNotContain(secret, kept);
        Assert.Contains(guest.Id, kept);
    }

    [Fact]
    public async Task A_new_password_ends_the_game_on_the_other_device_and_mail_addresses_know_no_case()
    {
        await using var server = await TestServer.Start();
        using var thief = await server.Enter(await server.Post("/user/newRegister", Body("his", password: "AB", email: "Mia@b.c").ToString()));
        Assert.Equal(104, await server.Code("newRegister", Body("mine", password: "CD", email: "mia@B.c")));
        Assert.Equal(0, await server.Code("signIn", Body("mine", password: "AB", email: "MIA@b.c")));
        Assert.Equal(0, await thief.Code("dataPull.info"));
        Assert.Equal(0, await server.Code("passwordModify", Body("mine", thief.Id, password: "EF", old: "AB")));
        Assert.Equal(7, await thief.Code("dataPull.info"));
    }

    [Fact]
    public void Nobody_uses_up_what_another_address_may_do()
    {
        using var households = new Households();
        var (mine, yours) = (IPAddress.Parse("192.0.2.1"), IPAddress.Parse("2001:db8::1"));
        for (var i = 0; i < 10; i++) Assert.True(households.WrongPasswords.AttemptAcquire(mine).IsAcquired);
        Assert.False(households.WrongPasswords.AttemptAcquire(mine).IsAcquired);
        Assert.True(households.WrongPasswords.AttemptAcquire(yours).IsAcquired);
    }
}
