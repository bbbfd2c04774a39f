using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Drive;

// Into a battle, and through it faster than anybody could sit it out.
sealed partial class Driver
{
    const int HurriedStepsPerPicture = 20;

    /// <param name="words">"3", "pirates" or "lesson"; a mission may be followed by "expected" or "hard".</param>
    static IEnumerable EnterBattle(string[] words)
    {
        foreach (var wait in Until(() => WholeGame.isInLobby ? LobbyIsBusy() : "the player is not in the lobby.")) yield return wait;
        var battle = words[0] switch
        {
            "pirates" or "towers" or "own-towers" or "merchants" or "own-merchants" or "hold-out" =>
                new BattleEnterInfo { mode = KzGameMode.Pirate, id = 1 },
            "drill1" or "drill2" => new BattleEnterInfo { mode = KzGameMode.Movie, id = words[0][^1] - '0' },
            "lesson" => new BattleEnterInfo { mode = KzGameMode.Tutorial, id = 1 },
            _ => new BattleEnterInfo { mode = KzGameMode.Mission, id = int.Parse(words[0]), diffcult = words is [_, "hard"] ? 1 : 0 },
        };
        if (words is [_, "expected"])
            foreach (var wait in BecomeExpected(battle.id)) yield return wait;
        if (words is [_, "hard"])
            foreach (var wait in Rebuild(player => ExpectedPlayer.BecomeHardened(player, battle.id))) yield return wait;
        if (battle.mode == KzGameMode.Pirate) WriteScenario(words[0]);
        Battles.PayAndEnter(battle);
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
    }

    // No button leads to a scenario. It takes the pirates' place in the list of missions.
    static void WriteScenario(string name)
    {
        const int difficulty = 2;
        var missions = KzMissionDefine.missionList;
        Action<int, int> write = name switch
        {
            "towers" => missions.CreateTower,
            "own-towers" => missions.CreateMyTower,
            "merchants" => missions.CreateMerchant,
            "own-merchants" => missions.CreateMyMerchant,
            "hold-out" => missions.CreateLeave,
            _ => null,
        };
        write?.Invoke(KzWorldData.playerBase.level, difficulty);
    }

    /// <param name="words">The player's stage, and their best.</param>
    static IEnumerable GoIntoTheDark(string[] words) =>
        ChangePlayer(player => ExpectedPlayer.ReachStage(player, int.Parse(words[0]), int.Parse(words[1])));

    static IEnumerable BecomeExpected(int mission) => Rebuild(player => ExpectedPlayer.Become(player, mission));

    // The player gets other flagships, so the fleets in which the old ones stood are broken up.
    static IEnumerable Rebuild(Action<Lampwarden.Server.Player> how) => ChangePlayer(player =>
    {
        foreach (var fleet in player.P5v5Fleets) fleet.CustomUnits = [.. fleet.CustomUnits.Select(_ => 0)];
        foreach (var fleet in player.CruiseFleets) fleet.CustomUnits = [.. fleet.CustomUnits.Select(_ => 0)];
        how(player);
    });

    static IEnumerable ChangePlayer(Action<Lampwarden.Server.Player> how)
    {
        foreach (var wait in UntilQuiet()) yield return wait;
        var change = server.Worker.Ask(() =>
        {
            how(server.Players.Get(DataUser.instance.id));
            return true;
        });
        foreach (var wait in Await(change)) yield return wait;
        foreach (var wait in LetPass(TimeSpan.Zero)) yield return wait;
    }

    static string BattleIsNotBuilt() => BattleMain.current != null && BattleMain.current.initBattleOK ? null : "no battle has been built.";

    /// <summary>The captain commands for some seconds of the battle, or to its end. Dialogs that come up are closed.</summary>
    static IEnumerable LetCaptainPlay(string seconds, Func<bool> isGivenUp = null)
    {
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
        var end = seconds == "" ? float.MaxValue : KzBattle.gameTimer + float.Parse(seconds);
        Component captain = BattleMain.current switch
        {
            Kz2BattleMain => Captain.Board<Captain>(),
            KzBattleSimpleMain simple => simple.Object.Add<SquadronLeader>(),
            _ => null,
        };
        var usualPace = Window.BetweenPictures;
        Window.BetweenPictures = () =>
        {
            for (var i = 0; i < HurriedStepsPerPicture && IsOn(); i++) GameLoop.Step(WholeGame.Step);
        };
        for (; IsOn(); TavoModalDialogManager.ExitAllWindow()) yield return null;
        Window.BetweenPictures = usualPace;
        if (captain != null) captain.Destroy();

        bool IsOn() => KzBattle.gameTimer < end && !KzBattle.isGameStop && !NetProblemGameStop.isInError && isGivenUp?.Invoke() != true;
    }

    /// <summary>For scripts that are about what follows: a battle of three lanes that is about to be lost is won instead.</summary>
    static IEnumerable LetCaptainWin()
    {
        foreach (var wait in LetCaptainPlay("", IsNearlyLost)) yield return wait;
        if (KzBattle.isGameStop) yield break;
        Console.WriteLine($"The captain was about to lose after {KzBattle.gameTimer:0} seconds.");
        BattleMain.current.GameEnd(0);

        static bool IsNearlyLost() =>
            Kz2BattleMain.instance.baseHulls[0] is var home && home.curHp < home.hp / 2 || KzBattle.gameTimer > KzBattle.gameTime - 5;
    }

    /// <param name="words">A side, a lane, and ships.</param>
    static IEnumerable Launch(string[] words)
    {
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
        var (side, lane) = (int.Parse(words[0]), int.Parse(words[1]));
        foreach (var name in words[2..])
        {
            Kz2BattleMain.instance.CreateUnit(side, new DataGenericUnit(name, 1, 0), lane, 100, false, 0, mustCreate: true);
            yield return null;    // the next one looks for room beside it
        }
    }

    // The captain may have decided it by then.
    IEnumerable LeaveBattle()
    {
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
        TavoModalDialogManager.ExitAllWindow();
        if (KzBattle.winner == KzBattle.noWinner) BattleMain.current.Quit();
        else
            foreach (var wait in KzBattle.winner == 0 ? Collect("") : Tap("Rewards/Return")) yield return wait;
        foreach (var wait in Until(() => BattleMain.current == null && WholeGame.isInLobby ? null : "the lobby has not come back."))
            yield return wait;
    }

    static IEnumerable DecideBattle(int winner)
    {
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
        TavoModalDialogManager.ExitAllWindow();
        BattleMain.current.GameEnd(winner);
    }

    static IEnumerable ClaimTooMuch()
    {
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
        KzBattle.loot.questMoneyBase *= 100;
    }
}
