using System.Collections;
using System.Diagnostics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The server's clock, which all that is timed goes by. The difference to this machine's clock is measured at the login, and again
/// when one of the two was set; the heartbeats after it keep the connection honest and bring small news.
/// </summary>
[Order(-290)]
public class TavoNetworkTime : Component
{
    const string heart = "common.heart";

    static TavoNetworkTime instance;

    // The reply says when the clocks of the server's zone showed this date.
    static readonly DateTime zoneCheckTime = new(2020, 1, 2, 0, 0, 0, DateTimeKind.Utc);

    public static bool isTimeInit { get; private set; }
    static bool isError, inUpdateSync;
    static double timeDiff;

    // When the clock was found to have been set, by the stopwatch; 0 when the difference is known.
    static long doubtSince;
    static TimeSpan serverOffset;

    /// <summary>The time by this machine's clock, as UTC. Tests set it.</summary>
    internal static Func<DateTime> machineClock = () => DateTime.UtcNow;

    public static string errorMsg = "";
    public static int errorRspCode = RspCode.Unknown;
    public static Action<ITavoRequest> onHeart;

    /// <summary>In a battle the server is not asked whether the game is up to date.</summary>
    public static bool disableVersionCheck;

    DateTime lastUpdateTime, lastNetworkTimeFromPacket, lastNetworkTimeAdjust;

    // This machine's clock in the last frame, and a stopwatch, which nobody can set.
    DateTime lastFrameTime;
    long lastFrameStamp, askedAt;
    bool wasSet;
    TavoRequest request;
    TavoSocketIOClient ioClient;

    public static void Create(TavoSocketIOClient ioClient, SceneObject attachOn)
    {
        if (instance != null) return;
        if (attachOn == null)
        {
            attachOn = new SceneObject("TavoNetworkTime");
            Scene.Keep(attachOn);
            errorMsg = "";
        }
        attachOn.Add<TavoNetworkTime>()._Init(ioClient);
    }

    protected override void Created()
    {
        instance = this;
        isTimeInit = false;
    }

    public void _Init(TavoSocketIOClient ioClient)
    {
        this.ioClient = ioClient;
        request = new TavoRequest(ioClient);
        request.AddRspFail(OnRspFail);
        request.AddRspSucc(OnUpdateRsp);
    }

    // ---- the time ----

    /// <summary>The server's present time, in this machine's zone.</summary>
    public static DateTime time => machineClock().AddSeconds(timeDiff).ToLocalTime();

    /// <summary>Tables give times as the server's wall clock shows them; this gives the same moment on ours.</summary>
    public static DateTime ConfigTimeAdjust(DateTime t) =>
        TavoDateTime.IsNoInitTime(t) ? t : DateTime.SpecifyKind(t - serverOffset, DateTimeKind.Utc).ToLocalTime();

    /// <summary>
    /// A moment for a record of the player, as the server's wall clock shows it. That one never jumps; the player's own does when summer time
    /// begins or ends, and wherever they travel.
    /// </summary>
    public static string MomentToString(DateTime moment) => TavoDateTime.DateTimeToString(moment.ToUniversalTime() + serverOffset);

    public static DateTime StringToMoment(string text) => ConfigTimeAdjust(TavoDateTime.StringToDateTime(text));

    /// <summary>Seconds from the server's wall clock to ours, today.</summary>
    public static double serverZoneDiff => (TimeZoneInfo.Local.GetUtcOffset(machineClock()) - serverOffset).TotalSeconds;

    /// <summary>Whether a day of the server, which begins at this hour, has begun since then.</summary>
    /// <param name="secondsAgo">How long it must have been under way.</param>
    public static bool HasDayBegun(DateTime since, int hour, int secondsAgo = 0)
    {
        var onServer = WrongClock.DoneAt(since, time).ToUniversalTime() + serverOffset;
        var next = onServer.Date.AddHours(hour);
        return time > ConfigTimeAdjust((next > onServer ? next : next.AddDays(1)).AddSeconds(secondsAgo));
    }

    public static bool isStateOK => isTimeInit && !isError && doubtSince == 0;
    public static bool isStateError => isError;
    public static bool inSync => inUpdateSync;
    public static RspState requestState => instance != null ? instance.request.rspState : RspState.NoStart;

    /// <summary>The next frame asks the server for news.</summary>
    public static void SyncAtOnce()
    {
        if (instance != null) instance.lastUpdateTime = machineClock().AddHours(-1);
    }

    /// <summary>A task that goes on when the scene changes.</summary>
    public static Routine StartRoutineTask(IEnumerator steps) => instance.Run(steps);

    public static void Clear()
    {
        if (instance != null) instance.ForgetHeartbeat();
        isTimeInit = isError = inUpdateSync = false;
        doubtSince = 0;
        errorMsg = "";
    }

    // A heartbeat that is still on its way belongs to the login before, and its failure must not end the next one.
    void ForgetHeartbeat()
    {
        request.Init();
        _Init(ioClient);
    }

