using System.Security.Cryptography;
using System.Text;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Players have an account on every server on which they play, and each server knows this machine by another secret. So they find their
/// own again wherever they come back to, and nobody who runs one server can enter another in their name.
/// </summary>
public static class AccountPerServer
{
    const int markLength = 16;

    /// <summary>The server inside the game. Its files have the plain names.</summary>
    public static void UseHome()
    {
        DataUser.filename = "User";
        Device.IdFile = "device.id";
    }

    /// <param name="server">What only this server can show: its certificate, or the address for which an authority vouches.</param>
    /// <param name="isAtHome">Whether an account belongs to the server inside the game.</param>
    public static void Use(string server, Predicate<string> isAtHome)
    {
        UseHome();
        var mark = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(server)))[..markLength];
        var record = $"User-{mark}";
        var secret = $"device-{mark}.id";
        try
        {
            if (!TavoXmlFile.Exists(record) && TavoXmlFile.Exists(DataUser.filename)) MoveOld(record, secret, isAtHome);
        }
        // The first scene meets the same fault, and tells the player.
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { TavoLog.Warning(error.Message); }
        DataUser.filename = record;
        Device.IdFile = secret;
    }

    // Older versions had one record for all servers. If it is not that of the server inside the game, it is most likely that
    // of the one to which the player goes now.
    static void MoveOld(string record, string secret, Predicate<string> isAtHome)
    {
        var user = DataUser.Load();
        if (user.id == "" || isAtHome(user.id)) return;
        SafeFile.Write(DataFolder.File(secret), Encoding.ASCII.GetBytes(Device.Id), isSecret: true);
        TavoXmlFile.SaveData(user, record);
        TavoXmlFile.Delete(DataUser.filename);
    }
}
