using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// Pause, the result, and the way back to the lobby.
public abstract partial class BattleMain
{
    /// <summary>The least time in seconds from the last shot to the sending of the result.</summary>
    const float leastResultDelay = 1;
    const float leaveFadeTime = 0.15f;

    bool isLeaving;

    // ---- what a kind of battle fills in ----

    /// <summary>Opens and fills the dialog of the pause; closing it resumes the battle.</summary>
    protected virtual TavoModalDialog ShowPauseDialog()
    {
        var dialog = TavoModalDialogManager.ShowWindow("MessageBoxQuitBattle");
        dialog.Get<KzMsgBoxPause>().Show(gameMode, missionId, diffcult);
        return dialog;
    }

    /// <summary>Lets the result screen send the result. There is a connection at this moment.</summary>
    protected abstract void PrepareResult(bool isWon);

    protected abstract void ShowResult(bool isWon);

    /// <summary>Unloads the scene of a battle that was quit.</summary>
    protected virtual void LeaveScene() => ReturnToLobby(gameMode, missionId, diffcult, openPirateInfo: false);

    protected virtual void ReportEnd(bool isWon)
    {
        if (isWon) TavoAppTool.AnalyticsLevelFinish(level.Name, level.Id);
        else TavoAppTool.AnalyticsLevelFail(level.Name, level.Id, 0);
    }

    // ---- pause ----

    // A lesson that blocks all input lifts the block after game time, which a pause would stop.
    static bool mayPause => !KzBattle.isGameStop && !KzBattle.isGamePause && !FullScreenBlockController.instance.inputBlock.shown;

    public void BattlePause()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        if (!mayPause) return;
        KzBattle.PauseGame(true);
        missionEvents.OnGamePause(true);

        // The dialog outlives the battle, and must not keep it.
        ShowPauseDialog().SetId(holdsBattle).SetExitCallback(ModalDialogExitCode.Close, static _ => current.Resume());
    }

    protected void Resume()
    {
        KzBattle.PauseGame(false);
        missionEvents.OnGamePause(false);
        TavoPopupTextWindow.HideMsg();
    }

    // ---- the result ----

    /// <summary>The first decision stands. The result is shown after some seconds.</summary>
    /// <returns>False when the battle was over already.</returns>
    protected bool Decide(int winner, float delay)
    {
        if (KzBattle.winner != KzBattle.noWinner || isLeaving) return false;
        KzBattle.winner = winner;
        _GameStop();
        Run(Conclude(isWon: winner == 0, delay));
        return true;
    }

    /// <summary>Ends the battle at once with that winner, whatever the rules say.</summary>
    public virtual void GameEnd(int winPlayerId) => Decide(winPlayerId == 0 ? 0 : 1, 2);

    protected virtual void _GameStop()
    {
        missionEvents.OnGameStop();
        KzBattle.StopGame();
        foreach (var unit in UnitManager.allUnits)
        {
            var ai = unit.Get<KzUnitAI>();
            if (ai == null) continue;
            ai.ClearCmd();
            ai.PushCmd(KzUnitAI.Stop, 0);
        }
    }

    IEnumerator Conclude(bool isWon, float delay)
    {
        var start = Clock.RealNow;
        yield return Wait.RealSeconds(leastResultDelay);
        while (!TryEndConnectionWatch()) yield return null;
        KzBattle.EndGame();
        PrepareResult(isWon);

        // A defeat comes sooner in a battle that runs fast. Never later: a lesson may have brought game time nearly to a halt.
        var pace = isWon ? 1 : MathF.Max(1, Clock.Scale);
        yield return Wait.RealSeconds((start + delay - Clock.RealNow) / pace);
        TavoTimeScaleManager.gameTimeScale = 0;
        ReportEnd(isWon);
        KzAudioPlayer.instance.ClearAll();
        KzAudioPlayer.battleAudioEnable = false;
        KzAudioPlayer.PlayBGM(isWon ? KzAudioPlayer.BGM_BATTLE_WIN : KzAudioPlayer.BGM_BATTLE_LOSS, loop: false);
        ShowResult(isWon);
        yield return Wait.RealSeconds(0.5f);    // the fleets stay until the result lies over them
        Run(KzBattleClear.instance.Clear());
    }

    /// <summary>
    /// A battle ends only while there is a connection; then the usual overlays watch over that again. After false, ask again in the
    /// next frame. After true, go on at once: in the next frame the connection may be gone.
    /// </summary>
    static bool TryEndConnectionWatch()
    {
        NetProblemGameStop.EndErrorCheck();
        if (NetProblemGameStop.isInError) return false;
        WatchConnection(inBattle: false);
        return true;
    }

    // ---- leaving ----

    /// <summary>The player gives up. Nobody wins, and nothing is sent; but a battle that was decided as they paused comes to its result.</summary>
    public new void Quit()
    {
        var isDecided = KzBattle.isGameStop && !isLeaving;
        if (isDecided) TavoModalDialogManager.ExitWindow((object)holdsBattle, ModalDialogExitCode.Close);
        else Leave(LeaveScene);
    }

    protected void Leave(Action leaveScene)
    {
        if (isLeaving) return;
        isLeaving = true;
        _GameStop();
        ReportEnd(isWon: false);
        Run(ClearAway(leaveScene));
    }

    static IEnumerator ClearAway(Action leaveScene)
    {
        while (!TryEndConnectionWatch()) yield return null;
        KzBattle.EndGame();
        FullScreenBlockController.instance.blackMask.Show(1, false, leaveFadeTime, 0);
        yield return Wait.RealSeconds(leaveFadeTime);
        KzAudioPlayer.ResetBGM();
        yield return KzBattleClear.instance.Clear();
        FullScreenBlockController.instance.blackMask.Hide(false, leaveFadeTime, leaveFadeTime);
        leaveScene();
    }

    /// <summary>Unloads the battle, and tells the lobby to open the page from which it was entered.</summary>
    public static void ReturnToLobby(KzGameMode mode, int missionId, int diffcult, bool openPirateInfo)
    {
        KzLobbyMain.Utils_GetBattleReturnPage(mode, missionId, diffcult, false, openPirateInfo,
            out var isScenePage, out _, out var page, out var subLabel, out var data);
        KzLobbyMain.enterPage = page;
        KzLobbyMain.enterSubLabel = subLabel;
        KzLobbyMain.enterData = data;
        ScreenLoading.UnloadBattle();
        KzLobbyMain.preloadPageScene = isScenePage ? page : "";
    }
}
