using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class RandomPartTests
{
    public RandomPartTests() => Tables.Load();

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(3, 3)]
    [InlineData(4, 4)]
    public void Every_random_part_gets_all_its_affixes(int quality, int affixes)
    {
        using var log = new LogWatch();
        foreach (var name in PartDefine.Names.Where(n => PartDefine.GetDefaultQuality(n) == 0))
        {
            var part = PartRandom.CreatePart_NameQuality(name, quality, -1);
            Assert.Equal((name, quality, 1, 0, 0, ConfigPartRandom.IlvlMax(quality)),
                (part.name, part.quality, part.level, part.star, part.potential, part.ilvl));
            Assert.Equal(affixes, part.affixIds.Select(id => id[..2]).Distinct().Count());
        }
        log.Expect();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void Other_qualities_are_as_defined(int quality)
    {
        var part = PartRandom.CreatePart_NameQuality("WH_S_Oar", quality, 50);
        Assert.Equal((PartDefine.GetDefaultQuality("WH_S_Oar"), 0), (part.quality, part.affixIds.Count));
    }

    // Shops and rewards show the part before anybody owns it; a copy is valued like one in the warehouse.
    [Fact]
    public void A_part_is_worth_the_same_before_and_after_it_is_gained()
    {
        var rolled = PartRandom.CreatePart_NameQuality("WL_Gun", PartQuality.Epic3, 100);
        var offered = new InfoPartData(rolled).Create();
        var owned = rolled.Clone();
        Assert.Equal((owned.genericScore, owned.baseValue), (rolled.genericScore, rolled.baseValue));
        Assert.Equal((owned.genericScore, owned.baseValue), (offered.genericScore, offered.baseValue));
    }

    [Fact]
    public void Every_quality_and_type_can_be_drawn_at_every_content_level()
    {
        using var log = new LogWatch();
        foreach (var cLevel in new[] { 0, 1, 100, 200 })
        {
            for (var quality = 0; quality <= PartQuality.Unique9; quality++)
            {
                var name = PartRandom.Pick(quality, cLevel);
                if (quality > PartQuality.Peerless4) Assert.Equal(quality, PartDefine.GetDefaultQuality(name));
                Assert.NotNull(PartRandom.Pick(quality, cLevel, minCLevel: -1));
                Assert.NotNull(PartRandom.CreatePart_Quality(quality, cLevel));
                for (var type = PartRType.WeaponHeavy; type <= PartRType.ModuleNormal; type++)
                    Assert.Equal(type, PartRTypeHelper.SubToRandomType(PartDefine.GetSub(PartRandom.Pick(quality, type, cLevel))));
            }
        }
        log.Expect();
    }

    [Fact]
    public void Unknown_parts_are_reported()
    {
        using var log = new LogWatch();
        Assert.Null(PartRandom.CreatePart_NameQuality("WL_Gnu", 2, 5));
        Assert.Null(PartRandom.CreatePart_DefaultQPI("WL_Gnu"));
        log.Expect("partDefine is not exists: WL_Gnu", "partDefine is not exists: WL_Gnu");
    }

    // Weights are reduced for affixes one or two qualities below the part, and for no others.
    [Theory]
    [InlineData(25)]
    [InlineData(50)]
    [InlineData(100)]
    public void Better_parts_get_better_affixes(int itemLevel)
    {
        foreach (var name in PartDefine.Names.Where(n => PartDefine.GetDefaultQuality(n) == 0))
        {
            float[] ranks = [.. Enumerable.Range(1, PartQuality.Peerless4).Select(UsualRank)];
            Assert.Equal(ranks.Order(), ranks);
            Assert.True(ranks[0] < ranks[^1], name);

            float UsualRank(int quality)
            {
                var affixes = InfoAffix.Of(new DataPart { name = name, quality = quality }).FindAll(one => one.Affix.ilvl <= itemLevel);
                return affixes.Sum(one => one.Weight * int.Parse(one.Affix.id[^2..])) / affixes.Sum(one => one.Weight);
            }
        }
    }

    // Item level 20, quality 3, a fast light weapon. Expected weights come from 1000 draws.
    [Fact]
    public void Only_fitting_affixes_are_drawn_by_their_weight()
    {
        const string hull = "Y,,,,,,,,,,,,,,,,", light = ",,,,,,,,,,,,,,Y,,", halfLight = ",,,,,,,,,,,,,,H,,", slow = ",,,,,Y,,,,,,,,,,,";
        using (var content = new ContentFolder(onTop: true))
        {
            content.Write("Data/Info/affix.csv", string.Join('\n',
                $"1,A,,Full1,Q,3,20,10,C,WeaponAttackAdd,1,Self,,,,{light}",
                $"1,B,,Half1,Q,1,1,20,C,WeaponCritProbAdd,1,Self,,,,{halfLight}",     // 20 · 0.5 · 0.5 = 5
                $"1,C,,Next1,Q,2,1,10,C,HpAdd,1,Global,,,,{light}",                   // 10 · 0.5 = 5
                $"1,D,,Late1,Q,3,21,99,C,WeaponAttackAdd,1,Self,,,,{light}",
                $"1,E,,Heavy1,Q,3,1,99,C,WeaponHeavyAttackAdd,1,Self,,,,{light}",
                $"1,F,,Tail_01,H,3,1,99,C,WeaponAttackAdd,1,Self,,,,{light}",
                $"0,G,,Gone1,Q,3,1,99,C,WeaponAttackAdd,1,Self,,,,{light}",
                $"1,H,,Hull1,Q,3,1,99,C,HpAdd,1,Self,,,,{hull}",
                $"1,I,,Slow1,Q,3,1,99,C,WeaponAttackAdd,1,Self,,,,{slow}",
                $"1,J,,Worn2,Q,3,1,99,C,WeaponAttackAdd,1,Self,,,,{light}",
                $"1,K,,Worn1,Q,3,1,99,C,WeaponAttackAdd,1,Self,,,,{light}"));
            Assert.True(InfoAffix.Init());
        }
        var rules = ConfigPartRandom._.AffixRandom;
        (rules.weightReduceH, rules.weightReduceD1, rules.weightReduceD2) = (0.5f, 0.5f, 0.5f);

        var part = Part.CreateSinglePartForShow(new DataPart { name = "WL_Gun", quality = 3, level = 1, ilvl = 20, affixIds = ["J"] });
        Dice.Seed(7);
        var draws = Enumerable.Range(0, 1000).Select(_ => InfoAffix.Random(part, InfoAffix.Category.Pre).id).ToLookup(id => id);
        Assert.Equal(["A", "B", "C"], draws.Select(d => d.Key).Order());
        Assert.InRange(draws["A"].Count(), 450, 550);
        Assert.InRange(draws["B"].Count(), 200, 300);
        part.Object.Destroy();
    }
}
