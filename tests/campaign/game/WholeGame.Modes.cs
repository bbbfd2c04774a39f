using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

// The modes beside the missions. Each is entered as the expected player of a level, who has come as far as that step.
public sealed partial class WholeGame
{
    public static KzBattleSimpleMain Breakthrough => KzBattleSimpleMain.instance;

    /// <summary>Opens a page of the lobby, and sends away whoever talks there.</summary>
    public LobbyPagePanel Open(string page)
    {
        Until(() => !LobbyPageManager.instance.inSwitching, "the last page stands");
        LobbyPageManager.instance.Show(page);
        Until(() => LobbyPageManager.CurPage.Name == page && !LobbyPageManager.instance.inSwitching && isQuiet, $"{page} is open");
        TavoModalDialogManager.ExitAllWindow();
        return LobbyPageManager.CurPage;
    }

    public void EnterBreakthrough(int id, int playerLevel, int seed = 1)
    {
        Change(player =>
        {
            ExpectedPlayer.BecomeAtLevel(player, playerLevel);
            player.MissionSimplePass.LevelPass = id - 1;
        });
        LoadBreakthrough(id, seed);
    }

    /// <summary>Enters a breakthrough with the player as they are.</summary>
    public void LoadBreakthrough(int id, int seed)
    {
        Load(new BattleEnterInfo { mode = KzGameMode.SimpleMission, id = id });
        Until(() => Breakthrough.initBattleOK, "the battle is built");
        Rewind(seed);
    }

    public void EnterStage(int stage, int playerLevel, int seed = 1)
    {
        Change(player =>
        {
            ExpectedPlayer.BecomeAtLevel(player, playerLevel);
            ExpectedPlayer.ReachStage(player, stage, best: stage - 1);
        });
        Rewind(1000 * seed + stage);
        KzWorldData.endless.GenNextLevel();
        Enter(new BattleEnterInfo { mode = KzGameMode.Endless, id = stage }, seed);
    }

    public void EnterPirates(int difficulty, int playerLevel, int seed = 1)
    {
        const int variants = 5;
        Change(player => ExpectedPlayer.BecomeAtLevel(player, playerLevel));
        KzMissionDefine.missionList.SetRandomLevel(playerLevel, difficulty, seed % variants, (seed + 2) % variants);
        Enter(new BattleEnterInfo { mode = KzGameMode.Pirate, id = 1, diffcult = difficulty }, seed);
    }

    /// <summary>A breakthrough has no limit; one that nobody can win is given up as lost.</summary>
    public static Outcome FightBreakthrough()
    {
        const float patience = 600;
        Breakthrough.Object.Add<SquadronLeader>();
        Run(patience);
        Breakthrough.GameLose();
        return Ended(stars: KzBattle.winner == 0 ? 1 : 0);
    }
}

/// <summary>All that can be done in a breakthrough: from the start line on, every squadron is launched when it is ready.</summary>
public class SquadronLeader : Component
{
    protected override void Frame()
    {
        var battle = WholeGame.Breakthrough;
        if (!battle.isMainUnitStart || KzBattle.isGameStop) return;
        for (var slot = 0; slot < battle.player0Building.unitBuildList.Count; slot++)
            if (battle.player0Building.IsReady(slot)) battle.player0Building.CreateUnit(slot);
    }
}
