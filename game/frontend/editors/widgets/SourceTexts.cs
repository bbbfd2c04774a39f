using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One line about a roster item, written into the text of its own object. The empty item has none.</summary>
public abstract class SourceText : Component, IShowSource
{
    public bool showLabel;

    protected Text text => Get<Text>();
    protected abstract string TextOf(Kz2GenericSource source);

    public virtual void MC_Show(Kz2GenericSource source) => text.Content = source.isEmpty ? "" : TextOf(source);

    protected string Label(string key) => showLabel ? TavoLocalization.Get(key) + " " : "";
    protected static string Red(string words) => Palette.Red.Write(words);
}

// ---- names ----

public class Kz2GenericInfo_NameText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) => source.unitAgentNameText;
}

public class Kz2GenericInfo_Name2Text : SourceText
{
    protected override string TextOf(Kz2GenericSource source) =>
        source.kindText + (source.isInFleet ? "" : Red($" ({TavoLocalization.GetUI("Locked")})"));
}

public class Kz2GenericInfoComputer_Name2Text : SourceText
{
    protected override string TextOf(Kz2GenericSource source) => source.kindText;
}

/// <summary>What the ship is good for.</summary>
public class Kz2GenericInfo_DescText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) =>
        source.type == GenericType.BaseSkill ? "" : Kz2GenericSource.AsDefinitionHelp(source.subMarkText);
}

// ---- worth ----

/// <summary>The ship's score, with the word for it. No screen uses it at present.</summary>
public class Kz2GenericInfo_ScoreText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) =>
        source.type == GenericType.Unit || source.isAssembled ? Label("Score") + source.score : "";
}

/// <summary>A computer's ships come in numbers, and show the score of them all.</summary>
public class Kz2GenericInfoComputer_ScoreText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) => (ScoreInFleet(source) is > 0 and var score ? score : source.score).ToString();

    static int ScoreInFleet(Kz2GenericSource source)
    {
        if (source.player.playerType != PlayerType.Computer || source.type != GenericType.Unit) return 0;
        if (source.player.cruiseFleets?.Get(1) is not { counts: not null } fleet) return 0;
        var count = fleet.counts.ElementAtOrDefault(fleet.units.IndexOf(source.name));
        return count > 0 ? source.genericUnitData?.GetScore(source.player, count) ?? 0 : 0;
    }
}

public class Kz2GenericInfo_StarText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) =>
        source.type != GenericType.CustomUnit || source.starBase < 1 ? ""
        : showLabel ? TavoLocalization.Format("StarText", source.starBase) : "+" + source.starBase;
}

/// <summary>Weight only matters while a five-against-five fleet is edited.</summary>
public class Kz2GenericInfo_Tonnage : SourceText
{
    protected override string TextOf(Kz2GenericSource source) =>
        source.isAssembled && KzFleetUseEditorUIEvent.p5v5Fleet != null ? Label("Tonnage") + source.tonnage : "";
}

// ---- prices ----

/// <summary>The price of the next level, or of the unlock.</summary>
public class Kz2GenericInfo_LevelUpCostText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) =>
        !source.isInFleet ? source.research is { } research ? Price("UnlockCostMoney", research.cost) : ""
        : source.levelBase >= ConfigCommon._.GenericUnitMaxLevel ? ""
        : Price("LevelUpCost", source.levelUpMoneyCost);

    string Price(string key, int money) => (showLabel ? TavoLocalization.GetUI(key) + " " : "") + Feedback.Money(money);
}

/// <summary>Blueprints in stock; before the unlock, how many of those needed.</summary>
public class Kz2GenericInfo_Blueprint : SourceText
{
    protected override string TextOf(Kz2GenericSource source)
    {
        if (source.genericUnitData is not { } record) return " ";
        if (source.isInFleet) return Label("Blueprint") + (showLabel ? ConfigInlineIcon.Get("Blueprint") + " " : "") + record.blueprint;
        return Label("Blueprint") + (record.isReadyForUnlock ? Palette.Green : Palette.Red).Write(record.researchProgress);
    }
}

/// <summary>What one launch costs in a battle. A ship costs either build points or skill points.</summary>
public abstract class LaunchCostText : SourceText
{
    public SceneObject label, icon;

