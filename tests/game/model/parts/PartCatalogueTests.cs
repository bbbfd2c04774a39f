using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class PartCatalogueTests
{
    public PartCatalogueTests() => Tables.Load();

    [Fact]
    public void Every_part_of_the_game_can_be_shown_in_every_quality()
    {
        using var log = new LogWatch();
        foreach (var name in PartDefine.Names)
        {
            var item = PartDefine.GetItem(name);
            for (var quality = item.quality; quality <= Math.Max(item.quality, PartQuality.Peerless4); quality++)
            {
                var part = Shipyard.OnShelf(name, quality, level: 60, star: 15);
                part.Object.Destroy();
            }
        }
        log.Expect();
    }

    // ---- documents ----

    static bool Load(Dictionary<string, string> parts)
    {
        using var content = new ContentFolder();
        foreach (var (name, text) in parts) content.Write($"Data/Define/Part/{name}.xml", text);
        return PartDefine.Init();
    }

    [Fact]
    public void A_part_takes_whole_nodes_from_its_parent()
    {
        using var log = new LogWatch();
        Assert.True(Load(new()
        {
            ["A_Parent"] =
                """
                <Part type="Weapon" sub="WeaponHeavy"><Generic powerCost="7" tonnage="3" limitMainFrame="A,B"/>
                <Info class="Gun"><AttrBase attack="9"/></Info></Part>
                """,
            ["B_Heir"] =
                """
                <Part type="Weapon" sub="WeaponLight"><Parent name="A_Parent"/><Info/>
                <ModelRef name="Gun" color="FF8000FF"/><Icon name="Picture"/></Part>
                """,
            ["C_Own"] = """<Part type="Weapon"><Parent name="A_Parent"/><Generic tonnage="1" limitMainFrame=""/></Part>""",
            ["D_Orphan"] = """<Part type="Armor"><Parent name="Nobody"/></Part>""",
        }));
        log.Expect("Part.Load: part has parentPart,but cannot found it: D_Orphan, parent=Nobody");
        Assert.Equal((7, 3, "A,B"),
            (PartDefine.GetPowerCost("B_Heir"), PartDefine.GetTonnage("B_Heir"), string.Join(',', PartDefine.GetItem("B_Heir").limitMainFrame)));
        Assert.Equal((PartSub.WeaponLight, "Picture", "C_Own", null),
            (PartDefine.GetSub("B_Heir"), PartDefine.GetIcon("B_Heir"), PartDefine.GetIcon("C_Own"), PartDefine.GetInfoAttrBase("B_Heir")));
        Assert.Equal((0, 1, null, "Gun"), (PartDefine.GetPowerCost("C_Own"), PartDefine.GetTonnage("C_Own"),
            PartDefine.GetItem("C_Own").limitMainFrame, PartDefine.GetInfo("C_Own").Find("class").Text));
        PartDefine.GetModelRef("B_Heir", out _, out _, out var color);
        Assert.Equal((1, 128 / 255f, 0, 1), (color.R, color.G, color.B, color.A));
        Assert.Equal((PartType.Error, PartSub._Error, "", 0),
            (PartDefine.GetType("Nobody"), PartDefine.GetSub("Nobody"), PartDefine.GetIcon("Nobody"), PartDefine.GetDefaultQuality("Nobody")));
    }

    [Fact]
    public void Quality_and_weight_decide_the_draw()
    {
        using var log = new LogWatch();
        Assert.True(Load(new()
        {
            ["Hull"] = """<Part sub="MainFrame"/>""",
            ["Common"] = """<Part type="Module" sub="ModuleNormal" quality="3"/>""",
            ["Never"] = """<Part type="Module" sub="ModuleNormal" weight="0.00001"/>""",
            ["Artifact"] = """<Part type="Armor" sub="ArmorLeft" quality="7" cLevelRequire="30"/>""",
            ["Beyond"] = """<Part type="Armor" sub="ArmorLeft" quality="10"/>""",
        }));
        Assert.StartsWith("Load Beyond failed", Assert.Single(log.Lines));
        Assert.True(PartDefine.Exists("Beyond") && PartDefine.Exists("Hull"));
        Assert.Equal(("Common", null, "Artifact"), (PartDefine.GetWEAll(0).Get(), PartDefine.GetWEAll(6).Get(), PartDefine.GetWEAll(7).Get()));
        Assert.Equal(("Common", "Common"),
            (PartDefine.GetWESub(4)[PartSub.ModuleNormal].Get(), PartDefine.GetWERType(-1)[PartRType.ModuleNormal].Get()));

        // The three ways to pick treat the required level differently.
        Assert.Equal(("Artifact", null), (PartRandom.Pick(7, PartRType.Armor, 31), PartRandom.Pick(7, PartRType.Armor, 30)));
        Assert.Equal(("Artifact", null, null), (PartRandom.Pick(7, 30), PartRandom.Pick(7, 29), PartRandom.Pick(7, 60, 31)));
    }

    [Theory]
    [InlineData("""<Part type="Wepon"/>""")]
    [InlineData("""<Part><Generic powerCost="much"/></Part>""")]
    public void A_word_that_cannot_be_read_ends_the_load(string text)
    {
        using var log = new LogWatch();
        Assert.False(Load(new() { ["Part"] = text }));
        Assert.Contains("PartDefine Init fail: ", Assert.Single(log.Lines));
    }
}
