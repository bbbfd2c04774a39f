using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class DriverTests : IDisposable
{
    readonly Tables tables = new();

    public DriverTests() => tables.Set("Data/Define/Driver", """
        <TavoXmlDictionary_Item>
            <Item name="Plain" category="Hull" version="N"/>
            <Item name="Anywhere" category="Hull" version=""/>
            <Item name="Nowhere" category="Hull"/>
            <Item name="Later" category="Hull" version="2"/>
            <Item name="Both" category="Hull|Speed" version=""/>
            <Item name="Nobody" category="None" version=""/>
            <Item name="Nothing" category="" version=""/>
        </TavoXmlDictionary_Item>
        """, InfoDriver.Init);

    public void Dispose() => tables.Dispose();

    [Theory]
    [InlineData("<A><Allow category='Hull'/></A>", "Plain Anywhere")]
    [InlineData("<A version=''><Allow category='Hull'/><Allow category='Speed'/></A>", "Plain Anywhere Both")]
    [InlineData("<A version='2|3'><Allow category='Hull'/></A>", "Anywhere Later")]
    [InlineData("<A><Allow category=''/><Allow category='None'/></A>", "")]
    public void A_ship_takes_drivers_of_its_version_and_all_their_categories(string ship, string drivers) =>
        Assert.Equal(drivers, string.Join(' ', InfoDriver.FindAllowed(XmlNode.Parse(ship, "ship"))));

    [Fact]
    public void A_ship_may_allow_no_driver()
    {
        Assert.Empty(InfoDriver.FindAllowed(null));
        Assert.Null(InfoDriver.RandomDriver(GenericType.Unit, "Human_Merchant"));
    }

    [Fact]
    public void The_quality_with_a_negative_share_gets_the_rest()
    {
        tables.Set("Data/Config/Driver", """
            <Driver><QualityProb><Quality type="3" prob="60"/><Quality type="1" prob="-1"/><Quality type="2" prob="30"/></QualityProb></Driver>
            """, ConfigDriver.Init);
        Dice.Seed(5);
        var drawn = Enumerable.Range(0, 1000).Select(_ => ConfigDriver.RandomGet_Quality()).ToLookup(quality => quality);
        Assert.Equal([1, 2, 3], drawn.Select(quality => quality.Key).Order());
        Assert.InRange(drawn[1].Count(), 70, 130);
    }
}
