using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The constants of all damage and recovery.</summary>
[XmlRoot("BattleCalc")]
public class ConfigBattleCalc
{
    public TavoXmlField<float> UnitRecoveryStopOnDamage, ArmorRecoveryStopOnDamage, ShieldRecoveryStopOnDamage;
    public TavoXmlField<float> ArmorRecoveryFactorInRepair, ShieldRecoveryFactorInRepair;
    [Range(0, 100)] public TavoXmlField<float> DodgeMaxLimit, CritProbMaxLimit;
    public TavoXmlField<float> DefaultCritAttackAddPercent, ResistanceAffectCritAttack;
    public TavoXmlField<float> AbsorptivityHDAffect, DeflectionHDAffect, ResistHDAffect;
    public TavoXmlField<float> DodgeScaleOnEnergyExplosive, AbsorptivityScaleOnEnergyExplosive, AbsorptivityScaleOnParticle;

    // What ratings are divided by.
    [Range(1, 10_000)] public TavoXmlField<int> ResistanceFactor, CritProbFactor, PenetrationFactor, ResistanceCritFactor;
    [Range(1, 10_000)] public TavoXmlField<int> AbsorptivityRateFactor, AbsorptivityProbFactor, ResistProbFactor, DeflectionProbFactor;
    [Range(1, 10_000)] public TavoXmlField<int> DeflectionBlockProbFactor, RealDefenceRateFactor, HullDamageTransmittanceReduceFactor;

    [Range(0, 100)] public TavoXmlField<int> AbsorptivityRateBase, AbsorptivityProbBase, ResistProbBase, DeflectionProbBase;
    [Range(0, 100)] public TavoXmlField<int> DeflectionBlockProbBase, RealDefenceRateBase, HullDamageTransmittanceReduceBase;
    public TavoXmlField<int> ImmuneCondition;
    public TavoXmlField<float> ArmorRealDefenceBaseRate, ArmorHullDamageTransmittance, AbsorptivityRateDHFactor, AbsorptivityProbDHFactor;
    [XmlArrayItem("AttackModeDesc"), Length(6, 6)] public TavoXmlField<float>[] HitStrengthCoefficient;

    // Seconds without recovery after a hit. Plain fields, since every hurt unit reads them in every frame.
    public static float unitRecoveryStopOnDamage, armorRecoveryStopOnDamage, shieldRecoveryStopOnDamage;
    public static float armorRecoveryFactorInRepair, shieldRecoveryFactorInRepair;

    public static ConfigBattleCalc _;

    public static bool Init() => TableFile.Load<ConfigBattleCalc>("Data/Config", "BattleCalc", table =>
    {
        _ = table;
        unitRecoveryStopOnDamage = table.UnitRecoveryStopOnDamage;
        armorRecoveryStopOnDamage = table.ArmorRecoveryStopOnDamage;
        shieldRecoveryStopOnDamage = table.ShieldRecoveryStopOnDamage;
        armorRecoveryFactorInRepair = table.ArmorRecoveryFactorInRepair;
        shieldRecoveryFactorInRepair = table.ShieldRecoveryFactorInRepair;
        AttackCalc.ApplyConfig();
    });
}
