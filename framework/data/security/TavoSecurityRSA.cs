using System.Numerics;
using System.Security.Cryptography;
using System.Text;

namespace Lampwarden.Framework;

/// <summary>Seals what comes from outside: whoever has the public key can tell that the owner of the private one has signed it.</summary>
/// <param name="privateKey">Base64 of a PKCS#1 key, or nothing.</param>
/// <param name="publicKey">Base64 of an X.509 key, or nothing. A malformed one counts as none.</param>
public sealed class TavoSecurityRSA(string privateKey, string publicKey)
{
    readonly RSA _privateKeyRsaProvider = RsaKey.Private(privateKey), _publicKeyRsaProvider = RsaKey.Public(publicKey);

    public string Encrypt(string text) =>
        Convert.ToBase64String(RsaKey.Need(_publicKeyRsaProvider, nameof(_publicKeyRsaProvider)).Encrypt(Encoding.UTF8.GetBytes(text),
            RSAEncryptionPadding.Pkcs1));

    public string Decrypt(string cipherText) =>
        Encoding.UTF8.GetString(RsaKey.Need(_privateKeyRsaProvider, nameof(_privateKeyRsaProvider))
            .Decrypt(Convert.FromBase64String(cipherText), RSAEncryptionPadding.Pkcs1));

    public string SignatureFile(string filePath) => Convert.ToBase64String(
        RsaKey.Need(_privateKeyRsaProvider, nameof(_privateKeyRsaProvider)).SignData(Digests(File.ReadAllBytes(filePath)),
            HashAlgorithmName.SHA256, RSASignaturePadding.Pss));

    public bool Verify(byte[] data, string sign)
    {
        var signature = new byte[sign.Length];
        return _publicKeyRsaProvider != null && Convert.TryFromBase64String(sign.Trim(), signature, out var length) &&
            _publicKeyRsaProvider.VerifyData(Digests(data), signature.AsSpan(0, length), HashAlgorithmName.SHA256, RSASignaturePadding.Pss);
    }

    // What is signed: an MD5 digest, and since that alone can be forged, a stronger one beside it.
    static byte[] Digests(byte[] data) =>
        Encoding.ASCII.GetBytes(TavoSecurity.BytesToHexString(TavoSecurity.MD5(data, false), false) +
            Convert.ToHexStringLower(SHA256.HashData(data)));
}

/// <summary>
/// The bare operation without padding: the text as one number, which must be smaller than the key. Nothing uses it at present.
/// </summary>
public sealed class TavoSecurityRSADotNetCore(string privateKey, string publicKey)
{
    readonly RSA _privateKeyRsa = RsaKey.Private(privateKey), _publicKeyRsa = RsaKey.Public(publicKey);

    public string Encrypt(string text)
    {
        var key = RsaKey.Need(_publicKeyRsa, "_publicKeyRsaProvider").ExportParameters(false);
        return Convert.ToBase64String(Raise(Encoding.UTF8.GetBytes(text), key.Exponent, key.Modulus));
    }

    public string Decrypt(string cipherText)
    {
        var key = RsaKey.Need(_privateKeyRsa, "_privateKeyRsaProvider").ExportParameters(true);
        return Encoding.UTF8.GetString(Raise(Convert.FromBase64String(cipherText), key.D, key.Modulus));
    }

    static byte[] Raise(byte[] value, byte[] exponent, byte[] modulus) =>
        BigInteger.ModPow(Number(value), Number(exponent), Number(modulus)).ToByteArray(isUnsigned: true, isBigEndian: true);

    static BigInteger Number(byte[] bytes) => new(bytes, isUnsigned: true, isBigEndian: true);
}

static class RsaKey
{
    public static RSA Need(RSA key, string name) => key ?? throw new InvalidOperationException(name + " is null");

    public static RSA Private(string text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        var der = Convert.FromBase64String(text);
        // Where the content of the key begins: it is a long sequence that starts with the version, 0.
        var content = der switch { [0x30, 0x81, _, ..] => 3, [0x30, 0x82, _, _, ..] => 4, _ =>
            throw new FormatException("Unexpected value read binr.ReadUInt16()") };
        if (der.AsSpan(content) is not [0x02, 0x01, ..]) throw new FormatException("Unexpected version");
        if (der.AsSpan(content) is not [_, _, 0x00, ..]) throw new FormatException("Unexpected value read binr.ReadByte()");
        var key = RSA.Create();
        key.ImportRSAPrivateKey(der, out _);
        return key;
    }

    public static RSA Public(string text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        var key = RSA.Create();
        try
        {
            key.ImportSubjectPublicKeyInfo(Convert.FromBase64String(text), out _);
            return key;
        }
        catch (Exception error) when (error is CryptographicException or FormatException)
        {
            return null;
        }
    }
}
