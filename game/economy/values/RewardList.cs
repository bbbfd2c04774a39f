namespace Lampwarden.Game;

/// <summary>All that is handed out at once.</summary>
public class RewardList : List<IReward>
{
    public RewardList() { }
    public RewardList(IEnumerable<IReward> rewards) : base(rewards.Where(reward => reward != null)) { }

    public bool isAnyOverMaxLimit => Exists(reward => reward.isOverMaxLimit);

    public bool IsAnyOverMaxLimit(out string message)
    {
        message = "";
        foreach (var reward in this)
            if (reward.IsOverMaxLimit(out message)) return true;
        return false;
    }

    public void Reset() => ForEach(reward => reward.Reset());

    /// <summary>Leaves only what can be counted, each thing once with its sum.</summary>
    public void Summary()
    {
        var sums = new List<IReward>();
        foreach (var reward in this)
            if (RewardClazzHelper.IsAmountType(reward.clazz) && !sums.Exists(sum => sum.Merge(reward))) sums.Add(reward);
        Clear();
        AddRange(sums);
    }
}
