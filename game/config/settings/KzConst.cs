using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The numbers that no table holds: distances in battlefield units, times in seconds, rates a second.</summary>
public static class KzConst
{
    /// <summary>The game's version, sent with every request and shown in the corner of the first screen.</summary>
    public const string version = "1.9.8a";
    public static string platform => "android";

    public const int playerFaction = 1;
    public const int alienFaction = 2;
    public const int rebelFaction = 3;

    public const int MaxCLevel = 100;
    public const int MaxExCLevel = 200;
    public const int MaxMFLevel = 100;
    public const int MaxExMFLevel = 200;

    /// <summary>A skill with a longer cooldown is shown as one that can be cast once.</summary>
    public const float oneOffSkillCDTime = 9998;

    // A weapon is slow below the first rate of fire, normal below the second, else fast.
    public const float WeaponSlowFireRate = 0.499f;
    public const float WeaponFastFireRate = 1.499f;

    public static readonly string[] skills = ["BaseLaser", "BaseAOEMissleGroup", "BaseShootGuard", "BaseDefenceField"];

    // ---- drawing order ----

    public const int sortLayerUnitRange = 100;
    public const int sortLayerFlameOrder = -10;
    public const int sortLayerEffectOrder = 20;
    public const int sortLayerShieldOrder = 30;

    // ---- interface ----

    public const int uiFontSizeVerySmall = 24;

    // ---- lane battle ----

    public const int battleKzMoveChannelCount = 3;
    public const float battleKzmoveChannelHalfWidth = 300;
    public const int subChannelCount = 11;
    public const float subChannelSpace = 60;
    public const int battleFaraway = 20000;
    public const int battleAllSearchDis = 10000;
    public const int battleKzStartPosY = 2000;
    public const int battleKzBasePosY = 2000;
    public static readonly float[] battleKzmoveChannelPosX = [-800, 0, 800];
    public const int battleFieldHalfX = 1500;
    public const int battleFieldHalfY = 2200;
    public const int battleFieldMaxHalfX = 2200;
    public const int battleFieldMaxHalfY = 3000;

    public const int battlePlayerInitPoint = 6;
    public const float battlePlayerPointRecoverSpeed = 0.7f;
    public const float battlePlayerSkillPointRecoverSpeed = 0.35f;
    public const float battleEnemySkillPointRecoverSpeed = 0.25f;
    public const float battleAICheatSkillPointSpeedAdd = 0.05f;
    public const float battleHardModeBuildPointSpeed = 1.3f;
    public const int battleHardModeInitBuildPoint = 12;

    public const float battleGameTime = 480;
    public const float battleGameTimeInBoss = 600;
    public const float battleTurretShieldUnlockTime = 20;

    // ---- five against five ----

    public const float battleP5v5GameTime = 180;
    public const int battleP5v5FieldHalfX = 2000, battleP5v5FieldHalfY = 3000;
    public const int battleP5v5FieldMaxHalfX = 2500, battleP5v5FieldMaxHalfY = 3500;
    public const int battleP5v5BasePosY = 2000;
    public const int battleP5v5StartPosY = 800;
    public const int battleP5v5EnterOffset = 1200;
    public const int battleP5v5ArrayDistanceX = 1200;
    public const int battleP5v5ArrayDistanceY = 1200;

    // ---- breakthroughs ----

    public const int battleSimpleGameTime = 60;
    public const int battleSimpleSubChannelCount = 15;
    public const int battleSimpleFieldHalfX = 1400, battleSimpleFieldHalfY = 3000;
    public const int battleSimpleFieldMaxHalfX = 1800, battleSimpleFieldMaxHalfY = 4000;
    public const int battleSimpleBasePosY = 3000;
    public const int battleSimpleMainUnitCreatePosY = -4000;
    public const int battleSimpleMainUnitStartPosY = -3000;
    public const int battleSimpleMainUnitCompletePosY = -2000;
    public const int battleSimpleEnemyBossCreatePosY = 0;
    public const int battleSimpleChannelHalfWidth = 700;
    public const int battleSimpleSubChannelSpace = battleSimpleChannelHalfWidth * 2 / (battleSimpleSubChannelCount - 1);
    public const int battleSimpleEnemyCreateOffsetY = 3000;
    public const int battleSimplePlayerUnitCreateOffsetY = 1700;
    public static readonly float[] battleSimplePlayerUnitCreateOffsetX_2 = [-500, 500];
    public static readonly float[] battleSimplePlayerUnitCreateOffsetX_3 = [-700, 0, 700];

    // ---- cruise; drills use its base distance, too ----

    public const float battleCruiseGameTime = 180;
    public const int battleCruiseUnitArraySlotCount = 5;
    public const int battleCruiseFieldHalfX = 1400, battleCruiseFieldHalfY = 2200;
    public const int battleCruiseFieldMaxHalfX = 1800, battleCruiseFieldMaxHalfY = 3000;
    public const int battleCruiseBasePosY = 1600;
    public const int battleCruiseStartPosY = 1300;
    public const int battleCruiseEnterOffset = 1200;
    public const int battleCruiseArrayDistanceX = 500;
    public const int battleCruiseArrayDistanceY = 700;
    public const int battleCruiseArraySize = 600;
    public const int battleCruiseEndPosY = 300;
    public const int battleMovieStartPosY = 1800;

