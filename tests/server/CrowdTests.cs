using System.Diagnostics;
using System.IO.Pipelines;
using System.Net;
using System.Net.Sockets;
using Lampwarden.Framework;
using Lampwarden.Server;
using Microsoft.Data.Sqlite;

namespace Lampwarden.Tests.Server;

/// <summary>Whoever takes more than his share of a shared server must not keep the others from playing.</summary>
public class CrowdTests
{
    [Fact]
    public void Households_take_turns_and_each_is_served_in_its_order()
    {
        var queue = new FairQueue<string>();
        var (busy, quiet) = (IPAddress.Parse("192.0.2.1"), IPAddress.Parse("192.0.2.2"));
        foreach (var job in new[] { "busy 1", "busy 2", "busy 3" }) queue.Add(busy, job);
        queue.Add(quiet, "quiet 1");
        queue.Add(null, "own work");
        queue.End();
        queue.Add(quiet, "too late");
        var served = new List<string>();
        while (queue.Wait(out var job)) served.Add(job);
        Assert.Equal(["busy 1", "quiet 1", "own work", "busy 2", "busy 3"], served);
    }

    [Theory]
    [InlineData("192.0.2.1", "::ffff:192.0.2.1", true)]
    [InlineData("192.0.2.1", "192.0.2.2", false)]
    [InlineData("2001:db8:0:1::1", "2001:db8:0:1:ffff::9", true)]
    [InlineData("2001:db8:0:1::1", "2001:db8:0:2::1", false)]
    public void A_household_has_one_old_address_or_a_network_of_new_ones(string one, string other, bool isSame) =>
        Assert.Equal(isSame, Household.Of(IPAddress.Parse(one)).Equals(Household.Of(IPAddress.Parse(other))));

    [Fact]
    public async Task A_household_has_a_thousand_places_and_gets_them_back()
    {
        await using var server = await TestServer.Start(isShared: true);
        var crowd = new List<Socket>();
        for (var i = 0; i < 1000; i++) crowd.Add(await Connect());
        await Assert.ThrowsAsync<SocketException>(async () => await (await Connect()).ReceiveAsync(new byte[1]).WaitAsync(TimeSpan.FromSeconds(30)));
        Assert.False(crowd[0].Poll(0, SelectMode.SelectRead));    // he is still listened to
        foreach (var socket in crowd) socket.Dispose();
        var code = -1;
        for (var patience = Stopwatch.StartNew(); code != 0 && patience.Elapsed.TotalSeconds < 30; await Task.Delay(50))
        {
            try { code = await server.Code("newGuest", new Json { { "deviceId", "mine" } }); }
            catch (HttpRequestException) { }    // the server has not yet seen all of them go
        }
        Assert.Equal(0, code);

        async Task<Socket> Connect()
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
            await socket.ConnectAsync(IPAddress.Loopback, new Uri(server.Live.Address).Port);
            return socket;
        }
    }

    [Fact]
    public async Task Who_talks_without_end_is_heard_slowly_and_nothing_is_lost()
    {
        const int atOnce = 512 << 10, more = 64 << 10;
        var line = new Pipe(new PipeOptions(pauseWriterThreshold: 0));
        await line.Writer.WriteAsync(new byte[atOnce + more]);
        await line.Writer.CompleteAsync();
        var input = new PatientPipe(new Line(line)).Input;
        var (heard, begun) = (0L, Stopwatch.StartNew());
        while (await input.ReadAsync() is { Buffer.Length: > 0 and var waiting } result)
        {
            var part = result.Buffer.Slice(0, Math.Min(4096, waiting));
            heard += part.Length;
            input.AdvanceTo(part.End);
        }
        Assert.Equal(atOnce + more, heard);
        Assert.InRange(begun.Elapsed.TotalSeconds, 1.5, 60);
    }

    sealed class Line(Pipe pipe) : IDuplexPipe
    {
        public PipeReader Input => pipe.Reader;
        public PipeWriter Output => pipe.Writer;
    }

    [Fact]
    public async Task A_school_signs_in_at_once_and_one_address_is_wrong_ten_times_a_minute()
    {
        await using var server = await TestServer.Start(isShared: true);
        var mia = new Json { { "deviceId", "hers" }, { "email", "mia@b.c" }, { "password", "AB" } };
        Assert.Equal(0, await server.Code("newRegister", mia));
        Assert.All(await Task.WhenAll(Enumerable.Range(0, 40).Select(_ => server.Code("signIn", mia))), code => Assert.Equal(0, code));

        var guess = new Json { { "deviceId", "his" }, { "email", "mia@b.c" }, { "password", "AC" } };
        for (var i = 0; i < 10; i++) Assert.Equal(102, await server.Code("signIn", guess));
        Assert.Equal(8, await server.Code("signIn", guess));
        Assert.Equal(0, await server.Code("newGuest", guess));
    }

    [Fact]
    public async Task What_a_locked_file_has_refused_leaves_nothing_and_is_no_fault_of_the_player()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        // Answered with a fault, it would close his game; told that nothing was saved, the server lets him come again.
        await Assert.ThrowsAsync<StoreFailed>(() => server.Live.Worker.Ask<int>(() =>
        {
            server.Live.Players.Get(game.Id).Account.Bill = 77;
            throw new SqliteException("database is locked", 5);
        }));
        Assert.NotEqual("77", (await game.Ask("dataPull.info"))["account"]["billStr"].Text);
        server.Complaints();
    }

    [Fact]
    public async Task A_message_in_countless_empty_parts_ends_the_connection()
    {
        await using var server = await TestServer.Start(isShared: true);
        using var game = await RawGame.Connect(server.Live.Address);
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            for (var i = 0; i < 100_000; i++) await game.Send("", isLastPart: false);
        });
    }
}
