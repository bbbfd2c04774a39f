using System.Net;
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>Whom the game talks to, and what it leaves on the disk.</summary>
public sealed class TrustTests : IDisposable
{
    readonly byte[] keyBefore = SecurityCfg.mainKey;

    public void Dispose()
    {
        (ServerTrust.certificateDigest, ServerTrust.isEncrypted, SecurityCfg.mainKey) = ("", false, keyBefore);
        AccountPerServer.UseHome();
    }

    [Theory]
    [InlineData("https://lamps.example/entry/", true)]
    [InlineData("wss://lamps.example/main/", true)]
    [InlineData("http://127.0.0.1:19089/entry/", true)]
    [InlineData("http://lamps.example/entry/", false)]
    [InlineData("ws://127.0.0.1.lamps.example/main/", false)]
    public void Only_this_machine_is_spoken_to_in_the_clear(string address, bool isAllowed) => Assert.Equal(isAllowed, ServerTrust.Allows(address));

    [Theory]
    [InlineData("https://lamps.example/entry/", "http://127.0.0.1:631/", false)]
    [InlineData("https://localhost:19089/entry/", "wss://localhost:19089/main/", true)]
    [InlineData("http://127.0.0.1:19089/entry/", "ws://127.0.0.1:19089/main/", true)]
    public void An_encrypted_server_sends_the_game_to_no_other_program_on_this_machine(string server, string address, bool isAllowed)
    {
        SecurityCfg.TakeServerLine(server);
        Assert.Equal(isAllowed, ServerTrust.Allows(address));
    }

    [Theory]
    [InlineData("http://127.0.0.1:19089/entry/", true)]
    [InlineData("ws://127.0.0.1:19089/main/", true)]
    [InlineData("https://localhost:19089/entry/", true)]
    [InlineData("https://lamps.example/entry/", false)]
    public void The_proxy_is_asked_for_no_server_on_this_machine(string address, bool isPassedBy)
    {
        var proxy = new ProxyForOthers(new WebProxy("http://proxy.example:8080"));
        Assert.Equal((isPassedBy, isPassedBy), (proxy.IsBypassed(new Uri(address)), proxy.GetProxy(new Uri(address)) == null));
    }

    const string key = "0123456789abcdef0123456789abcdef0123456789abcdef", digest = key + "0123456789ABCDEF";

    [Theory]
    [InlineData("https://lamps/entry/", true)]
    [InlineData($" https://lamps/entry/,{key},{digest}\n", true)]
    [InlineData($"https://lamps/entry/,{key},", true)]    // with a bought certificate
    [InlineData($"https://lamps/entry/,{key}", false)]
    [InlineData($"https://lamps/entry/,{key},{digest}0", false)]
    [InlineData($"https://lamps/entry/,O{key}", false)]
    [InlineData($"https://lamps/entry/,0123,{digest}", false)]
    [InlineData($"http://lamps/entry/,{key},{digest}", false)]
    [InlineData($"lamps:19089/entry/,{key},{digest}", false)]
    public void A_line_of_a_server_is_taken_only_whole(string line, bool isWhole)
    {
        if (isWhole) Assert.Equal("https://lamps/entry/", SecurityCfg.TakeServerLine(line));
        else Assert.Throws<FormatException>(() => SecurityCfg.TakeServerLine(line));
    }

    [Fact]
    public void A_certificate_is_vouched_for_or_exactly_the_one_that_came_with_the_address()
    {
        using TempFolder ours = new(), theirs = new();
        var (own, other) = (new ServerKeys(ours.Path).OwnCertificate("lamps"), new ServerKeys(theirs.Path).OwnCertificate("lamps"));
        Assert.False(ServerTrust.Accepts(null, own, null, SslPolicyErrors.RemoteCertificateChainErrors));
        Assert.True(ServerTrust.Accepts(null, own, null, SslPolicyErrors.None));

        SecurityCfg.TakeServerLine("https://lamps/entry/,," + own.GetCertHashString(HashAlgorithmName.SHA256));
        Assert.True(ServerTrust.Accepts(null, own, null, SslPolicyErrors.RemoteCertificateChainErrors));
        Assert.False(ServerTrust.Accepts(null, other, null, SslPolicyErrors.None));
    }

