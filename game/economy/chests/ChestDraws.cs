using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The dice of all chests: which row of a list is drawn, when good luck steps in, and what spins by beside the prize.</summary>
public static class ChestDraws
{
    // ---- one prize ----

    public static IReward One(ConfigChest.Item[] list, int cLevel)
    {
        var rows = new TavoWeightEvent<ConfigChest.Item>();
        foreach (var row in list)
            if (row.IsOpen(cLevel)) rows.AddEvent(row, row.prob);
        return RewardFactory.CreateFromChest(rows.Get() ?? list[^1], cLevel);
    }

    /// <summary>Good luck draws from the better list. Something rare that comes by itself uses some of the luck up.</summary>
    public static IReward WithLuck(DtrlPlayerStateGoodLuckOpenChest luck, Func<IReward> drawLucky, Func<IReward> drawPlain)
    {
        if (luck == null) return drawPlain();
        if (luck.CheckGoodLuck()) return drawLucky();
        var prize = drawPlain();
        if (prize?.quality >= PartQuality.Peerless4) luck.ReduceGoodLuck();
        return prize;
    }

    // ---- ten at once ----

    /// <summary>Draws from all rows, whatever their content levels, and each time at a new level.</summary>
    public static Func<IReward> OfTen(ConfigChest.Item[] list)
    {
        if (list[^1].prob > 0 || list[^1].showMax > 0) TavoLog.Error("Chest的配置最后一项应该：prob=-1,showMax=-1");
        var rows = new TavoWeightEvent<ConfigChest.Item>();
        var rest = 100f;
        foreach (var row in list)
        {
            rows.AddEvent(row, row.prob > 0 ? row.prob : Math.Max(rest, 0));
            if (row.prob > 0) rest -= row.prob;
        }
        return () => RewardFactory.CreateFromChest(rows.Get(), ConfigCLevel.GetRandom_Shop());
    }

    // ---- what is only shown ----

    /// <summary>Fills the list up with what else the chest might have held.</summary>
    public static void AddDecoys(ConfigChest.Item[] list, List<IReward> shown, int count)
    {
        // A list without a row that fills would be walked for ever.
        var lastStep = list.Length * count;
        for (var step = 0; shown.Count < count; step++)
        {
            var row = list[step % list.Length];
            var room = count - shown.Count;
            var copies = row.showMax < 0 || step >= lastStep ? room : Math.Min(room, TavoRandom.Range(row.showMin, row.showMax));
            for (var i = 0; i < copies; i++) shown.Add(RewardFactory.CreateFromChest(row, 0));
        }
    }
}
