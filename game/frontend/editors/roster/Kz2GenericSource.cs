using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One item of a player's roster as the screens see it: a ship type, a base skill, a turret, the base, a flagship of the player's
/// own design or a ready-made one. Its model is made in Kz2GenericSource.Model.cs, its place in fleets told in Kz2GenericSource.Fleets.cs.
/// </summary>
public partial class Kz2GenericSource
{
    /// <summary>Stands in a fleet slot that holds nothing.</summary>
    public static readonly Kz2GenericSource EMPTY = new();

    public readonly bool isEmpty;
    public readonly GenericType type;

    /// <summary>Flagships have an id, everything else has a name.</summary>
    public readonly int id;
    public readonly string name = "";
    public readonly PlayerData player;

    /// <summary>Whether the player owns the item, in a fleet or not. Follows an unlock only after <see cref="Refresh"/>.</summary>
    public bool isInFleet { get; private set; }

    public Kz2GenericSource() => isEmpty = true;

    public Kz2GenericSource(SceneObject modelPos, PlayerData player, GenericType type, string name)
    {
        this.modelPos = modelPos;
        this.player = player;
        this.type = type;
        this.name = name;
        Refresh();
    }

    public Kz2GenericSource(SceneObject modelPos, PlayerData player, int customUnitId)
        : this(modelPos, player, GenericType.CustomUnit, "") => id = customUnitId;

    public Kz2GenericSource(SceneObject modelPos, PlayerData player, string prefabUnitName)
        : this(modelPos, player, GenericType.PrefabUnit, prefabUnitName) { }

    public void Refresh()
    {
        isInFleet = isGeneric ? player.units != null && player.units.Has(name) : type != GenericType.PrefabUnit;
        if (isOnePiece) Recalc();
    }

    // ---- kinds ----

    /// <summary>Whether the item is unlocked by research, and levelled as a whole.</summary>
    public bool isGeneric => !isEmpty && type is GenericType.Unit or GenericType.BaseSkill or GenericType.Turret;
    public bool isOnePiece => !isEmpty && type is GenericType.Unit or GenericType.Turret or GenericType.Base;
    public bool isAssembled => type is GenericType.CustomUnit or GenericType.PrefabUnit;

    /// <summary>Whether the ship is launched for skill points instead of build points.</summary>
    public bool isSkillPointUnit => unitConfig is { } config && config.buildSkillPoint >= config.buildPoint;
    public DefenceType unitType => intactUnit != null ? intactUnit.defenceType : DefenceType.Building;

    // ---- records ----

    /// <summary>The owner's record of the item; null for a computer that has no records of its ships.</summary>
    public DataGenericUnitEx genericUnitData => isGeneric ? player.units?.Find(name) : null;
    public InfoGenericUnitResearch research => isGeneric ? InfoGenericUnitResearch.Get(name, false) : null;
    public KzUnitConfig unitConfig => !isEmpty && type == GenericType.Unit ? KzUnitConfigDefine.Get(name) : null;
    public bool isReadyForUnlock => genericUnitData is { isReadyForUnlock: true };

    DataAssembleUnit design => type switch
    {
        GenericType.CustomUnit => player.customUnits.Get(id),
        GenericType.PrefabUnit => player.prefabUnits?.Get(name),
        _ => null,
    };

    // ---- names ----

    /// <summary>The key of the item's texts and pictures: for a ship built from parts, that of its hull.</summary>
    public string genericName => type switch
    {
        GenericType.CustomUnit => design?.GetMainFrameName(player) ?? "",
        GenericType.PrefabUnit => design?.GetMainFrameName(player) ?? PrefabUnitDefine.GetMainFrameName(name),
        _ => name,
    };

    /// <summary>What kind of thing it is.</summary>
    public string unitTypeNameText => type switch
    {
        GenericType.Unit => TavoLocalization.GetCore("Unit", name),
        GenericType.CustomUnit or GenericType.PrefabUnit => TavoLocalization.GetCore("MainFrameUnit", genericName),
        _ => TavoLocalization.Get("GenericType", type.ToString()),
    };

    /// <summary>For the line under its name. Most ships are named after their kind, and there the class says more.</summary>
    public string kindText => type == GenericType.Unit && unitTypeNameText == unitAgentNameText
        ? TavoLocalization.GetUI("UnitType_" + SimpleUnitDefine.GetDefenceType(name))
        : unitTypeNameText;

