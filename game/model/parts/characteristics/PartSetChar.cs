using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How much of one part set a unit carries, and the bonuses that follow from it.</summary>
public class PartSetChar : ICharProvider
{
    public const string RemarkPrefix = "PartSet.";

    public readonly InfoPartSet infoPartSet;
    public readonly int quality;
    public int totalStar;
    readonly Dictionary<string, int> set = [];    // the best star of each member, by part name

    /// <param name="partName">The first member; null for a panel that shows the set of a part on the shelf.</param>
    public PartSetChar(InfoPartSet infoPartSet, int quality, string partName, int star)
    {
        this.infoPartSet = infoPartSet;
        this.quality = quality;
        if (partName != null) Add(partName, star);
    }

    /// <summary>Two of the same part are one member.</summary>
    public void Add(string partName, int star)
    {
        var known = set.GetValueOrDefault(partName);
        set[partName] = Math.Max(star, known);
        totalStar += set[partName] - known;
    }

    public void LoadSelf(Part part, CharacteristicsList charList) => Load(part, charList, CharScope.Self);
    public void LoadGlobal(Part part, CharacteristicsList charList) => Load(part, charList, CharScope.Global);

    void Load(Part part, CharacteristicsList charList, CharScope scope)
    {
        foreach (var bonus in infoPartSet.charList)
            if (set.Count >= bonus.count && bonus.scope == scope && CharAppliable.ApplyCheck(part, bonus.name, bonus.target))
                charList.Add(Give(bonus));
    }

    public void ToInfoText(Part part, PartShowContentCollector collector)
    {
        var block = new CharInfoBlock
        {
            key = RemarkPrefix + infoPartSet.name,
            quality = quality,
            providerQuality = quality,
            partSetCountTotal = infoPartSet.totalCount,
            partSetCountInstall = set.Count,
            partSetTotalStar = totalStar,
        };
        collector.AddChar(block);
        foreach (var bonus in infoPartSet.charList)
        {
            block.chars.Add(Give(bonus));
            block.partSetCharCount.Add(bonus.count);
            block.partSetCharState.Add(set.Count < bonus.count ? 0 : CharAppliable.ApplyCheck(part, bonus.name, bonus.target) ? 2 : 1);
        }
    }

    Characteristic Give(PartSetCountChar bonus) => new(this, bonus.name, bonus.valueBase, bonus.valueLevelUp, 0, 1,
        bonus.scope, RemarkPrefix + infoPartSet.name, quality, bonus.target, disableStarUp: false);

    public int GetLevel() => totalStar + 1;
    public int GetStar() => 0;
    public int GetPotential() => 0;
    public int GetQuality() => 0;
    public string GetCharProviderName() =>
        TavoLocalization.FormatType("CharRemark", "PartSet", TavoLocalization.GetCore("PartSet", infoPartSet.name));
}

/// <summary>The sets of which a unit carries members, in the order in which they were met.</summary>
public class PartSetCharList
{
    public readonly List<PartSetChar> list = [];

    public void Clear() => list.Clear();

    public PartSetChar Get(string partSetName)
    {
        foreach (var entry in list)
            if (entry.infoPartSet.name == partSetName) return entry;
        return null;
    }

    public void Add(string partSetName, string partName, int quality, int star)
    {
        if (Get(partSetName) is { } known) known.Add(partName, star);
        else if (InfoPartSet.Get(partSetName) is { } info) list.Add(new PartSetChar(info, quality, partName, star));
    }
}
