using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An item's level with all that is added to it. What is still locked shows level 1, or says so.</summary>
public class Kz2GenericInfo_LevelText : SourceText
{
    public bool showLock, showAddInfo;

    protected virtual string LevelOf(Kz2GenericSource source) => showAddInfo ? source.levelWithAddInfo : source.level.ToString();

    protected override string TextOf(Kz2GenericSource source) =>
        source.isInFleet ? Label("Level") + LevelOf(source) : showLock ? Red(TavoLocalization.GetUI("Locked")) : "1";
}

/// <summary>The level of any player's item, even of a ready-made ship, which nobody owns.</summary>
public class Kz2GenericInfoComputer_LevelText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) => source.mainPart != null ? Label("Level") + source.mainPart.level : "";
}

/// <summary>The level that was paid for, without what is added to it. No screen uses it at present.</summary>
public class Kz2GenericInfo_LevelBaseText : Kz2GenericInfo_LevelText
{
    protected override string LevelOf(Kz2GenericSource source) => source.levelBase.ToString();
}

public class Kz2GenericInfo_LevelAddText : SourceText
{
    protected override string TextOf(Kz2GenericSource source) => AttributeValueFmt.IntAddOnly(source.levelAdd);
}

/// <summary>A level whose box dips when it rises.</summary>
public class Kz2GenericInfo_LevelTextUpEffect : Kz2GenericInfo_LevelText
{
    public SceneObject rect;

    Kz2GenericSource shownSource;
    int shownLevel;

    public override void MC_Show(Kz2GenericSource source)
    {
        var hasRisen = source == shownSource && source.level != shownLevel;
        (shownSource, shownLevel) = (source, source.level);
        if (hasRisen && rect != null && !showLabel) LevelDip.Play(rect.Rect, () => base.MC_Show(shownSource ?? source));
        else base.MC_Show(source);
    }

    protected override void Disabled() => shownSource = null;
}

/// <summary>In a cell of the fleet editors: the level or the blueprints in stock, as the player has chosen.</summary>
public class Kz2GenericInfo_LevelOrBpText : Kz2GenericInfo_LevelText
{
    Kz2GenericSource source;
    bool showsLevel;

    public override void MC_Show(Kz2GenericSource source)
    {
        this.source = source;
        showsLevel = KzOption.fleetShowLevelOrBlueprint;
        base.MC_Show(source);
    }

    protected override string TextOf(Kz2GenericSource source) =>
        !showsLevel && source.isGeneric ? $"<color=#49CEFFFF>{source.blueprintCount}</color>" : source.isInFleet ? LevelOf(source) : "";

    protected override void Frame()
    {
        if (source != null && showsLevel != KzOption.fleetShowLevelOrBlueprint) MC_Show(source);
    }
}
