using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The moment in which something is being made: the screen takes no input until the show is over and the server has answered.</summary>
sealed class ForgeWork
{
    readonly InputHold input = new();

    public bool isRunning { get; private set; }

    /// <param name="onEnd">Hears whether it has really been made. If not, the player has been told.</param>
    public void Begin(Component screen, TavoRequest request, float showTime, Action<bool> onEnd)
    {
        isRunning = true;
        input.Set(true);
        screen.Run(Follow(request, showTime, onEnd));
    }

    IEnumerator Follow(TavoRequest request, float showTime, Action<bool> onEnd)
    {
        var end = Clock.RealNow + showTime;
        yield return Wait.Until(() => Answers.HasFailed(request) || request.isRspOK && Clock.RealNow >= end);
        Stop();
        var isMade = !Answers.HasFailed(request);
        if (!isMade) Answers.TellFailure(request);
        onEnd(isMade);
    }

    /// <summary>Ends the show, even for a screen that goes away in the middle of it.</summary>
    public void Stop()
    {
        input.Set(false);
        isRunning = false;
    }
}
