using System.Text.RegularExpressions;

namespace Lampwarden.Framework;

/// <summary>Keeps what only the player's device and the server may know out of logs and reports.</summary>
public static partial class Secrets
{
    /// <summary>A request or reply for the log, which may be cut off anywhere.</summary>
    public static string Mask(string json) => Members().Replace(json ?? "", "\"$1\":\"***\"");

    [GeneratedRegex("""
        "(token|loginToken|password|passwordOld|auth|hello|deviceId|uniqueDeviceId|macAddress
        |socialPlatformId|userAgentId|userAgentLoginData|phoneNumber|email)"
        \s*:\s*"(?:[^"\\]|\\.)*(?:"|\\?$)
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Members();
}
