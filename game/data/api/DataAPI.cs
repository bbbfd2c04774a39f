using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The only way by which the game changes what the server keeps. Each operation lets the records change themselves and
/// write down what they did, and sends that in one request. The operations stand by area in files beside this one:
/// <code>
/// public static TavoRequest Parts_LevelUp(DataPart part, int levelAdd, AccountChange cost) =>
///     Change("parts.levelUp", body => KzWorldData.account.AS_Cost(cost, body) &amp;&amp; KzWorldData.parts.AS_LevelUp(part, levelAdd, body));
/// </code>
/// </summary>
public static partial class DataAPI
{
    const string invalidData = "DataAPI: invalid data";

    [Flags]
    enum How
    {
        Queued = 0,
        /// <summary>Sent at once, past the queue.</summary>
        AtOnce = 1,
        /// <summary>The caller can live with a failed reply.</summary>
        MayFail = 2,
        /// <summary>Sent even while the game is otherwise not allowed to send.</summary>
        Unguarded = 4,
        /// <summary>When a record refuses, the caller gets a request that has failed, and not null.</summary>
        RefusalIsRequest = 8,
        /// <summary>A refusal only means that there is nothing to do.</summary>
        RefusalIsFine = 16,
    }

    /// <summary>What waits until the change that is just being written is on its way; null while none is.</summary>
    static List<Action> behindChange;

    /// <summary>
    /// For quests that look at what the player has, and tell the server how far they are. If they did so before the change itself was sent
    /// and the line broke in between, the quest would be done without the change.
    /// </summary>
    internal static void WhenSent(Action action)
    {
        if (behindChange == null) action();
        else behindChange.Add(action);
    }

    /// <summary>
    /// Sends what the steps have written, unless one of them refuses. What the earlier ones have changed stays until the
    /// next login brings the server's truth.
    /// </summary>
    /// <param name="fault">What is wrong with the arguments, if anything; then the steps are not even tried.</param>
    static TavoRequest Change(string ev, Func<Json, bool> steps, How how = How.Queued, string fault = null)
    {
        var outer = behindChange;
        List<Action> waiting = behindChange = [];
        TavoRequest request = null;
        try { return request = Write(ev, steps, how, fault); }
        finally
        {
            behindChange = outer;
            if (Answers.WasSent(request)) waiting.ForEach(WhenSent);
        }
    }

    static TavoRequest Write(string ev, Func<Json, bool> steps, How how, string fault)
    {
        if (!how.HasFlag(How.Unguarded) && !(GameClient.allowDataAPI && KzWorldData.isDataOK)) return new TavoRequestGameClientError();
        if (fault != null) return new TavoRequestDataCheckError($"{invalidData}: {fault}");
        var body = GameClient.GenReqJson();
        if (!steps(body))
        {
            if (how.HasFlag(How.RefusalIsRequest)) return new TavoRequestDataCheckError(invalidData);
            if (!how.HasFlag(How.RefusalIsFine)) GameClient.SetClientReqDataCheckError(invalidData);
            return null;
        }
        var mayFail = how.HasFlag(How.MayFail);
        if (how.HasFlag(How.AtOnce)) return GameClient.RTRequestManager.Get(mayFail).Start(ev, body);
        var request = GameClient.ANRequestManager.Add(ev, body, null, null);
        request.AllowError(mayFail);
        return request;
    }

    /// <summary>Like Change, for steps that never refuse.</summary>
    static TavoRequest Tell(string ev, Action<Json> steps = null, How how = How.Queued) => Change(ev, body =>
    {
        steps?.Invoke(body);
        return true;
    }, how);

    /// <summary>
    /// Like Tell, for what the player has arranged. When the line breaks before the answer, the record is marked as changed again, and the
    /// next login sends it.
    /// </summary>
    static TavoRequest Arrange(string ev, Action<Json> save, Action markAsChanged)
    {
        var request = Tell(ev, save);
        request.AddRspFail(_ =>
        {
            if (request.isError) markAsChanged();
        });
        return request;
    }

    /// <summary>Rewards are handed out only when it is written down that they were claimed.</summary>
    static TavoRequest Claim(string ev, Func<Json, bool> claim, IEnumerable<IReward> rewards, How how = How.Queued) =>
        RewardTopUpPoint.FetchAfter(Change(ev, body =>
        {
            if (!claim(body)) return false;
            Grant(rewards, body);
            return true;
        }, how), rewards);

    static void Grant(IEnumerable<IReward> rewards, Json body)
    {
        foreach (var reward in rewards ?? []) reward.AS_ApplyAdd(body);
    }
}

/// <summary>In place of a request whose data was invalid. That is a fault of the game, and stops it.</summary>
public class TavoRequestDataCheckError : TavoRequestError
{
    public TavoRequestDataCheckError(string msg) => GameClient.SetClientReqDataCheckError(msg);
}

/// <summary>In place of a request at a time when nothing may be sent.</summary>
public class TavoRequestGameClientError : TavoRequestError
{
    public TavoRequestGameClientError() =>
        TavoLog.Error($"GameClient error, maybe on login: KzWordData.isDataOK={KzWorldData.isDataOK},gameClient's state={GameClient.stateDebugMsg}");
    public TavoRequestGameClientError(string msg) => TavoLog.Error("GameClient error:" + msg);
}
