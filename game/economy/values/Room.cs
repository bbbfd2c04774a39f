using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Whether the player has room for what they are about to get. If not, there is a message.</summary>
public static class Room
{
    public static bool ForParts(int count, out string errorMsg)
    {
        var hasRoom = count == 0 || !KzWorldData.parts.IsFull(count);
        errorMsg = hasRoom ? "" : TavoLocalization.GetScene("Msg", "PartCapacityLimit");
        return hasRoom;
    }

    public static bool ForShip(out string errorMsg)
    {
        var capacity = KzWorldData.totalCustomUnitCapacity;
        var hasRoom = KzWorldData.customUnits.count < capacity;
        errorMsg = hasRoom ? "" : TavoLocalization.FormatSceneType("Msg", "CustomUnitCapacityLimit", capacity);
        return hasRoom;
    }

    public static bool For(IReadOnlyCollection<IReward> rewards, out string errorMsg) =>
        ForParts(rewards.Count(reward => reward.clazz == RewardClazz.Part), out errorMsg) && (!rewards.Any(IsShip) || ForShip(out errorMsg));

    // A hull becomes a ship at once.
    static bool IsShip(IReward reward) =>
        reward.clazz == RewardClazz.CustomUnit ||
            reward is RewardPart { isValid: true, name: not "" } && PartDefine.GetType(reward.name) == PartType.MainFrame;
}
