using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The lobby: where the player is whenever he is not fighting. Keeps what changes with time fresh.</summary>
[Order(-100)]
public class KzLobbyMain : Component
{
    static readonly int[] curableErrors = [RspCode.NoConnection, RspCode.RspTimeout];

    public static KzLobbyMain instance;

    readonly TavoRepeatExecutor _reTimeRefresh = new(unscaledTime: true, TavoRepeatExecutor.CatchUpMode.Simple);
    DateTime lastTime = TavoDateTime.NO_INIT_DATETIME;
    int turn;    // from 0 to 19, for lists that refresh their entries one by one

    protected override void Created()
    {
        instance = this;
        if (!KzFirstLoading.gameInitAndLoginOK)
        {
            TavoLog.Warning("The lobby was opened before a login.");
            Scene.Load(KzFirstLoading.sceneName);
            return;
        }
        GameClient.Init(Common.OnCreateLoginTask, OnGameRecalc, KzWorldData.OnHeart, null, KzWorldData.LazyPush);
        Common.InitScene(GameState.Lobby, KzFirstLoading.lobbyScene);
        GameClient.enableErrorHandling = true;
        GameClient.autoReloginAllowRspCode = curableErrors;
        GameClient.returnToFirstMenuRspCode = [RspCode.ClienVersionNoSupport];
        GameClient.autoReloginTime = 1;
        TavoNetworkTime.disableVersionCheck = false;
        TavoAppTool.AnalyticsInit();
        TavoAppTool.InitSystemUtils();
    }

    protected override void Start()
    {
        if (!KzFirstLoading.gameInitAndLoginOK) return;
        SystemOptionHelper.ApplyDisplayEffectLevel(false);
        if (!Announcement.isOK) Run(Announcement.Load(null));
        GameClient.Login();
        Run(KzWorldData.UpdateScoreTask());
        KzFirstLoadingUIPanel.Close();
    }

    /// <summary>After every login: what is worked out from the player's data is worked out anew.</summary>
    static bool OnGameRecalc(string userId)
    {
        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_MENU);
        KzWorldData.rank.DTRL_ClearRequestTime();
        return true;
    }

    protected override void Frame()
    {
        if (!GameClient.isLoginOK || !TavoNetworkTime.isStateOK) return;
        _reTimeRefresh.Update(1, 0, KzWorldData.TimeRefreshPerSecond);
        _reTimeRefresh.Update(0.05f, 1, () => KzWorldData.TimeRefresh20PerSecond(turn = (turn + 1) % 20));
        _reTimeRefresh.Update(5, 2, KzWorldData.LazyPush);
        if (lastTime.Minute == TavoNetworkTime.time.Minute && lastTime != TavoDateTime.NO_INIT_DATETIME) return;
        lastTime = TavoNetworkTime.time;
        KzWorldData.TimeRefreshOnMinute();
    }

    // Nothing that was changed here is lost, however the game is left.
    protected override void Paused(bool isPaused)
    {
        if (isPaused && GameClient.isLoginOK) KzWorldData.LazyPush();
    }

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }
}
