using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The line to the server breaks at every moment of a few changes. Each of them is then there or not there, on both sides alike.</summary>
public sealed class LostLineTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Whenever_the_line_breaks_the_game_ends_up_with_the_truth()
    {
        for (var frames = 0; frames < 12; frames++)
        {
            DataAPI.UserState_TutorialAdd($"Before{frames}");
            KzWorldData.fleetInUse.SetSkillInUse("");
            DataAPI.FleetInUse_Push();
            DataAPI.UserState_DialogAdd($"Behind{frames}");
            for (var i = 0; i < frames; i++) LiveGame.Frame();
            game.Connect();    // drops the old line, whatever is on it
            LiveGame.Until(() => !GameClient.isLoginOK);
            LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
            game.ExpectServerToAgree();
        }
    }

    [Fact]
    public void A_level_earned_just_before_a_new_login_waits_for_its_end()
    {
        game.Change(player =>
        {
            player.Base.Exp = KzWorldData.playerBase.GetLevelUpExpRequire() - 1;
            player.DailyQuests.ForEach(quest => quest.Progress = 1000);
        });
        Assert.True(KzWorldData.dailyQuests.GetQuestList()[0].dtrl.Claim(out _));
        while (GameClient.isInWaiting) GameLoop.Step(0);
        GameClient.Relogin();
        LiveGame.Until(() => !KzWorldData.isDataOK);
        GameLoop.Step(1);
        Assert.Empty(game.Server.Complaints());
        game.AwaitLogin();
        Assert.True(KzWorldData.playerBase.CheckLevelUp());    // as it does every second
        game.ExpectServerToAgree();
    }

    [Fact]
    public void A_refused_change_is_undone_by_the_next_login()
    {
        KzWorldData.playerInfo.fuel += 10;    // the server knows better
        game.Answered(DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost));
        LiveGame.Until(() => GameClient.isLoginError);
        Assert.Equal(ErrorHandlingType.FaultForceQuit, GameClient.errorHandlingType);
        Assert.True(DataAPI.UserState_TutorialAdd("Later").isError);
        GameClient.Login();
        game.AwaitLogin();
        game.Server.Complaints();
        game.ExpectServerToAgree();
    }
}
