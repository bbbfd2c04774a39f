using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Before a battle is built, a part of the records that it will use is compared with the server's.</summary>
public static class KzBattleDataChecker
{
    public const int CheckType_BattleKz = 0, CheckType_BattleCruise = 1, CheckType_BattleP5v5 = 2;

    const string module = nameof(KzBattleDataChecker);
    const float overlayDelay = 5, overlayFade = 0.3f;

    /// <summary>Whether the check has had its answer, good or bad.</summary>
    public static bool isRsp;
    public static bool isError;
    public static readonly LoadTaskQueue queue = new();

    static Action checkAgain;

    public static void CheckBattleKz(KzMissionList.Mission mission, KzGameMode mode, int id, int diffcult, Action onSucc)
    {
        if (mode == KzGameMode.Endless) KzWorldData.endless.FixData();
        Check(CheckType_BattleKz, onSucc);
    }

    public static void CheckBattleCruise(Action onSucc) => Check(CheckType_BattleCruise, onSucc);
    public static void CheckBattleP5v5(Action onSucc) => Check(CheckType_BattleP5v5, onSucc);
    public static void CheckSimple(Action onSucc) => onSucc();

    /// <summary>Once a frame. The server answers nobody who is not logged in, so a check waits for a new login.</summary>
    public static void OnUpdate()
    {
        checkAgain?.Invoke();
        if (GameClient.isLoginOK || queue.curTask != null) queue.OnUpdate();
    }

    /// <summary>A battle must not inherit the check, or the failure, of the one before it.</summary>
    public static void Clear()
    {
        queue.Clear();
        checkAgain = null;
        isRsp = isError = false;
    }

    static TavoFullScreenBlockDelay overlay => FullScreenBlockController.instance.rspWaitingDelay;

    static void Check(int type, Action onSucc)
    {
        Clear();
        if (FullScreenBlockController.instance == null)
        {
            TavoLog.MError(module, "show screen block fail: the scene has no overlays");
            onSucc();
            return;
        }
        overlay.Show(1, false, overlayFade, overlayDelay);

        if (type == CheckType_BattleP5v5) DataAPI.CreateBattleP5v5CheckTask(queue);
        else if (type == CheckType_BattleCruise) DataAPI.CreateBattleCruiseCheckTask(queue);
        else DataAPI.CreateBattleCheckTask(queue);

        // An empty queue never reports.
        if (queue.totalTaskCount == 0) Finish(onSucc);
        else queue.SetFinish(() => Finish(onSucc), OnFail);

        // An answer that was lost on its way says nothing against the records, and the battle is paid for.
        void OnFail(string task, int code)
        {
            if (code is RspCode.NoConnection or RspCode.RspTimeout) checkAgain = () => Check(type, onSucc);
            else Fail();
        }
    }

    static void Finish(Action onSucc)
    {
        // The game client knows by now whether any records differ from the server's.
        if (!GameClient.isClientSideNoError)
        {
            Fail();
            return;
        }
        TavoLog.MDebug(module, "pull and check ok");
        isRsp = true;
        overlay.Hide(false, overlayFade, 0);
        onSucc();
    }

    static void Fail()
    {
        isRsp = isError = true;
        overlay.Hide(true, -1, -1);
        GameClient.SetClientDataLogicError(module, "pullAndCheck fail");
    }
}
