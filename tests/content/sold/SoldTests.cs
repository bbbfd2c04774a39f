using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Whatever players pay for changes something that a battle, a price or the server reads. All rows come from the tables, so a new
/// one is tried as soon as it stands there.
/// </summary>
public sealed class SoldTests : IDisposable
{
    /// <summary>At this level the first driver boards, and talents have been open for a while.</summary>
    static int ShipLevel => ConfigDriver._.SlotUnlockLevelRequire[0];

    readonly Trial trial = new();
    readonly List<string> useless = [];

    PlayerData Player => trial.Player;

    public void Dispose() => trial.Dispose();

    void Expect(bool acts, string sold)
    {
        if (!acts) useless.Add(sold);
    }

    void Tell() => Assert.True(useless.Count == 0, "These change nothing:\n" + string.Join("\n", useless));

    // ---- ships ----

    static IEnumerable<string> Roster(GenericType kind) =>
        InfoGenericUnitResearch.researchDict.Values.Where(entry => entry.genericType == kind).Select(entry => entry.name);

    static IEnumerable<string> ShipsAndTurrets => Roster(GenericType.Unit).Concat(Roster(GenericType.Turret));

    double[] Fresh(string ship) => trial.Once(UnitManager.CreateSimpleUnitNoReg(Player, ship, ShipLevel, 0, UnitHideFlag.Normal));

    [Fact]
    public void Every_driver_serves_every_ship_that_he_may_board()
    {
        foreach (var ship in ShipsAndTurrets)
        {
            var alone = Fresh(ship);
            Assert.Equal(alone, Fresh(ship));
            foreach (var name in InfoDriver.GetAllowList(ship))
            {
                var record = new DataGenericUnitEx { name = ship, level = ShipLevel };
                record.AddInList(new DataDriver { name = name, level = 1 });
                record.slotLevel.Add(1);
                record.driverInstall.Add(record.drivers.Keys.Single());
                Player.units = new();
                Player.units.AddInList(record);
                Player.CalcGlobal();
                Expect(!alone.SequenceEqual(Fresh(ship)), $"driver {name} on {ship}");
            }
            Player.units = null;
            Player.CalcGlobal();
        }
        Tell();
    }

    // Some ships carry no weapon. What a talent gives to weapons is not for them.
    bool IsUnarmed(string ship) => SimpleUnitDefine.GetInfo(ship, PartType.Weapon)?.Find("class")?.Text is null or nameof(WeaponNone);

    [Fact]
    public void Every_talent_serves_the_ships_of_its_branch_from_its_first_level_on()
    {
        var before = Look();
        foreach (var talent in KzTalentTechDefine.inst.techs)
        {
            Learn(talent.type);
            var changed = Look().Where(now => !now.Value.SequenceEqual(before[now.Key])).Select(now => now.Key).ToHashSet();
            Expect(changed.Count > 0, $"talent {talent.type}");
            if (Enum.TryParse<DefenceType>($"{talent.classify}".Replace("Unit", ""), out var hull))
                foreach (var ship in Roster(GenericType.Unit).Where(ship => SimpleUnitDefine.GetDefenceType(ship) == hull && !IsUnarmed(ship)))
                    Expect(changed.Contains(ship), $"talent {talent.type} on {ship}");
        }
        Learn(null);
        Assert.Equal(before, Look());
        Tell();

        Dictionary<string, double[]> Look()
        {
            var seen = ShipsAndTurrets.ToDictionary(ship => ship, Fresh);
            var purse = new Kz2PlayerBuilding();
            purse.ApplyTalents(Player.talentTech);
            seen["purse"] = [purse.point, purse.realRecoverSpeed, purse.realSkillRecoverSpeed];
            return seen;
        }

        void Learn(KzTalentTechType? only)
        {
            var talents = KzWorldData.talentTech.techs;    // one talent is asked for there
            talents.Clear();
            if (only is { } type) talents.Add(new DataTalentTech { type = type, level = 1 });
            Player.talentTech = KzWorldData.talentTech;
            Player.CalcGlobal();
        }
    }

    // ---- parts ----

    const string largestHull = "MF_Crown";

