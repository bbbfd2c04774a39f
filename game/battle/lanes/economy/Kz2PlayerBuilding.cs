using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One side's purse and hangar in a lane battle. Build points are spent; skill points are only tied up while the ship lives,
/// and leave no room for new ones meanwhile. Flagships cost nothing, but come one at a time.
/// </summary>
public class Kz2PlayerBuilding
{
    /// <summary>Seconds before the next flagship after one has gone, and before the first.</summary>
    public const float customUnitCD = 5, customUnitCDFirst = 15;

    /// <summary>Seconds before a base skill can be cast for the first time.</summary>
    public const float skillCDFirst = 20;

    const float launchGap = 0.2f, sweepInterval = 0.1f;

    public int playerId;
    public BaseSkill baseSkill;

    // The side's points. Whoever adds to them may go beyond the caps; the next frame cuts them back.
    public int point = 6, skillPoint = 6, skillPointHold;
    public int maxPoint = 30, skillMaxPoint = 30;

    // The build points that the side earns in a second, and what adds to them.
    public float recoverSpeed, captureRecoverSpeedAdd, buffRecoverSpeedAdd, techRecoverSpeedAdd;
    public float skillRecoverSpeed, captureSkillRecoverSpeedAdd, buffSkillRecoverSpeedAdd, techSkillRecoverSpeedAdd;
    public bool disableRecover;

    /// <summary>The share of its income that the enemy gets while one of its bosses lives.</summary>
    public float rocoverScaleOnBoss;

    // The roster, by slot. An empty slot has no info.
    public readonly List<DataGenericUnit> unitInfos = [];
    public readonly List<int> unitBuildPoint = [], unitBuildSkillPoint = [];

    /// <summary>How many of a slot's ships may live at once, 0 for any number; and how many do or are about to.</summary>
    public readonly List<int> unitLimitCount = [], unitLimitCounter = [];

    /// <summary>The flagships that are still to come.</summary>
    public readonly List<int> customUnitList = [];
    public int customUnitCount;
    public CustomUnit currentCustomUnit;
    public float customUnitCreateCDTimer, customUnitCreateCDDuration;

    /// <summary>A ship that ties up skill points or a place of its slot. Its unit is null when the battle refused it.</summary>
    readonly record struct Holder(Unit Unit, int Life, int Slot, int SkillPoint)
    {
        public bool IsGone => Unit == null || Unit.isDie || Unit.life != Life;
    }

    protected readonly record struct Purchase(int Slot, int Lane, int Count, float DropX);

    readonly List<Holder> holders = [];

    // The fraction of the next point that has grown so far.
    float recover, skillRecover;
    float updateTimer;

    public float realRecoverSpeed => disableRecover ? 0 : recoverSpeed + captureRecoverSpeedAdd + techRecoverSpeedAdd + buffRecoverSpeedAdd;

    public float realSkillRecoverSpeed =>
        disableRecover ? 0 : skillRecoverSpeed + captureSkillRecoverSpeedAdd + techSkillRecoverSpeedAdd + buffSkillRecoverSpeedAdd;

    // ---- before the battle ----

    public void Init(int playerId, int initPoint, float recoverSpeed, int initSkillPoint, float skillRecoverSpeed,
        BaseSkill baseSkill, float rocoverScaleOnBoss)
    {
        this.playerId = playerId;
        this.baseSkill = baseSkill;
        this.rocoverScaleOnBoss = rocoverScaleOnBoss;
        point = initPoint;
        this.recoverSpeed = recoverSpeed;
        recover = 0;
        skillPoint = initSkillPoint;
        this.skillRecoverSpeed = skillRecoverSpeed;
        skillRecover = 0;
        customUnitCreateCDTimer = customUnitCreateCDDuration = customUnitCDFirst;
    }

