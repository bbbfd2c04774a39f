using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The computer that plays the enemy's side. After an opening it looks at the lanes once a second and decides: take free
/// points, cast the skill, raid an empty lane, meet a threat, send a wave. What it buys is in Kz3PlayerAI.Buying.cs.
/// </summary>
public partial class Kz3PlayerAI
{
    const int laneCount = KzConst.battleKzMoveChannelCount, hardCheatLevel = 4;
    const float raidPause = 5, never = 99999;

    /// <summary>Ahead by more than this over all lanes, the computer goes easy.</summary>
    const float comfortableAdv = 0.15f;

    public readonly Kz2PlayerBuilding building;
    public readonly BaseSkill skill;
    public readonly Kz3Analysis analysis = new();
    public readonly AIPreference aiPreference;

    /// <summary>While the opening is played, nothing else is decided.</summary>
    public bool inOpenGambit = true;

    // Seconds until the next analysis, big wave, small wave, free points, and spending in an emergency.
    public float analysisTimer = 1, rushTimer, randomTimer, cheatTimer = 90, cheatAtRiskTimer = 30;
    public readonly float[] captureTimers = [raidPause, raidPause, raidPause];

    /// <summary>The size of the next small wave; a big one waits until there is more than that.</summary>
    public int randomBuildPoint;

    public int cheatBuildPoint;
    float cheatCycle = 90;
    bool wasCheatPutOff;

    public Kz3PlayerAI(Kz2PlayerBuilding building, BaseSkill skill, AIPreference aiPreference)
    {
        this.building = building;
        this.skill = skill;
        SortRosterByRole();
        this.aiPreference = new AIPreference
        {
            cheatLevel = KzSetting.IsHard() ? hardCheatLevel : aiPreference.cheatLevel,
            rushLevel = aiPreference.rushLevel switch { <= 0 => aiPreference.rushLevel, 1 => Roll(0, 1), _ => Roll(1, 2) },
        };
        if (cheatLevel > 0) building.buffSkillRecoverSpeedAdd += KzConst.battleAICheatSkillPointSpeedAdd * cheatLevel;
        if (KzSetting.IsHard())
        {
            building.recoverSpeed = KzConst.battleHardModeBuildPointSpeed;
            building.point = KzConst.battleHardModeInitBuildPoint;
        }

        SetNextRushBuild(0);
        SetNextCheatBuild();
        KzBattle.monoInstance.Run(Open(rushLevel < 1 ? 0 : Roll(1, 3)));
    }

    int cheatLevel => aiPreference.cheatLevel;
    int rushLevel => aiPreference.rushLevel;

    /// <summary>Throws a whole number; both ends are included.</summary>
    static int Roll(int least, int most) => TavoRandom.Range(least, most + 1);
    static bool Chance(int percent) => Roll(0, 99) < percent;
    static int AnyLane() => Roll(0, laneCount - 1);
    static int NextTo(int lane) => (lane + 1) % laneCount;
    static bool Holds(int lane) => Kz2BattleMain.instance.channelCaptures[lane].curOwn == Kz2ChannelCapture.Own.Enemy;

    IEnumerator Open(int opening)
    {
        int[] middleFirst = [1, 0, 2];
        yield return Wait.Seconds(2);
        switch (opening)
        {
            case 0:
                foreach (var lane in middleFirst) BuildUnitPoints(KzUnitPosition.Main, lane, 0, 2);
                break;
            case 1:
                foreach (var lane in middleFirst) BuildUnitPoints(KzUnitPosition.Main, lane, 3, 6);
                break;
            case 2:
                BuildUnitMax(KzUnitPosition.Main, 1);
                break;
            default:
                for (var lane = 0; lane < laneCount; lane++)
                    if (Roll(1, 3) == 1) BuildUnit(KzUnitPosition.Main, lane, 4, 6);
                break;
        }
        yield return Wait.Seconds(1);
        inOpenGambit = false;
    }

