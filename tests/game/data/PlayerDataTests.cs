using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The game changes its copy of the player, the server changes the truth: both must stay the same.</summary>
public sealed class PlayerDataTests : IDisposable
{
    readonly LiveGame game = new();

    public PlayerDataTests()
    {
        Assert.True(Common.InitConfigNow());
        KzWorldData.Init();
        GameClient.Init(DataAPI.CreateLoginTask, null, KzWorldData.OnHeart, null, null);
        game.Login();
        Assert.True(KzWorldData.isDataOK);
    }

    public void Dispose() => game.Dispose();

    static string Copy() => string.Join('\n',
        Json.Of(KzWorldData.account), Json.Of(KzWorldData.playerBase), KzWorldData.playerInfo.fuel, KzWorldData.playerInfo.fuelRefreshTime,
        string.Join(' ', InfoPlayerItem.itemDict.Keys.Select(name => $"{name}={KzWorldData.items[name]}")),
        string.Join(' ', InfoPlayerState.stateDict.Keys.Select(name => $"{name}={KzWorldData.states.Get(name).ToJsonObject()}")),
        string.Join(' ', KzWorldData.userState.dialog.Concat(KzWorldData.userState.tutorial)));

    public static TheoryData<string, Func<TavoRequest>> Operations => new()
    {
        { "a battle's fuel", () => DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost) },
        { "fuel again", () => DataAPI.PlayerInfo_FuelRefresh(0, TavoNetworkTime.time) },
        { "a state's text", () => DataAPI.PlayerStates_SetStrOne("MajorQuestMission", "0,2,0,0") },
        { "a state's number", () => DataAPI.PlayerStates_SetIntOne("EndlessBestLevel", 7) },
        { "both", () => DataAPI.PlayerStates_SetValue([new("NewUserMailGift") { setInt = true, valueInt = 1 }, new("EndlessCurrentLevel") { setStr = true, valueStr = "x", setInt = true, valueInt = 3 }]) },
        { "a story", () => DataAPI.UserState_DialogAdd("Prologue") },
        { "a tutorial", () => DataAPI.UserState_TutorialAdd("T1") },
    };

    [Theory]
    [MemberData(nameof(Operations))]
    public void Every_change_is_found_again_at_the_next_login(string what, Func<TavoRequest> change)
    {
        var before = Copy();
        Assert.Equal(0, game.Answered(change()).rspCode);
        var after = Copy();
        if (what != "fuel again") Assert.NotEqual(before, after);
        GameClient.Relogin();
        LiveGame.Until(() => !GameClient.isLoginOK);
        LiveGame.Until(() => GameClient.isLoginOK);
        Assert.Equal(after, Copy());
        Assert.Empty(game.Server.Complaints());
    }
}
