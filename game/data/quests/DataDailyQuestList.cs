using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A task of the day.</summary>
public class DataDailyQuest : DataQuestBase
{
    public int id;
    public DataDailyQuest() => dtrl = new DtrlDailyQuest(this);
}

/// <summary>
/// The same tasks every day, anew from midnight on, and further rewards for having claimed several of them. Which of those the
/// player has taken stands in a named state.
/// </summary>
public class DataDailyQuestList : CountingQuests, IPulledData
{
    public const string stateDailyQuestProgressRewardClaim = "DailyQuestProgressRewardClaim", dataTarget = "dailyQuests";

    readonly List<DataDailyQuest> _list = [];

    /// <summary>By reward: "1" when it is taken.</summary>
    readonly List<string> _progressRewardClaimState = [];

    protected override IEnumerable<DataQuestBase> counting => _list;

    static List<InfoDailyProgressReward> progressRewards => InfoDailyQuestList.GetProgressRewards();
    string claimStates => string.Join(',', _progressRewardClaimState);

    // ---- filling ----

    public void FillData(ITavoRequest request) => FillDataFromRsp(request);

    public void FillDataFromRsp(ITavoRequest request)
    {
        if (!request.dataRsp.Has(dataTarget)) return;
        _list.Clear();
        if (!KzWorldData.FillEach(request.dataRsp, dataTarget, "DataDailyQuestList.FillDataFromRsp", entry =>
        {
            var quest = new DataDailyQuest { id = entry["id"].Int, progress = entry["p"].Int, claimed = entry["c"].Flag };
            quest.info = InfoDailyQuestList.Get(quest.id);
            if (quest.info != null) _list.Add(quest);
        })) _list.Clear();
        _list.Sort((a, b) => ((InfoQuestDaily)a.info).sort.CompareTo(((InfoQuestDaily)b.info).sort));
    }

    public bool OnDataLoaded()
    {
        try
        {
            _progressRewardClaimState.Clear();
            if (KzWorldData.states.GetStr(stateDailyQuestProgressRewardClaim) is { Length: > 0 } states)
                _progressRewardClaimState.AddRange(states.Split(','));
            while (_progressRewardClaimState.Count < progressRewards.Count) _progressRewardClaimState.Add("0");
            Check();
            return true;
        }
        catch (Exception error)
        {
            TavoLog.Error("DataDailyQuestList.OnDataLoaded: " + error.Message, error.StackTrace);
            return false;
        }
    }

    // ---- a new day ----

    public void Refresh()
    {
        foreach (var quest in _list) quest.dtrl.Refresh();
        Check();
    }

    public void Check()
    {
        if (IsNewDay(KzWorldData.playerInfo.dailyQuestTime, TavoNetworkTime.time)) Reset();
    }

    /// <param name="begun">The midnight at which the present day began.</param>
    public static bool IsNewDay(DateTime begun, DateTime now) =>
        TavoDateTime.IsNoInitTime(begun) || begun > now || now - begun >= TimeSpan.FromDays(1);

    public void Reset()
    {
        for (var i = 0; i < _progressRewardClaimState.Count; i++) _progressRewardClaimState[i] = "0";
        DataAPI.DailyQuest_Reset(stateDailyQuestProgressRewardClaim, claimStates);
    }

    public void AS_Reset(Json reqData)
    {
        var info = KzWorldData.playerInfo;
        reqData.Add("oldDailyQuestTS", TavoDateTime.DateTimeToTimestamp(info.dailyQuestTime));
        info.dailyQuestTime = TavoNetworkTime.time.Date;
        reqData.Add("dailyQuestTS", TavoDateTime.DateTimeToTimestamp(info.dailyQuestTime));
        foreach (var quest in _list)
        {
            quest.progress = 0;
            quest.claimed = false;
        }
    }

    // ---- progress and claims ----

    public void AS_Progress(DataDailyQuest quest, int progress, Json reqData)
    {
        reqData.Add("dailyQuestProgress", new Json { { "old", quest.progress }, { "id", quest.id }, { "p", progress } });
        quest.progress = progress;
    }

    public bool AS_Claim(DataDailyQuest quest, Json reqData)
    {
        if (!quest.isComplete)
        {
            TavoLog.Error("DataDailyQuest.Claim: Exception to data control");
            return false;
        }
        reqData.Add("dailyQuestClaim", new Json { { "oldp", quest.progress }, { "oldc", quest.claimed }, { "id", quest.id } });
        return quest.claimed = true;
    }

    public bool ProgressRewardClaim(int progressId, out List<IReward> rewards)
    {
        rewards = null;
        if (!CanClaim(progressId)) return false;
        _progressRewardClaimState[progressId] = "1";
        rewards = [RewardFactory.CreateFromQuest(progressRewards[progressId].reward)];
        DataAPI.DailyQuest_ProgressRewardClaim(rewards, stateDailyQuestProgressRewardClaim, claimStates);
        return true;
    }

    bool CanClaim(int progressId) => !IsProgressRewardClaimed(progressId) && completeCount >= progressRewards[progressId].count;
    public bool IsProgressRewardClaimed(int progressId) => _progressRewardClaimState[progressId] == "1";

    // ---- for the panels ----

    public int completeCount => _list.Count(quest => quest.claimed);
    public int totalCount => _list.Count;
    public List<DataQuestBase> GetQuestList() => [.. _list.Where(quest => !quest.claimed).OrderBy(quest => quest.isComplete ? 0 : 1)];
    public bool HasQuestComplete() =>
        _list.Exists(quest => quest.isReady) || Enumerable.Range(0, Math.Min(_progressRewardClaimState.Count, progressRewards.Count)).Any(CanClaim);
}