    // A weapon for each kind of damage, and one part of each other kind.
    static readonly (string Slot, string Part)[] plainParts =
    [
        ("H1", "WH_Cannon"), ("H2", "WH_Beam"), ("H3", "WH_Torpedo"), ("L1", "WL_Gun"), ("L2", "WL_Needle"), ("L3", "WL_Prism"),
        ("S1", "SH_Plain"), ("AL", "AP_Iron_L"), ("AR", "AP_Iron_R"), ("AB", "AP_Iron_B"), ("N1", "MN_Hull"), ("K1", "MS_MCL"),
    ];

    /// <summary>A flagship with these parts, each in the first slot of its kind, and plain ones without stars in the others.</summary>
    CustomUnit Build(int stars, params string[] special)
    {
        var design = new DataCustomUnit();
        Player.customUnits.AddInList(design);
        design.rootId = Own(special.FirstOrDefault(part => PartDefine.GetType(part) == PartType.MainFrame, largestHull));
        var left = special.ToList();
        foreach (var (slot, plain) in plainParts)
        {
            var part = left.Find(part => PartDefine.GetSub(part) == PartDefine.GetSub(plain)) ?? plain;
            left.Remove(part);
            design.slots.Add(new SSlot(slot, Own(part)));
        }
        return trial.Enter(UnitManager.CreateCustomUnitNoReg(Player, design.id, UnitHideFlag.Normal));

        int Own(string name)
        {
            var ownQuality = PartDefine.GetDefaultQuality(name);
            var quality = ownQuality > 0 ? ownQuality : PartQuality.Peerless4;
            var part = new DataPart { name = name, quality = quality, level = 1, star = special.Contains(name) ? stars : 0, ilvl = 1 };
            Player.parts.AddInList(part);
            return part.id;
        }
    }

    /// <summary>The ship's report when only this one is missing.</summary>
    double[] Without<T>(T one, List<T> list, Unit ship)
    {
        var place = list.IndexOf(one);
        list.RemoveAt(place);
        ship.Recalc();
        list.Insert(place, one);
        return trial.Report(ship);
    }

    [Fact]
    public void Every_affix_serves_every_part_that_may_roll_it()
    {
        foreach (var name in PartDefine.Names.Where(name => PartDefine.GetDefaultQuality(name) < PartQuality.Rare5))
        {
            var ship = Build(stars: 0, name);
            var part = ship.allParts.First(part => part.Name == name);
            var plain = trial.Report(ship);
            foreach (var affix in InfoAffix.Ids.Select(InfoAffix.Get))
            {
                if (!InfoAffix.Check(affix.id, part.dataPart) || !InfoAffix.Fits(affix, part)) continue;
                part.dataPart.affixIds = [affix.id];
                Expect(!plain.SequenceEqual(Renewed()), $"affix {affix.name} on {name}");
            }
            part.dataPart.affixIds = [];
            Assert.Equal(plain, Renewed());
            ship.ForceFree();

            double[] Renewed()
            {
                part.SetStar(part.star);    // lets it read its record anew
                ship.Recalc();
                return trial.Report(ship);
            }
        }
        Tell();
    }

    [Fact]
    public void Every_characteristic_of_a_part_with_all_its_stars_acts()
    {
        foreach (var name in PartDefine.Names)
        {
            var stars = ConfigPartQuality._.StarUpUnlockCharCondition.Max(row => new[] { row.c1, row.c2, row.c3, row.c4, row.c5 }.Max());
            var ship = Build(stars, name);
            var part = ship.allParts.First(part => part.Name == name);
            var all = trial.Report(ship);
            foreach (var own in part.charList.charList.Where(own => ReferenceEquals(own.provider, part)).ToArray())
                Expect(!all.SequenceEqual(Without(own, part.charList.charList, ship)), $"{own.type} ({own.remark}) on {name}");
            ship.ForceFree();
        }
        Tell();
    }

    [Fact]
    public void Every_bonus_of_a_set_acts()
    {
        foreach (var set in InfoPartSet.Names.Select(InfoPartSet.Get))
        {
            var ship = Build(stars: 0, [.. set.partNameList.Select(part => part.value)]);
            var all = trial.Report(ship);
            foreach (var bonus in set.charList.ToArray())
                Expect(!all.SequenceEqual(Without(bonus, set.charList, ship)), $"{bonus.name} of set {set.name}");
            ship.ForceFree();
        }
        Tell();
    }
}
