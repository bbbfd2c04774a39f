namespace Lampwarden.Game;

/// <summary>The damage of one hit, on its way from a weapon, a skill or a buff to what it strikes.</summary>
public class AttackInfo
{
    public const float DEFAULT_DSC = 0.5f;

    public DamageType damageType;
    public DamageMode damageMode;
    public AttackModeDesc attackModeDesc;
    public AttackHSType hsType;
    public AntiList antiList = new();
    public int attack;

    /// <summary>Seconds between the ticks of lasting damage.</summary>
    public float dsc = DEFAULT_DSC;
    public int armorPenetration, defencePenetration, resistancePenetration, critProb;
    public float critAttackAddPercent, hitStrengthAddPercent, armorDestroyAddPercent;

    // What the ratings above are worth; see CalcF.
    public float fArmorPenetration, fDefencePenetration, fResistancePenetration, fCritProb;
    public int hs;

    // -1: as the projectile has it.
    public float bulletSpeed = -1, bulletRotateSpeed = -1, bulletDistance = -1;
    public MissileType missileType = MissileType.Normal;
    public float aoeRadius;
    public string hitEffect = "", aoeEffect = "";
    public UnitType ignoreUnitType;
    public bool armorIgnore, shieldIgnore, dodgeIgnore, shieldAbsorptivityIgnore, armorDeflectionIgnore;

    public Part srcPart;
    public float genericLevel;

    /// <summary>Turns the ratings into chances and fractions, and the attack into its strength against defences.</summary>
    public void CalcF()
    {
        fCritProb = (float)critProb / (critProb + AttackCalc.critProbFactor) * 100;
        fArmorPenetration = Fraction(armorPenetration);
        fDefencePenetration = Fraction(defencePenetration);
        fResistancePenetration = Fraction(resistancePenetration);
        var speedClass = hsType == AttackHSType._None ? (int)attackModeDesc : (int)hsType;
        hs = (int)(AttackCalc.hitStrengthCoefficient[speedClass] * attack);
    }

    static float Fraction(int rating) => rating >= 1 ? (float)rating / (rating + AttackCalc.penetrationFactor) : 0;
}
