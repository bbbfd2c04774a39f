using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class MailTests
{
    // A mail comes on the first day. After the "=": how many mails there are then.
    [Theory]
    [InlineData(false, "03-02=1, 03-31=1, 04-03=1, 04-11=0")]             // some days more for those who were away
    [InlineData(false, "03-02=1, 01-30=1, 03-05=1, 03-25=1, 05-01=1, 05-09=0")]    // the clock is behind for a while
    [InlineData(true, "03-02=1, 03-31=1, 04-03=0")]
    [InlineData(true, "2027-03-02=1, 03-02=1, 04-03=0")]                      // ahead
    public async Task A_mail_lies_there_for_a_month_and_what_it_holds_is_not_lost_to_a_wrong_clock(bool isClaimed, string stations)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var seen = new List<string>();
        foreach (var day in stations.Split(", ").Select(station => station.Split('=')[0]))
        {
            server.Now = DateTime.Parse((day.Length > 5 ? "" : "2026-") + day + "T12:00Z").ToUniversalTime();
            if (seen.Count == 0) await Send();
            await game.Login(game.Id, game.LoginToken);
            seen.Add($"{day}={(await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"].Count}");
        }
        Assert.Equal(stations, string.Join(", ", seen));

        async Task Send()
        {
            await server.Set(game, player => Mails.Send(server.Live, player.Id, "VipLevel", ConfigPrivilege.GetVipReward(1), 1));
            var id = (await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"][0]["id"].Text;
            if (isClaimed) Assert.Equal(0, await game.Code("mails.claim", $$"""{"mailId":"{{id}}"}"""));
        }
    }

    [Fact]
    public async Task A_part_of_fixed_quality_returns_its_stars_by_mail()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        DataPart part = null;
        await server.Set(game, player =>
        {
            player.Account.Bill = 1000;
            player.Parts.Add(new OwnedPart { Id = 1, Name = "SH_S_Rp", Quality = PartDefine.GetDefaultQuality("SH_S_Rp"), Level = 12, Star = 1 });
            part = PartRules.Record(player.Parts[0]);
        });
        Assert.Equal(0, await game.Code("parts.resolveStarUpSQ", $$"""
            {"partCosts":[{"id":1,"n":"SH_S_Rp","q":{{part.quality}},"i":0,"l":12,"s":1,"p":0,"a":""}],
             "accountCosts":[{"type":"bill","amount":{{ConfigPartPrice.GetResolveBillCost(part)}}}]}
            """));
        var mail = Assert.Single((await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"]);
        Assert.Equal(ConfigPartPrice.GetResolveMaterial(part).amount, mail["attachments"][0]["a"].Int);
    }

    [Fact]
    public async Task What_a_mail_holds_is_given_once_and_thrown_away_by_nobody()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => Mails.Send(server.Live, player.Id, "VipLevel", ConfigPrivilege.GetVipReward(1), 1));
        var id = (await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"][0]["id"].Text;
        var (one, all) = ($$"""{"mailId":"{{id}}"}""", $$"""{"mailIds":["{{id}}"]}""");
        using var stranger = await server.Guest("a stranger");
        Assert.Equal((0, 0), ((await stranger.Ask("mails.get", """{"langFile":"en"}"""))["mails"].Count,
            (await stranger.Ask("common.heart"))["newMailCount"].Int));
        foreach (var deed in new[] { "mails.open", "mails.delete" }) Assert.Equal(0, await stranger.Code(deed, one));
        Assert.Equal(RspCode.ClientError, await stranger.Code("mails.claim", one));
        Assert.Equal(1, (await game.Ask("common.heart"))["newMailCount"].Int);
        Assert.Equal(0, await game.Code("mails.deleteAll", all));
        Assert.Equal(RspCode.ClientError, await game.Code("mails.claimAll", $$"""{"mailIds":["{{id}}","{{id}}"]}"""));
        Assert.Equal(0, await game.Code("mails.claim", one));
        Assert.Equal(RspCode.ClientError, await game.Code("mails.claim", one));
        Assert.Equal(0, await stranger.Code("mails.deleteAll", all));
        Assert.Equal(1, (await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"].Count);
        Assert.Equal(0, await game.Code("mails.deleteAll", all));
        Assert.Equal(0, (await game.Ask("mails.get", """{"lang":"En","langFile":"en"}"""))["mails"].Count);
    }
}
