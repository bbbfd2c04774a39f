using static Lampwarden.Game.CharType;

namespace Lampwarden.Game;

/// <summary>How much stronger or weaker an attack is against each <see cref="DefenceType"/>, in percent.</summary>
public class AntiList
{
    public const int length = 8;
    public readonly float[] antiList = new float[length];

    public float this[int defenceType]
    {
        get => antiList[defenceType];
        set => antiList[defenceType] = value;
    }

    public AntiList Copy()
    {
        var copy = new AntiList();
        antiList.CopyTo(copy.antiList, 0);
        return copy;
    }
}

/// <summary>The <see cref="AntiList"/> as the part panels show it, with what characteristics add.</summary>
public class AntiListInfo
{
    // By bit of DamageType, from AntiMini to Quantum; columns are Mini, Light, Middle, Heavy, Super, Building, Shield, Armor.
    static readonly float[][] baseFactors =
    [
        [100, 0, 0, 0, 0, 0, 0, 0],
        [0, 100, 0, 0, 0, 0, 0, 0],
        [0, 0, 100, 0, 0, 0, 0, 0],
        [0, 0, 0, 100, 0, 0, 0, 0],
        [0, 0, 0, 0, 100, 0, 0, 0],
        [0, 0, 0, 0, 0, 100, 0, 0],
        [0, 0, 0, 0, 0, 0, 100, 0],
        [0, 0, 0, 0, 0, 0, 0, 100],
        [0, 0, 0, 0, -25, -50, 0, 0],
        [0, 0, 0, 0, -25, -50, -50, 50],
        [0, 0, 0, 0, -25, -50, 0, -50],
        [-25, -25, -25, -25, -50, -50, 75, 0],
        [25, 25, 25, 25, 25, -50, 0, 0],
    ];

    // A ship uses few kinds of damage, over and over.
    static readonly Dictionary<DamageType, float[]> _baseCache = [];

    public readonly PartAttributePercentArrayAnti anti = new(0);

    static float[] BaseOf(DamageType damageType)
    {
        if (_baseCache.TryGetValue(damageType, out var sums)) return sums;
        sums = new float[AntiList.length];
        for (var kind = 0; kind < baseFactors.Length; kind++)
        {
            if (((int)damageType >> kind + 1 & 1) == 0) continue;
            for (var i = 0; i < sums.Length; i++) sums[i] += baseFactors[kind][i];
        }
        return _baseCache[damageType] = sums;
    }

    public static void ApplyDefaultBase(AntiList list, DamageType damageType) => BaseOf(damageType).CopyTo(list.antiList, 0);
    public void LoadBase(DamageType damageType) => BaseOf(damageType).CopyTo(anti.baseArray, 0);

    public void LoadChar(Part part) => LoadChar(part, WeaponAntiMini, WeaponAntiAllHull);
    public void LoadCharSkill(Part part) => LoadChar(part, SkillAntiMini, SkillAntiAllHull);

    /// <summary>A talent raises the bonus that one-piece units have against some classes. It is the main user's, and helps no opponent.</summary>
    public void LoadCharSimpleUnit(Part part, DamageType damageType)
    {
        var isMainUsers = part.Get<Unit>() is { playerId: 0 };
        if (isMainUsers && KzTalentTechDefine.Get(KzTalentTechType.CommonAntiDamageAdd) is { } tech)
        {
            var bonus = tech.value * KzWorldData.talentTech.GetTech(tech.type);
            for (var hull = 0; hull <= (int)DefenceType.Heavy; hull++)
            {
                if (((int)damageType & (int)DamageType.AntiMini << hull) == 0) continue;
                part.charList.Add(new Characteristic(TalentTechCharProvider.inst, WeaponAntiMini + hull, bonus, CharScope.Global,
                    TalentTechCharProvider.Remark(), 0, ""));
            }
        }
        LoadChar(part);
    }

    // The eight types stand in the order of the classes. What counts for all hulls counts for no building, shield or plate.
    void LoadChar(Part part, CharType first, CharType allHulls)
    {
        for (var i = 0; i < AntiList.length; i++)
        {
            if (i <= (int)DefenceType.Super) anti.LoadChar(part, i, first + i, allHulls);
            else anti.LoadChar(part, i, first + i);
        }
    }

    public void Apply(AntiList list)
    {
        for (var i = 0; i < AntiList.length; i++) list[i] = anti.GetTotal(i);
    }

    public void Clear() => anti.Clear();

    public void ToInfoText(PartShowContentCollector collector)
    {
        if (anti.valid) collector.Add(anti);
    }
}
