using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The weighted tables that loot is drawn from.</summary>
public sealed class RandomRewardTests : Records
{
    static ConfigRewardRandom Table(string category, params ConfigRewardRandomItem[] items) =>
        new() { CategoryList = [new() { category = category, prob = 100, items = [.. items] }] };

    static IEnumerable<T> Often<T>(Func<T> draw) => Enumerable.Range(0, 5000).Select(_ => draw());

    [Theory]
    [InlineData(10, 30, 99, 10)]
    [InlineData(10, 30, 150, 30)]
    [InlineData(10, 30, 250, 50)]
    [InlineData(10, -1, 200, 10)]
    [InlineData(30, 10, 200, 0)]    // below 0 it would take all that the others leave
    [InlineData(-1, 30, 100, -1)]
    public void Magic_find_shifts_a_weight_in_steps(float prob, float probMFExp, int level, float weight) =>
        Assert.Equal(weight, new ConfigRewardRandomItem { prob = prob, probMFExp = probMFExp }.GetProb(level));

    [Theory]
    [InlineData(0, 19, false, new[] { 30, 0, 0, 70 })]
    [InlineData(0, 20, false, new[] { 0, 20, 0, 80 })]
    [InlineData(100, 20, false, new[] { 0, 60, 0, 40 })]
    [InlineData(0, 20, true, new[] { 0, 20, 10, 70 })]
    public void Rows_come_by_their_weights_and_the_last_takes_the_rest(int magicFind, int cLevel, bool hasWonFifthMission, int[] percents)
    {
        if (hasWonFifthMission) KzWorldData.missionPass.normal[5] = 1;
        var table = Table("Part",
            new() { quality = 0, prob = 30, CLevelMax = 20 },
            new() { quality = 1, prob = 20, probMFExp = 60, CLevelReq = 20 },
            new() { quality = 2, prob = 10, limitType = RandomGetUserLimitType.TutorialL2 },
            new() { quality = 3, prob = -1 });
        var drawn = Often(() => table.GetInCategory("Part", magicFind, cLevel).quality).ToList();
        Assert.Equal(percents, Enumerable.Range(0, 4).Select(quality => (int)Math.Round(drawn.Count(q => q == quality) / 500.0) * 10));
    }

    [Theory]
    [InlineData("Account.Money", 0.5f, 1.5f, 50, 149)]
    [InlineData("PlayerItem.FuelBox", 1, 3, 1, 3)]
    public void Money_is_a_share_of_the_battles_pay_and_items_are_counted(string category, float min, float max, int least, int most)
    {
        var table = Table(category, new ConfigRewardRandomItem { prob = 1, min = min, max = max });
        var amounts = Often(() => table.Create(0, 0, moneyRewardBase: 100).amount).ToList();
        Assert.Equal((least, most), (amounts.Min(), amounts.Max()));
    }
}
