using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How a request that pays for something has ended. Nothing is celebrated before the server has agreed.</summary>
public static class Answers
{
    /// <summary>Whether the player's records took the change, and it is on its way.</summary>
    public static bool WasSent(TavoRequest request) => request is not (null or TavoRequestError);

    /// <summary>Whether the request was never sent, was refused, or will get no answer any more because the login has ended.</summary>
    public static bool HasFailed(TavoRequest request) =>
        !WasSent(request) || request.isRspFailOrError || !request.isRsp && !GameClient.isLoginOK;

    public static bool IsOver(TavoRequest request) => HasFailed(request) || request.isRspOK;

    /// <summary>For a task: waits until the request is over.</summary>
    public static Wait Await(TavoRequest request) => Wait.Until(() => IsOver(request));

    /// <summary>Announces good news that may wait until the server has agreed. If it does not, the player is told that instead.</summary>
    public static void WhenAgreed(TavoRequest request, Action announce)
    {
        if (request.isRspOK) announce();
        else if (HasFailed(request)) TellFailure(request);
        else request.AddRspSucc(_ => announce()).AddRspFail(_ => TellFailure(request));
    }

    /// <summary>
    /// Tells the player that a request has failed. Without an answer nobody here knows whether the server has booked it; the next
    /// login shows.
    /// </summary>
    public static void TellFailure(TavoRequest request)
    {
        var isRefused = !WasSent(request) || request.rspState == RspState.RspFail;
        TavoPopupTextWindow.ShowMsgWithKey(isRefused ? "DealRefused" : "DealUnanswered", TavoPopupWindowHelper.GetCenterPoint(), 5);
    }
}
