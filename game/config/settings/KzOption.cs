using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum DisplayFrameLevel { High, Middle }
public enum DisplayEffectLevel { High, Middle, Low, PowerSaving }

/// <summary>What the player has set on this machine. Every change is kept at once.</summary>
public static class KzOption
{
    const string prefix = "KzOption_";

    public static readonly TavoPerfBool battleShowHpBar = new(prefix + nameof(battleShowHpBar));

    /// <summary>How many of the floating numbers are shown, 0 to 2.</summary>
    public static readonly TavoPerfInt battleShowPopMode = new(prefix + nameof(battleShowPopMode));
    public static readonly TavoPerfBool skipChestAnim = new(prefix + nameof(skipChestAnim));
    public static readonly TavoPerfBool endlessJumpOver100 = new(prefix + nameof(endlessJumpOver100));
    public static readonly TavoPerfBool soundEnable = new(prefix + nameof(soundEnable));
    public static readonly TavoPerfBool musicEnable = new(prefix + nameof(musicEnable));
    public static readonly TavoPerfBool highQualityFx = new(prefix + nameof(highQualityFx));
    public static readonly TavoPerfBool partInfoOtherCharShow = new(prefix + nameof(partInfoOtherCharShow));
    public static readonly TavoPerfBool skillAttrDetailShow = new(prefix + nameof(skillAttrDetailShow));
    public static readonly TavoPerfString languageChoice = new(prefix + nameof(languageChoice));
    public static readonly TavoPerfBool fleetShowLevelOrBlueprint = new(prefix + nameof(fleetShowLevelOrBlueprint));
    public static readonly TavoPerfBool customUnitStatPointAdd10 = new(prefix + nameof(customUnitStatPointAdd10));
    public static readonly TavoPerfBool cruiseBossModeFastFightEnable = new(prefix + nameof(cruiseBossModeFastFightEnable));

    // How fast the player lets battles run, in steps.
    public static readonly TavoPerfInt battlePlaySpeedBattleKz = new(prefix + nameof(battlePlaySpeedBattleKz));
    public static readonly TavoPerfInt battlePlaySpeedCruise = new(prefix + nameof(battlePlaySpeedCruise));
    public static readonly TavoPerfEnum<DisplayFrameLevel> displayFrameLevel = new(prefix + nameof(displayFrameLevel));

    // Effects at the normal play speed, and at any faster one.
    public static readonly TavoPerfEnum<DisplayEffectLevel> displayEffectLevelNormal = new(prefix + nameof(displayEffectLevelNormal));
    public static readonly TavoPerfEnum<DisplayEffectLevel> displayEffectLevelFastSpeed = new(prefix + nameof(displayEffectLevelFastSpeed));

    public static void Load()
    {
        battleShowHpBar.Load(true);
        battleShowPopMode.Load(1);
        skipChestAnim.Load(false);
        endlessJumpOver100.Load(false);
        soundEnable.Load(true);
        musicEnable.Load(true);
        highQualityFx.Load(true);
        partInfoOtherCharShow.Load(false);
        skillAttrDetailShow.Load(false);
        languageChoice.Load("Default");
        fleetShowLevelOrBlueprint.Load(true);
        customUnitStatPointAdd10.Load(false);
        cruiseBossModeFastFightEnable.Load(false);
        battlePlaySpeedBattleKz.Load(0);
        battlePlaySpeedCruise.Load(0);
        displayFrameLevel.Load(DisplayFrameLevel.High);
        displayEffectLevelNormal.Load(DisplayEffectLevel.High);
        displayEffectLevelFastSpeed.Load(DisplayEffectLevel.Middle);
    }
}