    public void AddUnitInfo(DataGenericUnit unitInfo)
    {
        var config = unitInfo == null ? new KzUnitConfig() : ConfigOf(unitInfo.name);
        unitInfos.Add(unitInfo);
        unitBuildPoint.Add(config.buildPoint);
        unitBuildSkillPoint.Add(config.buildSkillPoint);
        unitLimitCount.Add(config.limitCount);
        unitLimitCounter.Add(0);
    }

    static KzUnitConfig ConfigOf(string name)
    {
        if (SimpleUnitDefine.GetItem(name) != null && KzUnitConfigDefine.Get(name) is { } config) return config;
        TavoLog.Error($"Create UnitCreateInfo fail [{name}]");
        return new KzUnitConfig { buildPoint = 1 };
    }

    /// <summary>For the computer's side nothing is free: the computer divides its budgets by the prices.</summary>
    public void PriceForComputer()
    {
        for (var slot = 0; slot < unitBuildPoint.Count; slot++) unitBuildPoint[slot] = Math.Max(unitBuildPoint[slot], 1);
    }

    public void SetCustomUnit(List<int> customUnitInUse)
    {
        customUnitList.AddRange(customUnitInUse.Where(id => id > 0));
        customUnitCount = customUnitList.Count;
    }

    public void ApplyTalents(DataTalentTechList talents)
    {
        techRecoverSpeedAdd = Worth(KzTalentTechType.CommonBuildPointRecoverAdd);
        techSkillRecoverSpeedAdd = Worth(KzTalentTechType.CommonSkillPointRecoverAdd);
        point += (int)Worth(KzTalentTechType.CommonBuildPointInit);

        float Worth(KzTalentTechType talent) => (KzTalentTechDefine.Get(talent)?.value ?? 0) * talents.GetTech(talent);
    }

    // ---- what the battle allows ----

    /// <summary>False for a filled slot whose ships may not be launched here.</summary>
    public virtual bool Allows(int idx) => Kz2BattleMain.instance.IsDefenceTypeLimit(SimpleUnitDefine.GetDefenceType(unitInfos[idx].name));

    /// <summary>Flagship and skill stay locked until the first lesson has been fought.</summary>
    public virtual bool allowsFlagshipAndSkill => KzWorldData.userState.HasTutorial("T1", false);

    public virtual float firstSkillDelay => skillCDFirst;

    // ---- income ----

    public void AddPoint(int pointAdd) => point = Math.Min(point + pointAdd, maxPoint);

    public void OnUpdate()
    {
        if (KzBattle.isGameStop) return;
        var share = playerId == 1 && KzBattle.statistics.enemy1BossAlive > 0 ? rocoverScaleOnBoss : 1;
        for (recover += realRecoverSpeed * Clock.Delta * share; recover > 1; recover--) point++;
        for (skillRecover += realSkillRecoverSpeed * Clock.Delta * share; skillRecover > 1; skillRecover--) skillPoint++;
        point = Math.Min(point, maxPoint);
        skillPoint = Math.Min(skillPoint, skillMaxPoint - skillPointHold);

        if (!isCustomUnitJoined) customUnitCreateCDTimer = Math.Max(customUnitCreateCDTimer - Clock.Delta, 0);

        updateTimer -= Clock.Delta;
        if (updateTimer >= 0) return;
        updateTimer = sweepInterval;
        ReleaseWhatTheDeadHeld();
    }

    void ReleaseWhatTheDeadHeld()
    {
        for (var i = holders.Count - 1; i >= 0; i--)
        {
            var holder = holders[i];
            if (!holder.IsGone) continue;
            holders.RemoveAt(i);
            skillPointHold -= holder.SkillPoint;
            if (HasLimit(holder.Slot)) unitLimitCounter[holder.Slot]--;
        }
    }

    // ---- buying ----

    /// <summary>Whether a ship is paid for in skill points, which it also is when its two prices are equal.</summary>
    public bool IsSkillUnit(int idx) => unitBuildSkillPoint[idx] >= unitBuildPoint[idx];

