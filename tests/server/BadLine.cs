using System.Net;
using System.Net.Sockets;

namespace Lampwarden.Tests.Server;

/// <summary>Stands between a game and its server, and fails when it is told to.</summary>
public sealed class BadLine : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Uri server;
    readonly List<TcpClient> ends = [];
    int answersLeft = int.MaxValue;
    bool isSilent, hearsOneMore;

    public BadLine(string serverAddress)
    {
        server = new Uri(serverAddress);
        listener.Start();
        _ = Answer();
    }

    public string Address => new UriBuilder(server) { Port = ((IPEndPoint)listener.LocalEndpoint).Port }.ToString();

    /// <summary>So many pieces of what the server says still come through. Then the line breaks, and nobody gets on it until it is mended.</summary>
    /// <param name="silently">It stands, but nothing comes through any more.</param>
    public void BreakAfter(int answers, bool silently = false) => (hearsOneMore, isSilent, answersLeft) = (false, silently, answers);

    /// <summary>Breaks it now, although nobody is saying anything.</summary>
    public void Cut()
    {
        BreakAfter(0);
        HangUp();
    }

    /// <summary>This request, counted from now, still arrives. The line breaks under its answer.</summary>
    public void LoseAnswer(int number = 1) => (hearsOneMore, answersLeft) = (true, number - 1);

    public void Mend() => (hearsOneMore, answersLeft) = (false, int.MaxValue);

    bool LetsRequestThrough() => answersLeft > 0 || hearsOneMore;

    bool LetsAnswerThrough()
    {
        if (Interlocked.Decrement(ref answersLeft) >= 0) return true;
        hearsOneMore = false;
        return false;
    }

    async Task Answer()
    {
        while (true)
        {
            TcpClient game, other = new();
            try
            {
                game = await listener.AcceptTcpClientAsync();
                await other.ConnectAsync(server.Host, server.Port);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException) { return; }
            lock (ends) ends.AddRange([game, other]);
            _ = Carry(game, other, LetsRequestThrough);
            _ = Carry(other, game, LetsAnswerThrough);
        }
    }

    async Task Carry(TcpClient from, TcpClient to, Func<bool> comesThrough)
    {
        var piece = new byte[65536];
        try
        {
            while (await from.GetStream().ReadAsync(piece) is > 0 and var length)
            {
                if (comesThrough()) await to.GetStream().WriteAsync(piece.AsMemory(0, length));
                else if (!isSilent) break;
            }
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException or InvalidOperationException) { }
        from.Close();
        to.Close();
    }

    public void Dispose()
    {
        listener.Stop();
        HangUp();
    }

    void HangUp()
    {
        lock (ends) ends.ForEach(end => end.Close());
    }
}
