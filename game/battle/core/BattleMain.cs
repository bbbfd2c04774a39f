using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What the scripts of all battle scenes do alike: make sure of the login, set up the network, hide the field while it is
/// built, and run the frames. Pause, result and leaving are in BattleMain.End.cs. A kind of battle fills in the steps.
/// </summary>
[Order(-100)]
public abstract partial class BattleMain : Component
{
    /// <summary>All battles take their texts from one section.</summary>
    protected const string textSection = "KzBattle";

    /// <summary>The id of dialogs that the battle waits for.</summary>
    protected const string holdsBattle = "HoldsBattle";

    const float maskFadeTime = 0.15f, reloginDelay = 0.5f;

    /// <summary>The script of whatever battle is loaded.</summary>
    public static BattleMain current;

    /// <summary>Covers the field while it is built.</summary>
    public Image imagePlayMask;

    /// <summary>Story dialogues are shown over it.</summary>
    public SceneObject uiTutorial;

    public readonly MissionEventList missionEvents = [];

    /// <summary>Whether the battle is built, and its frames run.</summary>
    public bool initBattleOK { get; private set; }

    public int missionId => KzBattle.missionId;
    public int diffcult => KzBattle.diffcult;
    public KzGameMode gameMode => KzBattle.gameMode;
    public KzBattleLoot loot => KzBattle.loot;

    // ---- what a kind of battle fills in ----

    protected abstract GameState gameState { get; }

    /// <summary>What analytics calls this battle.</summary>
    protected abstract (string Name, int Id) level { get; }

    /// <summary>The track that plays while it is fought.</summary>
    protected abstract int music { get; }

    /// <summary>
    /// Called when the scene's script is created. <see cref="KzBattle"/> is cleared, and has the mode, mission and difficulty that the
    /// lobby has chosen.
    /// </summary>
    protected abstract void Prepare();

    /// <summary>
    /// Called before the first frame. It leads to <see cref="InitBattle"/>, at once or after a check of the player's data.
    /// </summary>
    protected abstract void Begin();

    /// <summary>Builds the battle, in as many frames as it likes; on the way it calls <see cref="Unveil"/>.</summary>
    protected abstract IEnumerator _InitBattleAsync();

    /// <summary>One frame of a battle that is built, and neither paused nor decided.</summary>
    protected abstract void Step();

    // ---- life ----

    protected sealed override void Created()
    {
        KzBattleReportButton.ResetReportCount();
        Tween.KillAll(KzFirstLoading.lobbyScene);
        if (!KzFirstLoading.gameInitAndLoginOK)
        {
            On = false;
            Scene.Load(KzFirstLoading.sceneName);
            return;
        }
        current = this;

        // The lobby stays loaded beside the battle. What is made from now on must not go there.
        Scene.Active = Object.Scene;
        GC.Collect();
        Common.InitScene(gameState, textSection);
        SetUpNetwork();
        BattleTextPopManager.Init();

        KzBattleDataChecker.Clear();
        KzBattle.Clear();
        KzBattle.gameMode = KzSetting.gameMode;
        KzBattle.missionId = KzSetting.missionId;
        KzBattle.diffcult = KzSetting.diffcult;
        KzBattle.monoInstance = this;
        Prepare();

        Attempt("AutoAds init fail:", PrepareAds);
        Attempt("Analytics init fail:", ReportStart);
    }

    void SetUpNetwork()
    {
        GameClient.Init(Common.OnCreateLoginTask, OnGameRecalc, KzWorldData.OnHeart, null, null);
        GameClient.autoReloginAllowRspCode = RspCode.healedByLogin;
        GameClient.autoReloginTime = reloginDelay;
        TavoNetworkTime.disableVersionCheck = true;
        TavoErrorCatch.logSendAPI = HelperAPI.Bug;
        WatchConnection(inBattle: true);
    }

    static void PrepareAds()
    {
        if (ConfigPrivilege.disableAds) return;
        TavoAppTool.AutoAdsInit();
        TavoAppTool.AutoAdsPrepareRewardedVideo();
        TavoAppTool.AutoAdsPrepareInterstitial();
    }

    protected virtual void ReportStart()
    {
        TavoAppTool.AnalyticsInit();
        TavoAppTool.AnalyticsLevelStart(level.Name, level.Id);
    }

    static void Attempt(string complaint, Action service)
    {
        try { service(); }
        catch (Exception error) { TavoLog.Error(complaint + error.Message); }
    }

