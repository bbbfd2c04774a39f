using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class UtilTests
{
    sealed class Flame : Component;

    [Fact]
    public void Numbers_are_rounded_to_the_even_one()
    {
        Assert.Equal((2, 4, 7L), (Util.Int(2.5), Util.Int(3.5f), Util.Long("7")));
        Assert.Equal((0.12f, 0.38f), (Util.Float(0.125), Util.Float(0.375f)));
    }

    [Theory]
    [InlineData("Ship_Hull_12", "12")]
    [InlineData("Ship", "Ship")]
    [InlineData("Ship_", "")]
    public void An_id_stands_behind_the_last_line(string text, string id) => Assert.Equal(id, Util.Uid(text));

    [Fact]
    public void Digests_are_written_small()
    {
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", Util.md5(""));
        Assert.StartsWith("md5file() fail, error:", Assert.ThrowsAny<Exception>(() => Util.md5file("/nowhere/at/all")).Message);
    }

    [Fact]
    public void A_component_replaces_all_of_its_kind()
    {
        var lamp = new SceneObject("lamp");
        var old = lamp.Add<Flame>();
        lamp.Add<Flame>();
        var wick = new SceneObject("wick", lamp);
        var added = Util.Add<Flame>(lamp);
        Assert.True(old == null);
        Assert.Equal([added], lamp.Components.OfType<Flame>().Where(flame => flame != null));
        Assert.Equal((wick, wick), (Util.Child(lamp, "wick"), Util.Peer(wick, "wick")));

        Util.ClearChild(lamp);
        Assert.True(wick == null);
        lamp.Destroy();
    }
}
