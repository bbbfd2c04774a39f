using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Luck for those who had none: each draw adds points, and once there are enough, a draw may turn into one from a
/// better table; the more points, the sooner. Then the luck rests for some hours. Points, the end of the rest and the number
/// of successes stand in a named state of the player, which the request that ends the battle or the purchase writes.
/// </summary>
public abstract class DtrlPlayerStateGoodLuck
{
    readonly string stateName, logName;

    /// <summary>The points at which it may first happen, and the chance in percent at that number.</summary>
    protected int pointNeed;
    protected float prob;

    int curPoint;
    long total;
    DateTime nextGLTime;
    int goodLuckCount;

    protected DtrlPlayerStateGoodLuck(string stateName, string logName)
    {
        this.stateName = stateName;
        this.logName = "GoodLuck " + logName;
        curPoint = KzWorldData.states.GetInt(stateName);
        nextGLTime = KzWorldData.states.GetStr(stateName).Split(',') is [var end, var count] && long.TryParse(count, out total)
            ? TavoNetworkTime.StringToMoment(end)
            : TavoNetworkTime.time;
    }

    /// <summary>Successes of this controller alone.</summary>
    public int GetGoodLuckCount() => goodLuckCount;

    /// <param name="longest">In hours. An end beyond it was written by a clock that was ahead, and does not count.</param>
    protected bool IsResting(float longest)
    {
        var left = nextGLTime.Since(TavoNetworkTime.time).TotalHours;
        var rests = left > 0 && left <= longest;
        if (rests) TavoLog.Debug($"{logName}: no reach GLTime, nextGLTime={nextGLTime}");
        return rests;
    }

    protected bool Draw(int step, float cdHourMin, float cdHourMax)
    {
        curPoint += step;
        TavoLog.Debug($"{logName}: Step={step}");
        if (curPoint < pointNeed) return false;
        if (!TavoProbabilityFloat.FastNewAndTest(prob * ((float)curPoint / pointNeed), 100)) return false;
        var hours = TavoRandom.Range(cdHourMin, cdHourMax);
        curPoint = 0;
        nextGLTime = TavoNetworkTime.time.MinutesLater(hours * 60);
        total++;
        goodLuckCount++;
        TavoLog.Debug($"{logName}: Well done, total={total},hourAdd={hours},nextGLTime={nextGLTime}");
        return true;
    }

    /// <summary>Takes points away after something rare that came by itself.</summary>
    protected void Reduce(float scale)
    {
        curPoint = (int)(curPoint * scale);
        TavoLog.Debug($"{logName}: Reduce,point={curPoint}");
    }

    public void AS_SetState(Json reqData)
    {
        var set = KzWorldData.states.ChangeTo(stateName, curPoint, $"{TavoNetworkTime.MomentToString(nextGLTime)},{total}");
        if (set.needSet) KzWorldData.states.AS_SetValue(set, reqData);
    }
}

/// <summary>For what bosses drop. The harder the battle for the player, the more points it gives.</summary>
public class DtrlPlayerStateGoodLuckBattleDrop(bool isBattleKz, KzBattleLoot loot)
    : DtrlPlayerStateGoodLuck(isBattleKz ? "GoodLuckN_Battle_Kz" : "GoodLuckN_Battle_Cruise", "BattleDrop")
{
    const int undecided = -1;

    int step = undecided;

    /// <param name="useMax">For battles that are not played: each counts as a hard one.</param>
    public bool CheckGoodLuck(bool useMax)
    {
        // Not every battle can bring such luck.
        if (loot.goodLuckDrop is not { } config || IsResting(config.cdHourMax)) return false;
        if (step == undecided)
        {
            pointNeed = config.point;
            prob = config.prob;
            var own = ConfigCLevel.Get_GoodLuckPlayerBaseLevel();
            step = useMax ? config.stepMax : Step(config, own, loot.CLevel);
            TavoLog.Debug($"GoodLuck BattleDrop: Init, step={step},playerCLevel={own},CLevel={loot.CLevel}");
        }
        return step != 0 && Draw(step, config.cdHourMin, config.cdHourMax);
    }

    /// <summary>The points for a battle of this level: none below a window around the player's own level, the most above it.</summary>
    public static int Step(ConfigGoodLuckDrop config, int own, int battle)
    {
        var low = Math.Clamp(own + config.CLevelRelativeReqMin, 0, 100);
        var high = Math.Clamp(own + config.CLevelRelativeMax, 0, 100);
        if (battle < low || low == high && battle == low) return 0;
        if (battle > high) return config.stepMax;
        return (int)(config.stepMin + (config.stepMax - config.stepMin) * Math.Clamp((battle - low) / (high - low), 0, 1));
    }

    public void ReduceGoodLuck()
    {
        if (loot.goodLuckDrop is { } config) Reduce(config.reduceScale);
    }
}

/// <summary>For chests, each kind with a state of its own.</summary>
public class DtrlPlayerStateGoodLuckOpenChest : DtrlPlayerStateGoodLuck
{
    public const string
        stateName_GoodLuckOpenPartChest = "GoodLuckN_Chest_Part",
        stateName_GoodLuckOpenPartChestBill = "GoodLuckN_Chest_BillPart",
        stateName_GoodLuckOpenBlueprintChest = "GoodLuckN_Chest_Blueprint",
        stateName_GoodLuckOpenBlueprintChestBill = "GoodLuckN_Chest_BillBlueprint",
        stateName_GoodLuckOpenDoubleRewardChest = "GoodLuckN_Chest_DoubleReward",
        stateName_GoodLuckOpenFreeVedioChest = "GoodLuckN_Chest_FreeVedio";

    readonly ConfigGoodLuckOpenChest config;

    public DtrlPlayerStateGoodLuckOpenChest(string stateName, ConfigGoodLuckOpenChest configGoodLuck) : base(stateName, "OpenChest")
    {
        config = configGoodLuck;
        pointNeed = config.point;
        prob = config.prob;
    }

    public bool CheckGoodLuck() => !IsResting(config.cdHourMax) && Draw(config.step, config.cdHourMin, config.cdHourMax);
    public void ReduceGoodLuck() => Reduce(config.reduceScale);
}
