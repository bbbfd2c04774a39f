using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Whether a conversation has something unread, and when it last moved. Its file is "T:" or "F:" and that time.</summary>
public class DataChatPersonSession
{
    public const string dirname = "ChatPersonSession";

    public readonly string friendId, fullPath;

    DateTime _timeUpdate = TavoNetworkTime.time;
    bool _hasNew;

    public DataChatPersonSession(string friendId)
    {
        this.friendId = friendId;
        fullPath = ChatFiles.PathOf(dirname, friendId);
        if (File.Exists(fullPath)) ChatFiles.Try(Read);
        else Save();
    }

    public static List<string> LoadAllSesssion() => ChatFiles.FriendsIn(dirname);

    public DateTime timeUpdate { get => _timeUpdate; set => Set(value, _hasNew); }
    public bool hasNew { get => _hasNew; set => Set(_timeUpdate, value); }

    public void Set(DateTime time, bool hasNew)
    {
        _timeUpdate = time;
        _hasNew = hasNew;
        Save();
    }

    public void Save() => ChatFiles.Try(() => SafeFile.Write(fullPath, $"{(_hasNew ? "T" : "F")}:{TavoDateTime.DateTimeToTimestamp(_timeUpdate)}"));
    public void Remove() => ChatFiles.Delete(fullPath);

    void Read()
    {
        var text = File.ReadAllText(fullPath);
        if (text.Split(':') is [var flag, var time, ..])
        {
            _timeUpdate = WrongClock.Since(TavoDateTime.TimestampToDateTime(time), TavoNetworkTime.time);
            _hasNew = flag == "T";
            return;
        }
        Save();
        TavoLog.MWarning(nameof(DataChatPersonSession), $"invaild record format:{text}, ex=It has no time.");
    }
}
