using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class PartCatalogueTests
{
    [Fact]
    public void Every_part_of_the_game_can_be_shown_in_every_quality()
    {
        using var log = new LogWatch();
        Shipyard.Open();
        foreach (var name in PartDefine.Names)
        {
            var item = PartDefine.GetItem(name);
            for (var quality = item.quality; quality <= Math.Max(item.quality, PartQuality.Peerless4); quality++)
            {
                var part = Shipyard.OnShelf(name, quality, level: 60, star: 15);
                part.Object.Destroy();
            }
        }
        if (log.Lines.Count > 0) Assert.Fail(string.Join("\n", log.Lines.Distinct().Take(30)));
    }
}
