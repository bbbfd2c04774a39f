using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Drive;

// Into a battle, and through it faster than anybody could sit it out.
sealed partial class Driver
{
    const int HurriedStepsPerPicture = 20;

    /// <param name="words">"3", "pirates" or "lesson"; a mission may be followed by "expected".</param>
    static IEnumerable EnterBattle(string[] words)
    {
        foreach (var wait in Until(() => WholeGame.isInLobby ? LobbyIsBusy() : "he is not in the lobby.")) yield return wait;
        var battle = words[0] switch
        {
            "pirates" => new BattleEnterInfo { mode = KzGameMode.Pirate, id = 1 },
            "drill1" or "drill2" => new BattleEnterInfo { mode = KzGameMode.Movie, id = words[0][^1] - '0' },
            "lesson" => new BattleEnterInfo { mode = KzGameMode.Tutorial, id = 1 },
            _ => new BattleEnterInfo { mode = KzGameMode.Mission, id = int.Parse(words[0]) },
        };
        if (words is [_, "expected"])
            foreach (var wait in BecomeExpected(battle.id)) yield return wait;
        Battles.PayAndEnter(battle);
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
    }

    /// <param name="words">The stage at which he stands, and his best.</param>
    static IEnumerable GoIntoTheDark(string[] words) =>
        ChangePlayer(player => ExpectedPlayer.ReachStage(player, int.Parse(words[0]), int.Parse(words[1])));

    static IEnumerable BecomeExpected(int mission) => ChangePlayer(player => ExpectedPlayer.Become(player, mission));

    static IEnumerable ChangePlayer(Action<Lampwarden.Server.Player> how)
    {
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

    /// <summary>For scripts that are about what follows: a battle of three lanes that he is about to lose is given to him.</summary>
    static IEnumerable LetCaptainWin()
    {
        ForgetLastFreeBattle();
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

    static IEnumerable DecideBattle(int winner)
    {
        foreach (var wait in Until(BattleIsNotBuilt)) yield return wait;
        TavoModalDialogManager.ExitAllWindow();
        BattleMain.current.GameEnd(winner);
    }
}
