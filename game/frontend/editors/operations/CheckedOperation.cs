using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An operation that is checked again at every click, and does nothing while the request queue is busy.</summary>
public abstract class CheckedOperation<TButton> : OperButtonInfo where TButton : TavoButton
{
    protected CheckedOperation(string name, KzAudio sound)
    {
        this.name = name;
        audioClick = sound;
        onCheck = button => Feedback.Allows(button, ReasonAgainst((TButton)button));
        onClick = button =>
        {
            if (onCheck(button) && Deals.isQueueReady) Run((TButton)button);
        };
    }

    /// <summary>Why the button does not work now; null while it works.</summary>
    protected abstract string ReasonAgainst(TButton button);
    protected abstract void Run(TButton button);
}
