using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// How a request ended. 0 is success, positive codes come from the servers, negative ones are faults that the game
/// itself has noticed.
/// </summary>
public static class RspCode
{
    public const int
        WebHttpError = -10000,      // minus the status: 404 gives -10404
        WebNetworkError = -100,
        FilesRefused = -16,         // the machine does not let the game read the player's files
        ClienVersionNoSupport = -15,
        ClienRspPending = -14,
        SocialPlatformAuthFail = -13,
        ClientGameLogicError = -11,
        ClientDataLogicError = -10,
        UserDataLoadError = -9,
        RspDataParseError = -7,
        ClientReqDataCheckError = -6,
        NoConnection = -5,
        GiveUp = -4,
        RspTimeout = -3,
        NoCodeError = -2,
        Unknown = -1,
        Succ = 0,
        TokenError = 7,
        SystemError = 8,
        ClientError = 9,
        ClientVersionExpired = 10,
        ClientURExpired = 11,
        ServerFull = 12,
        UserError = 100,
        UserError_NoUser = 101,
        UserError_WrongAccountPassword = 102,
        UserError_DeviceIdUnmatch = 103,
        UserError_EmailUsed = 104,
        UserError_PhoneNumberUsed = 105,
        UserError_NickNameUsed = 106,
        UserError_SocialPlatformError = 107,
        UserError_SocialPlatformNoBind = 108,
        UserError_Freeze = 109,
        UserError_StateError = 110,
        UserError_UserAgentLoginCheckFail = 111,
        PVPError = 200,
        PVPError_NoPlayerMatched = 201,
        SocialError_NoUserFound = 401,
        SocialError_IsFriendAlready = 402,
        SocialError_FriendRequireAlready = 403,
        SocialError_UserIsOffline = 404,
        SocialError_IsNotFriend = 405,
        Doubted = 500;

    /// <summary>
    /// After these a new login puts things right: the line was lost, somebody may have left the full server, or it does not believe what the
    /// game has counted.
    /// </summary>
    public static readonly int[] healedByLogin = [NoConnection, RspTimeout, ServerFull, Doubted];

    const string section = "RspCodeMsg";

    public static bool IsUserError(int rspCode) => rspCode is >= 100 and <= 199;

    /// <summary>What the player reads. A code with a text of its own needs no number.</summary>
    public static string GetMsg(int rspCode)
    {
        if (rspCode <= WebNetworkError) return $"{Text(WebNetworkError)}({WebHttpError - rspCode})";
        // What looks like a fault of the server is the player's own disk, about which something can be done.
        if (rspCode is SystemError or NoConnection or RspTimeout && HomeServer.IsOutOfRoom) return TavoLocalization.Get("InitError", "Disk");
        if (rspCode == FilesRefused) return string.Format(TavoLocalization.Get("InitError", "Access"), DataFolder.Path);
        if (Text(rspCode) is { Length: > 0 } text) return text;
        return $"{(IsUserError(rspCode) ? Text(UserError) : TavoLocalization.Get(section, "Unknown"))}({rspCode})";
    }

    static string Text(int rspCode) => TavoLocalization.GetEmptyIfNull(TavoLocalization.Common, section, "i" + rspCode);
}