    /// <summary>What it is called.</summary>
    public string unitAgentNameText => type switch
    {
        GenericType.BaseSkill => TavoLocalization.GetCore("Skill", name),
        GenericType.CustomUnit => player.customUnits.Get(id)?.nickName ?? "",
        GenericType.PrefabUnit => TavoLocalization.GetNullIfNull(TavoLocalization.Core, "PrefabUnitAgent", name)
            ?? TavoLocalization.GetCore("MainFrameDefaultUnitAgent", genericName),
        _ => InfoGenericUnitResearch.GetUnitText(name),
    };

    /// <summary>A few words on what it is good for; may be empty.</summary>
    public string subMarkText => isAssembled ? AssembleUnitSubMark(genericName) : CoreText("UnitSubMark", name);

    public static string AssembleUnitSubMark(string mainFrameName) => CoreText("MainFrameSubMark", mainFrameName);
    public static string AssembleUnitSubMarkTextDesc(string mainFrameName) => AsDefinitionHelp(AssembleUnitSubMark(mainFrameName));

    public static string AssembleUnitDesc(string mainFrameName)
    {
        var help = AssembleUnitSubMarkTextDesc(mainFrameName);
        return (help == "" ? "" : help + "\n") + CoreText("MainFrameDesc", mainFrameName);
    }

    /// <summary>A few words on what a ship is good for, in the form in which panels show them.</summary>
    public static string AsDefinitionHelp(string subMark) => subMark == "" ? "" : TavoLocalization.Format("DefinitionHelpTextFormat", subMark);

    /// <summary>Empty when the text is missing.</summary>
    public static string CoreText(string category, string key) => TavoLocalization.GetEmptyIfNull(TavoLocalization.Core, category, key);

    // ---- level and star ----

    /// <summary>The level that was paid for.</summary>
    public int levelBase => !isInFleet ? 1 : type switch
    {
        GenericType.Base => player.playerBase.level,
        GenericType.CustomUnit => design?.GetLevel(player) ?? 0,
        _ => genericUnitData.level,
    };

    /// <summary>The level with what drivers and characteristics add to it.</summary>
    public int level => !isInFleet ? 0 : type == GenericType.BaseSkill ? levelBase + levelAdd : mainPart != null ? mainPart.level : 0;

    public int levelAdd =>
        !isInFleet ? 0
        : type == GenericType.BaseSkill ? player.units.GetLevelUpAddForBaseSkill(name)
        : mainPart != null ? mainPart.levelAdd : 0;

    public string levelWithAddInfo =>
        !isInFleet ? ""
        : type == GenericType.BaseSkill ? AttributeValueFmt.Int(levelBase, levelAdd)
        : mainPart != null ? AttributeValueFmt.Int(mainPart.level, mainPart.levelAdd) : "";

    public int starBase => !isInFleet ? 0 : type switch
    {
        GenericType.Base => player.playerBase.star,
        GenericType.CustomUnit => mainPart != null ? mainPart.star : 0,
        _ => genericUnitData.star,
    };

    // ---- worth ----

    public int blueprintCount => isGeneric ? genericUnitData?.blueprint ?? 0 : -1;
    public int score => (isGeneric ? genericUnitData?.GetScore(player, 0) : design?.GetScore(player)) ?? 0;
    public int tonnage => design?.GetTonnage(player) ?? 0;
    public int levelUpMoneyCost => GetLevelUpMoneyCost(levelBase);

    /// <summary>The price from a level to the next. Ships built from parts have none: their parts have.</summary>
    public int GetLevelUpMoneyCost(int level) => type switch
    {
        GenericType.Unit => research is { } entry ? ConfigPrice.GetUnitLevelUpMoneyCost(level, entry.levelCostFactor) : 0,
        GenericType.BaseSkill => ConfigPrice.GetSkillLevelUpMoneyCost(level),
        GenericType.Turret => ConfigPrice.GetTurretLevelUpMoneyCost(level),
        GenericType.Base => KzConst.GetBaseLevelUpMoneyCost(level),
        _ => 0,
    };

    /// <summary>The order of all lists: what the player has, what can be unlocked now, the rest.</summary>
    public static int SortOp(Kz2GenericSource a, Kz2GenericSource b)
    {
        if (a.isInFleet != b.isInFleet) return a.isInFleet ? -1 : 1;
        if (a.isReadyForUnlock != b.isReadyForUnlock) return a.isReadyForUnlock ? -1 : 1;
        return SortValue(a).CompareTo(SortValue(b));

        static float SortValue(Kz2GenericSource source) => InfoGenericUnitResearch.Get(source.name)?.sort ?? 0;
    }
}
