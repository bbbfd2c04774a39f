using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What players read of the battles between their fleets.</summary>
static class DuelEvents
{
    // ---- cruise fleets ----

    [Event("cruisePVPRecords.get")]
    static void Get(Request request) => Answer(request, Duels.Kept(request, DuelKind.Cruise));

    [Event("cruisePVPRecords.getDefenceNotice")]
    static void GetNotices(Request request) => Answer(request, Duels.Notices(request));

    // After its notices the game claims a reward for as many wins as are told here, and names their records. So only listed ones count.
    static void Answer(Request request, List<Duels.Record> records)
    {
        var won = records.Count(record => record.IsWonBy(request.PlayerId));
        request.Answer("win", won);
        request.Answer("lose", records.Count - won);
        request.Answer("cruisePVPRecords", records);
    }

    [Event("cruisePVPRecords.defenceNoticeAck", Records = Event.Gain)]
    static void TakeNote(Request request) => request.MayGain(new Allowance().Add(ConfigCruise._.PVPDefenceWinReward, Duels.TakeNote(request)));

    [Event("cruisePVPRecords.getLastOne")]
    static void GetLast(Request request) => request.Answer("cruisePVPRecord", Duels.LastOf(request, DuelKind.Cruise));

    [Event("cruisePVPRecords.delete")]
    static void Delete(Request request) => Duels.Delete(request, DuelKind.Cruise);

    // ---- five against five ----

    [Event("p5v5Record.getLastOne")]
    static void GetLastP5v5(Request request) => request.Answer("p5v5Record", Duels.LastOf(request, DuelKind.P5v5));

    [Event("p5v5Record.delete")]
    static void DeleteP5v5(Request request) => Duels.Delete(request, DuelKind.P5v5);
}