    // ---- heartbeats ----

    public static LoadTaskRequest InitTask() => new(GameClient.IOClient, heart, GetReq, instance.OnInitRsp, null);

    public static Json GetReq()
    {
        var body = GameClient.GenReqJson();
        body.Add("appVer", Device.AppVersion);
        body.Add("platform", KzConst.platform);
        body.Add("chlName", TavoAppTool.cfg.chlName);
        if (TavoURConfig.devMode || disableVersionCheck) body.Add("noCheckVersion", true);
        if (!TavoURConfig.devMode)
        {
            body.Add("md5", GameClient.urListMD5);
            body.Add("urdataTime", GameClient.urdataTime);
        }
        return body;
    }

    protected override void Frame()
    {
        NoticeSetClock();
        if (!GameClient.isLoginOK) return;    // before that there may be no tables
        var isDue = doubtSince != 0 || (machineClock() - lastUpdateTime).TotalSeconds >= ConfigSystem._.NetworkTimeUpdateCircle;
        if (isDue && !inUpdateSync) StartUpdateTask();
    }

    // The server may have the same clock, or one that was right all the time. Until it has said so, nothing goes by the clock. A login is
    // not held up by that: the server is asked at its end.
    void NoticeSetClock()
    {
        var now = machineClock();
        var stamp = Stopwatch.GetTimestamp();
        var leap = now - lastFrameTime - Stopwatch.GetElapsedTime(lastFrameStamp, stamp);
        wasSet |= lastFrameStamp != 0 && leap.Duration() > WrongClock.SmallError;
        if (wasSet && GameClient.isLoginOK)
        {
            doubtSince = stamp;
            wasSet = false;
        }
        lastFrameTime = now;
        lastFrameStamp = stamp;
    }

    public void StartUpdateTask()
    {
        if (inUpdateSync)
        {
            TavoLog.Debug2("TavoNetworkTime.StartUpdateTask: is already in sync");
            return;
        }
        if (!isTimeInit || isError || !GameClient.isLoginOK || !GameClient.isConnectionOK) return;
        inUpdateSync = true;
        askedAt = Stopwatch.GetTimestamp();
        lastUpdateTime = machineClock();    // the period runs from one sending to the next
        request.Start(heart, GetReq());
    }

    void OnInitRsp(ITavoRequest reply)
    {
        isTimeInit = true;
        isError = inUpdateSync = false;
        doubtSince = 0;
        try
        {
            Read(reply);
            TakeDifference();
            lastUpdateTime = machineClock();
            LogTimes("initRsp: ", reply);
        }
        catch (Exception error) { TavoLog.Error("TavoNetworkTime.OnInitRsp: parse data fail:" + error.Message, error.StackTrace); }
        onHeart?.Invoke(reply);
    }

    void OnUpdateRsp(ITavoRequest reply)
    {
        inUpdateSync = false;
        try
        {
            Read(reply);
            // The server's own clock may have been set.
            if (doubtSince != 0 || lastNetworkTimeAdjust.Since(time).Duration() > WrongClock.SmallError + Age(reply) / 2) TakeDifference();
            if (askedAt > doubtSince) doubtSince = 0;
            LogTimes("updateRsp:", reply);
        }
        catch (Exception error) { TavoLog.Error("TavoNetworkTime.OnUpdateRsp: parse data fail:" + error.Message, error.StackTrace); }
        onHeart?.Invoke(reply);
    }

    void TakeDifference() => timeDiff = (lastNetworkTimeAdjust - machineClock()).TotalSeconds;

    static TimeSpan Age(ITavoRequest reply) => DateTime.Now.Since(reply.timeReq);

    // The server wrote its time when the reply began its way back, half of the whole way ago.
    void Read(ITavoRequest reply)
    {
        lastNetworkTimeFromPacket = TavoDateTime.TimestampToDateTime(reply.dataRsp["time"].Text);
        lastNetworkTimeAdjust = lastNetworkTimeFromPacket.ToUniversalTime() + Age(reply) / 2;
        var check = TavoDateTime.TimestampToDateTime(reply.dataRsp["zoneCheckTime"].Text);
        serverOffset = zoneCheckTime - check.ToUniversalTime();
    }

    void LogTimes(string what, ITavoRequest reply) => TavoLog.Debug2(
        $"TavoNetworkTime: {what}\n realNetworkTimeFromPacket={lastNetworkTimeFromPacket}\nadjusted={lastNetworkTimeAdjust}\n" +
        $"delay={(DateTime.Now - reply.timeReq).TotalMilliseconds}\nlocal={DateTime.Now}\ndiff={timeDiff}\ntime={time}");

    void OnRspFail(ITavoRequest reply)
    {
        TavoLog.Info("TavoNetworkTime: onRspFail");
        inUpdateSync = false;
        errorMsg = RspCode.GetMsg(reply.rspCode);
        errorRspCode = reply.rspCode;
        isError = true;
    }
}
