using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Stops a battle on the lanes or a breakthrough, and repeats its orders. Closing it lets the battle go on.</summary>
public class KzMsgBoxPause : TavoModalDialog
{
    public Text textTitle;
    public TextKeyboardEffect textHelp;
    public Text[] textQuest = [];

    KzGameMode _gameMode;

    public void Show(KzGameMode gameMode, int missionId, int diffcult)
    {
        _gameMode = gameMode;
        textTitle.Content = MissionTexts.Title(gameMode, missionId, diffcult);
        if (gameMode == KzGameMode.SimpleMission)
        {
            MissionTexts.ShowSimpleQuests(textQuest);
            textHelp.Type(TavoLocalization.GetUI("Simple", "Orders"), delay: 0.1f);
            return;
        }
        var mission = KzMissionDefine.Get(gameMode, missionId, diffcult);
        MissionTexts.ShowQuests(textQuest, mission.quest);
        if (gameMode == KzGameMode.Tutorial) textQuest[1].Object.IsOn = textQuest[2].Object.IsOn = false;
        textHelp.Type(MissionTexts.Help(gameMode, mission), delay: 0.1f);
    }

    public void OnClickQuitButton()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        if (Common.gameState == GameState.BattleSimpleMission) KzBattleSimpleMain.instance.Quit();
        else Kz2BattleMain.instance.Quit();
    }

    public void OnClickMovieQuitButton()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzBattleMovieMain.instance.Quit();
    }

    public void OnClickHelpButton()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        var key = _gameMode switch
        {
            KzGameMode.Pirate => "Private",
            KzGameMode.Endless => "Endless",
            KzGameMode.SimpleMission => "Simple",
            _ => "Mission",
        };
        TavoPopupFixWidthWindow.ShowMsg(TavoLocalization.GetUI("Prompt", key), new Vector2(540, 960));
    }
}

/// <summary>Stops a battle between two fleets.</summary>
public abstract class FleetPauseDialog : TavoModalDialog
{
    public Text textTitle;

    protected void ShowTitle(string enemy) =>
        textTitle.Content = $"{KzUtils.GetGameModeText(KzBattle.gameMode, KzBattle.diffcult, KzBattle.missionId)} · {enemy}";
}

public class KzMsgBoxBattleCruisePause : FleetPauseDialog
{
    public void Init()
    {
        var enemy = KzGlobalBattleCruise.enemyInfo.player;
        ShowTitle(KzUtils.GetCruiseFleetNameWithUserName(enemy.cruiseFleets.Get(KzGlobalBattleCruise.player1FleetId), enemy));
    }

    public void OnClickQuitButton()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzBattleCruiseMain.instance.Quit();
    }
}

public class KzMsgBoxBattleP5v5Pause : FleetPauseDialog
{
    public void Init() => ShowTitle(KzGlobalBattleP5v5.FleetNameOf(1));

    public void OnClickQuitButton()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzBattleP5v5Main.instance.Quit();
    }
}

/// <summary>Stops a new player's first battle, which can be skipped, or left together with the game.</summary>
public class KzMsgBoxTutorialPause : TavoModalDialog
{
    const int skipped = 1, left = 2;

    /// <summary>How the player got out, for the statistics; 0 when the battle was fought to its end.</summary>
    public static int quitState;

    public TextKeyboardEffect textHelp;

    public void Init() => textHelp.Show(-1, -1, -1);

    // Leaving signs the player out, and a guest who signs out loses everything.
    public void OnClickQuitButton()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        SignOutQuestion.Ask(() =>
        {
            Leave(left);
            Kz2BattleMain.instance.TutorialQuit();
        });
    }

    public void OnClickSkipButton()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        Leave(skipped);
        Kz2BattleMain.instance.GameWinAtOnce();
    }

    void Leave(int how)
    {
        quitState = how;
        Exit(ModalDialogExitCode.Other);
        Kz2BattleMain.instance.BattleTutorialPauseReturn();
    }
}
