using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The five stat points of a ship and what they are worth.</summary>
public class StatPoint
{
    public const int statCount = 5;
    public const int Stat1 = 0, Stat2 = 1, Stat3 = 2, Stat4 = 3, Stat5 = 4;

    public readonly int[] statPoints = new int[statCount];

    public float GetGainPercent(StatGainType type)
    {
        var sum = 0f;
        for (var stat = 0; stat < statCount; stat++)
            foreach (var item in InfoStatGain.Get(stat).items)
                if (item.type == type) sum += item.percent * statPoints[stat];
        return sum;
    }

    /// <summary>Fixed amounts count only beside percentages.</summary>
    public float GetGainFloat(float baseValue, StatGainType type)
    {
        float sum = 0, fix = 0;
        for (var stat = 0; stat < statCount; stat++)
        {
            foreach (var item in InfoStatGain.Get(stat).items)
            {
                if (item.type != type) continue;
                sum += item.percent * statPoints[stat];
                fix += item.fix * statPoints[stat];
            }
        }
        return sum > 0 ? fix + sum * baseValue * 0.01f : 0;
    }

    public int GetGainInt(float baseValue, StatGainType type) => (int)GetGainFloat(baseValue, type);

    /// <summary>An attack gains from what raises all attacks and from what raises its kinds.</summary>
    public int GetAttackGain(int baseValue, DamageType type)
    {
        var sum = 0f;
        for (var stat = 0; stat < statCount; stat++)
            foreach (var item in InfoStatGain.Get(stat).items)
                if (Raises(item.type, type)) sum += item.percent * statPoints[stat];
        return sum > 0 ? (int)(sum * baseValue * 0.01f) : 0;
    }

    public string GetGainTextPerPoint(int id) => GainText(id, 1);
    public string GetGainTextTotal(int id) => GainText(id, statPoints[id]);

    static string GainText(int stat, int points) => string.Join("\n", InfoStatGain.Get(stat).items.Select(item =>
    {
        var line = TavoLocalization.Get("StatGain", item.type.ToString());
        if (item.percent > 0) line += $" +{AttributeValueFmt.F(item.percent * points)}%";
        if (item.fix > 0) line += $" +{AttributeValueFmt.F(item.fix * points)}";
        return line;
    }));

    static bool Raises(StatGainType gain, DamageType type) => gain == StatGainType.Attack ||
        gain is >= StatGainType.AttackKinetic and <= StatGainType.AttackQuantum
        && ((int)type & (int)DamageType.Kinetic << gain - StatGainType.AttackKinetic) != 0;
}
