using System.Diagnostics;
using Lampwarden.Game;

namespace Lampwarden.Tests;

static class Frames
{
    /// <summary>
    /// Lets frames pass until it is so. What takes seconds takes minutes on a machine that has much else to do; but a game that has stopped for
    /// good, mostly because the server has refused something, does not go on.
    /// </summary>
    public static void Until(Func<bool> condition, Action frame, Func<string> complaint)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); frame())
        {
            var patience = GameClient.errorHandlingType == ErrorHandlingType.FaultForceQuit ? 2 : 10;
            if (watch.Elapsed.TotalMinutes > patience) Assert.Fail(complaint());
        }
    }
}
