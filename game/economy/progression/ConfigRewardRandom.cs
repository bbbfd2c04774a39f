using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Whom a row of a random table is for.</summary>
public enum RandomGetUserLimitType { None, TutorialL1, TutorialL2, NewUser }

/// <summary>
/// A weighted table of rewards: first a category such as "Part" or "Account.Money" is drawn, then one of its items.
/// The magic-find level shifts the weights, the content level opens and closes rows.
/// </summary>
public partial class ConfigRewardRandom
{
    [XmlElement("Category")] public List<ConfigRewardRandomCategory> CategoryList = [];

    readonly TavoWeightEvent<string> weCategory = new();
    readonly TavoWeightEvent<ConfigRewardRandomItem> weItem = new();

    public ConfigRewardRandomCategory GetCategory(string category) => CategoryList.Find(c => c.category == category);
    public int GetDropMax(string category) => GetCategory(category)?.maxDrop ?? 0;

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
            Log.Error("ConfigRewardRandom.GetInCatagory: catagory is no found: " + category);
            return null;
        }
        weItem.Clear();
        var count = 0;
        foreach (var item in found.items)
        {
            if (!isOpen(item.limitType) || MFLevel < item.MFReq || CLevel < item.CLevelReq || item.CLevelMax >= 1 && CLevel >= item.CLevelMax) continue;
            weItem.AddEvent(item, item.GetProb(MFLevel));
            count++;
        }
        if (count > 0) return weItem.Get();
        Log.Error($"ConfigRewardRandom.GetInCatagory: catagory has no valid item: {category}:{MFLevel}");
        return null;
    }

    /// <summary>Amounts of it can be added up; parts and blueprints come one by one.</summary>
    public static bool IsSummative(string category) => category.Split('.')[0] is not ("Blueprint" or "Part");

    // In steps of a hundred levels, not on a slope.
    internal static float GetProb(float prob, float probMFExp, int MFLevel) =>
        prob < 0 || probMFExp < 0 ? prob : prob + (probMFExp - prob) * (Math.Clamp(MFLevel, 0, KzConst.MaxExMFLevel) / 100);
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

    IEnumerable<(Type Table, string Name)> INaming.Named => category.Split('.') is [var clazz, var name] && Enum.TryParse<RewardClazz>(clazz, out var known)
        ? [(RewardClazzHelper.TableOf(known), name)] : [(typeof(RewardClazz), category)];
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

    /// <summary>From this content level on it is no longer drawn; below 1 always.</summary>
    [XmlAttribute] public int CLevelMax = -1;

    public float GetProb(int MFLevel) => ConfigRewardRandom.GetProb(prob, probMFExp, MFLevel);
    public int RandomCount(int moneyRewardBase) => TavoRandom.Range((int)(min * moneyRewardBase), (int)(max * moneyRewardBase));
    public int RandomCount() => TavoRandom.Range((int)min, (int)max + 1);
}
