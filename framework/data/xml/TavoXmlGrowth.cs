using System.Xml.Serialization;
using static Lampwarden.Framework.TavoGrowthFormulaCalc;

namespace Lampwarden.Framework;

/// <summary>A whole number that grows with x, normally a level counted from 1, and a second index y.</summary>
public struct TavoXmlValueGrowthInt
{
    [XmlAttribute] public int basic, addition, addition2;
    [XmlAttribute] public GrowthFormula formula;
    [XmlAttribute] public int align;

    /// <summary>A second name under which tables may give the first increment.</summary>
    [XmlAttribute] public int addition1 { readonly get => addition; set => addition = value; }

    public readonly int Get(int x, int y) => Get(formula, x, y);
    public readonly float Get(float x, float y) => Get(formula, x, y);
    public readonly int Get(GrowthFormula formula, int x, int y) => Calc(formula, basic, addition, addition2, x, y, align);
    public readonly float Get(GrowthFormula formula, float x, float y) =>
        Calc(formula, (float)basic, (float)addition, (float)addition2, x, y, (float)align);
}

public struct TavoXmlValueGrowthFloat
{
    [XmlAttribute] public float basic, addition, addition2;
    [XmlAttribute] public GrowthFormula formula;
    [XmlAttribute] public int align;

    [XmlAttribute] public float addition1 { readonly get => addition; set => addition = value; }

    public readonly float Get(float x, float y) => Get(formula, x, y);
    public readonly float Get(int x, int y) => Get(formula, (float)x, y);
    public readonly int GetInt(int x, int y) => GetInt(formula, x, y);
    public readonly float Get(GrowthFormula formula, float x, float y) => Calc(formula, basic, addition, addition2, x, y, (float)align);
    public readonly float Get(GrowthFormula formula, int x, int y) => Get(formula, (float)x, y);
    public readonly int GetInt(GrowthFormula formula, int x, int y) => (int)Get(formula, (float)x, y);
}

/// <summary>A random number between two that grow. Draws of whole numbers give the upper one only when both are the same.</summary>
public struct TavoXmlValueGrowthRangeInt
{
    [XmlAttribute] public int align;
    [XmlElement("Max")] public TavoXmlValueGrowthInt max;
    [XmlElement("Min")] public TavoXmlValueGrowthInt min;

    readonly int Step => align >= 1 ? align : max.align;

    public readonly int Get(int x, int y) => Align(TavoRandom.Range(min.Get(x, y), max.Get(x, y)), Step);

    /// <summary>No draw gives more.</summary>
    public readonly int Most(int x, int y) => Align(Math.Max(min.Get(x, y), max.Get(x, y)), Step);
    public readonly float Get(float x, float y) => Align((int)TavoRandom.Range(min.Get(x, y), max.Get(x, y)), Step);
    public readonly int Get(GrowthFormula formula, int x, int y) =>
        Align(TavoRandom.Range(min.Get(formula, x, y), max.Get(formula, x, y)), Step);
    public readonly float Get(GrowthFormula formula, float x, float y) =>
        Align((int)TavoRandom.Range(min.Get(formula, x, y), max.Get(formula, x, y)), Step);
}

/// <summary>
/// A decimal number between two that grow. Only the forms with a formula of their own fall back to the step of the maximum. Nothing
/// uses it at present.
/// </summary>
public struct TavoXmlValueGrowthRangeFloat
{
    [XmlAttribute] public int align;
    [XmlElement("Max")] public TavoXmlValueGrowthFloat max;
    [XmlElement("Min")] public TavoXmlValueGrowthFloat min;

    readonly int Step => align >= 1 ? align : max.align;

    public readonly float Get(float x, float y) => Align(TavoRandom.Range(min.Get(x, y), max.Get(x, y)), (float)align);
    public readonly float Get(int x, int y) => Get((float)x, y);
    public readonly int GetInt(int x, int y) => (int)Get((float)x, y);
    public readonly float Get(GrowthFormula formula, float x, float y) => Align((int)Draw(formula, x, y), Step);
    public readonly float Get(GrowthFormula formula, int x, int y) => Align(Draw(formula, x, y), (float)Step);
    public readonly int GetInit(GrowthFormula formula, int x, int y) => (int)Get(formula, x, y);

    readonly float Draw(GrowthFormula formula, float x, float y) => TavoRandom.Range(min.Get(formula, x, y), max.Get(formula, x, y));
}
