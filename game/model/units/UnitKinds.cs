namespace Lampwarden.Game;

public enum UnitState { Borning, Valid, Dying, Free }

public enum UnitClass { Simple, Custom, Prefab, Empty }

public enum UnitSize { Mini, Small, Middle, Large, VeryLarge, Huge }

[Flags]
public enum UnitType { _None = 0, Ship = 2, SuperShip = 4, Building = 8, Base = 16 }

/// <summary>What a hit has to get through; the five hulls come first.</summary>
public enum DefenceType { Mini, Light, Middle, Heavy, Super, Building, Shield, Armor }

/// <summary>Nothing uses it at present.</summary>
public static class UnitTypeNumber
{
    /// <summary>The four classes of ships, counted from the light ones; everything else counts as light.</summary>
    public static int Get(DefenceType dt) => dt is >= DefenceType.Light and <= DefenceType.Super ? dt - DefenceType.Light : 0;
}

/// <summary>How a unit is shown: in battle, hidden until a preview wants it, or visible without fighting.</summary>
public enum UnitHideFlag { Normal, Hide, ShowButNoBattle }

/// <summary>Hold keeps the trigger down: fire at will. Release lets go of it.</summary>
public enum FireControl { Hold, Once, OnceRightNow, Release }

public enum MoveControl { Forward, Brake, Backward, None }

public enum Style { Human, Alien }

/// <summary>How a hull moves; each kind has its own turn rate.</summary>
public enum MoveType
{
    Heavy, Middle, Light, Mini, Fixed, Special, Super, NoBlock, Assemble, SimpleBossNoTurn, SimpleBossFlagTurn,
}

/// <summary>What a stat point can raise.</summary>
public enum StatGainType
{
    Attack, AttackKinetic, AttackEnergy, AttackExplosive, AttackParticle, AttackQuantum,
    ShieldHp, ShieldDefence, Hp, Defence, PowerSupply, MoveSpeed, ArmorHp, Armor, SkillAttr,
}
