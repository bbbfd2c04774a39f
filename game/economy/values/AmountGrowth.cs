using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An amount that grows with a level x and a second number y.</summary>
public class AmountGrowth : INaming
{
    [XmlAttribute] public GrowthFormula formula;
    [XmlAttribute("class")] public AmountClazz clazz;
    [XmlAttribute] public string type = "";
    [XmlAttribute] public string name { get => type; set => type = value; }
    [XmlAttribute] public float basic, addition2, addition;
    [XmlAttribute] public float addition1 { get => addition; set => addition = value; }

    IEnumerable<(Type Table, string Name)> INaming.Named => [(RewardClazzHelper.TableOf((RewardClazz)clazz), type)];

    readonly AmountChange amountChange = AmountChange.Create(AmountClazz.Account, "", 0);

    public int Calc(int x, int y) => (int)TavoGrowthFormulaCalc.Calc(formula, basic, addition, addition2, (float)x, y, 0f);
    public AmountChange Get(int x, int y) => AmountChange.Create(clazz, type, Calc(x, y));
    public AmountChange GetAmount0() => AmountChange.Create(clazz, type, 0);

    /// <summary>Always the same object, for lists that ask in every frame; the next call overwrites it.</summary>
    public AmountChange FastGet(int x, int y)
    {
        amountChange.clazz = clazz;
        amountChange.type = type;
        amountChange.amount = Calc(x, y);
        return amountChange;
    }
}

public class AmountGrowthList
{
    [XmlElement("Amount")] public List<AmountGrowth> amountGrowths = [];
    AmountChangeList amountChangeList;

    public AmountChangeList Get(int x, int y) => AmountChangeList.Create(amountGrowths.Select(g => g.Get(x, y)));
    public AmountChangeList GetAmount0() => AmountChangeList.Create(amountGrowths.Select(g => g.GetAmount0()));

    /// <summary>Always the same list; the next call overwrites it.</summary>
    public AmountChangeList FastGet(int x, int y)
    {
        amountChangeList ??= GetAmount0();
        for (var i = 0; i < amountGrowths.Count; i++) amountChangeList.amountChanges[i].CopyFrom(amountGrowths[i].FastGet(x, y));
        return amountChangeList;
    }
}
