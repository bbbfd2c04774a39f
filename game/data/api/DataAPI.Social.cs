using Lampwarden.Framework;

namespace Lampwarden.Game;

// Other players: ranks, battles with them, friends, messages and mails.
public static partial class DataAPI
{
    public static TavoRequest ServerState_Get() => Tell("serverState.get");

    // ---- ranks ----

    public static TavoRequest UserRank_GetCruise() => Tell("userRank.getCruise");
    public static TavoRequest UserRank_GetEndless() => Tell("userRank.getEndless");
    public static TavoRequest UserRank_GetCruiseFleet() => Tell("userRank.getCruiseFleet");
    public static TavoRequest UserRank_GetP5v5Fleet() => Tell("userRank.getP5v5Fleet");
    public static TavoRequest UserRank_GetRankList(RankType rankType) =>
        Tell("userRank.getRankList", body => body.Add("rankType", rankType.ToString()), How.MayFail);

    // ---- battles with others ----

    public static TavoRequest CruisePVPRecord_Get() => Tell("cruisePVPRecords.get");
    public static TavoRequest CruisePVPRecord_GetDefenceNotice() => Tell("cruisePVPRecords.getDefenceNotice");
    public static TavoRequest CruisePVPRecord_GetLastOne(int fleetId) =>
        Tell("cruisePVPRecords.getLastOne", body => body.Add("fleetId", fleetId), How.MayFail);

    /// <summary>The player has read how their fleets defended themselves, and is paid for it.</summary>
    public static TavoRequest CruisePVPRecord_DefenceNoticeAck(DataCruisePVPRecordList pvpRecordList, IEnumerable<IReward> rewards) =>
        Claim("cruisePVPRecords.defenceNoticeAck", pvpRecordList.AS_DefenceNoticeAck, rewards, How.RefusalIsRequest);

    public static TavoRequest CruisePVPRecord_NewRead(DataCruisePVPRecordList pvpRecordList) =>
        Change("cruisePVPRecords.newRead", pvpRecordList.AS_NewRead, How.RefusalIsRequest);
    public static TavoRequest CruisePVPRecord_Delete(DataCruisePVPRecordList pvpRecordList) =>
        Change("cruisePVPRecords.delete", pvpRecordList.AS_Delete, How.RefusalIsRequest);
    public static TavoRequest CruisePVPRecord_Delete(DataCruisePVPRecordList pvpRecordList, DataCruisePVPRecord record) =>
        Change("cruisePVPRecords.delete", body => pvpRecordList.AS_Delete(record, body), How.RefusalIsRequest);

    public static TavoRequest P5v5Record_Get() => Tell("p5v5Record.get");
    public static TavoRequest P5v5Record_GetDefenceNotice() => Tell("p5v5Record.getDefenceNotice");
    public static TavoRequest P5v5Record_GetLastOne(int fleetId) => Tell("p5v5Record.getLastOne", body => body.Add("fleetId", fleetId), How.MayFail);
    public static TavoRequest P5v5Record_Delete(DataP5v5Record record) => Change("p5v5Record.delete", record.AS_Delete, How.RefusalIsRequest);

    public static TavoRequest P5v5Record_DefenceNoticeAck(DataP5v5RecordList pvpRecordList, IEnumerable<IReward> rewards) =>
        Claim("p5v5Record.defenceNoticeAck", pvpRecordList.AS_DefenceNoticeAck, rewards, How.RefusalIsRequest);

    // ---- mails ----

    public static TavoRequest Mail_Get() => Tell("mails.get", AddLanguage, How.AtOnce);
    public static TavoRequest Mail_Open(DataMail dataMail) => Tell("mails.open", body => KzWorldData.mails.AS_Open(dataMail, body));
    public static TavoRequest Mail_Delete(DataMail dataMail) => Tell("mails.delete", body => KzWorldData.mails.AS_Delete(dataMail, body));
    public static TavoRequest Mail_Claim(DataMail dataMail) =>
        RewardTopUpPoint.FetchAfter(Change("mails.claim", body => KzWorldData.mails.AS_Claim(dataMail, body)), dataMail.attachments);
    public static TavoRequest Mail_DeleteAll() => Change("mails.deleteAll", KzWorldData.mails.AS_DeleteAll, How.RefusalIsFine);

