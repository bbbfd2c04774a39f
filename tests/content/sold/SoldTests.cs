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

    /// <summary>A new common driver; no other ship has one.</summary>
    void Board(string ship, string driver)
    {
        var record = new DataGenericUnitEx { name = ship, level = ShipLevel };
        record.AddInList(new DataDriver { name = driver, level = 1 });
        record.slotLevel.Add(1);
        record.driverInstall.Add(record.drivers.Keys.Single());
        Player.units = new();
        Player.units.AddInList(record);
        Player.CalcGlobal();
    }

    [Fact]
    public void Every_driver_serves_every_ship_they_may_board()
    {
        foreach (var ship in ShipsAndTurrets)
        {
            var alone = Fresh(ship);
            Assert.Equal(alone, Fresh(ship));
            foreach (var name in InfoDriver.GetAllowList(ship))
            {
                Board(ship, name);
                Expect(!alone.SequenceEqual(Fresh(ship)), $"driver {name} on {ship}");
            }
            Player.units = null;
            Player.CalcGlobal();
        }
        Tell();
    }

    // These read the level of their raft or guns when they are cast; all others act by their numbers.
    static bool SendsUnits(string skill) => InfoSkill.Get(skill).generic.clazz is nameof(SkillBaseDefenceField) or nameof(SkillBaseShootGuard);

    [Fact]
    public void Every_driver_serves_every_base_skill()
    {
        foreach (var skill in Roster(GenericType.BaseSkill))
        {
            var alone = Numbers(0);
            foreach (var name in InfoDriver.GetSkillAllowList(skill))
            {
                Board(skill, name);
                Expect(!alone.SequenceEqual(Numbers(Player.units.GetLevelUpAddForBaseSkill(skill))), $"driver {name} on {skill}");
            }

            double[] Numbers(int levelAdd)
            {
                var part = new VirtualPartProperty(ShipLevel, 0);
                part.ApplyGlobalChar(Player, skill);
                var info = new SkillInfo(skill, part, levelAdd, 0, -1, "");
                part.charList.GetCharSkillGain(info);
                var attr = new SkillAttr();
                attr.Load(info, null, false);
                return [SendsUnits(skill) ? info.level : 0, attr.cooldown, attr.duration, .. attr.attr.Values];
            }
        }
        Tell();
    }

    // Many characteristics count in whole numbers only.
    [Fact]
    public void Twenty_lessons_make_every_driver_better()
    {
        foreach (var driver in InfoDriver.Names.Select(name => new DataDriver { name = name, level = 1 }))
            while (driver.level + 20 <= ConfigCommon._.GenericUnitMaxLevel)
            {
                var before = Shown();
                driver.level += 20;
                Expect(before != Shown(), $"lessons up to {driver.level} of driver {driver.name}");

                string Shown() => CharTypeValueHelper.Format(driver.info.charType, driver.value);
            }
        Tell();
    }

    // Some ships carry no weapon. What a talent gives to weapons is not for them.
    static bool IsUnarmed(string ship) => SimpleUnitDefine.GetInfo(ship, PartType.Weapon)?.Find("class")?.Text is null or nameof(WeaponNone);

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

    CustomUnit Build(int stars, params string[] special) =>
        trial.Enter(UnitManager.CreateCustomUnitNoReg(Player, Flagships.Design(Player, stars, special), UnitHideFlag.Normal));

    /// <summary>The ship's report when only this one is missing.</summary>
    double[] Without<T>(T one, List<T> list, Unit ship)
    {
        var place = list.IndexOf(one);
        list.RemoveAt(place);
        ship.Recalc();
        list.Insert(place, one);
        return trial.Report(ship);
    }

    // Skills gain by the power that a part takes, so there are none here; SoldSkillTests has their modules.
    [Fact]
    public void Every_part_changes_its_ship()
    {
        foreach (var name in PartDefine.Names)
        {
            if (PartDefine.GetType(name) == PartType.MainFrame || PartDefine.GetSub(name) == PartSub.ModuleSkill) continue;
            var design = Player.customUnits.Get(Flagships.Design(Player, 0, name));
            design.slots.RemoveAll(slot => PartDefine.GetSub(Player.parts.Get(slot.id).name) == PartSub.ModuleSkill);
            var whole = Report();
            design.slots.RemoveAll(slot => Player.parts.Get(slot.id).name == name);
            Expect(!whole.SequenceEqual(Report()), $"{name}");

            double[] Report() => trial.Once(UnitManager.CreateCustomUnitNoReg(Player, design.id, UnitHideFlag.Normal));
        }
        Tell();
    }

    [Fact]
    public void Every_part_gains_by_its_levels()
    {
        foreach (var name in PartDefine.Names)
        {
            var design = Player.customUnits.Get(Flagships.Design(Player, 0, name));
            var part = Player.parts.Get(design.slots.Select(slot => slot.id).Append(design.rootId).First(id => Player.parts.Get(id).name == name));
            if (PartDefine.GetSub(name) != PartSub.ModuleSkill)
                design.slots.RemoveAll(slot => PartDefine.GetSub(Player.parts.Get(slot.id).name) == PartSub.ModuleSkill);
            var young = Report();
            part.level = ConfigCommon._.PartMaxLevel;
            Expect(!young.SequenceEqual(Report()), $"the levels of {name}");

            double[] Report() => trial.Once(UnitManager.CreateCustomUnitNoReg(Player, design.id, UnitHideFlag.Normal));
        }
        Tell();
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
