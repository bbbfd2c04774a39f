namespace Lampwarden.Game;

/// <summary>The battle's rule book: what ratings are worth. The numbers come from the battle table.</summary>
public static partial class AttackCalc
{
    public static int resistanceFactor = 100;
    public static int resistanceCritFactor = 200;
    public static float dodgeMaxLimit = 80;
    public static float critProbMaxLimit = 90;
    public static float defaultCritAttackAddPercent = 100;
    public static readonly float[] hitStrengthCoefficient = [1, 2, 1.5f, 1, 1.5f, 1];    // by AttackModeDesc
    public static int critProbFactor = 100;
    public static int penetrationFactor = 100;

    public static class DodgeConfig
    {
        public static float dodgeScaleOnEnergyExplosive = 0.9f;

        public static float Get(DamageType type) => (type & DamageType.Explosive) != 0 ? dodgeScaleOnEnergyExplosive : 1;
    }

    public static class ImmuneConfig
    {
        public static int condition = 40;
    }

    public static class ResistConfig
    {
        public static int resistProbFactor = 100, resistProbBase = 10;
        public static float resistHDAffect = 0.5f;

        public static float GetProb(int resistance, DamageType type, int hs, int rawDefence) =>
            Steadiness(resistHDAffect, hs, rawDefence) * (resistance + resistProbBase) / (resistance + resistProbFactor) * 100;
    }

    public static class AbsorbConfig
    {
        public static int absorptivityProbFactor = 100, absorptivityRateFactor = 100;
        public static int absorptivityProbBase = 5, absorptivityRateBase = 30;
        public static float absorptivityHDAffect = 0.5f, absorptivityScaleOnEnergyExplosive, absorptivityScaleOnParticle;

        public static float GetProb(int absorptivity, DamageType type, int hs, int rawDefence) =>
            Share(ScaleOn(type) * absorptivity, absorptivityProbBase, absorptivityProbFactor, hs, rawDefence) * 100;

        public static float GetRate(int absorptivity, DamageType type, int hs, int rawDefence) =>
            Share(ScaleOn(type) * absorptivity, absorptivityRateBase, absorptivityRateFactor, hs, rawDefence);

        static float Share(float rating, int start, int factor, int hs, int rawDefence) =>
            Steadiness(absorptivityHDAffect, hs, rawDefence) * (rating + start) / (rating + factor);

        static float ScaleOn(DamageType type)
        {
            if ((type & (DamageType.Energy | DamageType.Explosive)) != 0) return absorptivityScaleOnEnergyExplosive;
            return (type & DamageType.Particle) != 0 ? absorptivityScaleOnParticle : 1;
        }
    }

    public static class DeflectConfig
    {
        public static int deflectionProbFactor = 100, deflectionProbBase = 5;
        public static int blockProbFactor = 100, blockProbBase = 75;
        public static int realDefenceRateBase = 40, realDefenceRateFactor = 100;
        public static int hullDamageTransmittanceReduceBase, hullDamageTransmittanceReduceFactor = 100;
        public static float deflectionHDAffect = 0.5f;

        /// <summary>The share of its armour that a plate keeps however worn it is.</summary>
        public static float GetRealDefenceRate(int deflection, DamageType type) =>
            (float)(deflection + realDefenceRateBase) / (deflection + realDefenceRateFactor);

        /// <summary>When a hit breaks through: the share of it that the plate still keeps from the hull.</summary>
        public static float GetHullDamageTransmittanceReduce(int deflection, DamageType type) =>
            (float)(deflection + hullDamageTransmittanceReduceBase) / (deflection + hullDamageTransmittanceReduceFactor);

        public static float GetProbDeflect(int deflection, DamageType type, int hs, int rawDefence) =>
            Steadiness(deflectionHDAffect, hs, rawDefence) * (deflection + deflectionProbBase) / (deflection + deflectionProbFactor) * 100;

        public static float GetProbBlock(int deflection, DamageType type) =>
            (float)(deflection + blockProbBase) / (deflection + blockProbFactor) * 100;
    }

    // How much of a chance is left against a hit: all of it while the defence is as strong as the hit, 1 - affect when it is far weaker.
    static float Steadiness(float affect, int hs, int defence) =>
        hs + defence == 0 ? 1 : Math.Min(1, affect * 2 * defence / (hs + defence) + (1 - affect));

    /// <summary>Takes the numbers of the battle table once it is loaded.</summary>
    public static void ApplyConfig()
    {
        var c = ConfigBattleCalc._;
        resistanceFactor = c.ResistanceFactor;
        resistanceCritFactor = c.ResistanceCritFactor;
        dodgeMaxLimit = c.DodgeMaxLimit;
        critProbMaxLimit = c.CritProbMaxLimit;
        defaultCritAttackAddPercent = c.DefaultCritAttackAddPercent;
        for (var i = 0; i < hitStrengthCoefficient.Length; i++) hitStrengthCoefficient[i] = c.HitStrengthCoefficient[i];
        critProbFactor = c.CritProbFactor;
        penetrationFactor = c.PenetrationFactor;
        DodgeConfig.dodgeScaleOnEnergyExplosive = c.DodgeScaleOnEnergyExplosive;
        ImmuneConfig.condition = c.ImmuneCondition;
        ResistConfig.resistProbFactor = c.ResistProbFactor;
        ResistConfig.resistProbBase = c.ResistProbBase;
        ResistConfig.resistHDAffect = c.ResistHDAffect;
        AbsorbConfig.absorptivityProbFactor = c.AbsorptivityProbFactor;
        AbsorbConfig.absorptivityRateFactor = c.AbsorptivityRateFactor;
        AbsorbConfig.absorptivityProbBase = c.AbsorptivityProbBase;
        AbsorbConfig.absorptivityRateBase = c.AbsorptivityRateBase;
        AbsorbConfig.absorptivityHDAffect = c.AbsorptivityHDAffect;
        AbsorbConfig.absorptivityScaleOnEnergyExplosive = c.AbsorptivityScaleOnEnergyExplosive;
        AbsorbConfig.absorptivityScaleOnParticle = c.AbsorptivityScaleOnParticle;
        DeflectConfig.deflectionProbFactor = c.DeflectionProbFactor;
        DeflectConfig.deflectionProbBase = c.DeflectionProbBase;
        DeflectConfig.blockProbFactor = c.DeflectionBlockProbFactor;
        DeflectConfig.blockProbBase = c.DeflectionBlockProbBase;
        DeflectConfig.realDefenceRateBase = c.RealDefenceRateBase;
        DeflectConfig.realDefenceRateFactor = c.RealDefenceRateFactor;
        DeflectConfig.hullDamageTransmittanceReduceBase = c.HullDamageTransmittanceReduceBase;
        DeflectConfig.hullDamageTransmittanceReduceFactor = c.HullDamageTransmittanceReduceFactor;
        DeflectConfig.deflectionHDAffect = c.DeflectionHDAffect;
    }
}
