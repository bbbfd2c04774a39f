namespace Lampwarden.Game;

/// <summary>The sums over a ship's parts that its panel shows and that skills may grow with.</summary>
public enum UnitSummaryAttrType
{
    Dps, DpsHeavy, DpsHeavyMax, DpsHeavyAverage, DpsLight, DpsLightMax, DpsLightAverage,
    Dph, DphHeavy, DphHeavyMax, DphHeavyAverage, DphLight, DphLightMax, DphLightAverage,
    HitStrength, HitStrengthHeavy, HitStrengthHeavyMax, HitStrengthLight, HitStrengthLightMax,
    Armor, ArmorMax, ArmorAverage, ArmorHp, ArmorHpMax, ArmorHpAverage, ArmorRps, ArmorRpsMax, ArmorRpsAverage,
    ShieldHp, ShieldRps, ShieldDefence, Hp, Defence, MoveSpeed, PowerSupply,
    _Count,
}
