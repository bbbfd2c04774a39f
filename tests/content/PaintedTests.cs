using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Whatever a table names is painted: where players look for a ship, nobody sees a question mark.</summary>
public class PaintedTests
{
    [Fact]
    public void Everything_that_tables_name_has_its_picture()
    {
        Common.InitConfigNow();
        Assert.Empty(Units().Concat(Things()).Where(path => Resources.Load<Sprite>(path) == null));
    }

    /// <summary>The League's ships also fly for the Cinder Fleet, in its looks.</summary>
    static IEnumerable<string> Units() =>
        from unit in SimpleUnitDefine.Names
        from folder in new[] { "Model/SimpleUnit/Sprite/", "GUI/UnitIcon/" }
        from looks in unit.StartsWith("Human_") ? ["", "_3"] : new[] { "" }
        select folder + unit + looks;

    static IEnumerable<string> Things() =>
    [
        .. PartDefine.Names.Select(part => "GUI/PartIcon/" + PartDefine.GetIcon(part)),
        .. InfoSkill.Names.Select(skill => "GUI/SkillIcon/" + (InfoSkill.Get(skill).generic.icon is { Length: > 0 } icon ? icon : skill)),
        .. InfoPlayerItem.itemDict.Keys.Select(item => "GUI/PlayerItemIcon/" + item),
        .. InfoPlayerCollection.itemDict.Keys.Select(thing => "GUI/PlayerCollectionIcon/" + thing),
        .. InfoDriver.Names.Select(driver => "GUI/DriverIcon/" + InfoDriver.Get(driver).icon),
        .. KzTalentTechDefine.inst.techs.Select(tech => "GUI/TechIcon/" + tech.type),
        .. ConfigUserAvatar._.avatars.Select(avatar => "GUI/UserAvatar/" + avatar.name),
        .. ConfigBattleDrop._.DropRandom.CategoryList.Select(drop => "GUI/DropItemIcon/" + drop.category),
        .. ConfigInlineIcon._.Values.Select(mark => "GUI/CommonIcon/InlineIcon/Icon32/" + mark.Trim('[', '#', ']')),
        .. InfoShopProduct.shopProductList.products.Select(product => product.icon.Contains('/') ? product.icon : "GUI/ShopIcon/" + product.icon),
    ];
}