    [Theory]
    [InlineData(2009, true, "CertificateTime")]    // an empty battery
    [InlineData(2009, false, "Stranger")]
    [InlineData(2030, false, "Stranger")]
    public void A_good_certificate_that_seems_out_of_date_points_to_a_wrong_clock(int year, bool isVouchedFor, string problem)
    {
        using var folder = new TempFolder();
        using var certificate = new ServerKeys(folder.Path).OwnCertificate("lamps");
        using var chain = new X509Chain();
        chain.ChainPolicy.VerificationTime = new DateTime(year, 1, 1);
        chain.ChainPolicy.TrustMode = X509ChainTrustMode.CustomRootTrust;
        if (isVouchedFor) chain.ChainPolicy.CustomTrustStore.Add(certificate);
        Assert.False(chain.Build(certificate));
        Assert.False(ServerTrust.Accepts(null, certificate, chain, SslPolicyErrors.RemoteCertificateChainErrors));
        Assert.Equal(problem, ServerTrust.problem);
    }

    [Fact]
    public void The_players_folder_is_closed_to_other_users_of_the_machine()
    {
        using var folder = new TempFolder();
        var before = DataFolder.Path;
        DataFolder.Path = Path.Combine(folder.Path, "share", "Lampwarden");
        var rights = OperatingSystem.IsWindows() ? UnixFileMode.None : File.GetUnixFileMode(DataFolder.Path);
        DataFolder.Path = before;
        Assert.False(rights.HasFlag(UnixFileMode.GroupRead) || rights.HasFlag(UnixFileMode.OtherRead));
    }

    [Fact]
    public void Password_and_token_are_locked_even_within_the_opened_file()
    {
        new DataUser { id = "mia", password = "DIGEST-OF-PASSWORD", loginToken = "TOKEN-OF-LOGIN" }.Save();
        var file = Directory.GetFiles(DataFolder.Path, DataUser.filename + ".*").Single();
        var opened = Encoding.UTF8.GetString(TavoFile.Decryption(File.ReadAllBytes(file), TavoPersistentFile.defaultMode));
        Assert.Contains("mia", opened);
        Assert.DoesNotContain("-OF-", opened);
        Assert.Equal(("DIGEST-OF-PASSWORD", "TOKEN-OF-LOGIN"), (DataUser.Load().password, DataUser.Load().loginToken));
    }

    [Fact]
    public void Every_server_knows_the_player_by_another_account_and_another_secret()
    {
        var atHome = Meet("mia");
        AccountPerServer.Use("lamps.example", id => id == "mia");
        var away = Meet("mia2");
        AccountPerServer.Use("quills.example", id => id == "mia");
        var farAway = Meet("mia3");
        Assert.Equal(3, new[] { atHome, away, farAway }.Distinct().Count());

        // All of them are found again.
        AccountPerServer.UseHome();
        Assert.Equal(("mia", atHome), (DataUser.Load().id, Device.Id));
        AccountPerServer.Use("lamps.example", id => id == "mia");
        Assert.Equal(("mia2", away), (DataUser.Load().id, Device.Id));

        static string Meet(string id)
        {
            Assert.Equal("", DataUser.Load().id);
            new DataUser { id = id }.Save();
            return Device.Id;
        }
    }

    [Fact]
    public void A_guest_of_another_server_stays_the_same_after_an_update()
    {
        new DataUser { id = "ben", loginToken = "TOKEN" }.Save();
        var secret = Device.Id;
        AccountPerServer.Use("lamps.example", _ => false);
        Assert.Equal(("ben", "TOKEN", secret), (DataUser.Load().id, DataUser.Load().loginToken, Device.Id));
        AccountPerServer.Use("quills.example", _ => false);
        Assert.Equal("", DataUser.Load().id);
        Assert.NotEqual(secret, Device.Id);
    }
}
