using System.Net;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Lampwarden.Engine;

namespace Lampwarden.Server;

/// <summary>The secrets of a server that stands alone, made at its first start and kept in its folder.</summary>
sealed class ServerKeys
{
    readonly string folder;

    public ServerKeys(string folder)
    {
        this.folder = folder;
        MainKey = Convert.FromHexString(Keep("main.key", () => Convert.ToHexString(RandomNumberGenerator.GetBytes(24))));
    }

    public byte[] MainKey { get; }

    /// <exception cref="FormatException">The certificate cannot be used. The message tells the operator.</exception>
    public static X509Certificate2 Load(string file)
    {
        try
        {
            if (X509CertificateLoader.LoadPkcs12FromFile(file, null) is { HasPrivateKey: true } certificate) return certificate;
            throw new FormatException($"The certificate in {file} has no key. The PFX file must hold both.");
        }
        catch (CryptographicException error)
        {
            throw new FormatException($"There is no certificate in {file}. It must be a PFX file that opens without a password.", error);
        }
    }

    /// <summary>The server's own certificate. Nobody vouches for it: the games are told its digest and accept no other.</summary>
    public X509Certificate2 OwnCertificate(string host)
    {
        var stored = Keep("certificate.key", () =>
        {
            using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
            var request = new CertificateRequest("CN=Lampwarden", key, HashAlgorithmName.SHA256);
            var names = new SubjectAlternativeNameBuilder();
            if (IPAddress.TryParse(host, out var address)) names.AddIpAddress(address);
            else names.AddDnsName(host);
            request.CertificateExtensions.Add(names.Build());
            using var made = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddYears(20));
            return Convert.ToBase64String(made.Export(X509ContentType.Pkcs12));
        });
        return X509CertificateLoader.LoadPkcs12(Convert.FromBase64String(stored), null);
    }

    string Keep(string name, Func<string> make) =>
        Encoding.ASCII.GetString(SafeFile.Once(Path.Combine(folder, name), () => Encoding.ASCII.GetBytes(make()), found => found.Length > 0)).Trim();
}
