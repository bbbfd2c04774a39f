using System.Text;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum PrivilegeType
{
    PartCapacityAdd, CustomUnitCapacityAdd, CruiseFleetUnlock, CruiseNormalModeFastBattle, DisableAds, VideoChestLimitAdd, FuelCapacityAdd,
    PartShopAuto, PartShopBatchCountAdd, ForgeBatch, CruiseBossModeFastBattle, BattlePlaySpeed, ShopBlackMarketRefreshLimitAdd,
}

/// <summary>A standing advantage of an account.</summary>
[XmlType("Privilege")]
public class InfoPrivilege
{
    [XmlAttribute] public PrivilegeType type;

    /// <summary>How much it is, or the quality or the fleet that it is about.</summary>
    [XmlAttribute] public int value;

    /// <summary>How the value is shown: "Quality", "Number", "Hide"; without a word, as a number.</summary>
    [XmlAttribute] public string valueRemark;
    [XmlAttribute] public int quality = 6;

    string ValueText => valueRemark == "Quality" ? KzUtils.QualityTextColor(value) : value.ToString();

    public string nameText => TavoLocalization.FormatType("PrivilegeTypeName", type.ToString(), ValueText);
    public string descText => TavoLocalization.FormatType("PrivilegeTypeDesc", DescKey, ValueText);

    // The key of the privilege's text: some values have a sentence of their own.
    string DescKey =>
        TavoLocalization.GetNullIfNull(TavoLocalization.Common, "PrivilegeTypeDesc", $"{type}_{value}") != null ? $"{type}_{value}" : type.ToString();

    public Sprite image =>
        TavoResourceManager.instance.LoadAsset_Sprite("GUI/CommonIcon", "PrivilegeType/" + type) ??
            TavoResourceManager.instance.LoadAsset_Sprite("GUI/CommonIcon", "Unknown");

    public string amountStr => value >= 1 && valueRemark is (null or "" or "Number") ? value.ToString() : "";
}

/// <summary>Which privileges VIP levels and contracts bring, and what is given with them.</summary>
[XmlRoot("Privilege")]
public class ConfigPrivilege
{
    public class ContractPrivilege
    {
        [XmlElement("Privilege")] public InfoPrivilege[] privileges = [];
    }

    public class LevelPrivilege
    {
        [XmlAttribute] public int vipLevel;
        [XmlElement("Privilege")] public InfoPrivilege[] privileges = [];
    }

    public class LevelReward
    {
        [XmlAttribute] public int vipLevel;
        [XmlElement("Reward")] public InfoReward[] rewards = [];
    }

    public TavoXmlField<int> VipLevelMaxLevel;
    public ContractPrivilege Contract1Privilege, Contract2Privilege;
    public InfoRewardList Contract1DailyReward, Contract2DailyReward;
    [XmlArray("VipLevelRewardList"), XmlArrayItem("VipLevelReward")] public LevelReward[] vipLevelRewards;
    [XmlArray("VipLevelPrivilegeList"), XmlArrayItem("VipLevelPrivilege")] public LevelPrivilege[] vipLevelPrivileges;

    public static ConfigPrivilege _;
    public static bool Init() => TableFile.Load<ConfigPrivilege>("Data/Config", "Privilege", table => _ = table, "ConfigVipPrivilege");

    // ---- what an account holds ----

    /// <summary>A privilege that stands at several reached levels is held several times.</summary>
    public static IEnumerable<InfoPrivilege> Held(DataTopUp account)
    {
        if (account.contract1)
            foreach (var privilege in _.Contract1Privilege.privileges) yield return privilege;
        if (account.contract2)
            foreach (var privilege in _.Contract2Privilege.privileges) yield return privilege;
        foreach (var level in _.vipLevelPrivileges)
            if (level.vipLevel <= account.vipLevel)
                foreach (var privilege in level.privileges) yield return privilege;
    }

