using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The content level, 0 to 100: how good what a battle, a shop or a quest gives can be.</summary>
[XmlRoot("CLevel")]
public class ConfigCLevel
{
    public class Range
    {
        [XmlAttribute] public int bottom, top;

        /// <summary>Draws a content level. The top itself never comes out.</summary>
        public int Draw(int topAdd = 0) => Math.Clamp(TavoRandom.Range(bottom, Math.Max(bottom, top + topAdd)), 0, KzConst.MaxCLevel);

        public int Highest(int topAdd = 0) => Math.Clamp(top + topAdd - 1, bottom, KzConst.MaxCLevel);
    }

    public class WideningRange : Range
    {
        [XmlAttribute] public int topAdd;

        /// <summary>Draws for a player's level. The addition counts only at the highest one.</summary>
        public int Draw(int playerLevel, int maxLevel) => Draw(TopAdd(playerLevel, maxLevel));

        public int Highest(int playerLevel, int maxLevel) => Highest(TopAdd(playerLevel, maxLevel));
        int TopAdd(int playerLevel, int maxLevel) => maxLevel == 0 ? 0 : playerLevel / maxLevel * topAdd;
    }

    public TavoXmlLinearCompute Mission, Endless, CruiseWinPoint, GoodLuckPlayerBaseLevel;
    public Range Shop, ShopFreeVideoChest;
    public WideningRange RandomQuest, CruiseGuerrilla, CruiseNormal, CruiseBoss, CruisePVP;

    public static ConfigCLevel _;
    public static bool Init() => TableFile.Load<ConfigCLevel>("Data/Config", "CLevel", table => _ = table);

    static int Cap(float level) => (int)Math.Min(level, KzConst.MaxCLevel);

    public static int Get_MissionCLevel(int missionId, int diffcult) => Cap(_.Mission.Get(missionId, diffcult));
    public static int Get_EndlessCLevel(int missionId) => Cap(_.Endless.Get(missionId));
    public static int Get_CuirseCLevel(int winPoint, int diffcult) => Cap(_.CruiseWinPoint.Get(winPoint, diffcult));
    public static int Get_GoodLuckPlayerBaseLevel() => Get_GoodLuckPlayerBaseLevel(KzWorldData.playerBase.level);
    public static int Get_GoodLuckPlayerBaseLevel(int playerLevel) => Cap(_.GoodLuckPlayerBaseLevel.Get(playerLevel));

    public static int GetRandom() => TavoRandom.Range(0, KzConst.MaxCLevel);
    public static int GetRandom_Shop() => _.Shop.Draw();
    public static int GetRandom_ShopFreeVideoChest() => _.ShopFreeVideoChest.Draw();

    public static int GetRandom_RandomQuest() => GetRandom_RandomQuest(KzWorldData.playerBase.level);
    public static int GetRandom_RandomQuest(int playerLevel) => _.RandomQuest.Draw(playerLevel, ConfigCommon._.PlayerBaseMaxLevel);

    public static int GetRandom_Cruise(KzCruiseMode mode) => GetRandom_Cruise(mode, KzWorldData.playerBase.level);
    public static int GetRandom_Cruise(KzCruiseMode mode, int playerLevel) =>
        OfCruise(mode)?.Draw(playerLevel, ConfigCommon._.PlayerBaseMaxLevel) ?? 0;

    /// <summary>The levels of what a cruise enemy leaves; null for a kind that does not exist.</summary>
    public static WideningRange OfCruise(KzCruiseMode enemy) => enemy switch
    {
        KzCruiseMode.Guerrilla => _.CruiseGuerrilla,
        KzCruiseMode.Normal => _.CruiseNormal,
        KzCruiseMode.Boss => _.CruiseBoss,
        KzCruiseMode.PVP => _.CruisePVP,
        _ => null,
    };

    /// <summary>Draws a content level up to what the hardest passed mission gives.</summary>
    public static int RandomByMaxPass()
    {
        KzWorldData.missionPass.GetMaxPass(out var diffcult, out var missionId, out var anyDiffcult, out var anyMission, 0, 0);
        return RandomByMaxPass(missionId, diffcult);
    }

    public static int RandomByMaxPass(int missionId, int diffcult) => TavoRandom.Range(0, Get_MissionCLevel(missionId, diffcult));
}
