using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class UtilityTests : IDisposable
{
    readonly LogWatch log = new();
    public UtilityTests() => Tables.Load();
    public void Dispose() => log.Dispose();

    [Theory]
    [InlineData(KzGameMode.Mission, 1, 17, "Mission-Hard-17")]
    [InlineData(KzGameMode.Mission, 3, 17, "Mission-17")]
    [InlineData(KzGameMode.Pirate, 2, 1, "Pirate-2-1")]
    [InlineData(KzGameMode.Cruise, 3, 12, "Cruise-Boss-12")]
    [InlineData(KzGameMode.P5v5, 0, 5, "P5v5")]
    [InlineData(KzGameMode.Movie, 0, 2, "Movie-2")]
    [InlineData(KzGameMode.SimpleMission, 0, 4, "Simple-4")]
    public void Missions_have_a_label(KzGameMode mode, int diffcult, int id, string label) =>
        Assert.Equal(label, KzUtils.GetMissionStr(mode, diffcult, id));

    [Theory]
    [InlineData(60, "Chapter1", "1-60")]
    [InlineData(61, "Chapter2", "2-1")]
    [InlineData(180, "Chapter3", "3-60")]
    [InlineData(300, "Chapter4", "5-60")]
    [InlineData(0, "Chapter1", "1-0")]
    public void Missions_have_a_place(int id, string chapter, string place) =>
        Assert.Equal((chapter, place, place), (KzUtils.GetChapterName(id), KzUtils.GetMissionIdStr(id), KzUtils.GetMissionIdDesc(0, id, true)));

    [Theory]
    [InlineData("1d2h", 93600)]
    [InlineData(" 2h30M ", 9000)]
    [InlineData("1m", 2678400)]
    [InlineData("30M2h", 0)]
    [InlineData("2H", 0)]
    [InlineData("3dh", 0)]
    [InlineData("", 0)]
    public void Durations_are_read(string text, int seconds)
    {
        Assert.Equal(seconds, KzUtils.CalcDurationStr(text));
        Assert.Equal(seconds == 0, log.Lines.Count > 0);
    }

    [Theory]
    [InlineData(0, 0, 0, 0, "")]
    [InlineData(2, 0, 0, 0, "D2 ")]
    [InlineData(0, 1, 0, 5, "H1 M0 S5")]
    [InlineData(0, 0, 0, -3, "S-")]
    public void Durations_are_told(int days, int hours, int minutes, int seconds, string text) =>
        WithTimeWords(() => Assert.Equal(text, KzUtils.Duration(days, hours, minutes, seconds)));

    [Theory]
    [InlineData(0, 0, 0, 0, "S-", "s-")]
    [InlineData(0, -1, 5, 0, "M5", "m5 ")]
    [InlineData(0, -2, 5, 0, "D-", "d-")]
    public void Durations_are_told_roughly(int days, int hours, int minutes, int seconds, string text, string brief) => WithTimeWords(() =>
    {
        Assert.Equal(text, KzUtils.DurationApproximate(days, hours, minutes, seconds));
        Assert.Equal(brief, KzUtils.DurationApproximateShort(days, hours, minutes, seconds));
    });

    static void WithTimeWords(Action test)
    {
        using (var content = new ContentFolder())
        {
            var words = string.Concat(new[] { "Day", "Hour", "Minute", "Second" }.Select(u =>
                $"<{u}>{u[0]}{{0}}</{u}><{u}Short>{char.ToLower(u[0])}{{0}}</{u}Short>" +
                $"<{u}0>{u[0]}-</{u}0><{u}0Short>{char.ToLower(u[0])}-</{u}0Short>"));
            content.Write("Data/Lang/test/Common.xml", $"<Lang><Default>{words}</Default></Lang>");
            TavoLocalization.Load("test");
            test();
        }
        TavoLocalization.Load("en");
    }

    [Theory]
    [InlineData("Lampwarden12", true)]
    [InlineData("AbsolutelyTooLong1", false)]
    [InlineData("守灯人守灯人守灯人守灯人", true)]
    [InlineData("守灯人守灯人守灯人守灯人守", false)]
    [InlineData("A", false)]
    [InlineData("abc def", false)]
    [InlineData("O’Brien", true)]
    [InlineData("José", true)]
    [InlineData("Mara\u200B", false)]
    [InlineData("\u202EaraM", false)]
    [InlineData("Ma\u0300\u0301\u0302\u0303\u0304\u0305", false)]    // a tower of accents
    [InlineData("\u0E17\u0E35\u0E48", true)]                             // Thai, with two marks on a letter
    [InlineData("Ma\u00A0ra", false)]
    [InlineData("\u3164\u3164", false)]
    public void Names_are_checked(string name, bool isFine) => Assert.Equal(isFine, KzUtils.NameInputCheck(name, out _, out _));

    [Theory]
    [InlineData("Human_Boss1", false, true)]
    [InlineData("Alien_Boss2", true, false)]
    [InlineData("Human_Tank_Elite", false, true)]
    [InlineData("Human_Tank", false, false)]
    public void Bosses_and_elites_are_known_by_name(string name, bool isBoss, bool isElite)
    {
        Assert.Equal((isBoss, isElite), (KzUtils.IsBoss(name), KzUtils.IsElite(name)));
        var ownDesign = SceneObject.Asleep(name).Add<SimpleUnit>();
        (ownDesign.unitClass, ownDesign.unitName) = (UnitClass.Custom, name);
        Assert.Equal((true, false), (KzUtils.IsBoss(ownDesign), KzUtils.IsElite(ownDesign)));
    }

    // ---- titles of fleets ----

    [Theory]
    [InlineData(PlayerType.MainUser, "Fleet \"Tallow\"", "Wick Fleet \"Tallow\"", "Fleet \"Tallow\"")]
    [InlineData(PlayerType.RealPlayer, "<size=24>Rival</size>\nFleet \"Tallow\"", "Rival Fleet \"Tallow\"", "Fleet \"Tallow\"")]
    [InlineData(PlayerType.Computer, "<size=24>Boss</size>\nHymn", "Boss Hymn", "Boss Hymn")]
    public void A_fleet_is_called_after_its_first_ship_or_its_kind(PlayerType owner, string twoLines, string withOwner, string alone)
    {
        var nameBefore = KzWorldData.user.nickName;
        KzWorldData.user.nickName = "Wick";
        var player = new PlayerData { playerType = owner, playerBase = new() { nickName = "Rival" }, customUnits = new() };
        player.customUnits.AddInList(new DataCustomUnit { nickName = "Tallow" });
        var fleet = new DataCruiseFleet(1) { customUnits = [0, 0, 1, 0, 0], fleetMode = KzCruiseMode.Boss, name = "Hymn" };
        Assert.Equal((twoLines, withOwner, alone), (KzUtils.GetCruiseFleetName2l(fleet, player),
            KzUtils.GetCruiseFleetNameWithUserName(fleet, player), KzUtils.GetCruiseFleetName_FleetNameOnly(fleet, player)));
        KzWorldData.user.nickName = nameBefore;
    }

    [Theory]
    [InlineData(0)]
    [InlineData(7)]    // a ship that is gone
    public void A_fleet_without_a_ship_has_no_name(int ship) => Assert.Equal("Nameless fleet", KzUtils.GetCruiseFleetName_FleetNameOnly(
        new DataCruiseFleet(1) { customUnits = [ship, 0, 0, 0, 0] }, new PlayerData { playerType = PlayerType.RealPlayer, customUnits = new() }));

    [Theory]
    [InlineData("Alien_Big_2", "Explode_Big_2")]
    [InlineData("Alien", "Explode")]
    [InlineData("Explode", "Explode")]
    public void Effects_follow_the_part_they_are_on(string node, string style) => Assert.Equal(style, KzUtils.GetStyleFromName("Explode", node));

    [Theory]
    [InlineData("Human_Cruiser", 10, 3)]
    [InlineData("Human_Boss1", 20, 2)]
    [InlineData("Nobody", 10, 1)]
    public void Build_points_buy_whole_ships(string name, int points, int count) => Assert.Equal(count, KzUtils.GetArrayCount(name, points));

    [Theory]
    [InlineData(0, 200, 0, 0)]          // it stands
    [InlineData(100, 200, 0, 57.735f)]  // crossing: s = D / √((v/u)² - 1)
    [InlineData(100, 100, -90, 0)]      // fleeing as fast as the bullet flies
    [InlineData(100, 100, 90, 50)]      // coming towards it at the same speed
    [InlineData(100, 50, -90, 0)]       // a slower bullet never reaches it
    public void Guns_aim_ahead(float targetSpeed, float bulletSpeed, float turn, float way)
    {
        var course = KzUtils.AngleToDir(turn);
        var aim = KzUtils.ShootPointHit(new Vector2(-100, 0), Vector2.Zero, course, targetSpeed, bulletSpeed);
        Assert.Equal(way, Vector2.Dot(aim, course), 2);
    }

    [Fact]
    public void Turning_goes_the_short_way_and_tells_when_it_is_there()
    {
        GameLoop.Step(0.1f);
        var angle = 350f;
        Assert.False(KzUtils.RotateToDir(KzUtils.AngleToDir(10), ref angle, 150));
        Assert.Equal(365, angle, 3);
        Assert.True(KzUtils.RotateToDir(KzUtils.AngleToDir(10), ref angle, 150));
        Assert.False(KzUtils.RotateToDir(Vector2.UnitX, ref angle, 0));
    }
}
