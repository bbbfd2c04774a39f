namespace Lampwarden.Framework;

public enum GrowthFormula { Normal, LevelUp, LevelUpQuality, ExpRequire, Accumulation1, Accumulation2 }

/// <summary>
/// How numbers of the tables grow with x, normally a level counted from 1, and a second index y such as quality.
/// Whole and decimal tables share the names, yet LevelUpQuality means another growth for each.
/// </summary>
public static class TavoGrowthFormulaCalc
{
    public static int Calc(GrowthFormula formula, int basic, int addition, int addition2, int x, int y, int align)
    {
        var p = x - 1;
        return formula switch
        {
            GrowthFormula.Normal => basic + addition * x + addition2 * y,
            GrowthFormula.LevelUp => basic + addition * p + addition2 * y,
            GrowthFormula.LevelUpQuality => basic + addition * addition2 * p * (y + 1),
            GrowthFormula.ExpRequire => (int)((basic + addition * p) * MathF.Pow(addition2, p)),
            GrowthFormula.Accumulation1 => basic + addition * (x * (x + 1) / 2),
            GrowthFormula.Accumulation2 => basic + addition2 * x + addition * (x * p / 2),
            _ => 0,
        };
    }

    public static float Calc(GrowthFormula formula, float basic, float addition, float addition2, float x, float y, float align)
    {
        var p = x - 1;
        return formula switch
        {
            GrowthFormula.Normal => basic + addition * x + addition2 * y,
            GrowthFormula.LevelUp => basic + addition * p + addition2 * y,
            GrowthFormula.LevelUpQuality => basic + p * (addition + addition2 * y),
            GrowthFormula.ExpRequire => (basic + addition * p) * MathF.Pow(addition2, p),
            GrowthFormula.Accumulation1 => basic + addition * x * (x + 1) * 0.5f,
            GrowthFormula.Accumulation2 => basic + addition2 * x + addition * x * p * 0.5f,
            _ => 0,
        };
    }

    public static int CalcAlign(GrowthFormula formula, int basic, int addition, int addition2, int x, int y, int align) =>
        Align(Calc(formula, basic, addition, addition2, x, y, align), align);

    public static float CalcAlign(GrowthFormula formula, float basic, float addition, float addition2, float x, float y, float align) =>
        Align(Calc(formula, basic, addition, addition2, x, y, align), align);

    /// <summary>The next multiple of a towards zero; a step below 1 changes nothing.</summary>
    public static int Align(int v, int a) => a >= 1 ? a * (v / a) : v;

    public static float Align(float v, float a) => a > 0 ? (int)(v / a) * a : v;
}
