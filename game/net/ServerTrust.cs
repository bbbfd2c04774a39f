using System.Net;
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Lampwarden.Game;

/// <summary>
/// Which servers the game talks to: encrypted ones whose certificate is in order or is exactly the one that the player
/// was given with the address, and the one within the program.
/// </summary>
public static class ServerTrust
{
    /// <summary>SHA-256 of the certificate that a server has made for itself; empty when an authority vouches for it.</summary>
    public static string certificateDigest = "";

    /// <summary>What tells the server from all others: nobody else can show its certificate, or has one for its address.</summary>
    public static string NameOf(string address) =>
        certificateDigest != "" ? certificateDigest.ToUpperInvariant() : new Uri(address).Authority;

    /// <summary>
    /// Whether the player's server has an encrypted address. Then all that it names must have one: it may not send the game to other
    /// programs on the player's machine.
    /// </summary>
    public static bool isEncrypted;

    public static bool Allows(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) &&
        (uri.Scheme is "https" or "wss" || !isEncrypted && IsThisMachine(uri));

    static bool IsThisMachine(Uri uri) => uri.IsLoopback || IPAddress.TryParse(uri.Host, out var host) && IPAddress.IsLoopback(host);

    /// <summary>
    /// What is wrong with the server that has answered last: the name of a text, or null. It is a stranger when its operator has begun anew,
    /// and has a new line. A certificate that is not valid now, but otherwise in order, more often means that this machine's clock is wrong.
    /// </summary>
    public static string problem { get; private set; }

    public static bool Accepts(object sender, X509Certificate certificate, X509Chain chain, SslPolicyErrors errors)
    {
        var isKnown = certificateDigest == ""
            ? errors == SslPolicyErrors.None
            : certificate != null &&
                certificate.GetCertHashString(HashAlgorithmName.SHA256).Equals(certificateDigest, StringComparison.OrdinalIgnoreCase);
        problem = isKnown ? null : IsOnlyOutOfTime(chain, errors) ? "CertificateTime" : "Stranger";
        return isKnown;
    }

    static bool IsOnlyOutOfTime(X509Chain chain, SslPolicyErrors errors) => certificateDigest == "" &&
        errors == SslPolicyErrors.RemoteCertificateChainErrors &&
        chain?.ChainStatus.All(fault => fault.Status == X509ChainStatusFlags.NotTimeValid) == true;
}
