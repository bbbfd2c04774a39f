using System.Xml.Serialization;

namespace Lampwarden.Framework;

/// <summary>A row of a table of outcomes with its percentage.</summary>
public interface ITavoXmlProb
{
    float prob { get; }
}

public interface ITavoXmlProb<T>
{
    T probType { get; }
}

/// <summary>An outcome and its percentage. A row below 0, or of 100, takes what the others leave.</summary>
public class TavoXmlProb<T> : ITavoXmlProb, ITavoXmlProb<T>
{
    [XmlAttribute] public T type;
    float _prob;

    public virtual T probType => type;
    [XmlAttribute] public virtual float prob { get => _prob; set => _prob = value; }

    public static TavoWeightEvent<T> CreateWeightEvent(TavoXmlProb<T>[] probs) => XmlProbs.Weigh(probs, p => p.prob, p => p.probType);
    public static TavoWeightEvent<T> CreateWeightEvent(ITavoXmlProb<T>[] probs) =>
        XmlProbs.Weigh(probs, p => ((ITavoXmlProb)p).prob, p => p.probType);
    public static TavoWeightEvent<ITavoXmlProb> CreateWeightEvent(ITavoXmlProb[] probs) => XmlProbs.Weigh(probs, p => p.prob, p => p);
}

/// <summary>A category with its weight and its own outcomes. Nothing uses it at present.</summary>
public class TavoXmlProb2L<T, C> where T : ITavoXmlProb, ITavoXmlProb<T> where C : struct
{
    [XmlAttribute] public C catagory;
    [XmlAttribute] public float prob;
    [XmlElement("Item")] public T[] items;

    public static TavoWeightEvent2L<T, C> CreateWeightEvent2L(TavoXmlProb2L<T, C>[] probs)
    {
        var table = TavoWeightEvent2L<T, C>.New();
        foreach (var row in probs)
        {
            var catagory = table.AddCatagory(row.catagory, row.prob);
            foreach (var item in row.items ?? []) catagory.AddEvent(item.probType, item.prob);
        }
        return table;
    }
}

static class XmlProbs
{
    public static TavoWeightEvent<T> Weigh<TRow, T>(TRow[] rows, Func<TRow, float> percentOf, Func<TRow, T> outcomeOf) where TRow : class
    {
        var table = TavoWeightEvent<T>.New();
        var left = 100f;
        TRow rest = null;
        foreach (var row in rows)
        {
            var percent = percentOf(row);
            if (percent is < 0 or > 99.99999f) rest = row;
            else if (percent > 0.00001f)
            {
                table.AddEvent(outcomeOf(row), percent);
                left -= percent;
            }
        }
        if (rest != null) table.AddEvent(outcomeOf(rest), left);
        return table;
    }
}
