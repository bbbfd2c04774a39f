namespace Lampwarden.Game;

/// <summary>A chain moves on as soon as a quest is claimed and there is a next one.</summary>
public abstract class DtrlMajorQuest(DataMajorQuest data) : DtrlQuest
{
    public override DataQuestBase dataQuest => data;

    protected abstract InfoQuest next { get; }

    /// <summary>How far the player is with the present quest by what has been done already.</summary>
    protected abstract int reached { get; }

    /// <summary>How far the player is with a quest that has just begun.</summary>
    protected virtual int reachedAtStart => reached;

    // How servers and statistics know the quest.
    protected abstract string claimType { get; }
    protected abstract int questId { get; }
    protected abstract void Report();

    public override bool Refresh()
    {
        if (!data.claimed) return Reach(reached);
        if (!MoveOn()) return false;
        Write();
        return true;
    }

    protected bool Reach(int progress)
    {
        if (info == null || isComplete || progress <= data.progress) return false;
        data.progress = Math.Min(progress, info.count);
        Write();
        return true;
    }

    bool MoveOn()
    {
        if (next is not { } quest) return false;
        data.info = quest;
        data.claimed = false;
        data.progress = 0;
        data.progress = Math.Min(reachedAtStart, quest.count);
        return true;
    }

    void Write() => DataAPI.PlayerStates_SetStrOne(data.stateName, data.stateText);

    public override bool Claim(out List<IReward> rewardsGet)
    {
        rewardsGet = null;
        if (!data.isReady) return false;
        rewardsGet = CreateRewards();
        var id = questId;
        var diffcult = info.diffcult;
        if (!MoveOn()) data.claimed = true;
        Report();
        DataAPI.Quest_ClaimMajor(claimType, id, diffcult, rewardsGet, data.stateName, data.stateText);
        CheckBaseLevelUp(rewardsGet);
        return true;
    }
}

public class DtrlMajorQuestMission(DataMajorQuestMission data) : DtrlMajorQuest(data)
{
    protected override InfoQuest next
    {
        get
        {
            var missionId = info.missionId;
            return KzWorldData.missionPass.GetNextMission(ref missionId) ? InfoMajorQuestList.GetMission(info.diffcult, missionId) : null;
        }
    }

    protected override int reached => dataQuest.progress + (info.MissionPassCheck() ? 1 : 0);
    protected override string claimType => "MajorMission";
    protected override int questId => info.missionId;
    protected override void Report() => TavoAppTool.AnalyticsEvent("quest_claim_major", "quest_id", "mission_" + questId);

    public override bool OnGameWin(KzGameMode gameMode, int diffcult, int missionId, int star, int winCount, List<IReward> loots) =>
        Reach(dataQuest.progress + info.GameWinCheck(gameMode, diffcult, missionId, star, winCount, loots));
}

public class DtrlMajorQuestBaseLevel(DataMajorQuestBaseLevel data) : DtrlMajorQuest(data)
{
    protected override InfoQuest next =>
        info.paramInt < ConfigCommon._.PlayerBaseMaxLevel ? InfoMajorQuestList.GetBaseLevel(info.paramInt + 1) : null;
    protected override int reached => KzWorldData.playerBase.level >= info.paramInt ? 1 : 0;
    protected override int reachedAtStart => 0;
    protected override string claimType => "MajorBaseLevel";
    protected override int questId => info.paramInt;
    protected override void Report() => TavoAppTool.AnalyticsEvent("quest_claim_major", "quest_id", "level_" + questId);
}

public class DtrlMajorQuestGrowth(DataMajorQuestGrowth data) : DtrlMajorQuest(data)
{
    protected override InfoQuest next => InfoMajorQuestList.GetNextGrowth(info.paramInt);

    // A quest is about parts or about ships; the other sum is 0.
    protected override int reached => Math.Max(info.PartTotalCount(), info.UnitTotalCount());
    protected override string claimType => "MajorGrowth";
    protected override int questId => info.paramInt;
    protected override void Report() => TavoAppTool.AnalyticsEvent("quest_claim_growth", "quest_id", questId);

    public override bool OnPartChange() => info != null && Reach(info.PartTotalCount());
    public override bool OnUnitChange() => info != null && Reach(info.UnitTotalCount());
}
