using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Game;

/// <summary>What the running game does by itself, with nobody touching it.</summary>
public sealed class UpkeepTests : IDisposable
{
    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_long_list_comes_whole_page_by_page()
    {
        var gun = PartRandom.CreatePart_DefaultQPI("WL_Gun");
        var before = KzWorldData.parts.all.Count;
        game.Change(player =>
        {
            for (var i = 0; i < 450; i++) Lampwarden.Server.Shipyard.Give(player, gun);
        });
        Assert.Equal(before + 450, KzWorldData.parts.all.Count);
    }

    [Fact]
    public void The_heartbeat_brings_news_of_mail()
    {
        game.OnServer(player =>
        {
            for (var i = 0; i < 7; i++) Mails.Send(game.Server.Live, player.Id, "VipLevel", [], 1);
            return true;
        });
        TavoNetworkTime.SyncAtOnce();
        game.Until(() => KzWorldData.heart.newMailCount >= 7, "it has heard of the mails");
    }

    [Fact]
    public void The_lobby_counts_rent_and_how_strong_each_ship_is()
    {
        game.Change(player => player.MissionPass["normal1"] = new string('3', 30));
        var ship = KzWorldData.customUnits.Get(KzWorldData.customUnits.unitIdList[0]);
        ship.scoreNew = 0;
        game.Server.Now += TimeSpan.FromHours(2);
        TavoNetworkTime.SyncAtOnce();
        game.Until(() => KzWorldData.settlement.HasMoneyAmount(), "there is rent to collect");
        game.Until(() => ship.scoreNew == ship.GetScore(KzWorldData.player), "rivals can be chosen by the ship's strength");
    }

    [Fact]
    public void Forgetting_an_account_leaves_none_of_its_saves()
    {
        var saves = TavoSavingFile.savePath;
        Assert.NotEmpty(Directory.GetFiles(saves));
        DataUser.instance.DeleteLocalData();
        Assert.False(Directory.Exists(saves));
    }

    [Fact]
    public void The_lobby_counts_a_new_level_and_sends_an_edit_without_being_asked()
    {
        game.Change(player => player.Base.Level = 5);
        KzWorldData.playerBase.exp = game.OnServer(player => player.Base.Exp = ConfigCommon._.PlayerBaseLevelExpRequire.GetInt(5, 0));
        Rename("Night Ferry");
        game.Until(() => game.OnServer(player => (player.Base.Level, player.CustomUnits[0].NickName)) == (6, "Night Ferry"), "the server knows both");
    }

    [Fact]
    public void Signing_out_keeps_the_last_edits()
    {
        var id = DataUser.instance.id;
        var registration = UserServer.Register("", "mara@example.org", TavoSecurity.MD5Password("her secret"));
        game.Until(() => registration.isRspOK, "the guest is registered");
        Rename("Last Word");
        GameClient.SignOut(false);
        game.Until(() => game.Server.Live.Worker.Ask(() => game.Server.Live.Players.Get(id).CustomUnits[0].NickName).Result == "Last Word",
            "the last edit has arrived");
    }

    [Fact]
    public void A_guest_who_signs_out_is_removed()
    {
        var id = DataUser.instance.id;
        GameClient.SignOut(false);
        game.Until(() => game.Server.Live.Worker.Ask(IsRemoved).Result, "the guest is gone");

        bool IsRemoved() => game.Server.Live.Store.Value<long>($"SELECT count(*) FROM accounts WHERE id = {id} AND removed IS NOT NULL") == 1;
    }

    // The check looks at another slice before each battle.
    [Theory, InlineData(0), InlineData(1), InlineData(2), InlineData(3)]
    public void No_battle_begins_with_records_that_differ_from_the_servers(int slice)
    {
        game.Change(player => ExpectedPlayer.Become(player, WholeGame.DrillMission));
        DataAPI.battleCheckCounter = slice;
        game.OnServer(player =>
        {
            player.Parts.ForEach(part => part.Level++);
            player.CustomUnits.ForEach(ship => ship.SpAdds[0]++);
            player.ShipTypes.ForEach(type => type.Level++);
            return player.Base.Level++;
        });
        game.Load(new BattleEnterInfo { mode = KzGameMode.Mission, id = WholeGame.DrillMission });
        game.Until(() => KzBattleDataChecker.isRsp, "the check is answered");
        Assert.Equal((true, false), (KzBattleDataChecker.isError, WholeGame.Battle.initBattleOK));
    }

    static void Rename(string name)
    {
        var ship = KzWorldData.customUnits.Get(KzWorldData.customUnits.unitIdList[0]);
        ship.nickName = name;
        ship.DP_DirtyName();
    }
}
