namespace Lampwarden.Game;

/// <summary>What gives characteristics: their values follow its level, star and quality.</summary>
public interface ICharProvider
{
    int GetLevel();
    int GetStar();
    int GetPotential();

    /// <summary>The source that players read beside the characteristic.</summary>
    string GetCharProviderName();
    int GetQuality();
}

/// <summary>What a skill asks of the part that carries it, or of whatever stands in for one.</summary>
public interface IPartProperty
{
    int star { get; }
    int level { get; }
    int quality { get; }
    Part part { get; }
    CharacteristicsList charList { get; }
}

/// <summary>One modifier of a ship's numbers. Its value is never stored, it follows the provider.</summary>
public class Characteristic
{
    public CharType type;
    public float valueBase;
    public float valueLevelUpAdd;
    public float valueStarUpAdd;
    public float starLevelFactor = 1;

    /// <summary>Where the characteristic comes from: "Fix", "Affix.AB12" …; those of one source are shown together.</summary>
    public string remark;
    public CharScope scope;

    /// <summary>The skill it aims at, for the types that aim at one.</summary>
    public string target = "";

    /// <summary>The source's quality for colours and order; -1 for what a part always has.</summary>
    public int quality;
    public bool disableStarUp;
    public ICharProvider provider;

    /// <summary>A characteristic with a fixed value.</summary>
    public Characteristic(ICharProvider provider, CharType type, float value, CharScope scope, string remark, int quality, string target)
        : this(provider, type, value, 0, 0, 1, scope, remark, quality, target, false) { }

    public Characteristic(ICharProvider provider, CharType type, float valueBase, float valueLevelUpAdd, float valueStarUpAdd,
        float starLevelFactor, CharScope scope, string remark, int quality, string target, bool disableStarUp)
    {
        this.provider = provider;
        this.type = type;
        this.valueBase = valueBase;
        this.valueLevelUpAdd = valueLevelUpAdd;
        this.valueStarUpAdd = valueStarUpAdd;
        this.starLevelFactor = starLevelFactor;
        this.scope = scope;
        this.remark = remark;
        this.quality = quality;
        this.target = target;
        this.disableStarUp = disableStarUp;
    }

    /// <summary>A copy for another part. It keeps following the same provider.</summary>
    public Characteristic(Characteristic other)
        : this(other.provider, other.type, other.valueBase, other.valueLevelUpAdd, other.valueStarUpAdd,
            other.starLevelFactor, other.scope, other.remark, other.quality, other.target, other.disableStarUp) { }

    int Star => disableStarUp ? 0 : provider.GetStar();

    public float valueFloat => ConfigPartGrowth.GetCharFloat(valueBase, valueLevelUpAdd, valueStarUpAdd, starLevelFactor,
        provider.GetLevel(), Star, provider.GetPotential(), provider.GetQuality());

    public int valueInt => ConfigPartGrowth.GetCharInt(valueBase, valueLevelUpAdd, valueStarUpAdd, starLevelFactor,
        provider.GetLevel(), Star, provider.GetPotential(), provider.GetQuality());

    public bool IsSameType(Characteristic other) => IsSameType(other.type, other.remark, other.scope);
    public bool IsSameType(CharType type, string remark, CharScope scope) => this.type == type && this.remark == remark && this.scope == scope;
}
