using System.Globalization;
using System.Xml.Serialization;

namespace Lampwarden.Framework;

/// <summary>A single setting with its own element: &lt;NameMaxLength value="12"/&gt;.</summary>
public class TavoXmlField<T>
{
    [XmlAttribute] public T value;

    public TavoXmlField() { }
    public TavoXmlField(T v) => value = v;

    public static implicit operator T(TavoXmlField<T> field) => field.value;
}

/// <summary>A setting whose type is up to its reader. Anything that is not a number reads as 0.</summary>
public class TavoXmlField
{
    [XmlAttribute] public string value;

    [XmlIgnore] public int integer
    {
        get => int.TryParse(value, out var number) ? number : 0;
        set => this.value = value.ToString();
    }

    [XmlIgnore] public float number
    {
        get => float.TryParse(value, NumberStyles.Float, null, out var number) ? number : 0;
        set => this.value = value.ToString();
    }

    [XmlIgnore] public DateTime dateTime
    {
        get => TavoDateTime.StringToDateTime(value);
        set => this.value = TavoDateTime.DateTimeToString(value);
    }
}

/// <summary>A random whole number from min to max, both included, cut to a multiple of align.</summary>
public struct TavoXmlRangeInt
{
    [XmlAttribute] public int min, max, align;

    public readonly int randomValue => TavoGrowthFormulaCalc.Align(TavoRandom.Range(min, max + 1), align);
}

/// <summary>A random decimal number from min to max, cut to a multiple of align. Nothing uses it at present.</summary>
public struct TavoXmlRangeFloat
{
    [XmlAttribute] public float min, max;
    [XmlAttribute] public int align;

    public readonly float randomValue => TavoGrowthFormulaCalc.Align(TavoRandom.Range(min, max), align);
}

/// <summary>a and b times the inputs plus c; with one input b is the constant.</summary>
public struct TavoXmlLinearCompute
{
    [XmlAttribute] public float a, b, c;

    public readonly float Get(float x, float y) => c + (a * x + b * y);
    public readonly float Get(float x) => a * x + b;
}
