using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// What the queue and the direct way have in common: after a failure that nobody allowed for, nothing new is taken until
/// the game has logged in again.
/// </summary>
public abstract class RequestManager : Component
{
    public string errorMsg = "";
    public bool rspError;
    public RspState rspState;
    public int rspCode;
    public bool clientStateError;
    public TavoSocketIOClient ioClient;

    /// <returns>Whether the answered request has failed and nobody had allowed for it.</returns>
    protected bool LatchFailure(TavoRequest answered)
    {
        if (!answered.isRspFailOrError || answered.allowError) return false;
        rspError = true;
        rspState = answered.rspState;
        rspCode = answered.rspCode;
        errorMsg = RspCode.GetMsg(rspCode);
        return true;
    }

    /// <summary>Whoever still waits hears that nothing more comes.</summary>
    protected void BeginAnew(TavoRequest[] waiting)
    {
        rspError = clientStateError = false;
        errorMsg = "";
        foreach (var request in waiting) request.GiveUp();
    }
}
