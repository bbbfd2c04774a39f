using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Remembers icons, missing ones too: grids ask for the same few at every redraw.</summary>
public static class IconCacheManager
{
    static readonly Dictionary<(string Folder, string File), Sprite> icons = [];

    public static Sprite GetIcon(string path, string file)
    {
        if (!icons.TryGetValue((path, file), out var icon)) icons[(path, file)] = icon = TavoResourceManager.instance.LoadAsset<Sprite>(path, file);
        return icon;
    }

    public static Sprite CommonIcon(string file) => GetIcon("GUI/CommonIcon", file);
    public static Sprite none => CommonIcon("None");
    public static Sprite unknown => CommonIcon("Unknown");

    public static Sprite PartKind(PartSub sub) => CommonIcon("PartSubType/" + sub);

    /// <param name="looks">In these colours, where it has been painted so.</param>
    public static Sprite PartIcon(string partName, int looks = 0)
    {
        var icon = PartDefine.GetIcon(partName);
        return (looks != 0 ? GetIcon("GUI/PartIcon", $"{icon}_{looks}") : null) ?? GetIcon("GUI/PartIcon", icon) ?? unknown;
    }

    public static Sprite DriverIcon(DataDriver driver) => GetIcon("GUI/DriverIcon", driver.info.icon) ?? unknown;

    /// <summary>A skill without a picture of its own may name another's.</summary>
    public static Sprite SkillIcon(string skill)
    {
        if (GetIcon("GUI/SkillIcon", skill) is { } own) return own;
        var other = InfoSkill.Get(skill)?.generic.icon;
        return string.IsNullOrEmpty(other) ? unknown : GetIcon("GUI/SkillIcon", other) ?? unknown;
    }
}