    protected sealed override void Start()
    {
        imagePlayMask.Object.IsOn = true;
        imagePlayMask.Color = Color.Black;
        KzAudioPlayer.StopBGM();
        KzAudioPlayer.battleAudioEnable = true;
        Begin();
        KzAudioPlayer.PlayBGM(music);
    }

    /// <summary>While the battle is on, a lost connection stops it; before and after, the usual overlays speak.</summary>
    static void WatchConnection(bool inBattle)
    {
        FullScreenBlockController.instance.showGameClientState = !inBattle;
        if (inBattle) NetProblemGameStop.Show();
        else NetProblemGameStop.Hide();
    }

    public void InitBattle() => Run(Build());

    IEnumerator Build()
    {
        var steps = _InitBattleAsync();
        while (steps.MoveNext()) yield return steps.Current;
        initBattleOK = true;
    }

    /// <summary>Shows the field, and lets time run at the speed that the player has chosen.</summary>
    protected void Unveil()
    {
        GC.Collect();    // otherwise what loading has left would be due in the first minute of the fight, and make it stutter
        imagePlayMask.FadeTo(0, maskFadeTime).OnRealTime().OnDone(() => imagePlayMask.Object.IsOn = false);
        if (!Kz2BattlePlaySpeedButton.LoadState()) TavoTimeScaleManager.gameTimeScale = 1;
    }

    protected sealed override void Frame()
    {
        KzBattleDataChecker.OnUpdate();
        if (!initBattleOK || Common.pause) return;
        // Nobody can fight in a minimised window.
        if (Input.WasReleased(Key.Escape) || Input.WasReleased(Key.Home) || Window.IsMinimised && mayPause) BattlePause();
        else if (!KzBattle.isGameStop) Step();
    }

    /// <summary>
    /// Called after a new login. Open windows close, since they may be about records that are gone; but the story, the orders and the
    /// pause stand as they were, or the battle would go on by itself while the player is away.
    /// </summary>
    public bool OnGameRecalc(string id)
    {
        TavoModalDialogManager.ExitWindowIncludeAbove("MessageBoxChest", ModalDialogExitCode.Close);
        TavoPopupTextWindow.HideMsg();
        TavoPopupFixWidthWindow.HideMsg();
        TavoPopupFixWindow.HideMsg();
        TavoPopupHyperFixWidthWindow.HideMsg();
        ScreenPointerShow.Clear();
        TavoModalDialogManager.ExitAllWindowAbove(holdsBattle);
        return true;
    }

    protected override void Destroyed()
    {
        if (current != this) return;
        KzWorldData.player.ReturnPrefabUnits();

        // The scene can also go in the middle of the fight, when the connection is lost for good.
        if (KzBattle.isGameStop) return;
        missionEvents.OnGameStop();
        KzBattle.StopGame();
        KzBattle.EndGame();
    }

    // ---- helpers ----

    protected static void SetPlayers(PlayerData enemy)
    {
        KzBattle.players = [KzBattle.player0 = KzWorldData.player, KzBattle.player1 = enemy];
        foreach (var player in KzBattle.players) player.CalcGlobal();
    }

    // A mission without a faction sends ships of the League. In the League's colours they could not be told from the player's.
    protected static PlayerData ComputerOf(int faction)
    {
        var computer = new PlayerData();
        computer.LoadDefaultComputer(1, faction == 0 ? KzConst.rebelFaction : faction);
        return computer;
    }

    /// <summary>Every fifth mission has the bosses' track.</summary>
    protected static int MusicOf(int missionId) =>
        missionId != 0 && missionId % 5 == 0 ? KzAudioPlayer.BGM_BATTLE_BOSS : KzAudioPlayer.BGM_BATTLE;

    /// <summary>Plays the story's dialogue for a moment of the battle.</summary>
    /// <returns>False when there is none; then nobody is called.</returns>
    protected bool TellStory(KzDialogCondition moment, int param, Action onClosed = null)
    {
        var dialog = KzMsgBoxDialog.Play(moment, param, uiTutorial);
        if (dialog == null || !TavoModalDialogManager.IsWindowInShown(dialog.Name)) return false;
        dialog.SetId(holdsBattle).SetExitCallback(_ => onClosed?.Invoke());
        return true;
    }

    /// <summary>For <see cref="KzBattle.onEnemy1BossCreate"/>: the first boss may have something to say.</summary>
    protected void _BossIn(int bossCreateCount)
    {
        if (bossCreateCount == 1) TellStory(KzDialogCondition.BattleBossIn, missionId);
    }
}
