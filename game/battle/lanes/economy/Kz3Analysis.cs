using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How the lanes stand for one side: where it is ahead, and where it is about to be overrun.</summary>
public class Kz3Analysis
{
    const int laneCount = KzConst.battleKzMoveChannelCount, noLane = -1;
    const int flagshipStrength = 30, threatMargin = 3;

    /// <summary>One side's ships in one lane. Their progress is 0 on their start line and 1 at the other base.</summary>
    public class ChlForce
    {
        /// <summary>The strength of the side's ships in the lane.</summary>
        public int point;
        public int count;
        public float maxDisRate, averageDisRate;

        internal void Count(TavoLinkedList<KzUnitAI> ships)
        {
            point = 0;
            count = 0;
            maxDisRate = 0;
            var progressSum = 0f;
            foreach (var ai in ships)
            {
                if (ai == null || ai.unit == null || ai.unit.isSpecial || ai.isOtherUnit) continue;
                var progress = ProgressOf(ai.unit);
                point += StrengthOf(ai.unit);
                count++;
                maxDisRate = Math.Max(maxDisRate, progress);
                progressSum += progress;
            }
            averageDisRate = count == 0 ? 0 : progressSum / count;
        }

        static float ProgressOf(Unit unit)
        {
            var forward = unit.playerId == 0 ? unit.position.Y : -unit.position.Y;
            return (forward + KzConst.battleKzStartPosY) / (KzConst.battleKzBasePosY + KzConst.battleKzStartPosY);
        }

        static int StrengthOf(Unit unit)
        {
            if (KzUnitConfigDefine.Get(unit.unitName) is { } config) return Maths.Round(config.strength);
            return unit is AssembleUnit ? flagshipStrength : 0;
        }
    }

    public readonly ChlForce[] myData = [new(), new(), new()], oppData = [new(), new(), new()];

    /// <summary>How far the side is ahead in each lane: from -1, where only the other side has ships, to 1.</summary>
    public readonly float[] adv = new float[laneCount];

    /// <summary>The lanes in which the other side is near the base and stronger, the worst first.</summary>
    public readonly List<int> riskChl = [];

    // The lane where the side does worst, the one where the enemy is strongest, and the one where the enemy's lead is greatest; -1 for none.
    public int leastAdv = noLane, mostEnemyPoint = noLane, mostEnemyPointDiff = noLane;

    public float totalAdv => adv[0] + adv[1] + adv[2];

    /// <summary>By how much the other side is stronger in a lane.</summary>
    public int Gap(int lane) => oppData[lane].point - myData[lane].point;

    public void Analysis(TavoLinkedList<KzUnitAI>[] myChlUnits, TavoLinkedList<KzUnitAI>[] oppChlUnits)
    {
        leastAdv = 0;
        mostEnemyPoint = noLane;
        mostEnemyPointDiff = noLane;
        for (var lane = 0; lane < laneCount; lane++)
        {
            myData[lane].Count(myChlUnits[lane]);
            oppData[lane].Count(oppChlUnits[lane]);
            var (own, other) = (myData[lane].point, oppData[lane].point);
            adv[lane] = own + other == 0 ? 0 : (float)(own - other) / (own + other);

            if (adv[lane] < adv[leastAdv]) leastAdv = lane;
            if (other > (mostEnemyPoint == noLane ? 0 : oppData[mostEnemyPoint].point)) mostEnemyPoint = lane;
            if (Gap(lane) > (mostEnemyPointDiff == noLane ? 0 : Gap(mostEnemyPointDiff))) mostEnemyPointDiff = lane;
        }

        // Equal threats must not always be answered from the left.
        riskChl.Clear();
        var first = TavoRandom.Range(0, laneCount);
        for (var i = 0; i < laneCount; i++) AddIfThreatened((first + i) % laneCount);
    }

    void AddIfThreatened(int lane)
    {
        var isFleetNear = oppData[lane].averageDisRate > 0.7f && adv[lane] <= -0.25f;
        var isFrontAtBase = oppData[lane].maxDisRate > 0.85f && adv[lane] <= -0.333f;
        if (Gap(lane) <= threatMargin || !(isFleetNear || isFrontAtBase)) return;

        var place = 0;
        while (place < riskChl.Count && adv[riskChl[place]] <= adv[lane]) place++;
        riskChl.Insert(place, lane);
    }
}
