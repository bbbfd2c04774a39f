using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class PartDescriptionTests : IDisposable
{
    readonly LogWatch log = new();
    public PartDescriptionTests() => Tables.Load();
    public void Dispose() => log.Dispose();

    [Theory]
    [InlineData("WL_Gun|2|35|1|0|3|", "")]
    [InlineData("WL_Gun|2|35|1|0|3|PA01CD3", "PA01")]     // a cut one is dropped
    [InlineData("WL_Gun|2|35|1|0|3|PA01", "PA01")]
    public void A_part_fits_in_one_line(string text, string affixes) =>
        Assert.Equal("WL_Gun|2|35|1|0|3|" + affixes, new InfoPartData(text).ToSimpleString(true));

    [Fact]
    public void Only_eight_affixes_are_told() =>
        Assert.EndsWith("|PA01PA02PA03PA04PA05PA06PA07PA08",
            new InfoPartData(new DataPart { name = "WL_Gun", affixIds = [.. Enumerable.Range(1, 10).Select(i => $"PA{i:00}")] })
                .ToSimpleString(true));

    [Theory]
    [InlineData(6, 40, 0)]
    [InlineData(3, 40, 40)]
    [InlineData(3, -1, null)]     // as high as it gets
    public void Only_random_parts_have_an_item_level(int quality, int given, int? made)
    {
        var part = new InfoPartData { n = "WL_Gun", q = quality, i = given, p = -5 }.Create();
        Assert.Equal((made ?? ConfigPartRandom.IlvlMax(quality), 0), (part.ilvl, part.potential));
    }

    [Theory]
    [InlineData("Oar", "", "Cannon", 3, "")]
    [InlineData("Oar", "#Core#", "Beam", 5, "")]
    [InlineData("Oar", "#Rim#", "Cannon", 3, "mappping-sub no found and use default target, name=Oar, sub=#Rim#")]
    [InlineData("Sail", "", "Sail", -1, "use mappping but no item found, use source name, name=Sail")]
    [InlineData("Sail", "#Core#", "Sail", -1, "use mappping but no item found, use source name, name=Sail")]
    public void A_part_is_improved_with_the_one_that_belongs_to_it(string part, string sub, string material, int quality, string warning)
    {
        using var tables = new Tables();
        tables.Set("Data/Define/PartStarUpMapping", """
            <InfoPartStarUpMappingList>
                <Mapping name="Oar" target="Cannon" quality="3"><Sub subName="#Core#" target="Beam" quality="5"/></Mapping>
                <Other name="Sail" target="Cannon"/>
            </InfoPartStarUpMappingList>
            """, InfoPartStarUpMapping.Init);
        Assert.Equal(material, sub == "" ? InfoPartStarUpMapping.Get(part, out var found) : InfoPartStarUpMapping.Get(part, sub, out found));
        Assert.Equal((quality, warning != ""), (found, log.Lines.Count == 1));
        Assert.EndsWith(warning, log.Lines.SingleOrDefault() ?? "");
    }

    [Fact]
    public void Affixes_that_do_not_fit_are_left_out()
    {
        var affixes = InfoAffix.Ids.Select(InfoAffix.Get).ToList();
        var (hull, gun) = (affixes.First(a => a.enableFlag == InfoAffix.enableMainFrame),
            affixes.First(a => (a.enableFlag & InfoAffix.enableWeaponLight) != 0));
        Assert.Equal([gun.id], new InfoPartData { n = "WL_Gun", q = 3, a1 = hull.id, a2 = gun.id, a3 = gun.id }.Create().affixIds);
    }

    [Fact]
    public void A_bad_affix_costs_only_itself()
    {
        using (var content = new ContentFolder(onTop: true))
        {
            const string kinds = ",,,,,,,,,,,,,,,,Y";
            content.Write("Data/Info/affix.csv", $"""
                # id, name
                1,GOOD,,Swift_01,q,2,10,5,C,HpAdd,1,,,,,{kinds}
                1,GOOD,,Again_01,q,2,10,5,C,HpAdd,1,,,,,{kinds}
                1,HALF,,Half_01,Q,1.5,10,5,C,HpAdd,1,,,,,{kinds}
                1,HIGH,,High_01,Q,6,10,5,C,HpAdd,1,,,,,{kinds}
                1,KIND,,Kind_01,Q,1,10,5,X,HpAdd,1,,,,,{kinds}
                1,CUT,,Cut_01,Q,1,10,5,C
                """);
            Assert.True(InfoAffix.Init());
            Assert.Equal(["GOOD"], InfoAffix.Ids);
            Assert.Equal((InfoAffix.Category.Post, "Swift_01"), (InfoAffix.Get("GOOD").cate, InfoAffix.Get("GOOD").name));
        }
        Assert.Equal(["GOOD", "HALF", "HIGH", "CUT"], log.Lines.Select(l => l.Split(',')[1]));
        InfoAffix.Init();
    }
}
