using System.Diagnostics;
using Lampwarden.Game;
using Lampwarden.Load;

if (args is ["--trouble", var port, var way])
{
    await Siege.Trouble(int.Parse(port), way);
    return 0;
}
int Option(string name, int otherwise) => Array.IndexOf(args, name) is var at and >= 0 ? int.Parse(args[at + 1]) : otherwise;
var (count, seconds, kills) = (Option("--players", 200), Option("--seconds", 60), Option("--kills", 0));

var isSiege = args.Contains("--siege");

GameKinds.Register();
Common.InitConfigNow();
var folder = Directory.CreateTempSubdirectory("lampwarden-load-").FullName;
var players = await Crowd.Gather(folder, count);
var server = new ServerProcess(folder);
try
{
    await server.Start();
    var lost = 0;
    for (var round = 0; round <= kills; round++)
    {
        var begun = Stopwatch.StartNew();
        await Task.WhenAll(players.Select(player => player.Enter(server.Address)));
        Console.WriteLine($"{count} players are there after {begun.Elapsed.TotalSeconds:0.0} s; the server takes {server.Memory} MB.");
        lost += players.Count(player => !player.FindsHisPurchases());

        using var end = new CancellationTokenSource(isSiege ? Timeout.InfiniteTimeSpan
            : kills == 0 ? TimeSpan.FromSeconds(seconds)
            : TimeSpan.FromSeconds(1 + 4 * Random.Shared.NextDouble()));
        var playing = players.Select(player => player.Play(end.Token)).ToArray();
        if (isSiege)
        {
            await Siege.Watch(players, server);
            await end.CancelAsync();
        }
        else if (kills == 0)
        {
            for (var i = 0; i < 10 && !end.IsCancellationRequested; i++)
            {
                await Task.Delay(TimeSpan.FromSeconds(seconds / 10.0));
                Console.WriteLine($"{server.Memory} MB");
            }
        }
        else if (round < kills)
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