    public static bool GetPrivilegeBool(PrivilegeType type, DataTopUp account) => Held(account).Any(p => p.type == type);
    public static bool GetPrivilegeBool(PrivilegeType type, int value, DataTopUp account) =>
        Held(account).Any(p => p.type == type && p.value == value);
    public static int GetPrivilegeInt(PrivilegeType type, DataTopUp account) => Held(account).Where(p => p.type == type).Sum(p => p.value);

    // ---- what the player holds ----

    public static bool GetPrivilegeBool(PrivilegeType type) => GetPrivilegeBool(type, KzWorldData.topUp);
    public static bool GetPrivilegeBool(PrivilegeType type, int value) => GetPrivilegeBool(type, value, KzWorldData.topUp);
    public static int GetPrivilegeInt(PrivilegeType type) => GetPrivilegeInt(type, KzWorldData.topUp);

    public static bool disableAds => GetPrivilegeBool(PrivilegeType.DisableAds);
    public static bool cruiseNormalModeFastBattle => GetPrivilegeBool(PrivilegeType.CruiseNormalModeFastBattle);
    public static bool cruiseBossModeFastBattle => GetPrivilegeBool(PrivilegeType.CruiseBossModeFastBattle);
    public static bool battlePlaySpeed => GetPrivilegeBool(PrivilegeType.BattlePlaySpeed);
    public static int videoChestLimitAdd => GetPrivilegeInt(PrivilegeType.VideoChestLimitAdd);
    public static int partCapacityAdd => GetPrivilegeInt(PrivilegeType.PartCapacityAdd);
    public static int customUnitCapacityAdd => GetPrivilegeInt(PrivilegeType.CustomUnitCapacityAdd);
    public static int fuelCapacityAdd => GetPrivilegeInt(PrivilegeType.FuelCapacityAdd);
    public static int partShopBatchCountAdd => GetPrivilegeInt(PrivilegeType.PartShopBatchCountAdd);
    public static bool GetPartShopAuto(int quality) => GetPrivilegeBool(PrivilegeType.PartShopAuto, quality);
    public static bool GetCruiseFleetUnlock(int fleetId) => GetPrivilegeBool(PrivilegeType.CruiseFleetUnlock, fleetId);

    // ---- what the table says ----

    public static int GetVipLevelWithPrivilege(PrivilegeType type, int value) => FirstLevel(p => p.type == type && p.value == value);
    public static int GetVipLevelWithPrivilege(PrivilegeType type) => FirstLevel(p => p.type == type);
    static int FirstLevel(Predicate<InfoPrivilege> wanted) =>
        _.vipLevelPrivileges.FirstOrDefault(l => Array.Exists(l.privileges, wanted))?.vipLevel ?? -1;

    public static InfoReward[] GetVipReward(int vipLevel) => _.vipLevelRewards.FirstOrDefault(l => l.vipLevel == vipLevel)?.rewards ?? [];
    public static InfoPrivilege[] GetVipPrivilege(int vipLevel) => _.vipLevelPrivileges.FirstOrDefault(l => l.vipLevel == vipLevel)?.privileges ?? [];

    public static string GetVipPrivilegeDescText(int vipLevel) =>
        DescText(_.vipLevelPrivileges.Where(l => l.vipLevel == vipLevel).Select(l => l.privileges));
    public static string contract1PrivilegeDescText => DescText([_.Contract1Privilege.privileges]);
    public static string contract2PrivilegeDescText => DescText([_.Contract2Privilege.privileges]);

    // The texts of privileges, a line each, numbered when there are several.
    static string DescText(IEnumerable<InfoPrivilege[]> entries)
    {
        var text = new StringBuilder();
        foreach (var privileges in entries)
            for (var i = 0; i < privileges.Length; i++)
                text.Append(privileges.Length > 1 ? $"{i + 1}. " : "").Append(privileges[i].descText).Append('\n');
        return text.ToString().Trim();
    }
}
