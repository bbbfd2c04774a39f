using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>A battle or page that is open while the game logs in again goes on reading the player's records.</summary>
public sealed class NewLoginTests : Records
{
    [Fact]
    public void All_records_change_in_one_frame()
    {
        using var game = LiveGame.BeginAsVeteran();
        var before = WorldCopy.Take();
        game.Server.Set(DataUser.instance.id, player => player.Account.Money++).Wait();
        GameClient.Relogin();
        LiveGame.Until(() => !KzWorldData.isDataOK);
        while (!KzWorldData.isDataOK)
        {
            Assert.Equal(before, WorldCopy.Take());
            LiveGame.Frame();
        }
        var changed = WorldCopy.Take().Except(before).Where(line => !line.StartsWith("missionPass."));    // the next one is opened later
        Assert.Equal([$"account.balances[0] = {KzWorldData.account.money}"], changed);
        game.AwaitLogin();
    }

    [Fact]
    public void What_waits_its_turn_goes_before_the_new_login()
    {
        using var game = LiveGame.BeginAsVeteran();
        TavoRequest[] questions = [.. Enumerable.Range(0, 3).Select(_ => DataAPI.CruisePVPRecord_GetDefenceNotice())];
        GameClient.Relogin();
        LiveGame.Until(() => GameClient.loginState == LoginState.Logining, "the new login has begun");
        Assert.All(questions, question => Assert.True(question.isRspOK, question.ToString()));
        game.AwaitLogin();
    }

    [Fact]
    public void A_ship_with_a_part_of_a_newer_version_asks_for_an_update()
    {
        using var lobby = new TestLobby();
        lobby.Server.Set(DataUser.instance.id,
            player => player.Parts.Find(part => part.Id == player.CustomUnits[0].Slots[0].Part).Name = "Gun of the future").Wait();
        GameClient.Relogin();
        LiveGame.Until(() => GameClient.errorMsg.EndsWith("-9905"), "the login has failed");
        Assert.StartsWith(RspCode.GetMsg(RspCode.ClienVersionNoSupport), GameClient.errorMsg);
        lobby.ExpectError("client side error");
        lobby.ExpectError("return Error");
    }

    [Fact]
    public void A_record_that_cannot_be_read_spoils_them_all()
    {
        KzWorldData.OnDataFillStart();
        KzWorldData.OnDataPulling(Reply("\"account\":[]"));
        KzWorldData.OnDataFillEnd();
        Assert.False(KzWorldData.isDataOK);
        Assert.NotEmpty(Complaint);
    }
}
