namespace Lampwarden.Game;

/// <summary>The names under which the server remembers what a player has been shown or given once.</summary>
public static class TutorialStateName
{
    public const string Tutorial1 = "T1", Tutorial2 = "T2", TutorialMainFinish = "_TMF";
    public const string Mission1Tutorial = "M1T", Mission2Tutorial = "M2T", Mission6Tutorial = "M6T", MissionSpecialRewardPrefix = "MR";
    public const string BattleEndViedo = "BEV", VedioChestReward = "VR", VedioChestSpecialReward2 = "VR2", VedioChestSpecialReward3 = "VR3";
    public const string FirstUnitUnlock = "FUU", SkillPointUnitUnlock = "SUU", TalentTechPoint = "TTP", UnitType = "UT";
    public const string UseChestPart = "UCP", UseChestPartEpic = "UCE", UseChestBlueprint = "UCB", UseFulBox = "FB";
    public const string BaseModeOpen = "BMO", PirateModeOpen = "PMO", EndlessModeOpen = "EMO", CruiseModeOpen = "CMO", PirateModeTips = "PMT";
    public const string Register = "R", Vip = "V", Mail = "ML", FirstGrowth = "FG", FirstGrowthClaim = "FGC";
}