    protected abstract bool isForSkillPoints { get; }

    bool AppliesTo(Kz2GenericSource source) => source.unitConfig != null && source.isSkillPointUnit == isForSkillPoints;

    protected override string TextOf(Kz2GenericSource source) =>
        !AppliesTo(source) ? ""
        : isForSkillPoints ? Label("SkillPoint") + source.unitConfig.buildSkillPoint
        : Label("BuildPoint") + source.unitConfig.buildPoint;

    public override void MC_Show(Kz2GenericSource source)
    {
        base.MC_Show(source);
        text.Alpha = source.isInFleet ? 1 : 0.6f;
        if (label != null) label.IsOn = AppliesTo(source);
        if (icon != null) icon.IsOn = AppliesTo(source);
    }
}

public class Kz2GenericInfo_BuildPointText : LaunchCostText
{
    protected override bool isForSkillPoints => false;
}

public class Kz2GenericInfo_SkillPointText : LaunchCostText
{
    protected override bool isForSkillPoints => true;
}

/// <summary>
/// The launch cost as up to three marks, its first children, or as a number of skill points. No screen uses it at present.
/// </summary>
public class Kz2GenericInfo_UnitBuildPointPanel : Component, IShowSource
{
    const int markCount = 3;

    public Text textSkillPoint;

    public void MC_Show(Kz2GenericSource source)
    {
        var marks = source.unitConfig == null || source.isSkillPointUnit ? 0 : source.unitConfig.buildPoint;
        if (Object.ChildCount != markCount) TavoLog.Error("KzUnitBuildPointPanel childCount != 3");
        else if (marks > markCount) TavoLog.Error("unit buidPoint not in [1,3]");
        for (var i = 0; i < Object.ChildCount; i++) Object.Child(i).IsOn = i < marks;
        textSkillPoint.Content = source.isSkillPointUnit ? $"{source.unitConfig.buildSkillPoint} {TavoLocalization.Get("SkillPoint")}" : "";
    }
}

// ---- the base ----

public class Kz2GenericInfo_BaseExpText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) =>
        source.type == GenericType.Base ? Label("BaseExperience") + source.player.playerBase.GetExpLevelUpText() : "";
}

public class Kz2GenericInfo_BaseExpRateBar : Component, IShowSource
{
    public void MC_Show(Kz2GenericSource source)
    {
        if (source.type == GenericType.Base) Get<Image>().FillAmount = KzWorldData.playerBase.GetExpLevelUpRate();
    }
}

// ---- base skills ----

public abstract class BaseSkillText : SourceText
{
    protected abstract string TextOf(SkillInfo skill);

    public override void MC_Show(Kz2GenericSource source)
    {
        base.MC_Show(source);
        Object.IsOn = source.type == GenericType.BaseSkill;
    }

    /// <summary>The skill as it is cast, with what drivers and talents give it.</summary>
    protected override string TextOf(Kz2GenericSource source)
    {
        if (source.type != GenericType.BaseSkill) return "";
        var property = new VirtualPartProperty(source.levelBase, source.starBase);
        property.ApplyGlobalChar(source.player, source.name);
        var skill = new SkillInfo(source.name, property, 0, 0, -1, "");
        property.charList.GetCharSkillGain(skill);
        skill.levelAdd = Math.Max(0, source.levelAdd - skill.levelCharAdd);    // a driver's levels count once
        return TextOf(skill);
    }
}

public class Kz2GenericInfo_BaseSkillCooldownText : BaseSkillText
{
    protected override string TextOf(SkillInfo skill) => skill.ToCDText(showLabel, "");
}

public class Kz2GenericInfo_BaseSkillDescText : BaseSkillText
{
    protected override string TextOf(SkillInfo skill) =>
        skill.ToInfoText(false, out _, showName: false, showRemark: false, showCate: false, showLevel: true);
}

/// <summary>Holds a place in a panel; base skills say how they are cast in their description. No screen uses it at present.</summary>
public class Kz2GenericInfo_SkillCastDescText : Component;

/// <summary>Holds a place in a panel; stars are written by <see cref="Kz2GenericInfo_StarText"/>. No screen uses it at present.</summary>
public class Kz2GenericInfo_StarPanel : Component;
