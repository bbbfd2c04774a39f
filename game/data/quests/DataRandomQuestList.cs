using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The places for random quests. A claimed quest is soon followed by another.</summary>
public class DataRandomQuestList : IPulledData
{
    public const string dataTarget = "randomQuests";
    const float secondsBetweenRefills = 3;

    public readonly List<DataRandomQuest> list = [];

    /// <summary>Scripts set it to hold new quests back for a while.</summary>
    public DateTime refreshTime = TavoDateTime.NO_INIT_DATETIME;

    public void FillData(ITavoRequest request) => FillDataFromRsp(request);

    public void FillDataFromRsp(ITavoRequest request)
    {
        if (request.dataRsp.Find(dataTarget) is not { } places) return;
        list.Clear();
        if (places is { IsArray: true, Count: 0 }) GameClient.SetRspDataParseError("DataRandomQuestList.FillDataFromRsp", request, "length==0");
        else if (!KzWorldData.FillEach(request.dataRsp, dataTarget, "DataRandomQuestList.FillDataFromRsp",
            entry => list.Add(new DataRandomQuest(entry)))) list.Clear();
    }

    public int validCount => list.Count(quest => quest.isValid);
    public bool HasQuest(QuestType type) => list.Exists(quest => quest.isValid && quest.info.quest == type);

    public void Refresh()
    {
        foreach (var quest in list) quest.dtrl.Refresh();
        if (TavoNetworkTime.time.Since(refreshTime).TotalSeconds > secondsBetweenRefills) RefreshList();
    }

    /// <summary>Fills empty places, as many as the player may have now.</summary>
    public void RefreshList()
    {
        var created = new List<DataRandomQuest>();
        while (validCount < ConfigQuest._.RandomQuestCount && list.Find(quest => !quest.isValid) is { } place && RandomQuestCreate.NewRandom(place))
            created.Add(place);
        if (created.Count > 0) DataAPI.RandomQuest_Refresh(created);
    }

    public void AS_Progress(DataRandomQuest quest, int progress, Json reqData)
    {
        reqData.Add("randomQuestProgress", new Json { { "old", quest.progress }, { "id", quest.id }, { "p", progress } });
        quest.progress = progress;
    }

    public void AS_ProgressRewardClaim(DataRandomQuest quest, int progress, Json reqData) => AS_Progress(quest, progress, reqData);

    public bool AS_Claim(DataRandomQuest quest, Json reqData)
    {
        if (!quest.isValid || !quest.isComplete)
        {
            TavoLog.Error("DataRandomQuest.Claim: Exception to data control");
            return false;
        }
        reqData.Add("randomQuestClaim", new Json { { "oldp", quest.progress }, { "oldc", quest.claimed }, { "id", quest.id } });
        quest.claimed = true;
        quest.isValid = false;
        return true;
    }

    public void DP_Save(List<DataRandomQuest> quests, Json reqData)
    {
        var entries = reqData.ArrayOf(dataTarget);
        foreach (var quest in quests) entries.Add(quest.ToJson());
    }
}
