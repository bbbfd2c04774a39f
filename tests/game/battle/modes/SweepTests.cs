using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Game;

public sealed class SweepTests : IDisposable
{
    const int Tokens = 7, Mission = 4;

    readonly WholeGame game = new();

    public SweepTests() => game.Change(player =>
    {
        ExpectedPlayer.Become(player, Mission + 1);
        StarChart.Win(player, difficulty: 0, Mission, stars: 3);
        player.Items.Find(item => item.Id == InfoPlayerItem.Get(KzFastFight.token).id).Amount = Tokens;
    });

    public void Dispose() => game.Dispose();

    static bool IsInputBlocked => FullScreenBlockController.instance.inputBlock.shown;

    KzFastFightMainPanel Sweep(int count)
    {
        var battle = new BattleEnterInfo { mode = KzGameMode.Mission, id = Mission };
        var panel = KzFastFightMainPanel.ShowSubWindow(battle, count, count, count * ConfigMisc._.BattleFuelCost);
        game.Until(() => !IsInputBlocked, "the player can act again");
        return panel;
    }

    [Fact]
    public void What_is_shown_battle_by_battle_is_what_the_server_books()
    {
        Assert.Equal((3, Tokens), (KzFastFight.GetFastFightCount(3), KzFastFight.GetFastFightCount(10)));
        var (money, fuel) = (KzWorldData.account.money, KzWorldData.playerInfo.fuel);
        var panel = Sweep(3);

        Assert.Equal(3, panel.goResult.AllBelow<KzFastFightRecordPanel>().Count);
        var shown = panel.recordRewardShow.SelectMany(battle => battle).OfType<RewardAccount>().Sum(pay => pay.amount);
        game.Change(_ => { });
        Assert.Equal((money + shown, fuel - 3 * ConfigMisc._.BattleFuelCost), (KzWorldData.account.money, KzWorldData.playerInfo.fuel));
        game.ExpectNoComplaint();
    }

    // That find holds more blueprints than the smallest one that any sweep may bring.
    [Fact]
    public void The_missions_own_find_is_accepted_from_a_single_sweep()
    {
        var (chance, frigate) = (ConfigBattleDrop._.MissionDropRewardProb, KzWorldData.units.Get("Human_Frigate"));
        var (usual, before) = (chance.value, frigate.blueprint);
        chance.value = 100;
        try { Sweep(1); }
        finally { chance.value = usual; }

        game.ExpectNoComplaint();
        Assert.Equal(before + InfoMissionDrop.GetReward(0, Mission).amount, frigate.blueprint);
    }

    [Fact]
    public void A_sweep_that_fails_closes_and_blocks_nothing()
    {
        Assert.False(Sweep(Tokens + 1).shown);

        game.Line.LoseAnswer();
        Assert.False(Sweep(1).shown);
    }
}
