using System.Diagnostics;
using Lampwarden.Game;

namespace Lampwarden.Tests;

static class Frames
{
    /// <summary>
    /// Lets frames pass until the condition holds. What takes seconds can take minutes on a busy machine; a game that has stopped for good, mostly
    /// because the server has refused something, is given less time.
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
