using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What a player finds at the first login of a day.</summary>
sealed class DailyMail
{
    public string Day = "";

    public static void Deliver(GameServer server, string id)
    {
        Mails.Expire(server, id);
        var player = server.Players.Get(id);
        var last = player.Get<DailyMail>("dailyMail");
        if (!server.Calendar.IsOver(last.Day)) return;
        last.Day = server.Calendar.Date;

        Vip.Refresh(player, server.Now);
        if (player.TopUp.Contract1) Mails.Send(server, id, "Contract1", ConfigPrivilege._.Contract1DailyReward.rewards);
        if (player.TopUp.Contract2) Mails.Send(server, id, "Contract2", ConfigPrivilege._.Contract2DailyReward.rewards);
        P5v5Events.PayVictories(server, player);
    }
}
