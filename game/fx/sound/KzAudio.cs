namespace Lampwarden.Game;

/// <summary>The sounds of the game; their clips carry these names.</summary>
public enum KzAudio
{
    None, FireNormal, FireFlash, FireIon, FireLance, EffectAOE, EffectHit, EffectHitLarge_NoUse, EffectExplode, EffectFortress,
    UIUnitAdd, UIGetItem, UILoading, UIMenuSwitch, UIButtonClick, UIButtonClickHouse, UIButtonClickMechanical, UIButtonClickPlant,
    UIButtonEnter, UIButtonLeave, UIButtonSwitchChapter, UIError, SkillCast, UILevelUp, UIUnlock, UIUnitUse,
    UIChestRoll, UIChestOpen, UIChestGet, UIDriverCreate, UIDriverInstall, UIDriverUninstall, UIPartInstall,
    UISell, UICancel, UIRight, UIWrong, UITyping,
    FireLight, FireHeavy, FirePellet, FireSting, FireMissile, FireTorpedo, FireFlame, FireRay,
    FireImpulse, FireImpulseHeavy, FireNeedle, FireQuantum,
    __Count,
}