    public void OnUpdate()
    {
        if (inOpenGambit) return;
        var passed = Clock.Delta;
        analysisTimer -= passed;
        randomTimer -= passed;
        rushTimer -= passed;
        cheatTimer -= passed;
        cheatAtRiskTimer -= passed;
        for (var lane = 0; lane < laneCount; lane++) captureTimers[lane] -= passed;
        if (analysisTimer > 0) return;

        analysisTimer = 1;
        analysis.Analysis(KzBattle.chlUnits[1], KzBattle.chlUnits[0]);
        if (cheatTimer < 0) Cheat();
        if (WantsToCast()) Cast();
        if (HasUnit(KzUnitPosition.Speed, false)) RaidEmptyLanes();
        if (analysis.riskChl.Count > 0) MeetThreats();
        SendWaves();
    }

    // ---- timers ----

    /// <param name="pointDelay">0 draws anew; otherwise the wave is put off by the time it takes to earn that many points.</param>
    void SetNextRandomBuild(int pointDelay)
    {
        var income = building.realRecoverSpeed;
        if (pointDelay != 0)
        {
            randomTimer += pointDelay / income;
            return;
        }
        if (rushLevel is < -1 or > 2) return;
        randomBuildPoint = rushLevel switch { 1 => Roll(3, 5), 2 => Roll(3, 7), _ => 3 };

        // The more it saves for big waves, the rarer are the small ones.
        randomTimer = (rushLevel + 2) * randomBuildPoint / income;
    }

    void SetNextRushBuild(int pointDelay)
    {
        if (pointDelay != 0) rushTimer += pointDelay / building.realRecoverSpeed;
        else rushTimer = rushLevel switch { 2 => Roll(25, 39), 1 => Roll(15, 24), _ => Roll(6, 14) };
        SetNextRandomBuild(pointDelay);
    }

    // Level 0 gets a little for ever; a higher one gets much, until it loses a toss.
    void SetNextCheatBuild()
    {
        wasCheatPutOff = false;
        if (cheatLevel == 0) Schedule(30, 8);
        else if (cheatLevel > 0 && TavoRandom.ChooseInTwo()) Schedule(56 - cheatLevel, 12 + 3 * cheatLevel);
        else (cheatTimer, cheatBuildPoint) = (never, 0);

        void Schedule(float seconds, int points)
        {
            cheatTimer = cheatCycle = TavoRandom.GaussianDistribution(seconds, 1);
            cheatBuildPoint = points;
        }
    }

    // ---- decisions ----

    void Cheat()
    {
        var holdsMostLanes = Enumerable.Range(0, laneCount).Count(Holds) >= 2;
        var isAhead = analysis.totalAdv > comfortableAdv;
        if ((holdsMostLanes || isAhead) && !wasCheatPutOff)
        {
            wasCheatPutOff = true;
            cheatTimer = cheatCycle * 0.5f;
            return;
        }
        if (holdsMostLanes) cheatBuildPoint /= 2;
        if (isAhead) cheatBuildPoint /= 2;

        // Now and then a second helping goes into the stock.
        if (building.point + cheatBuildPoint <= building.maxPoint && Chance(33))
        {
            building.AddPoint(cheatBuildPoint);
            SetNextRushBuild(-cheatBuildPoint);
            SetNextCheatBuild();
        }

        var weakest = analysis.leastAdv;
        building.point += cheatBuildPoint;
        if (Chance(50) && cheatBuildPoint > 20)
        {
            BuildGroup(cheatBuildPoint / 2, weakest);
            BuildGroup(cheatBuildPoint - cheatBuildPoint / 2, NextTo(weakest));
        }
        else BuildGroup(cheatBuildPoint, weakest);
        SetNextCheatBuild();
    }

