using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The picture of a roster item, whoever owns it.</summary>
public class Kz2GenericInfoComputer_Icon : Component, IShowSource
{
    // A skill's sign has no margin as a ship's picture has, and would run into the numbers around it.
    const float signScale = 0.75f;

    protected Image image => Get<Image>();

    public virtual void MC_Show(Kz2GenericSource source) => Draw(source, withLooks: true);

    protected void Draw(Kz2GenericSource source, bool withLooks)
    {
        image.Sprite = source.isEmpty ? IconCacheManager.none : IconOf(source, withLooks);
        Object.LocalScale = new Vector2(source.type == GenericType.BaseSkill ? signScale : 1);
    }

    /// <param name="withLooks">In the colours of its faction, where it has been painted so.</param>
    public static Sprite IconOf(Kz2GenericSource source, bool withLooks)
    {
        if (source.type == GenericType.BaseSkill) return IconCacheManager.SkillIcon(source.name);
        var looks = withLooks ? Common.factions[source.player.faction].DefaultPartLooks : 0;
        if (source.isAssembled) return IconCacheManager.PartIcon(source.genericName, looks);
        var model = SimpleUnitDefine.GetItem(source.name)?.icon ?? source.name;
        return (looks != 0 ? UnitIcon($"{source.name}_{looks}") : null) ?? UnitIcon(source.name) ?? UnitIcon(model) ?? IconCacheManager.unknown;

        static Sprite UnitIcon(string name) => IconCacheManager.GetIcon("GUI/UnitIcon", name);
    }
}

/// <summary>The picture of an item that the player owns.</summary>
public class Kz2GenericInfo_Icon : Kz2GenericInfoComputer_Icon
{
    public override void MC_Show(Kz2GenericSource source)
    {
        image.On = source.isEmpty || source.isInFleet;
        if (image.On) base.MC_Show(source);
    }
}

/// <summary>The picture of an item that the player has yet to unlock; its template darkens it.</summary>
public class Kz2GenericInfo_IconLocked : Kz2GenericInfoComputer_Icon
{
    public override void MC_Show(Kz2GenericSource source)
    {
        image.On = !source.isEmpty && !source.isInFleet;
        if (image.On) Draw(source, withLooks: false);
    }
}

/// <summary>Tints a frame by how special the item is.</summary>
public class Kz2GenericInfo_TypeColor : Component, IShowSource
{
    protected static Color Quality(int quality) => Common.qualityColors[quality];

    public void MC_Show(Kz2GenericSource source)
    {
        var image = Get<Image>();
        image.On = !source.isEmpty;
        if (image.On) image.Color = ColorOf(source) ?? image.Color;
    }

    protected virtual Color? ColorOf(Kz2GenericSource source) => !source.isInFleet ? new Color(0.5f, 0.5f, 0.5f) : source.type switch
    {
        GenericType.Unit => source.research is { rarity: > UnitRarity.Normal } ? Quality(PartQuality.Epic3) : new Color(0, 0.8f, 0.8f),
        GenericType.CustomUnit => Quality(PartQuality.Rare5),
        _ => Quality(PartQuality.Excellent2),
    };
}

public class Kz2GenericInfoComputer_TypeColor : Kz2GenericInfo_TypeColor
{
    static readonly Color ordinary = new(71 / 255f, 217 / 255f, 69 / 255f);

    protected override Color? ColorOf(Kz2GenericSource source) =>
        source.isAssembled ? Quality(PartQuality.Rare5)
        : source.type != GenericType.Unit ? null
        : KzUtils.IsBoss(source.name) ? Quality(PartQuality.Rare5)
        : KzUtils.IsElite(source.name) ? Quality(PartQuality.Epic3)
        : ordinary;
}

/// <summary>The sign of an item's class. With a button, a tap tells the item's story.</summary>
public class Kz2GenericInfo_TypeIcon : Component, IShowSource, IShowAssembleUnit
{
    const string flagship = nameof(DefenceType.Super);

    public Button button;

    public void MC_Show(Kz2GenericSource source)
    {
        Get<Image>().On = !source.isEmpty;
        if (source.isEmpty) return;
        if (source.isAssembled) ShowFlagship(source.genericName);
        else if (source.type == GenericType.Unit) Show(SimpleUnitDefine.GetDefenceType(source.name).ToString(), "UnitType_", source);
        else Show(source.type.ToString(), source.type == GenericType.Base ? null : "GenericType_", source);
    }

    public void MC_Show(AssembleUnit unit) => ShowFlagship(unit.rootPart.Name);

    void ShowFlagship(string hull) =>
        Show(flagship, "UnitType_", Kz2GenericSource.AssembleUnitSubMark(hull), Kz2GenericSource.CoreText("MainFrameDesc", hull));

    void Show(string kind, string titlePrefix, Kz2GenericSource source) =>
        Show(kind, titlePrefix, source.subMarkText, Kz2GenericSource.CoreText("UnitDesc", source.name));

    void Show(string kind, string titlePrefix, string subMark, string desc)
    {
        Get<Image>().Sprite = IconCacheManager.CommonIcon("UnitType/" + kind) ?? IconCacheManager.unknown;
        if (button == null) return;
        var title = titlePrefix == null ? "" : TavoLocalization.GetUI(titlePrefix + kind);
        button.Click = () => Feedback.Explain(button, (title + PartTexts.Story(subMark, desc)).Trim(), -1, 0);
    }
}

/// <summary>A button that tells where a ship comes from. No screen uses it at present.</summary>
public class Kz2GenericInfo_DescIcon : Component, IShowSource
{
    public void MC_Show(Kz2GenericSource source) => Get<Button>().Click = () =>
        Feedback.Explain(this, source.type == GenericType.BaseSkill ? "" : Kz2GenericSource.CoreText("UnitDesc", source.name), 1, 50);
}
