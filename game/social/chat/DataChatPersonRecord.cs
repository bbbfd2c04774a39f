using System.Text;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What the player and one friend have said to each other. The server keeps no copy, so the file is only ever added to:
/// a line is "&gt;" (sent) or "&lt;" (received), the time, ":" and the enciphered text in hexadecimal.
/// </summary>
public class DataChatPersonRecord
{
    public const string dirname = "ChatPersonRecord";
    const int mostInMemory = 50;

    // A friend can write thousands of lines in a day, and each of them becomes a bubble.
    const int mostFromFile = 500;

    public class RecordItem
    {
        /// <summary>True for a line that the player has written.</summary>
        public bool sendOrReceive;
        public string ts, msg;
        public bool cacheToFile;

        /// <summary>The line never reached the friend, and is not kept.</summary>
        public bool isUnsent;
    }

    static readonly Dictionary<string, DataChatPersonRecord> _dict = [];

    public readonly string friendId, fullPath;

    /// <summary>The lines, the oldest first.</summary>
    public readonly List<RecordItem> recordList = [];

    DataChatPersonRecord(string friendId)
    {
        this.friendId = friendId;
        fullPath = ChatFiles.PathOf(dirname, friendId);
    }

    public static DataChatPersonRecord Load(string friendId)
    {
        if (_dict.TryGetValue(friendId, out var known)) return known;
        var record = _dict[friendId] = new DataChatPersonRecord(friendId);
        ChatFiles.Try(record.LoadFromCacheFile);
        return record;
    }

    public static void Remove(string friendId)
    {
        ChatFiles.Delete(ChatFiles.PathOf(dirname, friendId));
        _dict.Remove(friendId);
    }

    /// <summary>Forgets the chats that were loaded: the next player on this machine may have the same friend.</summary>
    public static void ClearCache() => _dict.Clear();

    // ---- adding ----

    /// <summary>
    /// Adds a line of the player's. It is written to the file once the server has passed it on: see <see cref="SendRsp"/>.
    /// </summary>
    public RecordItem AddSend(string msg, string ts) => Add(new RecordItem { sendOrReceive = true, ts = ts, msg = msg });

    public void SendRsp(string ts)
    {
        if (recordList.Find(item => item.sendOrReceive && item.ts == ts) is { } sent) _WriteCacheFile(sent);
    }

    public void AddReceive(string msg, string ts)
    {
        var time = ts.All(char.IsAsciiDigit) ? ts : "";    // anything else could break the line
        _WriteCacheFile(Add(new RecordItem { ts = time, msg = msg }));
    }

    RecordItem Add(RecordItem item)
    {
        recordList.Add(item);
        if (recordList.Count > mostInMemory) recordList.RemoveRange(0, recordList.Count - mostInMemory);
        return item;
    }

    // ---- the file ----

    void _WriteCacheFile(RecordItem item) => ChatFiles.Try(() =>
    {
        TavoLog.MDebug2(nameof(DataChatPersonRecord), "_WriteCacheFile: " + item.msg);
        var text = Convert.ToHexString(TavoFile.Encryption(Encoding.UTF8.GetBytes(item.msg), TavoFile.EncryptionMode.XOr));
        Directory.CreateDirectory(Path.GetDirectoryName(fullPath));
        File.AppendAllText(fullPath, $"{(item.sendOrReceive ? '>' : '<')}{item.ts}:{text}\n");
        item.cacheToFile = true;
    });

    void LoadFromCacheFile()
    {
        if (!File.Exists(fullPath)) return;
        foreach (var line in File.ReadLines(fullPath).TakeLast(mostFromFile))
        {
            try { recordList.Add(Parse(line)); }
            catch (FormatException error) { TavoLog.MError("DataChatCache", $"invaild record format:{line}, ex={error.Message}"); }
        }
    }

    static RecordItem Parse(string line)
    {
        var colon = line.IndexOf(':');
        if (colon < 1) throw new FormatException("No direction and time before a colon.");
        var text = TavoFile.Decryption(Convert.FromHexString(line.AsSpan(colon + 1)), TavoFile.EncryptionMode.XOr);
        return new RecordItem { sendOrReceive = line[0] == '>', ts = line[1..colon], msg = Encoding.UTF8.GetString(text), cacheToFile = true };
    }
}
