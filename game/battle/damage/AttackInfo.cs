using System.Numerics;

namespace Lampwarden.Game;

/// <summary>The damage of one hit, on its way from a weapon, a skill or a buff to what it strikes.</summary>
public partial class AttackInfo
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

    // The projectile's speed, turn rate and range; -1 leaves them to the projectile.
    public float bulletSpeed = -1, bulletRotateSpeed = -1, bulletDistance = -1;
    public MissileType missileType = MissileType.Normal;
    public float aoeRadius;
    public string hitEffect = "", aoeEffect = "";
    public UnitType ignoreUnitType;
    public bool armorIgnore, shieldIgnore, dodgeIgnore, shieldAbsorptivityIgnore, armorDeflectionIgnore;

    /// <summary>The copy that the attacker's buffs may change for one hit. Every hit overwrites it.</summary>
    public AttackInfo infoAE;

    /// <summary>The packet without buffs that this one was made from.</summary>
    public AttackInfo infoOrign;

    public Unit targetLocked;

    /// <summary>The destination of a missile that is sent to a place.</summary>
    public Vector2 positionDest;

    public Part srcPart;
    public Skill srcSkill;
    public Buff srcBuff;
    public float genericLevel;

    /// <summary>Off for the follow-up hits of buffs, which would otherwise set each other off for ever.</summary>
    public bool triggerAttackEffect = true;

    public bool IsIgnore(UnitType type) => (type & ignoreUnitType) != 0;
    public bool IsIgnore(Unit unit) => IsIgnore(unit.unitType);

    /// <summary>The copy shares the anti factors and everything else that the packet points to.</summary>
    public AttackInfo Copy() => (AttackInfo)MemberwiseClone();

    /// <summary>Copies everything into a packet that is there already.</summary>
    public void CopyTo(AttackInfo dst)
    {
        MiniCopyTo(dst);
        dst.damageType = damageType;
        dst.damageMode = damageMode;
        dst.attackModeDesc = attackModeDesc;
        dst.hsType = hsType;
        dst.antiList = antiList;
        dst.dsc = dsc;
        dst.armorDestroyAddPercent = armorDestroyAddPercent;
        dst.missileType = missileType;
        dst.hitEffect = hitEffect;
        dst.aoeEffect = aoeEffect;
        dst.infoAE = infoAE;
        dst.infoOrign = infoOrign;
        dst.targetLocked = targetLocked;
        dst.positionDest = positionDest;
        dst.srcPart = srcPart;
        dst.srcSkill = srcSkill;
        dst.srcBuff = srcBuff;
        dst.genericLevel = genericLevel;
    }

    /// <summary>Copies what buffs can change.</summary>
    public void MiniCopyTo(AttackInfo dst)
    {
        dst.attack = attack;
        dst.armorPenetration = armorPenetration;
        dst.defencePenetration = defencePenetration;
        dst.resistancePenetration = resistancePenetration;
        dst.critProb = critProb;
        dst.fArmorPenetration = fArmorPenetration;
        dst.fDefencePenetration = fDefencePenetration;
        dst.fResistancePenetration = fResistancePenetration;
        dst.fCritProb = fCritProb;
        dst.hs = hs;
        dst.critAttackAddPercent = critAttackAddPercent;
        dst.hitStrengthAddPercent = hitStrengthAddPercent;
        dst.bulletSpeed = bulletSpeed;
        dst.bulletRotateSpeed = bulletRotateSpeed;
        dst.bulletDistance = bulletDistance;
        dst.aoeRadius = aoeRadius;
        dst.triggerAttackEffect = triggerAttackEffect;
        dst.ignoreUnitType = ignoreUnitType;
        dst.dodgeIgnore = dodgeIgnore;
        dst.shieldIgnore = shieldIgnore;
        dst.armorIgnore = armorIgnore;
        dst.armorDeflectionIgnore = armorDeflectionIgnore;
        dst.shieldAbsorptivityIgnore = shieldAbsorptivityIgnore;
    }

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
