using System.Security.Cryptography.X509Certificates;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class ServerOptionsTests
{
    [Theory]
    [InlineData("--prot 99", "There is no option \"--prot\". Did you mean \"--port\"?")]
    [InlineData("--port 99999", "--port wants a number from 1 to 65535")]
    [InlineData("--port 0", "--port wants a number from 1 to 65535")]
    [InlineData("--data /proc/players", "/proc/players is no folder, and none can be made there")]
    [InlineData("--host https://lamps.example", "--host wants only a name or an address")]
    [InlineData("--host lamps.example:99", "--host wants only a name or an address")]
    public void A_mistake_is_told_in_a_sentence(string words, string sentence) =>
        Assert.StartsWith(sentence, Assert.Throws<FormatException>(() => ServerOptions.Read(words.Split(' '))).Message);

    [Fact]
    public void A_certificate_comes_with_its_key()
    {
        using var folder = new TempFolder();
        var own = new ServerKeys(folder.Path).OwnCertificate("localhost");
        var file = Path.Combine(folder.Path, "given.pfx");
        File.WriteAllBytes(file, own.Export(X509ContentType.Pkcs12));
        Assert.Equal(own, ServerKeys.Load(file));
        File.WriteAllBytes(file, X509CertificateLoader.LoadCertificate(own.RawData).Export(X509ContentType.Pkcs12));
        Assert.Contains("has no key", Assert.Throws<FormatException>(() => ServerKeys.Load(file)).Message);
        File.WriteAllText(file, "a text");
        Assert.Contains("There is no certificate", Assert.Throws<FormatException>(() => ServerKeys.Load(file)).Message);
    }

    [Theory]
    [InlineData("localhost", "127.0.0.1")]
    [InlineData("127.0.0.1", "127.0.0.1")]
    [InlineData("lamps.example", null)]    // a name, or a router's address, says nothing of where to listen
    [InlineData("203.0.113.7", null)]
    public void The_server_listens_everywhere_unless_players_come_by_one_address_of_this_machine(string host, string onlyAt)
    {
        using var folder = new TempFolder();
        var options = ServerOptions.Read(["--host", host, "--data", folder.Path]);
        Assert.Equal((host, onlyAt), (options.Host, options.OnlyAt?.ToString()));
    }
}
