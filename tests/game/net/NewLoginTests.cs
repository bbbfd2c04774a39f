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
        game.AwaitLogin();
        Assert.All(questions, question => Assert.True(question.isRspOK, question.ToString()));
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
