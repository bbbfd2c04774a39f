using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Keeps the best few parts of each kind. Of the rest, plain ones are sold and better ones taken apart for star dust.</summary>
sealed class ClearsWarehouse : Habit
{
    const int KeptOfAKind = 4;

    public override bool Act()
    {
        int batch = ConfigMisc._.PartShopBatchResolveCount;
        var spare = KzWorldData.parts.all.Values.Where(part => !part.isInstalled && part.star == 0).GroupBy(part => part.sub);
        var surplus = spare.SelectMany(kind => kind.OrderByDescending(part => part.genericScore).Skip(KeptOfAKind)).Take(batch).ToList();
        if (surplus.Count < batch) return false;

        var mayResolve = Level >= ConfigMisc._.StarUpOpenLevelCondition;
        var sold = surplus.FindAll(part => part.quality < (mayResolve ? PartQuality.Excellent2 : PartQuality.Peerless4));
        if (sold.Count > 0) Assert.NotNull(PartDisposal.Sell(sold));
        if (mayResolve && sold.Count < batch) Assert.NotNull(PartDisposal.Resolve([.. surplus.Except(sold)]));
        return mayResolve || sold.Count > 0;
    }
}
