namespace Lampwarden.Game;

/// <summary>Selling parts and taking them apart, one or many. The result is null when nothing was sent; then nothing has changed.</summary>
public static class PartDisposal
{
    /// <summary>A part that has just left a ship still sits on it as far as the server knows. The server must hear of that first.</summary>
    public static void SendPendingDesigns()
    {
        if (Deals.canSend) KzWorldData.customUnits.LazyPush();
    }

    /// <summary>To be called right before the request: a question to the player may have stood open for long.</summary>
    public static bool Prepare(List<DataPart> parts)
    {
        SendPendingDesigns();
        return Deals.canSend && parts.Count > 0 && parts.TrueForAll(IsSpare);
    }

    // After a new login the records are other objects, and the id of a sold part goes to the next new one.
    static bool IsSpare(DataPart part) => KzWorldData.parts.all.GetValueOrDefault(part.id) == part && !part.isInstalled && !part.isLock;

    /// <summary>Worth a question before it goes.</summary>
    public static bool IsValuable(DataPart part) => part.quality >= PartQuality.Epic3 || part.level > 1 || part.star > 0;

    public static RewardAccount Sell(List<DataPart> parts) => Sell(parts, out _);

    public static RewardAccount Sell(List<DataPart> parts, out TavoRequest request)
    {
        request = null;
        if (!Prepare(parts)) return null;
        var price = parts.Sum(part => part.GetSellMoney());
        request = DataAPI.Parts_Sell(parts, Deals.Money(price));
        return Answers.WasSent(request) ? new RewardAccount(AccountType.Money, price, -1) : null;
    }

    public static RewardList Resolve(List<DataPart> parts) => Resolve(parts, out _);

    public static RewardList Resolve(List<DataPart> parts, out TavoRequest request)
    {
        request = null;
        if (!Prepare(parts)) return null;
        RewardList rewards = [.. parts.SelectMany(part => part.GetResolveReward())];
        if (parts.Count > 1) rewards.Summary();
        request = DataAPI.Parts_Resolve(parts, rewards);
        return Answers.WasSent(request) ? rewards : null;
    }
}
