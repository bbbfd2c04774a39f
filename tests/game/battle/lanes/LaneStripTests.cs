using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class LaneStripTests
{
    [Theory]
    [InlineData("00000000000", 5, 5)]
    [InlineData("00000100000", 5, 4)]
    [InlineData("0000L100000", 5, 6)]
    [InlineData("11111111110", 0, 10)]
    public void A_new_ship_takes_the_emptiest_strip_nearest_to_its_wish(string cells, int wish, int strip)
    {
        var row = cells.Select(cell => new SubChlUse { locked = cell == 'L', count = cell == '1' ? 1 : 0 }).ToList();
        Assert.Equal(strip, SubChlUse._SelectLeastUnitSubChl(row, wish));
    }
}
