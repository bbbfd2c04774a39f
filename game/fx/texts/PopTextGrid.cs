using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>What a floating text has added to the counts of its cell, and takes away again when it is gone.</summary>
/// <param name="number">Its magnitude, where that was added to the cell's sum.</param>
/// <param name="step">Texts of one cell stop at five heights in turn; this is its own.</param>
public readonly record struct PopTextGridUse(bool isNumber, int number, int typeIndex, int pos, int step = 0)
{
    /// <summary>The use of a text that is not counted.</summary>
    public static readonly PopTextGridUse invaild = new(false, 0, -1, -1);

    public bool isValid => pos >= 0;
}

/// <summary>
/// Counts the floating texts of each kind in each cell of the field, and says which are worth showing where many are
/// shown already: new peaks, and numbers that are large among their neighbours.
/// </summary>
sealed class PopTextGrid
{
    public const int popCountMapSize = 50, popCountMapGridWidth = 200, startX = -5000, startY = -5000;
    public const int heights = 5;
    const int cellCount = popCountMapSize * popCountMapSize;

    /// <summary>Seconds after which a peak counts only half.</summary>
    const float peakHalfLife = 3;

    struct Tally
    {
        public int countNumber, countString, maxNumber, hisMaxNumber;
        public long sumNumber;
        public float hisMaxNumberTime;
    }

    readonly Tally[,] tallies = new Tally[cellCount, BattleTextPopManager.slotCount];
    readonly int[] nextStep = new int[cellCount];

    // The next height for words. They are wider than a cell, so those of a whole row take turns.
    readonly int[] nextWordStep = new int[popCountMapSize];

    /// <summary>
    /// The cell of a point; -1 above and below the grid. Beside the grid, a point is counted at the other end of the next row.
    /// </summary>
    public static int CellOf(Vector3 p)
    {
        var column = Maths.ToInt((p.X - startX) / popCountMapGridWidth);
        var row = Maths.ToInt((p.Y - startY) / popCountMapGridWidth);
        var cell = column + (long)popCountMapSize * row;
        return cell is >= 0 and < cellCount ? (int)cell : -1;
    }

    /// <summary>Counts the number in, or gives an invalid use when it is not worth showing.</summary>
    public PopTextGridUse AdmitNumber(int cell, int slot, int number, bool isLimited)
    {
        ref var tally = ref tallies[cell, slot];
        var magnitude = isLimited ? Math.Abs(number) : 0;
        if (isLimited && !IsWorthShowing(ref tally, magnitude)) return PopTextGridUse.invaild;
        tally.countNumber++;
        tally.sumNumber += magnitude;
        tally.maxNumber = Math.Max(tally.maxNumber, magnitude);
        if (magnitude > tally.hisMaxNumber) (tally.hisMaxNumber, tally.hisMaxNumberTime) = (magnitude, Clock.Now);
        return new PopTextGridUse(true, magnitude, slot, cell, TakeStep(ref nextStep[cell]));
    }

    public PopTextGridUse AdmitText(int cell, int slot, bool isLimited)
    {
        ref var tally = ref tallies[cell, slot];
        if (isLimited && tally.countString > ConfigSystem._.BattleTextPopGridP1) return PopTextGridUse.invaild;
        tally.countString++;
        return new PopTextGridUse(false, 0, slot, cell, TakeStep(ref nextWordStep[cell / popCountMapSize]));
    }

    public void Release(PopTextGridUse use)
    {
        ref var tally = ref tallies[use.pos, use.typeIndex];
        if (!use.isNumber)
        {
            tally.countString--;
            return;
        }
        tally.countNumber--;
        tally.sumNumber -= use.number;
        // The largest number leaves. The second largest is not known, so the average of the rest stands in for it.
        if (use.number > 0 && use.number >= tally.maxNumber)
            tally.maxNumber = tally.countNumber == 0 ? 0 : (int)(tally.sumNumber / tally.countNumber);
    }

    static bool IsWorthShowing(ref Tally tally, int magnitude)
    {
        var limits = ConfigSystem._;
        if (tally.countNumber < limits.BattleTextPopGridP1) return true;
        while (tally.hisMaxNumber > 0 && Clock.Now - tally.hisMaxNumberTime > peakHalfLife)
        {
            tally.hisMaxNumber /= 2;
            tally.hisMaxNumberTime += peakHalfLife;
        }
        if (magnitude > tally.hisMaxNumber) return true;
        if (tally.countNumber >= limits.BattleTextPopGridP4) return false;
        var average = tally.sumNumber / tally.countNumber;
        return magnitude > limits.BattleTextPopGridP2 * tally.maxNumber || magnitude > limits.BattleTextPopGridP3 * average;
    }

    static int TakeStep(ref int next)
    {
        var step = next;
        next = (step + 1) % heights;
        return step;
    }
}
