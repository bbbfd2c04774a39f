using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Stands in for a part where a skill has none: base skills, the effects of mission events.</summary>
public class VirtualPartProperty : IPartProperty, ICharProvider
{
    public VirtualPartProperty(int level, int star)
    {
        this.level = level;
        this.star = star;
        charList = new CharacteristicsList(this);
    }

    public int star { get; set; }
    public int level { get; set; }
    public int quality { get; set; }
    public Part part => null;
    public CharacteristicsList charList { get; set; }

    /// <summary>Takes what the player's talents and drivers give to exactly this name.</summary>
    public void ApplyGlobalChar(PlayerData player, string name)
    {
        if (player.globalChars == null) return;
        foreach (var c in player.globalChars.FindUnitNameChars(name)) charList.ApplyFromOther(c);
    }

    public int GetLevel() => level;
    public int GetStar() => star;
    public int GetPotential() => 0;
    public int GetQuality() => 0;
    public string GetCharProviderName() => "";
}

/// <summary>Talents: what they give grows with the player's own level.</summary>
public class TalentTechCharProvider : ICharProvider
{
    public static readonly TalentTechCharProvider inst = new();
    public static string Remark() => "Tech";

    public int GetLevel() => KzWorldData.playerBase.level;
    public int GetStar() => 0;
    public int GetPotential() => 0;
    public int GetQuality() => 0;
    public string GetCharProviderName() => TavoLocalization.Get("CharRemark", "TalentTech");
}

/// <summary>Drivers, and base skills that strengthen ships: their values are fixed when they are given.</summary>
public class DriverCharProvider : ICharProvider
{
    public static readonly DriverCharProvider inst = new();
    public static string Remark() => "Driver";
    public static Characteristic Bonus(CharType type, float value) => new(inst, type, value, CharScope.Global, Remark(), -1, "");

    public int GetLevel() => 1;
    public int GetStar() => 0;
    public int GetPotential() => 0;
    public int GetQuality() => 0;
    public string GetCharProviderName() => TavoLocalization.Get("CharRemark", "Driver");
}
