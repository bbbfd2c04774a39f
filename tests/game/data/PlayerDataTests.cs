using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The game changes its copy of the player, the server changes the truth: both must stay the same.</summary>
public sealed class PlayerDataTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();

    public void Dispose() => game.Dispose();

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
    public void The_server_follows(string what, Func<TavoRequest> operation)
    {
        var before = WorldCopy.Take();
        game.Do(operation);
        Assert.NotEqual(before, WorldCopy.Take());
        game.ExpectServerToAgree();
    }
}
