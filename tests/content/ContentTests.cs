using System.Diagnostics;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

public class ContentTests
{
    [Fact]
    public void Everything_fits_together() => Assert.Empty(ContentCheck.Mistakes());

    [Fact]
    public void All_tables_load_within_a_second()
    {
        Common.InitConfigNow();
        var watch = Stopwatch.StartNew();
        Assert.True(Common.InitConfigNow());
        Assert.InRange(watch.ElapsedMilliseconds, 0, 1000);
    }
}
