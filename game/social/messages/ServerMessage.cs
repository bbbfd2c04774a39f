using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Something that the server keeps for the player until it is acknowledged. Its text is made of its own fields.</summary>
public class ServerMessage : TavoJSONObject
{
    public const string ChocieName_Ack = "Ack";
    public const int Type_User = 0, Type_System = 9;

    public readonly string name, id, senderId, sender;
    public readonly int type;
    public readonly DateTime sendTime;

    public ServerMessage(string name, Json json) : base(json)
    {
        this.name = name;
        id = GetId(json);
        senderId = GetSenderId(json);
        sender = TavoJSONObjectReader.ReadStr(json, "sender", "");
        type = TavoJSONObjectReader.ReadInt(json, "type", Type_System);
        sendTime = TavoJSONObjectReader.ReadDateTimeTS(json, "sendTimeTS");
    }

    public string ackChocieName => ChocieName_Ack;
    public bool isMultiChocie => this is ServerMessageMultiChocie;
    public bool isCustom => this is ServerMessageCustom;
    public bool isCommon => !isMultiChocie && !isCustom;

    // The sender's name comes last, so that nothing in it is taken for a placeholder.
    public string text => TavoLocalization.Format(TavoLocalization.Scene, "ServerMessage", name, fields).Replace("{0}", sender);

    Dictionary<string, string> fields => json.Names.ToDictionary(key => key, key => json[key].IsText ? json[key].Text : json[key].ToString());

    public static string GetId(Json json) => TavoJSONObjectReader.ReadStr(json, "id", "");
    public static string GetSenderId(Json json) => TavoJSONObjectReader.ReadStr(json, "senderId", "");

    public virtual void AS_SetAck(Json body) => OnlineSystem.serverMessageManager.AS_Ack(this, body);
    public virtual TavoRequest Ack() => OnlineSystem.serverMessageManager.Ack(this);
}

/// <summary>A message whose acknowledgement does something, for all of its kind at once if the player likes.</summary>
public abstract class ServerMessageCustom(string name, Json json) : ServerMessage(name, json)
{
    /// <summary>What the player reads after acknowledging it, alone or with others of its kind.</summary>
    public string ackMessage = "", batchAckMessage = "";

    /// <param name="all">This one and the others of its kind.</param>
    public abstract TavoRequest BatchCommit(List<ServerMessage> all);
}

/// <summary>A message that asks for a decision.</summary>
public abstract class ServerMessageMultiChocie(string name, Json json) : ServerMessage(name, json)
{
    public const string ChocieName_Agree = "Agree", ChocieName_Refuse = "Refuse", ChocieName_Ignore = "Ignore";

    public int chocieCount => chocieNames.Length;
    public abstract string[] chocieNames { get; }

    /// <summary>What the player reads once the server has taken each choice; empty for nothing.</summary>
    public virtual string[] chocieMessages => [.. chocieNames.Select(_ => "")];

    public abstract TavoRequest Chocie(string name);
    public override TavoRequest Ack() => null;
}

public class ServerMessageFriendRequire(string name, Json json) : ServerMessageMultiChocie(name, json)
{
    public override string[] chocieNames { get; } = [ChocieName_Agree, ChocieName_Ignore];

    // Agreeing makes no friend when either list has filled up in the meantime.
    public override string[] chocieMessages => [OnlineSystem.friendSystem.HasFriend(senderId) ? "" : KzUIUtils.Msg("FriendAgreeFail"), ""];

    public override TavoRequest Chocie(string name) => name switch
    {
        ChocieName_Agree => OnlineSystem.friendSystem.Agree(this),
        ChocieName_Ignore => OnlineSystem.friendSystem.Refuse(this),
        _ => null,
    };
}

/// <summary>A message that brings fuel from a friend.</summary>
public class ServerMessageFuelReceive : ServerMessageCustom
{
    static int boxes => ConfigMisc._.FriendFuelBoxSendCount;

    public ServerMessageFuelReceive(string name, Json json) : base(name, json) => this.json["fuelBoxCount"] = boxes;    // the text names it

    public override TavoRequest Ack()
    {
        ackMessage = Received(boxes);
        return DataAPI.Friend_FuelReceive(this, boxes);
    }

    public override TavoRequest BatchCommit(List<ServerMessage> all)
    {
        batchAckMessage = Received(boxes * all.Count);
        return DataAPI.Friend_FuelReceive(all, boxes * all.Count);
    }

    static string Received(int count) => KzUtils.GetRewardGetText(new RewardPlayerItem(PlayerItemName.FuelBox, count, -1));
}
