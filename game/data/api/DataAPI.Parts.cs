using Lampwarden.Framework;

namespace Lampwarden.Game;

// The parts in the warehouse and on ships.
public static partial class DataAPI
{
    public static TavoRequest Parts_LevelUp(DataPart part, int levelAdd, AccountChange accountCost) =>
        Change("parts.levelUp", body => Pay(accountCost, body) && KzWorldData.parts.AS_LevelUp(part, levelAdd, body));

    public static TavoRequest Parts_LevelUp(List<DataPartList.PartLevelUp> partLevelUps, AccountChange accountCost) =>
        Change("parts.levelUp", body => Pay(accountCost, body) && KzWorldData.parts.AS_LevelUp(partLevelUps, body));

    public static TavoRequest Parts_StarUp(DataPart part, IEnumerable<IConsume> consumes) =>
        Change("parts.starUp", body => Pay(consumes, body) && KzWorldData.parts.AS_StarUp(part, 1, body), How.RefusalIsRequest);

    public static TavoRequest Parts_UserFlagSet(DataPart part, string userFlag) =>
        Change("parts.userFlagSet", body => KzWorldData.parts.AS_UserFlagSet(part, userFlag, body));

    // ---- giving parts away ----

    public static TavoRequest Parts_Sell(List<DataPart> parts, AccountChange accountAdd) =>
        Change("parts.sell", body => Sell(KzWorldData.parts.AS_Cost(parts, body), accountAdd, body));
    public static TavoRequest Parts_Sell(DataPart part, AccountChange accountAdd) =>
        Change("parts.sell", body => Sell(KzWorldData.parts.AS_Cost(part, body), accountAdd, body), How.RefusalIsRequest);

    static bool Sell(bool isGone, AccountChange accountAdd, Json body)
    {
        if (isGone) KzWorldData.account.AS_Add(accountAdd, body);
        return isGone;
    }

    public static TavoRequest Parts_Resolve(DataPart part, IEnumerable<IReward> rewards) =>
        Resolve("parts.resolve", body => KzWorldData.parts.AS_Cost(part, body), rewards);
    public static TavoRequest Parts_Resolve(List<DataPart> parts, IEnumerable<IReward> rewards) =>
        Resolve("parts.resolve", body => KzWorldData.parts.AS_Cost(parts, body), rewards);

    /// <summary>Takes apart a starred part of a random quality. The material comes back at once.</summary>
    public static TavoRequest Parts_ResolveStarUpRQ(DataPart part, AccountChange accountCost, IReward reward) =>
        Resolve("parts.resolveStarUpRQ", body => KzWorldData.parts.AS_Cost(part, body) && Pay(accountCost, body), [reward]);

    /// <summary>
    /// Takes apart a starred part of a special quality. The material comes by mail, since it may be more than the player can hold.
    /// </summary>
    /// <param name="reward">What the mail will bring. Nothing is granted here.</param>
    public static TavoRequest Parts_ResolveStarUpSQ(DataPart part, AccountChange accountCost, IReward reward) =>
        Resolve("parts.resolveStarUpSQ", body => KzWorldData.parts.AS_Cost(part, body) && Pay(accountCost, body), []);

    static TavoRequest Resolve(string ev, Func<Json, bool> giveUp, IEnumerable<IReward> rewards) => Change(ev, body =>
    {
        if (!giveUp(body)) return false;
        Grant(rewards, body);
        return true;
    }, How.Unguarded | How.RefusalIsRequest);

    static bool Pay(AccountChange cost, Json body) => KzWorldData.account.AS_Cost(cost, body);
}
