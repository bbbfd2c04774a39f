using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class PartKindTests
{
    [Fact]
    public void Qualities_rank_in_their_own_order()
    {
        var ranked = Enumerable.Range(0, 10).OrderBy(q => PartQuality.sort[q]);
        Assert.Equal([0, 1, 2, 3, 6, 8, 5, 9, 4, 7], ranked);
    }

    [Theory]
    [InlineData(PartSub.ArmorBack, PartRType.Armor)]
    [InlineData(PartSub.ModuleNormal, PartRType.ModuleNormal)]
    [InlineData(PartSub.MainFrame, PartRType._MainFrame)]
    public void Parts_are_drawn_by_coarse_kinds(PartSub sub, PartRType type) => Assert.Equal(type, PartRTypeHelper.SubToRandomType(sub));
}
