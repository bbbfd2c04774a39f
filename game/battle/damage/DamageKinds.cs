namespace Lampwarden.Game;

/// <summary>The kinds of a hit and what it is good against.</summary>
[Flags]
public enum DamageType
{
    Normal = 0,
    AntiMini = 1 << 1,
    AntiLight = 1 << 2,
    AntiMiddle = 1 << 3,
    AntiHeavy = 1 << 4,
    AntiSuper = 1 << 5,
    AntiBuilding = 1 << 6,
    AntiShield = 1 << 7,
    AntiArmor = 1 << 8,
    Kinetic = 1 << 9,
    Energy = 1 << 10,
    Explosive = 1 << 11,
    Particle = 1 << 12,
    Quantum = 1 << 13,

    /// <summary>Damage that is of this kind and no other meets no resistance and no defence. Only a plate still weakens it.</summary>
    Real = 1 << 14,
}

/// <summary>Damage for each hit, or in ticks while it lasts.</summary>
public enum DamageMode { Normal, DPC }

/// <summary>How a weapon fires: at a rate, in casts that last, or once a cooldown.</summary>
public enum AttackMode { Normal, DPC, Cooldown }

/// <summary>The fire-speed class that players read and that hit strength depends on.</summary>
public enum AttackModeDesc { _None, Fast, Normal, Slow, DPC, Cooldown }

/// <summary>A hit-strength class that overrides the fire-speed class; same values.</summary>
public enum AttackHSType { _None, Fast, Normal, Slow, DPC, Cooldown }

public enum MissileType { Error, Normal, Guide, Trace, GuideAuto }
