using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Sends the enemy's ships of a breakthrough. A fifth stands in the way from the start; the rest comes as the flagships advance.</summary>
public class KzBattleSimpleEnemyBuild : Component
{
    const int shareInTheWay = 5, shipsOfSender = 30;

    /// <summary>A ship is due a little before its mark, so that the last one comes before the bosses wake.</summary>
    const float lead = 0.9f;

    /// <summary>From this mark on ships come without a random delay.</summary>
    const float hurryMark = 0.7f;

    const float nearestY = -1500, farthestY = -300;

    public class UnitBuild
    {
        public DataGenericUnit unitInfo;

        /// <summary>How many ships stand in the way, how many are to come, and how many have.</summary>
        public int preCount, count, createCount;

        /// <summary>The progress at which the next is due, and the step to the one after it.</summary>
        public float p, interval;
    }

    public readonly List<UnitBuild> unitBuildList = [];

    static KzBattleSimpleMain battle => KzBattleSimpleMain.instance;

    public void AddUnitInfo(DataGenericUnit unitInfo, int count)
    {
        if (unitInfo == null) return;
        if (SimpleUnitDefine.GetItem(unitInfo.name) == null)
        {
            TavoLog.Error($"Create UnitCreateInfo fail [{unitInfo.name}] SimpleUnitDefine get fail");
            return;
        }

        var inTheWay = Math.Max(count, 1) / shareInTheWay;
        var toCome = Math.Max(count, 1) - inTheWay;
        var senders = (toCome - 1) / shipsOfSender + 1;
        var build = new UnitBuild { unitInfo = unitInfo, preCount = inTheWay, count = toCome, interval = (float)senders / toCome };
        unitBuildList.Add(build);
        for (var i = 0; i < senders; i++) Run(Send(build));
    }

    static IEnumerator Send(UnitBuild build)
    {
        while (!battle.isMainUnitStart) yield return null;
        while (build.createCount < build.count)
        {
            while (battle.progress <= lead * build.p) yield return null;
            if (build.p < hurryMark) yield return Wait.Seconds(TavoRandom.Range(0f, 1f));
            battle.CreateEnemyUnit(build.unitInfo, false, 0);
            build.p += build.interval;
            build.createCount++;
        }
    }

    public void Precreate()
    {
        foreach (var build in unitBuildList) Run(StandInTheWay(build));
    }

    static IEnumerator StandInTheWay(UnitBuild build)
    {
        for (var i = 0; i < build.preCount; i++)
        {
            battle.CreateEnemyUnit(build.unitInfo, true, TavoRandom.Range(nearestY, farthestY));
            yield return null;
        }
    }

    public bool IsAllComplete() => unitBuildList.TrueForAll(build => build.createCount >= build.count);
}

/// <summary>The player's ships of a breakthrough. They cost nothing: each kind comes as a squadron, and then has to be waited for.</summary>
public class KzBattleSimplePlayerBuild : Component
{
    /// <summary>A squadron is worth at most this many points.</summary>
    const int budget = 15;

    /// <summary>One that would be larger comes in halves, twice as often.</summary>
    const int largestSquadron = 10;

    const float cooldown = 30, shipGap = 0.15f;

    public class UnitBuild
    {
        public DataGenericUnit unitInfo;
        public int count;

        /// <summary>Seconds until the squadron is ready, and from one launch to the next.</summary>
        public float cdTimer, cdDuration;
    }

    public readonly List<UnitBuild> unitBuildList = [];

    public void AddUnitInfo(DataGenericUnit unitInfo)
    {
        if (unitInfo == null) return;
        var isDefined = SimpleUnitDefine.GetItem(unitInfo.name) != null;
        if (!isDefined || KzUnitConfigDefine.Get(unitInfo.name) is not { } config)
        {
            TavoLog.Error($"Create UnitCreateInfo fail [{unitInfo.name}] {(isDefined ? "KzUnitConfigDefine" : "SimpleUnitDefine")} get fail");
            return;
        }
        var (count, seconds) = Squadron(Math.Max(config.buildPoint, config.buildSkillPoint));
        unitBuildList.Add(new UnitBuild { unitInfo = unitInfo, count = count, cdDuration = seconds });
    }

    public static (int Count, float Cooldown) Squadron(int price)
    {
        var count = price == 0 ? 0 : budget / price;
        if (count < 0) count = 1;
        return count > largestSquadron ? ((count + 1) / 2, cooldown / 2) : (count, cooldown);
    }

    public bool IsReady(int idx) => unitBuildList[idx].cdTimer <= 0;

    /// <summary>How much of a squadron's cooldown is left: 1 just after a launch, 0 when it is ready.</summary>
    public float GetCooldownProgress(int idx) => unitBuildList[idx].cdTimer / unitBuildList[idx].cdDuration;

    public void CreateUnit(int idx)
    {
        var build = unitBuildList[idx];
        build.cdTimer = build.cdDuration;
        Run(Launch(build));
    }

    static IEnumerator Launch(UnitBuild build)
    {
        for (var i = 0; i < build.count; i++)
        {
            KzBattleSimpleMain.instance.CreatePlayerUnit(build.unitInfo);
            yield return Wait.Seconds(shipGap);
        }
    }

    protected override void Frame()
    {
        foreach (var build in unitBuildList) build.cdTimer = Math.Max(build.cdTimer - Clock.Delta, 0);
    }
}
