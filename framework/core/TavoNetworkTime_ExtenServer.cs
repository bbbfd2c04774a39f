using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A clock set by a public time service instead of the game's own server. It runs on with the frames, and asks again every three
/// minutes and when the program wakes up. Nothing uses it at present.
/// </summary>
public class TavoNetworkTime_ExtenServer : Component
{
    public enum Status { NoInit, Unknown, Valid, InResync, Error }

    const float autoResyncTime = 180, timeToRetry = 3;
    const int tries = 10;

    static TavoNetworkTime_ExtenServer _instance;

    public static Status status { get; private set; }

    /// <summary>What the service last said, as local time.</summary>
    public static DateTime networkTime { get; private set; } = TavoDateTime.NO_INIT_DATETIME;
    public static DateTime time { get; private set; } = TavoDateTime.NO_INIT_DATETIME;
    public static bool isStateOK => status is Status.Valid or Status.InResync;

    /// <summary>Answers a GET with {"data":{"t":"milliseconds since 1970"}}.</summary>
    public static string timeURL = "";

    static int tryCount = tries;
    static bool retry;
    static float retryDelay;
    float _autoResyncTimer;

    public static void Init()
    {
        if (_instance == null)
        {
            var home = new SceneObject("TavoNetworkTime");
            Scene.Keep(home);
            _instance = home.Add<TavoNetworkTime_ExtenServer>();
            status = Status.NoInit;
        }
        _instance.Run(_instance.Sync());
    }

    public static void SyncTime() => Init();

    public static bool IsNoInitTime(DateTime time) => time.Year == 1888;

    protected override void Paused(bool isPaused)
    {
        if (!isPaused) SyncTime();
    }

    protected override void Frame()
    {
        if (status == Status.Error) return;
        if (retry) TryAgainWhenDue();
        else if ((_autoResyncTimer -= Clock.RealDelta) <= 0)
        {
            if (status == Status.Valid) Run(Sync());
            _autoResyncTimer += autoResyncTime;
        }
        if (isStateOK) time = time.AddSeconds(Clock.RealDelta);
    }

    void TryAgainWhenDue()
    {
        if ((retryDelay -= Clock.RealDelta) >= 0) return;
        // The last try is made all the same: if it succeeds, the clock is good again.
        if (--tryCount < 0) status = Status.Error;
        retry = false;
        Run(Sync());
    }

    IEnumerator Sync()
    {
        if (status == Status.NoInit) status = Status.Unknown;
        if (status == Status.Valid) status = Status.InResync;
        var answer = Task.Run(() => FileTransfer.Client.GetStringAsync(timeURL));
        while (!answer.IsCompleted) yield return null;
        try
        {
            var milliseconds = long.Parse(Json.Parse(answer.GetAwaiter().GetResult())["data"]["t"].Text);
            time = networkTime = DateTime.UnixEpoch.AddMilliseconds(milliseconds).ToLocalTime();
            status = Status.Valid;
        }
        catch (Exception error)
        {
            TavoLog.Info(answer.IsCompletedSuccessfully && answer.Result != "" ? "NetworkTime parse data error:" + error.Message
                : "NetworkTime Get Fail");
            retry = true;
            retryDelay = timeToRetry;
        }
    }
}