    public static string GetFontSizeStr(string text, int size) => $"<size={size}>{text}</size>";
    public static int GetBaseLevelUpMoneyCost(int level) => 300 * level + 300;

    // ---- nothing reads these at present ----

    /// <summary>The order in which base skills are listed.</summary>
    public static readonly Dictionary<string, int> skillSort = new()
    {
        ["BaseLaser"] = 0, ["BasePointAdd"] = 1, ["BaseAOEMissleGroup"] = 2, ["BaseShootGuard"] = 3, ["BaseDefenceField"] = 4,
    };

    public const int uiFontSizeSmall = 28;
    public const int uiFontSizeStarndard = 32;
    public const int battlePopTextCharSize = 12;
    public const int battlePopTextFontSize = 42;
    public const float UnitPartSlotGridScale = 1.35f;
    public const int fuelPriceReduceMinutes = 10;
    public const float battleChannelCapturePointRecoverSpeed = 0.1f;
    public const float battleGameEndingTime = 240;
    public const float battleGameWinStarTime = 300;
    public const float battleGameWinStarTimeMin = 5;
    public const int battleSimpleMoveChannelCount = 1;
}

/// <summary>Older constants of parts, effects and texts.</summary>
public static class Const
{
    public const int CAST_HIT_CACHE_COUNT = 256;

    /// <summary>The id of a ship that was built from a definition instead of from the player's own parts.</summary>
    public const int PREFAB_UNIT_ID = 99999;

    /// <summary>Where pooled objects wait out of sight.</summary>
    public static readonly Vector3 FAR_AWAY = new(99999, 99999, 0);

    public const string CHAR_ADD_FORMAT_STR = "<color=#00ff00ff>(+{0})</color>";
    public const string BASE_CHAR_ADD_FORMAT_STR = "<color=#00ff00ff>(</color>+{0}<color=#00ff00ff>+{1})</color>";
    public const string BASE_ADD_FORMAT_STR = "(+{0})";

    public static string AttributeText(string attribute) => TavoLocalization.GetCore("Attribute", attribute);
    public static string AttributeText(string attribute, string value) => AttributeText(attribute) + " " + value;

    // ---- nothing reads these at present ----

    public const int MAX_LEVEL = 60;
    public const float FLOAT_DIFF_TUNE = 0.001f;
    public const float BATTLE_DEFENCE_CALC_FACTOR = 200;
    public const string NONE_EFFECT = "NONE";
    public const float LAB_PART_RETURN_SPEED = 500;
    public const float LAB_ROTATE_SPEED = 180;
    public const int BILL_TO_MONEY_EXCHANGE_RATE = 0;
    public const float SELL_CUT_RATE = 0.5f;
    public const int FRAGMENTS_COUNT = 6;
    public const int FRAGMENT_GEN_PROB = 25;
    public const int FRAGMENT_SHOWONLY_GEN_PROB = 25;
    public const int PLAYERID_NOREG = -1;
    public const int PLAYERID_MAIN_PLAYER = 0;
    public const string CHAR_ADDPERCENT_FORMAT_STR = "<color=#00ff00ff>(+{0}%)</color>";
    public const string CHAR_SUB_FORMAT_STR = "<color=#00ff00ff>(-{0})</color>";
    public const string BASE_CHAR_ADDPERCENT_FORMAT_STR = "<color=#00ff00ff>(</color>+{0}%<color=#00ff00ff>+{1}%)</color>";
    public const string BASE_ADD_ADDPERCENT_FORMAT_STR = "(+{0})%";
}

/// <summary>What the first hour hands out, and when things open.</summary>
public static class ConstTutorial
{
    public const int talentTechPointOpenLevel = 10;
    public const int skillUnitOpenMission = 5;
    public const int unitBlueprintOpenMission = 3;
    public const int vipMissionId = 12;

    public const string tutorial1HeavyWeaponName = "WH_S_MExNR";

    // The part of the first video chest.
    public const PartRType vedioChest1PartRType = PartRType.WeaponLight;
    public const int vedioChest1PartQuality = 1;
    public const int vedioChest1PartCLevel = 40;

    public const string mission1Part = "SH_S_Rp";
    public const string mission2Part = "MS_MCL";
    public const string mission3Blueprint = "Human_Frigate";
    public const string mission5Blueprint = "Human_Boss1";

    // ---- nothing reads these at present ----

    public const int specialDoubleRewardChestMissionId = 15;
    public const string replaceUnit = "Human_Cruiser";
    public const PartRType vedioChest2PartRType = PartRType.Armor;
    public const int vedioChest2PartQuality = 1;
    public const int vedioChest2PartCLevel = 75;
    public const PartRType vedioChest3PartRType = PartRType.ModuleNormal;
    public const int vedioChest3PartQuality = 3;
    public const int vedioChest3PartCLevel = 75;
    public const string mission1Blueprint = "Human_Boss1";
    public const string usePartChestName = "MS_MCL";
    public const string useBlueprintChestName = "Human_Frigate";
}
