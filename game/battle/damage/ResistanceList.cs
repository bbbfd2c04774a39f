using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>How a hull, a shield or a plate meets each kind of damage.</summary>
public class ResistanceList
{
    public readonly int[] resistanceList = new int[ResistanceListInfo.length];
    public readonly int[] absorptivityList = new int[ResistanceListInfo.length];
    public readonly int[] deflectionList = new int[ResistanceListInfo.length];
    public readonly bool[] immuneList = new bool[ResistanceListInfo.length];
    public readonly bool[] resistList = new bool[ResistanceListInfo.length];

    public int Resistance(DamageType type) => Of(type, resistanceList);
    public int Absorptivity(DamageType type) => Of(type, absorptivityList);
    public int Deflection(DamageType type) => Of(type, deflectionList);
    public bool Immune(DamageType type) => Of(type, immuneList);
    public bool Resist(DamageType type) => Of(type, resistList);

    // A hit of several kinds is met as the first of them.
    static T Of<T>(DamageType type, T[] list)
    {
        for (var i = 0; i < list.Length; i++)
            if (((int)type & (int)DamageType.Kinetic << i) != 0) return list[i];
        return default;
    }
}

/// <summary>The <see cref="ResistanceList"/> as the part panels show it; all of it comes from characteristics.</summary>
public class ResistanceListInfo
{
    public const int length = 5;
    public static readonly string[] types = ["Kinetic", "Energy", "Explosive", "Particle", "Quantum"];

    public readonly PartAttributeIntArray resistance = new("resistance", "Resistance", "DamageType", types);
    public readonly PartAttributeIntArray absorptivity = new("absorptivity", "Absorptivity", "DamageType", types);
    public readonly PartAttributeIntArray deflection = new("deflection", "Deflection", "DamageType", types);
    public readonly PartAttributeBoolArray immune = new("immune", "Immune", "DamageType", types);
    public readonly PartAttributeBoolArray resist = new("resist", "Resist", "DamageType", types);

    public void LoadUnit(Part part)
    {
        if (part == null) return;
        Clear();
        var resistsAll = part.charList.GetCharBool(ResistAll);
        for (var i = 0; i < length; i++)
        {
            resistance.LoadChar(part, i, ResistanceKinetic + i, ResistanceAll);
            immune.LoadChar(part, i, ImmuneKinetic + i);
            resist.LoadChar(part, i, resistsAll ? ResistAll : ResistKinetic + i);
        }
    }

    public void LoadShield(Part part)
    {
        Clear();
        for (var i = 0; i < length; i++)
        {
            resistance.LoadChar(part, i, ShieldResistanceKinetic + i, ShieldResistanceAll);
            immune.LoadChar(part, i, ShieldImmuneKinetic + i);
            absorptivity.LoadChar(part, i, ShieldAbsorptivityKinetic + i, ShieldAbsorptivityAll);
        }
    }

    public void LoadArmor(Part part)
    {
        Clear();
        for (var i = 0; i < length; i++)
        {
            resistance.LoadChar(part, i, ArmorResistanceKinetic + i, ArmorResistanceAll);
            immune.LoadChar(part, i, ArmorImmuneKinetic + i);
            deflection.LoadChar(part, i, ArmorDeflectionKinetic + i, ArmorDeflectionAll);
        }
    }

    void Clear()
    {
        resistance.Clear();
        absorptivity.Clear();
        deflection.Clear();
        immune.Clear();
        resist.Clear();
    }

    public void Apply(ResistanceList l)
    {
        for (var i = 0; i < length; i++)
        {
            l.resistanceList[i] = resistance.GetTotal(i);
            l.absorptivityList[i] = absorptivity.GetTotal(i);
            l.deflectionList[i] = deflection.GetTotal(i);
            l.immuneList[i] = immune.array[i];
            l.resistList[i] = resist.array[i];
        }
    }

    public void ToInfoText(PartShowContentCollector pi)
    {
        if (resistance.valid) pi.Add(resistance);
        if (absorptivity.valid) pi.Add(absorptivity);
        if (deflection.valid) pi.Add(deflection);
        if (immune.valid) pi.Add(immune);
        if (resist.valid) pi.Add(resist);
    }
}
