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
    }

    public static class ImmuneConfig
    {
        public static int condition = 40;
    }

    public static class ResistConfig
    {
        public static int resistProbFactor = 100, resistProbBase = 10;
        public static float resistHDAffect = 0.5f;
    }

    public static class AbsorbConfig
    {
        public static int absorptivityProbFactor = 100, absorptivityRateFactor = 100;
        public static int absorptivityProbBase = 5, absorptivityRateBase = 30;
        public static float absorptivityHDAffect = 0.5f, absorptivityScaleOnEnergyExplosive, absorptivityScaleOnParticle;
    }

    public static class DeflectConfig
    {
        public static int deflectionProbFactor = 100, deflectionProbBase = 5;
        public static int blockProbFactor = 100, blockProbBase = 75;
        public static int realDefenceRateBase = 40, realDefenceRateFactor = 100;
        public static int hullDamageTransmittanceReduceBase, hullDamageTransmittanceReduceFactor = 100;
        public static float deflectionHDAffect = 0.5f;
    }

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
