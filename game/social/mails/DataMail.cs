using Lampwarden.Framework;

namespace Lampwarden.Game;

public class DataMail
{
    public const int MailType_Normal = 0, MailType_System = 9;

    /// <summary>Empty once the player has deleted the mail: its row goes at the next look.</summary>
    public string id = "";
    public string title = "", text = "", sender = "", senderId = "";
    public int type;
    public DateTime sendTime, expirationTime;
    public bool claim, open;
    public readonly RewardList attachments = [];

    /// <summary>An attachment that this version of the game cannot read. The mail keeps it for a newer one.</summary>
    public readonly bool hasUnreadable;

    public DataMail(Json data)
    {
        id = data["id"].Text;
        title = data["title"].Text;
        text = data["text"].Text;
        type = data["type"].Int;
        sendTime = TavoDateTime.TimestampToDateTime(data["sendTimeTS"].Text);
        expirationTime = TavoDateTime.TimestampToDateTime(data["expirationTimeTS"].Text);
        sender = data["sender"].Text;
        senderId = data["senderId"].Text;
        claim = data["claim"].Flag;
        open = data["open"].Flag;
        if (data.Find("attachments") is not { } all) return;
        attachments.AddRange(all.Select(RewardFactory.CreateFromJson).Where(reward => reward != null));
        hasUnreadable = attachments.Count < all.Count;
    }

    public bool hasAttachments => attachments.Count > 0 || hasUnreadable;
    public bool canClaim => !claim && attachments.Count > 0 && !hasUnreadable;

    /// <summary>Whether the mail can be deleted without losing anything.</summary>
    public bool isDone => claim || !hasAttachments;

    /// <summary>Whether there is something to read or to take.</summary>
    public bool isActive => !open || !isDone;

    /// <summary>When the server will throw it away; empty if it will not.</summary>
    public string deleteDayText
    {
        get
        {
            if (type != MailType_System || TavoDateTime.IsNoInitTime(expirationTime)) return "";
            var days = expirationTime.Since(TavoNetworkTime.time).Days;
            return days <= 0
                ? TavoLocalization.GetUI("Mail", "DeleteDay_Today")
                : TavoLocalization.FormatUIType("Mail", "DeleteDay_TextFormat", days);
        }
    }
}

/// <summary>The player's mailbox, as it was when last opened.</summary>
public class DataMailList
{
    public const string dataTarget = "mails";

    public readonly List<DataMail> list = [];
    public bool init;

    public bool HasCanDelete() => list.Exists(mail => mail.isDone);
    public bool HasCanClaim() => list.Exists(mail => mail.canClaim);

    public int unclaimedPartCount =>
        list.Where(mail => mail.canClaim).Sum(mail => mail.attachments.Count(reward => reward.clazz == RewardClazz.Part));

    /// <summary>What "claim all" brings, like things added up. The mails still tell what each of them brought.</summary>
    public List<IReward> AllUnclaimed()
    {
        var sums = new List<IReward>();
        foreach (var reward in list.Where(mail => mail.canClaim).SelectMany(mail => mail.attachments))
            if (!sums.Exists(sum => sum.Merge(reward))) sums.Add(reward.Copy());
        return sums;
    }

    public TavoRequest DTRL_MailGet()
    {
        var request = DataAPI.Mail_Get();
        request.AddRspSucc(FilData);
        return request;
    }

    public void FilData(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataMailList.FillDataFromRsp", mails =>
    {
        list.Clear();
        foreach (var mail in mails) list.Add(new DataMail(mail));
        // What still needs the player's attention comes first, the newest on top.
        DataMail[] sorted = [.. list.OrderBy(mail => mail.hasAttachments ? mail.claim : mail.open).ThenByDescending(mail => mail.sendTime)];
        list.Clear();
        list.AddRange(sorted);
        init = true;
    });

    // ---- one mail ----

    public bool AS_Open(DataMail mail, Json body)
    {
        mail.open = true;
        body.Add("mailId", mail.id);
        return true;
    }

    public bool AS_Delete(DataMail mail, Json body)
    {
        body.Add("mailId", Remove(mail));
        return true;
    }

    public bool AS_Claim(DataMail mail, Json body)
    {
        if (!mail.canClaim)
        {
            TavoLog.Error("DataMailList.Claim: Exception to data control");
            return false;
        }
        body.Add("mailId", mail.id);
        Claim(mail, body);
        return true;
    }

    // ---- all of them ----

    public bool AS_DeleteAll(Json body) => All(mail => mail.isDone, Remove, body);

    public bool AS_ClaimAll(Json body) => All(mail => mail.canClaim, mail =>
    {
        Claim(mail, body);
        return mail.id;
    }, body);

    bool All(Predicate<DataMail> which, Func<DataMail, string> change, Json body)
    {
        var ids = body.ArrayOf("mailIds");
        foreach (var mail in list.FindAll(which).AsEnumerable().Reverse()) ids.Add(change(mail));
        return ids.Count > 0;
    }

    string Remove(DataMail mail)
    {
        var id = mail.id;
        list.Remove(mail);
        mail.id = "";
        return id;
    }

    static void Claim(DataMail mail, Json body)
    {
        mail.claim = mail.open = true;
        mail.attachments.ForEach(reward => reward.AS_ApplyAdd(body));
    }
}
