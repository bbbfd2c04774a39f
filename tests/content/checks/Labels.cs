using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Whatever a player may meet has a name and a description in every language, and a picture.</summary>
static class Labels
{
    /// <summary>Texts by their section.</summary>
    static IEnumerable<(string Section, IEnumerable<string> Keys)> Texts()
    {
        foreach (var section in new[] { "Unit", "UnitSubMark", "UnitDesc" }) yield return (section, SimpleUnitDefine.Names);
        foreach (var section in new[] { "PrefabUnitAgent", "PrefabUnitDesc" }) yield return (section, PrefabUnitDefine.GetAllPrefabUnitsName());
        foreach (var parts in PartDefine.Names.GroupBy(PartDefine.GetType))
            foreach (var section in new[] { $"{parts.Key}", $"{parts.Key}Desc" }) yield return (section, parts);
        var hulls = PartDefine.Names.Where(n => PartDefine.GetType(n) == PartType.MainFrame).ToArray();
        foreach (var section in new[] { "MainFrameUnit", "MainFrameSubMark", "MainFrameDefaultUnitAgent" }) yield return (section, hulls);
        foreach (var section in new[] { "Skill", "SkillDesc" }) yield return (section, InfoSkill.Names);
        foreach (var section in new[] { "TalentTech", "TalentTechDesc" })
            yield return (section, KzTalentTechDefine.inst.techs.Select(t => $"{t.type}"));
        yield return ("Affix", InfoAffix.Ids.Select(id => InfoAffix.Get(id).name).Distinct());
        yield return ("Driver", InfoDriver.Names);
        yield return ("PartSet", InfoPartSet.Names);
        yield return ("Char", Enum.GetNames<CharType>().Where(n => n[0] != '_' && n is not (nameof(CharType.None) or nameof(CharType.Error))));
    }

    static IEnumerable<string> Pictures() =>
    [
        .. SimpleUnitDefine.Names.SelectMany(Looks).SelectMany(n => new[] { "Model/SimpleUnit/Sprite/" + n, "GUI/UnitIcon/" + n }),
        .. SimpleUnitDefine.Names.Select(n => "GUI/UnitIcon/" + SimpleUnitDefine.GetItem(n).icon),
        .. PartDefine.Names.Select(n => "GUI/PartIcon/" + PartDefine.GetIcon(n)),
        .. InfoSkill.Names.Select(n => "GUI/SkillIcon/" + (InfoSkill.Get(n).generic.icon is { Length: > 0 } icon ? icon : n)),
        .. InfoDriver.Names.Select(n => "GUI/DriverIcon/" + InfoDriver.Get(n).icon),
        .. KzTalentTechDefine.inst.techs.Select(t => "GUI/TechIcon/" + t.type),
        .. InfoPlayerItem.itemDict.Keys.Select(n => "GUI/PlayerItemIcon/" + n),
        .. InfoPlayerCollection.itemDict.Keys.Select(n => "GUI/PlayerCollectionIcon/" + n),
        .. ConfigUserAvatar._.avatars.Select(a => "GUI/UserAvatar/" + a.name),
        .. Enum.GetNames<PrivilegeType>().Select(n => "GUI/CommonIcon/PrivilegeType/" + n),
        .. new[]
        {
            InfoShopProduct.shopProductList, InfoShopProduct.shopCruiseProductList, InfoShopProduct.shopEndlessProductList,
            InfoShopProduct.shopP5v5ProductList,
        }
            .SelectMany(shop => shop.products).Where(p => p.icon != "").Select(p => "GUI/ShopIcon/" + p.icon),
        .. new[] { ConfigBattleDrop._.DropRandom, ConfigBattleDrop._.BossDropRandom, ConfigBattleDrop._.GoodLuckDropRandom }
            .SelectMany(loot => loot.CategoryList).Select(c => "GUI/DropItemIcon/" + c.category),
        .. ConfigInlineIcon._.Values.Select(mark => "GUI/CommonIcon/InlineIcon/Icon32/" + mark.Trim('[', '#', ']')),
    ];

    /// <summary>The League's ships also fly for the Cinder Fleet, in its colours.</summary>
    static IEnumerable<string> Looks(string unit) => unit.StartsWith("Human_") ? [unit, unit + "_3"] : [unit];

    public static void Check(Mistakes mistakes)
    {
        foreach (var picture in Pictures().Distinct())
            if (Resources.Load<Sprite>(picture) == null) mistakes.Add("content/Art", $"There is no picture \"{picture}\".");
        foreach (var language in Content.Texts.AreReadable ? Content.Texts.languages : [])
        {
            TavoLocalization.Load(language);
            foreach (var (section, keys) in Texts())
                foreach (var key in keys)
                    if (TavoLocalization.GetEmptyIfNull(TavoLocalization.Core, section, key) == "")
                        mistakes.Add($"content/Data/Lang/{language}/Core.xml", $"{section}/{key} is missing.");
            foreach (var (skill, number) in UnknownNumbers())
                mistakes.Add($"content/Data/Lang/{language}/Core.xml", $"SkillDesc/{skill} asks for \"{number}\", which the skill does not have.");
        }
        TavoLocalization.Load(Content.Texts.languages[0]);
    }

    // A number that the skill does not have would be shown as its name.
    static readonly string[] always = ["duration", "cooldown", "castDistance", "castRadius", "s_aoeRadius", "s_defencePenetration", "s_dodgeProb"];

    static IEnumerable<(string Skill, string Number)> UnknownNumbers() =>
        from name in InfoSkill.Names
        from number in TavoLocalization.GetFormatGainedAttrFmt(TavoLocalization.Core, "SkillDesc", name).Keys
        where !always.Contains(number) && !InfoSkill.Get(name).attrBase.ContainsKey(number)
        select (name, number);
}
