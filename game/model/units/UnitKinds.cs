namespace Lampwarden.Game;

public enum UnitState { Borning, Valid, Dying, Free }

public enum UnitClass { Simple, Custom, Prefab, Empty }

public enum UnitSize { Mini, Small, Middle, Large, VeryLarge, Huge }

[Flags]
public enum UnitType { _None = 0, Ship = 2, SuperShip = 4, Building = 8, Base = 16 }

/// <summary>What a hit has to get through; the five hulls come first.</summary>
public enum DefenceType { Mini, Light, Middle, Heavy, Super, Building, Shield, Armor }

/// <summary>How a unit is shown: in battle, hidden until a preview wants it, or visible without fighting.</summary>
public enum UnitHideFlag { Normal, Hide, ShowButNoBattle }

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
