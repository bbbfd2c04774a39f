using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Lampwarden.Server;

/// <summary>
/// The devices that have shown the right password since the server was started. They get in at once, whatever others at their address
/// do. Only digests are here, under a key that no file holds: quick as they are, nobody can try passwords on them.
/// </summary>
sealed class ProvenDevices
{
    const int most = 100_000;

    readonly byte[] key = RandomNumberGenerator.GetBytes(32);
    readonly ConcurrentDictionary<string, bool> proofs = [];

    /// <param name="hash">As the store has it; with a new password it is another.</param>
    public bool Know(byte[]? hash, string password, byte[] device) => hash != null && proofs.ContainsKey(Proof(hash, password, device));

    public void Add(byte[] hash, string password, byte[] device)
    {
        if (proofs.Count >= most) proofs.Clear();
        proofs[Proof(hash, password, device)] = true;
    }

    string Proof(byte[] hash, string password, byte[] device) =>
        Convert.ToBase64String(HMACSHA256.HashData(key, (byte[])[.. hash, .. device, .. Encoding.UTF8.GetBytes(password)]));
}
