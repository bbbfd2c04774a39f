using System.Diagnostics;
using System.Net;
using Lampwarden.Game;
using Lampwarden.Load;

if (args is ["--trouble", var port, var key, var trouble, var from])
{
    await Siege.Trouble(int.Parse(port), Convert.FromHexString(key), trouble, int.Parse(from));
    return 0;
}
int Option(string name, int otherwise) => Array.IndexOf(args, name) is var at and >= 0 ? int.Parse(args[at + 1]) : otherwise;
var siege = Array.IndexOf(args, "--siege");
var isSiege = siege >= 0;
var (count, kills, pace) = (Option("--players", 200), Option("--kills", 0), Option("--pace", 1));
var seconds = Option("--seconds", isSiege ? 10 : kills == 0 ? 60 : 0);

GameKinds.Register();
Common.InitConfigNow();
var folder = Directory.CreateTempSubdirectory("lampwarden-load-").FullName;
var players = await Crowd.Gather(folder, count);
var server = new ServerProcess(folder);

// Each player lives at an address of their own.
ClientAddress Home(int player) => server.ClientAt(IPAddress.Parse($"127.0.0.{1 + player % 250}"));

try
{
    await server.Start();
    var lost = 0;
    for (var round = 0; round <= kills; round++)
    {
        var begun = Stopwatch.StartNew();
        await Task.WhenAll(players.Select((player, i) => player.Enter(Home(i))));
        Console.WriteLine($"{count} players are there after {begun.Elapsed.TotalSeconds:0.0} s; the server takes {server.Memory} MB.");
        lost += (await Task.WhenAll(players.Select(player => player.FindsPurchases()))).Count(isWhole => !isWhole);

        var isCalm = seconds > 0 && !isSiege;
        var time = TimeSpan.FromSeconds(isCalm ? (double)seconds / (kills + 1) : 1 + 4 * Random.Shared.NextDouble());
        using var end = new CancellationTokenSource(isSiege ? Timeout.InfiniteTimeSpan : time);
        var playing = players.Select((player, i) =>
            isCalm && i % 10 == 9 ? player.ComeAndGo(Home(i), pace, end.Token) : player.Play(pace, end.Token)).ToArray();
        if (isSiege)
        {
            var way = args.ElementAtOrDefault(siege + 1) is { } word && !word.StartsWith("--") ? word : "";
            await Siege.Watch(players, server, TimeSpan.FromSeconds(seconds), Option("--addresses", 1), way);
            await end.CancelAsync();
        }
        else if (isCalm)
        {
            for (var i = 0; i < 10 && !end.IsCancellationRequested; i++)
            {
                var heard = players.Select(player => player.Times.Count).ToArray();
                await Task.Delay(time / 10);
                var lately = players.SelectMany((player, i) => player.Times.ToArray()[heard[i]..]).Order().ToArray();
                Console.WriteLine($"{Siege.Tell(lately)}; {server.Memory} MB, {server.Files} files open, store {server.Store} KB");
            }
        }
        if (round < kills)
        {
            try { await Task.Delay(-1, end.Token); } catch (OperationCanceledException) { }
            server.Kill();
        }
        await Task.WhenAll(playing);
        if (round < kills) await server.Start();
    }
    var times = players.SelectMany(player => player.Times).Order().ToArray();
    if (times.Length > 0)
        Console.WriteLine(
            $"{times.Length} answers: half within {times[times.Length / 2]:0.0} ms, 99 of 100 within {times[times.Length * 99 / 100]:0.0} ms, " +
            $"the slowest {times[^1]:0} ms.");
    if (kills > 0) Console.WriteLine($"Killed {kills} times: {lost} players miss something or have half of it.");
    return lost == 0 ? 0 : 1;
}
finally
{
    server.Kill();
    Directory.Delete(folder, true);
}
