using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Something the player gets: it shows itself, knows its limits, and is applied to the records and a request at once.</summary>
public interface IReward
{
    void AS_ApplyAdd(Json request);

    Sprite image { get; }
    Sprite glow { get; }
    Sprite frame { get; }
    Sprite gridBottom { get; }
    string desc { get; }
    string descInlineIcon { get; }
    string nameText { get; }
    string shortDesc { get; }
    string amountStr { get; }
    string balanceStr { get; }
    string balanceTextStr { get; }
    string shortDescForDouble { get; }
    string amountStrForDouble { get; }
    string longDesc { get; }
    Color qualityColor { get; }
    Color qualityIconColor { get; }
    int quality { get; }
    int amount { get; }
    RewardClazz clazz { get; }
    string name { get; }

    /// <summary>What is shown instead of the name, and what stands in brackets after it.</summary>
    string userNameText { get; set; }
    string userOtherInfo { get; set; }
    bool showDouble { get; set; }

    int balance { get; }
    bool isOverMaxLimit { get; }
    string overMaxLimitMsg { get; }
    bool isValid { get; }
    bool IsOverMaxLimit(out string message);

    /// <summary>Takes in another reward of the same thing; false when it is of another thing.</summary>
    bool Merge(IReward other);
    bool AmountAdd(int added);
    IReward Copy();
    void Reset();
}
