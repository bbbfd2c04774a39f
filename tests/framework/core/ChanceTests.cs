using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class ChanceTests : IDisposable
{
    public ChanceTests()
    {
        TavoRandom.Rewind();
        Dice.Seed(1);
    }

    public void Dispose() => Use(RandomFunction.EngineRandom);

    static void Use(RandomFunction function) => TavoRandom.randomFunction = TavoRandom.randomFunctionForFloat = function;

    [Fact]
    public void The_twister_yields_its_known_numbers()
    {
        // The first numbers of the reference generator for this key, cut to 31 bits.
        Use(RandomFunction.MersenneTwister);
        uint[] known = [1067595299, 955945823, 477289528, 4107218783, 4228976476];
        Assert.Equal(known.Select(k => (int)(k >> 1) % 1000000), known.Select(_ => TavoRandom.Range(0, 1000000)));
    }

    [Theory]
    [InlineData(RandomFunction.EngineRandom)]
    [InlineData(RandomFunction.SystemRandom)]
    [InlineData(RandomFunction.MersenneTwister)]
    public void Ranges_keep_their_bounds(RandomFunction function)
    {
        Use(function);
        Assert.Equal((5, 0), (TavoRandom.Range(5, 5), TavoRandom.Range(0, 1)));
        Assert.Equal(Enumerable.Range(10, 10), Enumerable.Range(0, 1000).Select(_ => TavoRandom.Range(10, 20)).Distinct().Order());
        Assert.All(Enumerable.Range(0, 1000), _ => Assert.InRange(TavoRandom.Range(1f, 2f) + TavoRandom.Value(), 1f, 3f));
    }

    [Fact]
    public void Bell_curves_have_their_mean_and_width()
    {
        foreach (var draw in new Func<float, float, float>[]
        {
            TavoRandom._GaussianNoise, TavoRandom.GaussianDistribution, TavoRandom.GaussianDistributionFast,
        })
        {
            var values = Enumerable.Range(0, 20000).Select(_ => (double)draw(10, 2)).ToList();
            var mean = values.Average();
            Assert.Equal(10, mean, 0.1);
            Assert.Equal(4, values.Average(v => (v - mean) * (v - mean)), 0.2);
        }
    }

    [Fact]
    public void Picks_do_not_repeat()
    {
        Assert.Equal([0, 1, 2, 3, 4], TavoRandom.CreateDisorderNumberArray(5).Order());
        Assert.Empty(TavoRandom.CreateDisorderNumberArray(0));
        bool[] taken = [true, false, true, false];
        Assert.Equal((3, -1), (TavoRandom.LoopPick(taken, 3, 3), TavoRandom.LoopPick(taken, 3, 3)));
        Assert.Equal((1, -1), (TavoRandom.LoopPick(taken), TavoRandom.LoopPick(taken)));
    }

    [Fact]
    public void Weights_decide()
    {
        var draws = 10000;
        float Share(Func<bool> outcome) => Enumerable.Range(0, draws).Count(_ => outcome()) / (float)draws;

        Assert.Equal(2, TavoRandom.Choose([0, 0, 5]));
        Assert.Equal(0.25, Share(() => TavoRandom.Choose([3f, 1]) == 1), 0.02);
        Assert.Equal(0.5, Share(() => TavoRandom.ChooseWithPercent([30, 20]) == 2), 0.02);
        Assert.Equal(0.3, Share(() => TavoRandom.ChooseInTwo(30, 70)), 0.02);
        Assert.Equal(0.5, Share(() =>
        {
            var roll = TavoProbability.New(100);
            return !roll.Test(30) && roll.Test(50);
        }), 0.02);
    }

    [Theory]
    [InlineData("20 30 -1", 0, "20")]
    [InlineData("30 20 -1", 0.499f, "30")]
    [InlineData("30 20 -1", 0.5f, "-1")]
    [InlineData("30 -1 20 -2", 0.9f, "-2")]     // of two defaults the lower one stays
    [InlineData("30 -2 20 -1", 0.9f, "-2")]
    [InlineData("100 20 -1", 0.5f, "100")]
    [InlineData("30 20", 0.39f, "20")]
    [InlineData("0 0", 0.5f, null)]
    [InlineData("0", 0.5f, "0")]
    [InlineData("", 0.5f, null)]
    public void A_draw_follows_the_weights(string weights, float roll, string expected)
    {
        using var log = new LogWatch();
        var table = TavoWeightEvent<string>.New();
        foreach (var weight in weights.Split(' ', StringSplitOptions.RemoveEmptyEntries)) table.AddEvent(weight, float.Parse(weight));
        Assert.Equal(expected, GetAt(table, roll));
        Assert.Equal(weights == "0 0", string.Concat(log.All).Contains("TavoWeightEvent: no default, and pick none: random="));
        Assert.Equal(weights.StartsWith("100 20"), string.Concat(log.All).Contains("TavoWeightEvent: total weight is greater than maxProb"));
    }

    // A seed whose first number comes near enough to the wanted share of the range.
    static T GetAt<T>(TavoWeightEvent<T> table, float roll)
    {
        for (var seed = 0; ; seed++)
        {
            Dice.Seed(seed);
            var value = Dice.Value;
            if (value < roll || value > roll + 0.0009f) continue;
            Dice.Seed(seed);
            return table.Get();
        }
    }

    [Fact]
    public void The_highest_throw_of_the_dice_picks_something_too()
    {
        const int seedOfHighest = 24917099;
        var table = TavoWeightEvent<string>.New().AddEvent("rare", 1).AddEvent("usual", 5);
        Dice.Seed(seedOfHighest);
        Assert.Equal("usual", table.Get());
    }

    [Fact]
    public void Merged_events_keep_their_place_and_new_ones_end_the_default()
    {
        var table = TavoWeightEvent<string>.New().AddEvent("a", 20).AddEvent("rest", -1).AddEventMerge("a", 5).AddEventMerge("a", -5);
        Assert.Equal((25f, 2, true), (table.totalWeight, table.Count, table.hasDefault));
        Assert.False(table.AddEventMerge("b", 5).hasDefault);
        Assert.Equal("totalWeight=30\n1: id=a,weight=25\n2: id=rest,weight=-1\n3: id=b,weight=5\n", table.Debug());
    }

    [Fact]
    public void Conditions_limit_a_draw()
    {
        using var log = new LogWatch();
        var parts = TavoConditionalWeightEvent<string, float>.New().AddEvent("hull", 1, 1).AddEvent("core", 10, 1000);
        Assert.Equal("hull", parts.Get(level => level <= 5));
        Assert.Null(parts.Get(level => level <= 0));
        Assert.Empty(log.All);
        Assert.Null(TavoConditionalWeightEvent<string, float>.New().Get());
        Assert.Single(log.All);

        var tree = TavoWeightEvent2L<string, int>.New();
        tree.AddCatagory(7, 1).AddEvent("x", 1);
        Assert.Equal(("x", null, 7), (tree.GetInCatagory(7), tree.GetInCatagory(8), tree.GetCatagory()));
    }
}
