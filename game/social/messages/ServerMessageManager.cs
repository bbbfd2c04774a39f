using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The messages that wait for the player.</summary>
public class ServerMessageManager : Component
{
    public const string MessageName_Refresh = "ServerMessage.Refresh", MessageName_NewRealTime = "ServerMessage.NewRealTime", dataTarget = "messages";

    // How each kind of message is made, by the event that brings it.
    static readonly Dictionary<string, Func<string, Json, ServerMessage>> messageTypes = new()
    {
        [NetEventName.FriendRequireConfirmMessage] = (name, json) => new ServerMessageFriendRequire(name, json),
        [NetEventName.FriendAddNoticeMessage] = (name, json) => new ServerMessage(name, json),
        [NetEventName.FriendRemoveNoticeMessage] = (name, json) => new ServerMessage(name, json),
        [NetEventName.FriendFuelSendMessage] = (name, json) => new ServerMessageFuelReceive(name, json),
    };

    public readonly List<ServerMessage> messageList = [];
    public bool init, inFilling;

    public bool isOK => init && !inFilling;

    /// <summary>Whether some of the messages need no decision.</summary>
    public bool hasAckMessage => messageList.Exists(message => !message.isMultiChocie);

    public void Clear()
    {
        StopAll();
        init = inFilling = false;
        messageList.Clear();
    }

    public static ServerMessage CreateMessage(string name, Json json)
    {
        if (messageTypes.TryGetValue(name, out var create)) return create(name, json);
        TavoLog.MError("ServerMessageManager", "a unknown message: " + name);
        return null;
    }

    // ---- coming in ----

    public TavoRequest Load()
    {
        var request = DataAPI.Message_Get();
        inFilling = !request.isError;
        request.AddRspSucc(FillData).AddRspSucc(_ => inFilling = false).AddRspSucc(_ => Tell()).AddRspFail(_ => inFilling = false);
        return request;
    }

    public void FillData(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "OfflineServerMessageList.FillData", messages =>
    {
        messageList.Clear();
        messageList.AddRange(messages.Select(entry => CreateMessage(TavoJSONObjectReader.ReadStr(entry, "name", ""), entry))
            .Where(message => message != null));
        init = true;
    });

    public void InitNetwork()
    {
        foreach (var name in messageTypes.Keys) GameClient.IOClient.RegisterEvent(name, OnIOMessage);
    }

    public void FreeNetwork() { }

    void OnIOMessage(SocketEvent e) => Run(TakeWhenLoaded(e));

    IEnumerator TakeWhenLoaded(SocketEvent e)
    {
        yield return Wait.Until(() => isOK);
        TavoLog.MDebug("ServerMessageManager", $"OnIOMessage:{e.name}:{e.data}");
        if (CreateMessage(e.name, e.data) is not { } message) yield break;
        messageList.RemoveAll(known => known.id == message.id);
        messageList.Add(message);
        Tell();
        TavoFacade.instance?.SendMessageCommand(MessageName_NewRealTime, message);
    }

    static void Tell() => TavoFacade.instance?.SendMessageCommand(MessageName_Refresh);

    // ---- acknowledging; it leaves the list with the request ----

    public TavoRequest Ack(ServerMessage message) => DataAPI.Message_Ack(message);

    public void AS_Ack(ServerMessage message, Json body)
    {
        messageList.RemoveAll(known => known.id == message.id);
        Tell();
        body.Add("messageAckId", message.id);
    }

    public void AS_Ack(List<ServerMessage> messages, Json body)
    {
        if (messages.Count == 0) return;
        var ids = body.ArrayOf("messageAckIds");
        foreach (var message in messages)
        {
            ids.Add(message.id);
            messageList.RemoveAll(known => known.id == message.id);
        }
        Tell();
    }

    /// <summary>All that need no decision.</summary>
    /// <param name="text">What the player has received by it.</param>
    /// <returns>The last request, or null when there was nothing.</returns>
    public TavoRequest AllAck(out string text)
    {
        var newestFirst = Enumerable.Reverse(messageList).ToList();
        var common = newestFirst.FindAll(message => message.isCommon);
        var request = common.Count > 0 ? DataAPI.Message_Ack(common) : null;
        var received = new List<string>();
        foreach (var kind in newestFirst.OfType<ServerMessageCustom>().GroupBy(message => message.name).ToArray())
        {
            var leader = kind.First();
            request = leader.BatchCommit([.. kind]);
            if (leader.batchAckMessage != "" && !request.isError) received.Add(leader.batchAckMessage);
        }
        text = string.Join('\n', received);
        return request;
    }
}
