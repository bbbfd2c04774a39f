namespace Lampwarden.Game;

public enum PartType
{
    MainFrame,
    Weapon,
    ShieldGen,
    Armor,
    Module,
    Base,
    Extend,

    /// <summary>The single part of a one-piece unit.</summary>
    SimpleUnit,

    /// <summary>The answer for a part name that nobody defines.</summary>
    Error,
}

/// <summary>What a part is in detail; also what a slot accepts.</summary>
public enum PartSub
{
    _Error,
    MainFrame,
    WeaponHeavy,
    WeaponLight,
    ModuleSkill,
    ShieldGen,
    ArmorLeft,
    ArmorRight,
    ArmorBack,
    ModuleNormal,
    __Count,

    /// <summary>Only in costs: the same kind as the part that the cost is bound to.</summary>
    __Bind__,
}

/// <summary>The coarse kinds in which random drops, costs and filters think.</summary>
public enum PartRType
{
    WeaponHeavy,
    WeaponLight,
    ModuleSkill,
    ShieldGen,
    Armor,
    ModuleNormal,
    __Count,
    _MainFrame,
    _Error,
    __Bind__,
}

public static class PartRTypeHelper
{
    // By PartSub, up to ModuleNormal.
    static readonly PartRType[] subToFragmentType =
    [
        PartRType._Error, PartRType._MainFrame, PartRType.WeaponHeavy, PartRType.WeaponLight, PartRType.ModuleSkill,
        PartRType.ShieldGen, PartRType.Armor, PartRType.Armor, PartRType.Armor, PartRType.ModuleNormal,
    ];

    // By SlotLayer.
    static readonly PartSub[][] slotLayerToSub =
    [
        [PartSub.WeaponHeavy, PartSub.WeaponLight],
        [PartSub.ModuleNormal],
        [PartSub.ModuleSkill],
        [PartSub.ArmorBack, PartSub.ArmorLeft, PartSub.ArmorRight, PartSub.ShieldGen],
        [],
    ];

    public static PartRType SubToRandomType(PartSub sub) => subToFragmentType[(int)sub];
    public static IReadOnlyList<PartSub> SlotLayerToSub(SlotLayer layer) => slotLayerToSub[(int)layer];
}