    public static TavoRequest Mail_ClaimAll()
    {
        var rewards = KzWorldData.mails.AllUnclaimed();    // afterwards there are none
        return RewardTopUpPoint.FetchAfter(Change("mails.claimAll", KzWorldData.mails.AS_ClaimAll, How.RefusalIsFine), rewards);
    }

    // ---- friends ----

    public static TavoRequest Friend_Get() => Tell("friend.get");
    public static TavoRequest Friend_Get(string friendId) => Tell("friend.get", body => body.Add("friendId", friendId));

    public static TavoRequest Friend_Get(List<string> friendIds) => Change("friend.get", body =>
    {
        body.Add("friendIds", Json.Array(friendIds));
        return true;
    }, How.RefusalIsRequest, friendIds.Count == 0 ? "friendIds.Count == 0 "
        : friendIds.Exists(string.IsNullOrEmpty) ? "friendId == null or empty " : null);

    /// <param name="nickName">One of the two is enough.</param>
    public static TavoRequest Friend_Require(string nickName, string id) => Change("friend.require", body =>
    {
        var whom = new Json();
        if (!string.IsNullOrEmpty(nickName)) whom.Add("nickName", nickName);
        if (!string.IsNullOrEmpty(id)) whom.Add("id", id);
        body.Add("friendRequire", whom);
        return whom.Names.Count > 0;
    }, How.MayFail | How.RefusalIsRequest);

    public static TavoRequest Friend_Agree(ServerMessage msg) => Tell("friend.agree", msg.AS_SetAck);
    public static TavoRequest Friend_Refuse(ServerMessage msg) => Tell("friend.refuse", msg.AS_SetAck);
    public static TavoRequest Friend_Remove(FriendList list, string id) =>
        Change("friend.remove", body => list.AS_Remove(id, body), How.RefusalIsRequest);
    public static TavoRequest Friend_FuelSend(Friend friend) => Tell("friend.fuelSend", friend.AS_FuelSendOne);

    public static TavoRequest Friend_FuelSend(List<Friend> friends) => Change("friend.fuelSend", body =>
    {
        friends.ForEach(friend => friend.AS_FuelSend(body));
        return true;
    }, How.RefusalIsRequest, friends is { Count: > 0 } ? null : "friends.Count == 0 ");

    public static TavoRequest Friend_FuelReceive(ServerMessage msg, int fuelBoxCount) => Tell("friend.fuelReceive", body =>
    {
        msg.AS_SetAck(body);
        KzWorldData.items.AS_Add(new PlayerItemChange(PlayerItemName.FuelBox, fuelBoxCount), body);
    });

    public static TavoRequest Friend_FuelReceive(List<ServerMessage> msgs, int fuelBoxCount) => Tell("friend.fuelReceive", body =>
    {
        OnlineSystem.serverMessageManager.AS_Ack(msgs, body);
        KzWorldData.items.AS_Add(new PlayerItemChange(PlayerItemName.FuelBox, fuelBoxCount), body);
    });

    // ---- messages ----

    public static TavoRequest Message_Get() => Tell("message.get", AddLanguage);
    public static TavoRequest Message_Ack(ServerMessage message) =>
        Tell("message.ack", body => OnlineSystem.serverMessageManager.AS_Ack(message, body));

    public static TavoRequest Message_Ack(List<ServerMessage> messages) => Change("message.ack", body =>
    {
        OnlineSystem.serverMessageManager.AS_Ack(messages, body);
        return true;
    }, How.RefusalIsRequest, messages.Count == 0 ? "messages.Count == 0 " : null);

    /// <param name="ts">When it was written; the chat tells its lines apart by this.</param>
    public static TavoRequest Chat_Person(string targetId, string msg, string ts) => Tell("chat.person", body =>
    {
        body.Add("targetId", targetId);
        body.Add("msg", msg);
        body.Add("ts", ts);
    }, How.MayFail);

    public static TavoRequest Chat_PersonAck(string senderId, string ts) => Tell("chat.personAck", body =>
    {
        body.Add("senderId", senderId);
        body.Add("ts", ts);
    });

    static void AddLanguage(Json body)
    {
        body.Add("lang", TavoLocalization.languageName);
        body.Add("langFile", TavoLocalization.langFileName);
    }
}
