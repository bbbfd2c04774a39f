using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Text.Json.Nodes;
using Lampwarden.Framework;

namespace Lampwarden.Load;

/// <summary>The way to the server from one address: those who begin with 127 all belong to this machine, where the system is Linux.</summary>
/// <param name="key">The server's, out of the line that its players have.</param>
sealed class ClientAddress(IPAddress from, int port, byte[] key) : IDisposable
{
    readonly HttpMessageInvoker web = new(new SocketsHttpHandler
    {
        ConnectCallback = async (_, cancel) => new NetworkStream(await Connect(from, port, cancel), ownsSocket: true),
        SslOptions = { RemoteCertificateValidationCallback = (_, _, _, _) => true },
    });

    public byte[] Key => key;
    public HttpMessageInvoker Web => web;
    public Uri Server { get; } = new($"https://localhost:{port}");
    public Uri Play => new($"wss://{Server.Authority}/main/?EIO=4&transport=websocket");

    /// <summary>A connection without a word.</summary>
    public Task<Socket> Connect() => Connect(from, port, CancellationToken.None);

    /// <summary>A connection on which anything can be said, or half of it.</summary>
    public async Task<Stream> Whisper()
    {
        var line = new SslStream(new NetworkStream(await Connect(), ownsSocket: true), false, (_, _, _, _) => true);
        await line.AuthenticateAsClientAsync("localhost");
        return line;
    }

    public async Task<string> Post(string path, string body, CancellationToken cancel)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(Server, path)) { Content = new StringContent(body) };
        using var reply = await web.SendAsync(request, cancel);
        return await reply.Content.ReadAsStringAsync(cancel);
    }

    /// <summary>Asks the account service, as a game does.</summary>
    public async Task<JsonNode> Account(string word, CancellationToken cancel = default, string device = "mine", string password = "", string id = "")
    {
        var auth = TavoSecurity.Encrypt(key, device + password);
        var body = $$"""{"deviceId":"{{device}}","password":"{{password}}","id":"{{id}}","email":"{{id}}","auth":"{{auth}}"}""";
        return JsonNode.Parse(await Post("/user/" + word, body, cancel))!;
    }

    static async Task<Socket> Connect(IPAddress from, int port, CancellationToken cancel)
    {
        var line = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            if (OperatingSystem.IsLinux()) line.Bind(new IPEndPoint(from, 0));
            await line.ConnectAsync(IPAddress.Loopback, port, cancel);
            return line;
        }
        catch
        {
            line.Dispose();
            throw;
        }
    }

    public void Dispose() => web.Dispose();
}
