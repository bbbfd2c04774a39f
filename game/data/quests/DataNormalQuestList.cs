namespace Lampwarden.Game;

/// <summary>All quests that are not daily: the three long chains and the random ones.</summary>
public class DataNormalQuestList : CountingQuests
{
    public DataRandomQuestList randomList { get; private set; }
    public readonly DataMajorQuestMission majorMission = new();
    public readonly DataMajorQuestBaseLevel majorBaseLevel = new();
    public readonly DataMajorQuestGrowth majorGrowth = new();

    public bool OnDataLoaded()
    {
        randomList = KzWorldData.randomQuests;
        return majorMission.LoadFromState() & majorBaseLevel.LoadFromState() & majorGrowth.LoadFromState();
    }

    public void CheckBaseLevel() => majorBaseLevel.dtrl.Refresh();

    public void Refresh()
    {
        randomList.Refresh();
        majorBaseLevel.dtrl.Refresh();
        majorMission.dtrl.Refresh();
        majorGrowth.dtrl.Refresh();
    }

    // ---- for the panels; the growth quest has one of its own ----

    static int Rank(DataQuestBase quest) => (quest.isComplete ? -2 : 0) - (quest.isMajor ? 1 : 0);

    public List<DataQuestBase> GetQuestList() =>
    [
        .. new DataQuestBase[] { majorBaseLevel, majorMission }.Where(quest => !quest.claimed)
        .Concat(randomList.list.Where(quest => quest.isValid)).OrderBy(Rank),
    ];

    public bool HasQuestComplete() =>
        majorMission.isReady || majorBaseLevel.isReady || randomList.list.Exists(quest => quest.isReady);
    public bool IsGrowthQuestOver() => majorGrowth.isOver;

    // ---- what happens in the game ----

    protected override IEnumerable<DataQuestBase> counting => [.. randomList?.list ?? [], majorMission];
    public override void OnPartChange() => majorGrowth.dtrl.OnPartChange();
    public override void OnUnitChange() => majorGrowth.dtrl.OnUnitChange();
}
