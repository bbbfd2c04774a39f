using static Lampwarden.Framework.TavoLocalization;
using static Lampwarden.Game.KzUtils;

namespace Lampwarden.Game;

public partial class InfoQuest
{
    const int shopTexts = 5;

    /// <param name="questCategory">"Normal", "Daily" or "Growth"; empty for the general texts.</param>
    public string GetDesc(string questCategory)
    {
        if (Arguments() is not { } arguments) return "";
        var section = string.IsNullOrEmpty(questCategory) ? "QuestType" : "QuestType_" + questCategory;
        return FormatType(section, quest + KeyEnd, arguments);
    }

    // The end of the text's key: some targets have a sentence of their own.
    string KeyEnd => quest switch
    {
        QuestType.ShopPurchase or QuestType.AccountUse or QuestType.PlayerItemUse or QuestType.PlayerItemGet when target != "" => "_" + target,
        QuestType.DriverCreate when target != "" => "_Target",
        _ => "",
    };

    // What fills the placeholders of the text, or null after a warning.
    object[] Arguments() => quest switch
    {
        QuestType.MissionFirstPass or QuestType.Mission3Star => [GetMissionIdDesc(diffcult, missionId, true)],
        QuestType.PlayerBaseLevel => [paramInt],
        QuestType.AnyBattleLoot => [LootText],
        QuestType.MissionBattleLoot => [LootText, GetMissionIdDesc(diffcult, missionId, false)],
        QuestType.MissionBattleWin => [count, GetMissionIdDesc(diffcult, missionId, false)],
        QuestType.AnyMissionBattleWin => [count, diffcult >= 1 || KzSetting.isHard ? Get("Diffcult", "i" + diffcult) : ""],
        QuestType.ShopPurchase => [count, Get(shopTexts, "ShopContent", target)],
        QuestType.AccountUse => [count, Get("Account", target)],
        QuestType.FuelUse => [count, Get("Fuel")],
        QuestType.PlayerItemUse or QuestType.PlayerItemGet => [count, Get("PlayerItem", target)],
        QuestType.DriverCreate => target == "" ? [count] : [count, InfoGenericUnitResearch.GetNameText(target)],

        QuestType.CustomUnitPartSubTwoInstall => TwoSubs() is var (a, b) ? [count, SubText(a), SubText(b)] : Unclear("PartCheck"),
        QuestType.CustomUnitPartSubInstall or QuestType.CustomUnitPartSubHas => target != "" ? [count, Get("PartSub", target)] : Unclear(),
        QuestType.CustomUnitPartQualityInstall or QuestType.CustomUnitPartQualityHas =>
            Number(target) is { } quality ? [count, PartQualityAtLeastText(quality, false)] : Unclear(),
        QuestType.CustomUnitPartSubQualityInstall or QuestType.CustomUnitPartSubQualityHas =>
            SubAndNumber() is var (sub, quality) ? [count, PartQualityAtLeastSubText(quality, sub, false)] : Unclear(),
        QuestType.CustomUnitPartSpecifiedInstall => NameAndNumber() is var (name, quality) && PartDefine.Exists(name)
            ? [count, QualityColor(GetCore(PartDefine.GetType(name).ToString(), name), quality)] : Unclear(),
        QuestType.CustomUnitPartQualityStar => TwoNumbers() is var (quality, star) ? [count, QualityTextColor(quality), star] : Unclear("PartCheck"),
        QuestType.CustomUnitPartSubLevel => SubAndNumber() is var (sub, level) ? [count, SubText(sub), level] : Unclear("PartCheck"),
        QuestType.CustomUnitPartMainFrameLevel or QuestType.GenericUnitLevel => Number(target) is { } level ? [count, level] : Unclear("PartCheck"),

        QuestType.GenericUnitDriverAllQualityCount or QuestType.GenericUnitDriverOneQualityCount =>
            Number(target) is { } quality ? [count, QualityTextColor(quality)] : Unclear(),
        QuestType.GenericUnitDriverSpecifiedCount => target != "" ? [count, InfoGenericUnitResearch.GetUnitText(target)] : Unclear(),
        QuestType.GenericUnitDriverSpecifiedQualityCount => NameAndNumber() is var (name, quality)
            ? [count, InfoGenericUnitResearch.GetUnitText(name), QualityTextColor(quality)] : Unclear("PartCheck"),

        QuestType._CustomUnitPartStart or QuestType._CustomUnitPartEnd or QuestType._GenericUnitStart or QuestType._GenericUnitEnd => null,
        _ => [count],
    };

    static string SubText(PartSub sub) => Get("PartSub", sub.ToString());

    string LootText => loot?.clazz != RewardClazz.Part
        ? "ERROR_ERROR"
        : FormatType("Default", "PartCountTextFormat", PartQualityAtLeastText(loot.quality, true), count);

    object[] Unclear(string asked = "GetDesc")
    {
        WarnOfTarget(asked);
        return null;
    }
}
