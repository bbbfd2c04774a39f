using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>The player sits down at noon and in the evening. Time passes on the server's clock, which the game is then told to read.</summary>
sealed class Days(WholeGame game, Lobby lobby)
{
    const int Dawn = 6, Noon = 12, Evening = 20;

    public void Pass(TimeSpan time)
    {
        lobby.Rest();
        game.Server.Now += time;
        var clock = TavoNetworkTime.InitTask();
        clock.Start();
        lobby.Await(clock);
    }

    public void AwaitNextSitting()
    {
        if (TavoNetworkTime.time.Hour < Evening)
        {
            PassUntil(Evening);
            return;
        }
        PassUntil(Dawn);
        ExpectServerToAgree();
        PassUntil(Noon);
    }

    /// <summary>The last night, wherever in the day the player has stopped.</summary>
    public void SleepOnIt()
    {
        PassUntil(Dawn);
        ExpectServerToAgree();
    }

    public void PassUntil(int hour)
    {
        var now = TavoNetworkTime.time;
        var then = now.Date.AddHours(hour);
        Pass((then > now ? then : then.AddDays(1)).ToUniversalTime() - now.ToUniversalTime());
    }

    // The game is started anew, so that it knows only what the server tells it.
    void ExpectServerToAgree()
    {
        AwaitNextFuel();
        KzWorldData.endless.CheckReduce();    // the next login would
        var own = Records();
        game.Restart();
        WorldCopy.ExpectSame(own, Records());
    }

    // Waits until fuel has come back. Then none does for some minutes, and so not in the middle of the comparison.
    void AwaitNextFuel()
    {
        lobby.Settle();
        var next = KzWorldData.playerInfo.fuelRefreshTime.ToUniversalTime().AddMinutes(ConfigMisc._.FuelIncreaseMinutes);
        Pass(next - TavoNetworkTime.time.ToUniversalTime() + LiveGame.OffTheStroke);
    }

    string[] Records()
    {
        lobby.Settle();
        lobby.Await(KzWorldData.topUp.Pull());
        return [.. WorldCopy.Take().Where(line => !line.StartsWith("settlement"))];    // those are counted on the player's machine alone
    }
}
