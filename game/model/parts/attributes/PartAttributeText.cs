using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An attribute with a word instead of a number.</summary>
public class PartAttributeText(string descKey) : PartAttributeLine(descKey)
{
    /// <summary>Category and key of the word; set by the owner.</summary>
    public string type, key;

    public override string GetValueText() => TavoLocalization.Get(type, key);
    public override string ToDetailDescText(Part part) => Describe(part);
}

/// <summary>A word with its icon: the class of a hull.</summary>
public class PartAttributeTextIcon(string descKey) : PartAttributeText(descKey), PartAttributeIcon
{
    public override string GetValueText() => ConfigInlineIcon.Get(key) + base.GetValueText();
    public override string ToDetailDescText(Part part) => PartAttributeConfig.GetAttribueDesc(part, type, key);
}

/// <summary>What kinds of damage a weapon does.</summary>
public class PartAttributeTextDamageType(DamageType damageType) : PartAttributeLine("DamageType"), PartAttributeIcon
{
    public readonly DamageType damageType = damageType;

    public override string GetValueText() => Names(damageType, withIcons: true);
    public override string ToDetailDescText(Part part) => Describe(part, damageType);

    /// <summary>The kinds first, then what it is good against.</summary>
    public static string Names(DamageType damageType, bool withIcons)
    {
        if (damageType == 0) return TavoLocalization.Get("DamageType", "Normal");
        var text = "";
        for (var flag = DamageType.Real; flag >= DamageType.AntiMini; flag = (DamageType)((int)flag >> 1))
        {
            if ((damageType & flag) == 0) continue;
            var name = flag.ToString();
            if (text != "") text += " ";
            if (withIcons) text += ConfigInlineIcon.Get(name);
            text += TavoLocalization.Get("DamageType", name);
        }
        return text;
    }
}
