using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How the game finds its servers and behaves towards them, as it was delivered.</summary>
public static class ServerINI
{
    static TavoINIFile file;

    public static TavoINIFile instance
    {
        get
        {
            if (file != null) return file;
            file = new TavoINIFile();
            file.LoadResource("Data/Net/Server");
            return file;
        }
    }
}

/// <summary>
/// What hides the login token from curious eyes on its way, and shows a shared server that its operator has invited the player. It does
/// not prove who the player is: the account's own secrets do, and the encrypted connection keeps what must stay between game and server.
/// </summary>
public static class SecurityCfg
{
    public static byte[] mainKey = [];
    public static string authText = "";

    /// <summary>The key of this installation, until a server brings its own.</summary>
    public static void Init()
    {
        var file = new TavoINIFile();
        file.LoadResource("Data/Net/Security");
        authText = file.Get("AuthText", "");
        if (mainKey.Length == 0) mainKey = FileKey.Of("main");
    }

    public static string EncryptMainKey(string plainText) => TavoSecurity.Encrypt(mainKey, plainText);
    public static string DecryptMainKey(string cipherText) => TavoSecurity.Decrypt(mainKey, cipherText);

    /// <summary>
    /// Whoever runs a shared server gives its players one line: the address, the server's key, and the digest of its
    /// certificate. Returns the address; a plain one passes as it is.
    /// </summary>
    /// <exception cref="FormatException">The line is not whole. The message tells the player so.</exception>
    public static string TakeServerLine(string line)
    {
        const int digestLength = 32;
        var parts = line.Trim().Split(',');
        if (parts[0] != "" && !ServerTrust.Allows(parts[0]))
            throw new FormatException($"A server's line begins with an address like https://lamps:19089/entry/ and not with \"{parts[0]}\".");
        ServerTrust.isEncrypted = parts[0].StartsWith("https:", StringComparison.OrdinalIgnoreCase);
        if (parts.Length == 1) return parts[0];
        if (parts.Length != 3 || !IsHex(parts[1], FileKey.Length) || !IsHex(parts[2], digestLength))
            throw new FormatException("The server's line is not complete. Please copy it once more, from \"https\" to its last letter.");
        if (parts[1] != "") mainKey = TavoSecurity.HexStringToBytes(parts[1]);
        ServerTrust.certificateDigest = parts[2];
        return parts[0];
    }

    // Either may be missing: a server whose certificate an authority vouches for needs no digest.
    static bool IsHex(string text, int bytes) => text == "" || text.Length == 2 * bytes && text.All(char.IsAsciiHexDigit);
}

/// <summary>The server on which the player is.</summary>
public static class GlobalLoginServerInfo
{
    public static string id = "", name = "";
    public static string mainURL = new ServerInfo().mainURL, liteURL = new ServerInfo().liteURL;

    public static void Apply(ServerInfo serverInfo)
    {
        id = serverInfo.id;
        name = serverInfo.name;
        mainURL = serverInfo.mainURL;
    }
}

/// <summary>Switches that the entry service sets for everybody.</summary>
public static class GlobalSystem
{
    /// <summary>Every data pull must end with a marker.</summary>
    public static bool dataPullSentinelCheck;

    /// <summary>The most changed records that travel in one request.</summary>
    public static int dataPushMaxCount = 30;

    public static void Load(Json clientConfig)
    {
        if (clientConfig.Find("system") is not { } system) return;
        dataPullSentinelCheck = TavoJSONObjectReader.ReadBool(system, "dataPullSentinelCheck", dataPullSentinelCheck);
        dataPushMaxCount = TavoJSONObjectReader.ReadInt(system, "dataPushMaxCount", dataPushMaxCount);
    }
}