    // The price of a ship of that slot, in the slot's own currency.
    public int PriceOf(int idx) => IsSkillUnit(idx) ? unitBuildSkillPoint[idx] : unitBuildPoint[idx];
    public int StockFor(int idx) => IsSkillUnit(idx) ? skillPoint : point;

    bool HasLimit(int idx) => unitLimitCount[idx] > 0;
    public bool IsLimit(int index) => HasLimit(index) && unitLimitCounter[index] >= unitLimitCount[index];
    public int MaxBuildCount(int idx) => PriceOf(idx) == 0 ? 0 : StockFor(idx) / PriceOf(idx);

    /// <summary>
    /// Buys ships of a slot for a lane. A single one starts at <paramref name="offsetX"/>; a group spreads over the lane, one
    /// after another, and is as large as the points allow. A count of 0 buys one.
    /// </summary>
    /// <returns>How many were asked for; 0 when a single one is too dear.</returns>
    public int CreateUnit(int idx, int channelIdx, int count, float offsetX)
    {
        if (KzBattle.isGameStop || idx < 0 || idx >= unitInfos.Count) return 0;
        var order = new Purchase(idx, channelIdx, count, offsetX);
        if (Pay(idx)) Launch(order, isFirst: true);
        else if (count == 1) return 0;

        for (var i = 1; i < count; i++)
            if (Pay(idx)) KzBattle.monoInstance.Run(LaunchLater(order, i * launchGap));
        return Math.Max(count, 1);
    }

    bool Pay(int idx)
    {
        var price = PriceOf(idx);
        if (StockFor(idx) < price) return false;
        if (IsSkillUnit(idx)) (skillPoint, skillPointHold) = (skillPoint - price, skillPointHold + price);
        else point -= price;
        if (HasLimit(idx)) unitLimitCounter[idx]++;
        return true;
    }

    IEnumerator LaunchLater(Purchase order, float delay)
    {
        yield return Wait.Seconds(delay);
        Launch(order, isFirst: false);
    }

    protected virtual Unit Spawn(Purchase order, bool isFirst) =>
        Kz2BattleMain.instance.CreateUnit(playerId, unitInfos[order.Slot], order.Lane, 0, false, order.Count == 1 ? order.DropX : 0, false);

    void Launch(Purchase order, bool isFirst)
    {
        var unit = Spawn(order, isFirst);
        var idx = order.Slot;
        var held = IsSkillUnit(idx) ? PriceOf(idx) : 0;
        if (held > 0 || HasLimit(idx)) holders.Add(new Holder(unit, unit != null ? unit.life : 0, idx, held));
    }

    // ---- flagships ----

    public bool isCustomUnitJoined => currentCustomUnit != null;
    public bool isCustomUnitReady => customUnitCreateCDTimer <= 0;
    public bool isNoneCustomUnit => currentCustomUnitCount == 0;
    public int currentCustomUnitCount => customUnitList.Count + (isCustomUnitJoined ? 1 : 0);
    public int currentCustomUnitId => isCustomUnitJoined ? launchedCustomUnitId : customUnitList.FirstOrDefault();

    /// <summary>How much of the flagships' cooldown is left: 1 when it begins, 0 when it is over.</summary>
    public float custsomUnitRatio => customUnitCreateCDTimer / customUnitCreateCDDuration;

    int launchedCustomUnitId;

    public bool CanCreateCustomUnit => customUnitList.Count > 0 && isCustomUnitReady && !isCustomUnitJoined;

    public void CreateCustomUnit(int channelIdx, float offsetX)
    {
        if (!CanCreateCustomUnit) return;
        launchedCustomUnitId = customUnitList[0];
        customUnitList.RemoveAt(0);
        currentCustomUnit = SpawnCustomUnit(launchedCustomUnitId, channelIdx, offsetX);
        customUnitCreateCDTimer = customUnitCreateCDDuration = customUnitCD;
    }

    protected virtual CustomUnit SpawnCustomUnit(int id, int lane, float x) => Kz2BattleMain.instance.CreateCustomUnit(playerId, id, lane, 0, x);
}
