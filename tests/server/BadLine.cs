using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Lampwarden.Tests.Server;

/// <summary>Stands between a game and its server, and fails when it is told to.</summary>
public sealed class BadLine : IDisposable
{
    const int largestAnswer = 1 << 20;
    const byte textFrame = 0x81;

    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    Uri server;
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

    /// <summary>The server has moved.</summary>
    public void LeadTo(string serverAddress) => server = new Uri(serverAddress);

    /// <summary>That many more answers of the server come through. Then the line breaks, and nobody gets through until it is mended.</summary>
    /// <param name="silently">The line stays open, but nothing comes through any more.</param>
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

    bool LetsRequestThrough(ReadOnlySpan<byte> said) => answersLeft > 0 || hearsOneMore || IsPing(said) && !isSilent;

    bool LetsAnswerThrough(ReadOnlySpan<byte> said)
    {
        if (IsPing(said) || IsNews(said)) return LetsRequestThrough(said);
        if (Interlocked.Decrement(ref answersLeft) >= 0) return true;
        hearsOneMore = false;
        return false;
    }

    // Pings and their echoes go by a clock of their own. The line is to break under what the player does.
    static bool IsPing(ReadOnlySpan<byte> said) => said is [textFrame, 1, (byte)'3'] or [textFrame, 0x81, _, _, _, _, _];

    // Nobody has asked for it, so it is no answer.
    static bool IsNews(ReadOnlySpan<byte> said) =>
        said is [textFrame, var length, ..] && said[(length switch { 126 => 4, 127 => 10, _ => 2 })..] is [(byte)'4', (byte)'2', ..];

    // A busy machine hands over several frames of the server at once. All else is taken as it comes.
    static int LengthOfFirst(ReadOnlySpan<byte> said) => said switch
    {
        [textFrame, < 126 and var length, ..] => 2 + length,
        [textFrame, 126, _, _, ..] => 4 + BinaryPrimitives.ReadUInt16BigEndian(said[2..]),
        [textFrame, 127, _, _, _, _, _, _, _, _, ..] => 10 + (int)BinaryPrimitives.ReadUInt64BigEndian(said[2..]),
        [textFrame] or [textFrame, 126 or 127, ..] => int.MaxValue,    // the rest is still to come
        _ => said.Length,
    };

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

    async Task Carry(TcpClient from, TcpClient to, Func<ReadOnlySpan<byte>, bool> comesThrough)
    {
        var (said, count) = (new byte[largestAnswer], 0);
        try
        {
            var isBroken = false;
            while (!isBroken && await from.GetStream().ReadAsync(said.AsMemory(count)) is > 0 and var more)
            {
                count += more;
                while (!isBroken && count > 0 && LengthOfFirst(said.AsSpan(0, count)) is var length && length <= count)
                {
                    if (comesThrough(said.AsSpan(0, length))) await to.GetStream().WriteAsync(said.AsMemory(0, length));
                    else isBroken = !isSilent;
                    said.AsSpan(length..count).CopyTo(said);
                    count -= length;
                }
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
