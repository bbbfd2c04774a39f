using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The conversation with one friend.</summary>
public class ChatPersonSession(ChatPersonSessionManager manager, string friendId)
{
    const double shortestPause = 0.5, shortestPauseBeforeSame = 5;

    public readonly string friendId = friendId;

    // Both are null once it is closed; the record also until somebody needs it.
    DataChatPersonSession dataSession = new(friendId);
    DataChatPersonRecord dataRecord;

    DateTime lastSendTime = TavoDateTime.NO_INIT_DATETIME;
    string lastSendMsg = "";

    public bool hasNewMsg => dataSession is { hasNew: true };
    public DateTime timeUpdate => dataSession.timeUpdate;
    public List<DataChatPersonRecord.RecordItem> recordList => record.recordList;

    DataChatPersonRecord record => dataRecord ??= DataChatPersonRecord.Load(friendId);

    public bool IsTimeAllow(DateTime time, string msg, out string errorMsg)
    {
        errorMsg = "";
        if (TavoDateTime.IsNoInitTime(lastSendTime)) return true;
        var pause = time.Since(lastSendTime).Duration().TotalSeconds;
        if (pause < shortestPause) errorMsg = KzUIUtils.Msg("ChatSendTooFast");
        else if (pause < shortestPauseBeforeSame && msg.Trim() == lastSendMsg.Trim()) errorMsg = KzUIUtils.Msg("ChatSendSameTooFast");
        return errorMsg == "";
    }

    /// <returns>Null when it comes too soon; <paramref name="sendErrorMsg"/> then says so.</returns>
    public TavoRequest SendMsg(string msg, out string sendErrorMsg)
    {
        var time = TavoNetworkTime.time;
        if (!IsTimeAllow(time, msg, out sendErrorMsg)) return null;
        var ts = TavoDateTime.DateTimeToTimestamp(time);
        var line = record.AddSend(msg, ts);
        dataSession.timeUpdate = time;
        lastSendTime = time;
        lastSendMsg = msg;
        var request = manager._OnSendMsg(friendId, msg, ts);
        line.isUnsent = !Answers.WasSent(request);
        request.AddRspSucc(_ => dataRecord?.SendRsp(ts)).AddRspFail(_ => line.isUnsent = true);
        return request;
    }

    public void ReadNew()
    {
        if (hasNewMsg) dataSession.hasNew = false;
    }

    /// <summary>Deletes the conversation for good.</summary>
    public void Close()
    {
        DataChatPersonRecord.Remove(friendId);
        dataSession.Remove();
        dataRecord = null;
        dataSession = null;
        manager._OnRemoveSession(this);
    }

    internal void _OnEvent_ChatPerson(string msg, string ts)
    {
        record.AddReceive(msg, ts);
        dataSession.Set(TavoDateTime.TimestampToDateTime(ts), hasNew: true);
    }

    internal void _OnOpenNewChat() => dataSession.timeUpdate = TavoNetworkTime.time;
}