    bool WantsToCast()
    {
        if (skill == null || KzBattle.gameTimer < Kz2PlayerBuilding.skillCDFirst) return false;
        var enough = Roll(10, 19);
        var lead = 0;
        for (var lane = 0; lane < laneCount; lane++)
        {
            if (analysis.myData[lane].point < enough) return false;
            lead -= analysis.Gap(lane);
        }
        var isWinning = lead >= 10 || analysis.totalAdv > comfortableAdv || analysis.adv[analysis.leastAdv] > 0;
        var canPay = building.skillPoint > skill.skillPoint;
        return !isWinning && canPay && skill.GetSkillState() == SkillState.Ready && analysis.mostEnemyPoint >= 0;
    }

    void Cast()
    {
        skill.castChannel = analysis.mostEnemyPoint;
        if (skill.Cast()) building.skillPoint -= skill.skillPoint;
    }

    void RaidEmptyLanes()
    {
        for (var lane = 0; lane < laneCount; lane++)
        {
            if (captureTimers[lane] >= 0 || building.point <= 10 || analysis.oppData[lane].point > 3 || Holds(lane)) continue;
            var budget = Math.Min(building.point, Roll(3, 10));
            if (BuildUnitPoints(KzUnitPosition.Speed, lane, budget, -1) <= 0) continue;
            SetNextRushBuild(budget);
            captureTimers[lane] = raidPause;
        }
    }

    void MeetThreats()
    {
        var threat = 0f;
        foreach (var lane in analysis.riskChl) threat += analysis.Gap(lane);
        var cover = building.point / threat;
        if (cover < 0.35f || building.point < 4)
        {
            SpendInEmergency();
            return;
        }
        if (cover < 0.7f) BuildGroup(building.point, analysis.riskChl[0]);
        else foreach (var lane in analysis.riskChl) BuildGroup((int)(analysis.Gap(lane) / threat * building.point), lane);
        SetNextRushBuild(0);
    }

    void SpendInEmergency()
    {
        if (cheatAtRiskTimer > 0 || cheatLevel < 0) return;
        foreach (var lane in analysis.riskChl)
        {
            var gap = analysis.Gap(lane);
            BuildGroup(TavoRandom.Range(Budget(0.8f * gap), Budget(1.2f * gap)), lane);
        }
        cheatAtRiskTimer = TavoRandom.GaussianDistribution(45, 1);

        int Budget(float points) => (int)MathF.Ceiling(points + 0.1f * cheatLevel);
    }

    void SendWaves()
    {
        if (rushTimer <= 0)
        {
            if (building.point > randomBuildPoint) SendBigWave();
            else rushTimer = 0;
        }
        else if (randomTimer <= 0)
        {
            BuildGroup(Math.Min(randomBuildPoint, building.point), AnyLane());
            SetNextRandomBuild(0);
        }
    }

    void SendBigWave()
    {
        var stock = building.point;
        var lane = analysis.mostEnemyPointDiff >= 0 && TavoRandom.ChooseInTwo() ? analysis.mostEnemyPointDiff : AnyLane();
        if (stock > 19 && TavoRandom.ChooseInTwo())
        {
            BuildGroup(stock / 2, lane);
            BuildGroup(stock / 2 + 1, NextTo(lane));
        }
        else BuildGroup(stock, lane);
        SetNextRushBuild(0);
    }

    /// <summary>What it has in mind, for whoever tunes it.</summary>
    public string ToText() => string.Join('\n',
        "危险路:" + string.Concat(analysis.riskChl.Select(lane => lane + ",")),
        $"蓄兵等级:{rushLevel}作弊等级:{cheatLevel}",
        $"电:{building.point}/{building.realRecoverSpeed:G7}",
        $"技:{building.skillPoint}/{building.realSkillRecoverSpeed:G7}",
        $"小波骚扰CD: {randomTimer:F0}/{randomBuildPoint}",
        $"大波蓄兵CD: {rushTimer:F0}",
        $"周期作弊CD: {cheatTimer:F0}/{cheatBuildPoint}",
        $"危险作弊CD: {cheatAtRiskTimer:F0}");
}
