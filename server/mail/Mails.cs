using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>The players' mail. What is attached is given when it is claimed, once.</summary>
static class Mails
{
    static readonly TimeSpan life = TimeSpan.FromDays(30), lastCall = TimeSpan.FromDays(7);

    /// <param name="kind">Its texts in the language files.</param>
    /// <param name="details">What its texts mention, such as a level or a place.</param>
    public static void Send(GameServer server, string player, string kind, IEnumerable<InfoReward> rewards, params int[] details)
    {
        var attachments = WireFormat.Write(rewards.Select(Attachment.Of).ToArray());
        server.Store.Run($"""
            INSERT INTO mails (player, kind, details, attachments, sent, expires)
            VALUES ({player}, {kind}, {WireFormat.Write(details)}, {attachments}, {Moment.Unix(server.Now)}, {Moment.Unix(server.Now + life)})
            """);
    }

    /// <summary>
    /// Mails that were sent while the clock was ahead count as sent now. One that still holds something keeps its time: the clock may be
    /// behind now, and it would be gone as soon as that is right.
    /// </summary>
    public static void PutRight(Store store, DateTime now)
    {
        var sent = Moment.Unix(now);
        store.Run($"""
            UPDATE mails SET sent = {sent}, expires = min(expires, {Moment.Unix(now + life)})
            WHERE sent > {sent} AND (claimed OR attachments = '[]')
            """);
    }

    /// <summary>
    /// For a login: mails whose time is over are deleted. One that still holds something stays for some more days, since its player may have
    /// been away, or the clock wrong.
    /// </summary>
    public static void Expire(GameServer server, string player)
    {
        server.Store.Run($"""
            UPDATE mails SET expires = {Moment.Unix(server.Now + lastCall)}
            WHERE player = {player} AND expires < {Moment.Unix(server.Now)} AND expires <= sent + {(long)life.TotalMilliseconds}
                AND NOT claimed AND attachments <> '[]'
            """);
        server.Store.Run($"DELETE FROM mails WHERE player = {player} AND expires < {Moment.Unix(server.Now)}");
    }

    [Event("mails.get")]
    static void Get(Request request)
    {
        var texts = request.Server.MailTexts;
        var language = request.Read<string>("langFile");
        request.Answer("mails", request.Store.Rows($"""
            SELECT id, kind, details, attachments, sent, expires, open, claimed FROM mails
            WHERE player = {request.PlayerId} ORDER BY id DESC LIMIT 200
            """, row =>
        {
            var kind = row.GetString(1);
            var details = WireFormat.Read<int[]>(row.GetString(2));
            var attachments = Attachments(row.GetString(3));
            return new
            {
                id = row.GetInt64(0).ToString(),
                title = texts.Get(language, kind, "Title", details),
                text = texts.Get(language, kind, "Text", details),
                type = Messages.FromSystem,
                sendTimeTS = Moment.At(row.GetInt64(4)),
                expirationTimeTS = Moment.At(row.GetInt64(5)),
                sender = texts.Get(language, kind, "Sender", details),
                senderId = "",
                open = row.GetBoolean(6),
                claim = row.GetBoolean(7),
                attachments = attachments.Length == 0 ? null : attachments,
            };
        }));
    }

    [Event("mails.open")]
    static void Open(Request request) => request.Store.Run($"UPDATE mails SET open = 1 WHERE id = {Id(request)} AND player = {request.PlayerId}");

    [Event("mails.delete")]
    static void Delete(Request request) => request.Store.Run($"DELETE FROM mails WHERE id = {Id(request)} AND player = {request.PlayerId}");

    [Event("mails.deleteAll")]
    static void DeleteAll(Request request)
    {
        foreach (var id in request.Read<string[]>("mailIds").Select(WireFormat.Id))
            request.Store.Run($"DELETE FROM mails WHERE id = {id} AND player = {request.PlayerId} AND (claimed OR attachments = '[]')");
    }

    [Event("mails.claim", Records = Event.Gain)]
    static void Claim(Request request) => Claim(request, Id(request));

    [Event("mails.claimAll", Records = Event.Gain)]
    static void ClaimAll(Request request) => Claim(request, [.. request.Read<string[]>("mailIds").Select(WireFormat.Id)]);

    // Gives what the stored mails hold, not what the request says; that only tells their ids and what was drawn.
    static void Claim(Request request, params long[] ids)
    {
        var allowance = new Allowance();
        foreach (var id in ids)
        {
            var attachments =
                request.Store.Value<string>($"SELECT attachments FROM mails WHERE id = {id} AND player = {request.PlayerId} AND NOT claimed") ??
                    throw new Refusal($"Nothing to claim in mail {id}.");
            request.Store.Run($"UPDATE mails SET claimed = 1, open = 1 WHERE id = {id}");
            allowance.Add(Attachments(attachments).Select(a => a.ToReward()));
        }
        allowance.Check(request);
        request.Apply();
        allowance.GiveRest(request);
    }

    // What the tables do not have any more stays in the mail, unseen.
    static Attachment[] Attachments(string stored) => [.. WireFormat.Read<Attachment[]>(stored).Where(one => one.IsThere())];

    static long Id(Request request) => WireFormat.Id(request.Read<string>("mailId"));
}
