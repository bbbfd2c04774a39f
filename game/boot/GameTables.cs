namespace Lampwarden.Game;

/// <summary>A table of the content.</summary>
/// <param name="init">Loads it; false after a failure, which it has logged.</param>
/// <param name="names">The names of its entries, for a table that others refer to.</param>
public sealed class GameTable(Func<bool> init, Func<IEnumerable<string>> names = null)
{
    public Type Class => init.Method.DeclaringType;
    public bool Init() => init();

    /// <summary>What other tables may call its entries, or null.</summary>
    public IReadOnlyCollection<string> Names => names?.Invoke().ToHashSet();
}

/// <summary>
/// Every table that the game reads, in the order in which they need each other. A new one gets its line here; then it is
/// loaded at the start, and the check of the content knows it.
/// </summary>
public static class GameTables
{
    /// <summary>The tables; those of one row are loaded in one frame, so that the first screen keeps moving.</summary>
    public static readonly GameTable[][] all =
    [
        [
            new(ConfigSystem.Init), new(ConfigInlineIcon.Init, () => ConfigInlineIcon._.Keys), new(ConfigMisc.Init), new(ConfigUserAvatar.Init),
            new(ConfigCommon.Init), new(ConfigGenericUnit.Init), new(ConfigPartQuality.Init), new(ConfigPartRandom.Init),
            new(ConfigBlueprintRandom.Init),
        ],
        [new(ConfigPartGrowth.Init), new(ConfigChest.Init), new(ConfigBattleDrop.Init), new(ConfigBattleCalc.Init),
            new(ConfigPartPrice.Init), new(ConfigPrice.Init)],
        [new(ConfigDriver.Init), new(ConfigCLevel.Init), new(ConfigQuest.Init), new(ConfigCruise.Init), new(ConfigCruiseDrop.Init)],
        [new(ConfigSimpleDrop.Init), new(ConfigP5v5.Init), new(ConfigPrivilege.Init), new(ConfigTopUp.Init)],
        [new(KzUnitConfigDefine.Init, () => [.. KzUnitConfigDefine.Names, "None"]), new(KzMissionDefine.Init)],
        [new(KzMissionSimpleDefine.Init)],
        [new(SimpleUnitDefine.Init, () => SimpleUnitDefine.Names)],
        [new(PartDefine.Init, () => PartDefine.Names)],
        [
            new(CustomUnitTemplateDefine.Init, () => CustomUnitTemplateDefine.Names),
            new(PrefabUnitDefine.Init, PrefabUnitDefine.GetAllPrefabUnitsName),
            new(KzTalentTechDefine.Init, Enum.GetNames<KzTalentTechType>),
        ],
        [new(InfoShopProduct.Init), new(InfoGenericUnitResearch.Init, () => InfoGenericUnitResearch.researchDict.Keys),
            new(InfoDriver.Init, () => InfoDriver.Names)],
        [
            new(InfoPartSet.Init, () => InfoPartSet.Names), new(InfoPartStarUpMapping.Init), new(InfoStatGain.Init),
            new(InfoPlayerItem.Init, () => InfoPlayerItem.itemDict.Keys), new(InfoPlayerCollection.Init, () => InfoPlayerCollection.itemDict.Keys),
            new(InfoPlayerState.Init, () => InfoPlayerState.stateDict.Keys), new(InfoAffix.Init, () => InfoAffix.Ids),
        ],
        [new(InfoSkill.Init, () => InfoSkill.Names)],
        [new(InfoModel.Init, () => InfoModel.types)],
        [new(InfoBullet.Init, () => InfoBullet.types)],
        [
            new(InfoMajorQuestList.Init), new(InfoDailyQuestList.Init), new(InfoRandomQuestTemplateList.Init), new(InfoForge.Init),
            new(InfoPartTemplate.Init, () => InfoPartTemplate.Names),
        ],
        [new(InfoMissionDrop.Init), new(InfoRankRewardList.Init), new(InfoNewUserGift.Init), new(KzSettlementData.Init)],
        [new(DefineEffectStyle.Init, () => DefineEffectStyle.Names), new(DefineModelStyle.Init, () => DefineModelStyle.Names)],
        [new(InfoFaction.Init)],
    ];

    public static int Count => all.Sum(row => row.Length);

    /// <summary>The tables that hold only numbers, and can be changed while the game runs.</summary>
    public static readonly Func<bool>[] numeric =
    [
        ConfigPartQuality.Init, ConfigPartRandom.Init, ConfigBlueprintRandom.Init, ConfigPartPrice.Init, ConfigPartGrowth.Init, ConfigChest.Init,
        ConfigBattleDrop.Init, ConfigBattleCalc.Init, ConfigDriver.Init, ConfigCLevel.Init, ConfigQuest.Init,
        ConfigCruise.Init, ConfigCruiseDrop.Init,
        ConfigSimpleDrop.Init, KzTalentTechDefine.Init, InfoMajorQuestList.Init, InfoDailyQuestList.Init,
    ];
}
