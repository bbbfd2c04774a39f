using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Whom a row of a random table is for.</summary>
public enum RandomGetUserLimitType { None, TutorialL1, TutorialL2, NewUser }

public static class RandomGetUserLimitTypeChecker
{
    /// <summary>Some loot waits until the missions that explain it are won.</summary>
    public static bool Check(RandomGetUserLimitType type) => type switch
    {
        RandomGetUserLimitType.TutorialL1 => KzWorldData.missionPass.IsPassNormal(ConstTutorial.unitBlueprintOpenMission),
        RandomGetUserLimitType.TutorialL2 => KzWorldData.missionPass.IsPassNormal(ConstTutorial.skillUnitOpenMission),
        _ => true,
    };
}

/// <summary>
/// A weighted table of rewards: first a category such as "Part" or "Account.Money" is drawn, then one of its items.
/// The magic-find level shifts the weights, the content level opens and closes rows.
/// </summary>
public class ConfigRewardRandom
{
    [XmlElement("Category")] public List<ConfigRewardRandomCategory> CategoryList = [];

    readonly TavoWeightEvent<string> weCategory = new();
    readonly TavoWeightEvent<ConfigRewardRandomItem> weItem = new();

    public ConfigRewardRandomCategory GetCategory(string category) => CategoryList.Find(c => c.category == category);
    public int GetDropMax(string category) => GetCategory(category)?.maxDrop ?? 0;

    // ---- drawing ----

    public string GetCategory(int MFLevel, int CLevel) => GetCategory(MFLevel, CLevel, RandomGetUserLimitTypeChecker.Check);

    public ConfigRewardRandomItem GetInCategory(string category, int MFLevel, int CLevel) =>
        GetInCategory(category, MFLevel, CLevel, RandomGetUserLimitTypeChecker.Check);

    /// <param name="isOpen">Whether rows for these players count.</param>
    /// <returns>A category's name, or null.</returns>
    public string GetCategory(int MFLevel, int CLevel, Predicate<RandomGetUserLimitType> isOpen)
    {
        weCategory.Clear();
        foreach (var category in CategoryList)
            if (isOpen(category.limitType) && MFLevel >= category.MFReq && CLevel >= category.CLevelReq)
                weCategory.AddEvent(category.category, category.GetProb(MFLevel));
        return weCategory.Get();
    }

    public ConfigRewardRandomItem GetInCategory(string category, int MFLevel, int CLevel, Predicate<RandomGetUserLimitType> isOpen)
    {
        if (GetCategory(category) is not { } found)
        {
            TavoLog.Error("ConfigRewardRandom.GetInCatagory: catagory is no found: " + category);
            return null;
        }
        weItem.Clear();
        var count = 0;
        foreach (var item in found.items)
        {
            if (!isOpen(item.limitType) || !item.IsOpenAt(MFLevel, CLevel)) continue;
            weItem.AddEvent(item, item.GetProb(MFLevel));
            count++;
        }
        if (count > 0) return weItem.Get();
        TavoLog.Error($"ConfigRewardRandom.GetInCatagory: catagory has no valid item: {category}:{MFLevel}");
        return null;
    }

    /// <summary>Whether amounts of a category can be added up; parts and blueprints come one by one.</summary>
    public static bool IsSummative(string category) => category.Split('.')[0] is not ("Blueprint" or "Part");

    internal static float GetProb(float prob, float probMFExp, int MFLevel)
    {
        if (prob < 0 || probMFExp < 0) return prob;
        // Magic find counts in steps of a hundred levels, not on a slope. A weight that fell below 0 would take all that the others
        // leave.
        var steps = Math.Clamp(MFLevel, 0, KzConst.MaxExMFLevel) / 100;
        return Math.Max(0, prob + (probMFExp - prob) * steps);
    }

    // ---- rewards ----

    /// <summary>The whole draw: category, item and count. Null when the table has nothing for these levels.</summary>
    public IReward Create(int MFLevel, int cLevel, int moneyRewardBase)
    {
        var category = GetCategory(MFLevel, cLevel);
        if (GetInCategory(category, MFLevel, cLevel) is not { } item) return null;
        var count = category == "Account.Money" ? item.RandomCount(moneyRewardBase) : IsSummative(category) ? item.RandomCount() : 0;
        return Create(category, item.quality, count, cLevel);
    }

    public static IReward Create(string category, int quality, int count, int cLevel)
    {
        var words = category.Split('.');
        return RewardFactory.CreateForDrop(Enum.Parse<RewardClazz>(words[0]), words.ElementAtOrDefault(1) ?? "", count, quality, cLevel);
    }

    /// <summary>All that a battle has dropped of one counted thing.</summary>
    public static IReward CreateForSummary(string category, int count)
    {
        if (IsSummative(category)) return Create(category, -1, count, 0);
        TavoLog.Error("CreateForSummary只用于可汇总计算的随机项");
        return null;
    }

    /// <summary>One part, or one bundle of blueprints.</summary>
    public IReward CreateForSingleRandom(string category, int MFLevel, int cLevel)
    {
        if (IsSummative(category))
        {
            TavoLog.Error("CreateForSingleRandom只可用于单个随机的掉落");
            return null;
        }
        return GetInCategory(category, MFLevel, cLevel) is { } item ? Create(category, item.quality, 0, cLevel) : null;
    }
}

public class ConfigRewardRandomCategory : INaming
{
    [XmlAttribute] public string category;
    [XmlAttribute] public float prob;

    /// <summary>The most that drop in one battle.</summary>
    [XmlAttribute] public int maxDrop = -1;
    [XmlAttribute] public float probMFExp = -1;
    [XmlAttribute] public int MFReq, CLevelReq;
    [XmlAttribute] public RandomGetUserLimitType limitType;
    [XmlElement("Item")] public List<ConfigRewardRandomItem> items = [];

    public float GetProb(int MFLevel) => ConfigRewardRandom.GetProb(prob, probMFExp, MFLevel);

    IEnumerable<(Type Table, string Name)> INaming.Named =>
        category.Split('.') is [var clazz, var name] && Enum.TryParse<RewardClazz>(clazz, out var known)
            ? [(RewardClazzHelper.TableOf(known), name)]
            : [(typeof(RewardClazz), category)];
}

public class ConfigRewardRandomItem
{
    [XmlAttribute] public UnitRarity rarity;
    [XmlAttribute] public RandomGetUserLimitType limitType;
    [XmlAttribute] public float prob;
    [XmlAttribute] public int quality = -1;
    [XmlAttribute] public float min, max;
    [XmlAttribute] public float probMFExp = -1;
    [XmlAttribute] public int MFReq, CLevelReq;

    /// <summary>The content level from which the row is no longer drawn; below 1 it always is.</summary>
    [XmlAttribute] public int CLevelMax = -1;

    public bool IsOpenAt(int MFLevel, int CLevel) => MFLevel >= MFReq && CLevel >= CLevelReq && (CLevelMax < 1 || CLevel < CLevelMax);

    public float GetProb(int MFLevel) => ConfigRewardRandom.GetProb(prob, probMFExp, MFLevel);
    public int RandomCount(int moneyRewardBase) => TavoRandom.Range((int)(min * moneyRewardBase), (int)(max * moneyRewardBase));
    public int RandomCount() => TavoRandom.Range((int)min, (int)max + 1);
}
