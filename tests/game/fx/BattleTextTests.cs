using System.Numerics;
using Lampwarden.Bench;
using Lampwarden.Engine;
using Lampwarden.Game;
using static Lampwarden.Game.BattleTextPopManager;

namespace Lampwarden.Tests.Game;

public class BattleTextTests : EffectStage
{
    public BattleTextTests() => SetMode(1);

    static void SetMode(int mode)
    {
        KzOption.battleShowPopMode.value = mode;
        Init();
    }

    static List<BattleTextPop> Shown => Scene.Find("BattleTextPopManager").AllBelow<BattleTextPop>().FindAll(pop => pop.shown);
    static string Texts => string.Join(' ', Shown.Select(pop => pop.textMesh.Content).Order(StringComparer.Ordinal));

    static void Hit(params int[] numbers)
    {
        foreach (var number in numbers) DrawDamageUnit(number, 1, Vector3.Zero, false);
    }

    // Once they have risen, that many texts stand one above another, and each can be read.
    static void ExpectApart(int fewest, int most)
    {
        Pass(0.6f);
        var heights = Shown.Select(pop => pop.Object.Position.Y).Order().ToArray();
        Assert.InRange(heights.Length, fewest, most);
        Assert.All(heights.Zip(heights[1..]), pair => Assert.True(pair.Second - pair.First > 40, string.Join(" ", heights)));
    }

    [Theory]
    [InlineData(10_000, "10000")]
    [InlineData(10_001, "10K")]
    [InlineData(10_000_000, "10000K")]
    [InlineData(10_000_001, "10M")]
    [InlineData(-5, "-5")]
    public void Large_numbers_are_cut_short(int number, string text) => Assert.Equal(text, GetNumberString(number));

    [Theory]
    [InlineData(0, "free")]
    [InlineData(1, "+25000 100 101 102 900 free")]
    [InlineData(2, "+25000 100 101 102 11 900 free")]
    public void The_mode_says_which_are_shown(int mode, string texts)
    {
        using var tables = LimitsOf(p1: 3, p4: 8);
        SetMode(mode);
        Hit(100, 101, 102, 11, 900);
        DrawAddHp(25_000, 0, Vector3.Zero, false);
        Draw("free", red, Vector3.Zero, false);
        Assert.Equal(texts, Texts);
    }

    [Fact]
    public void A_full_cell_shows_only_new_peaks_and_peaks_wear_off()
    {
        using var tables = LimitsOf(p1: 1, p4: 2);
        Hit(800, 700, 790, 801);
        Assert.Equal("700 800 801", Texts);

        Pass(3.1f);
        Hit(20, 30, 400, 401);
        Assert.Equal("20 30 401", Texts);
    }

    [Fact]
    public void What_is_freed_makes_room_again()
    {
        using var tables = LimitsOf(p1: 1, p4: 2);
        for (var i = 0; i < 4; i++) DrawBadState("slow", 0, Vector3.Zero, false);
        Assert.Equal("slow slow", Texts);
        FreeAll();
        FreeAll();
        for (var i = 0; i < 4; i++) DrawBadState("weak", 0, Vector3.Zero, false);
        Assert.Equal("weak weak", Texts);
    }

    [Fact]
    public void Texts_of_a_cell_stop_at_five_heights_and_sink_at_the_top()
    {
        SetMode(2);
        Hit(1, 2, 3, 4, 5);
        DrawDamageUnit(6, 0, new Vector3(0, 1500, 0), false);
        Pass(0.6f);
        var heights = Shown.OrderBy(pop => pop.textMesh.Content).Select(pop => pop.Object.Position.Y);
        Assert.All(heights.Zip([105, 165, 225, 285, 345, 1425]), pair => Assert.Equal(pair.Second, pair.First, 16f));
        Pass(0.5f);
        Assert.Empty(Shown);
    }

    [Fact]
    public void Words_over_neighbours_stop_at_different_heights()
    {
        foreach (var x in new[] { -200, 0, 200 }) DrawBadState("Shield down", 0, new Vector3(x, 0, 0), false);
        ExpectApart(fewest: 3, most: 3);
    }

    [Fact]
    public void No_text_stays_on_top_of_another()
    {
        using var tables = LimitsOf(p1: 20, p4: 20);
        for (var i = 0; i < 8; i++)
        {
            DrawDamageUnit(100 + i, i % 2, new Vector3(95 + i * 2, i * 7, 0), false);    // on the border of two cells
            DrawBadState("Shield down", 0, new Vector3(100, 0, 0), false);
        }
        ExpectApart(fewest: 3, most: 6);
    }

    [Fact]
    public void What_flies_past_hides_no_text_and_neighbours_are_not_read_as_one()
    {
        using var tables = LimitsOf(p1: 20, p4: 20);
        var mostRead = 0;
        for (var i = 0; i < 120; i++)
        {
            if (i % 3 == 0) DrawDamageUnit(10 + i, i % 2, new Vector3(i * 37 % 300, i % 50, 0), false);
            Pass(frame);
            var read = Shown.FindAll(pop => pop.textMesh.Color.A > 0.5f && pop.Object.LocalScale.X == 1).ConvertAll(pop => pop.textMesh.Bounds);
            mostRead = Math.Max(mostRead, read.Count);
            foreach (var a in read)
                foreach (var b in read)
                {
                    var apart = Vector2.Abs(a.Center - b.Center);
                    Assert.True(a == b || apart.Y > 50 || apart.X > (a.Size.X + b.Size.X) / 2 + 20, $"{a} and {b}");
                }
        }
        Assert.InRange(mostRead, 6, 40);
    }

    [Fact]
    public void All_the_loot_of_a_boss_can_be_read()
    {
        for (var i = 0; i < 9; i++) DrawPunch($"+{150 + i} money", red, new Vector3(i * 10, 0, 0));
        ExpectApart(fewest: 9, most: 9);
    }

    [Fact]
    public void A_loss_counts_by_its_size_and_leaves_nothing_in_its_cell()
    {
        using var tables = LimitsOf(p1: 1, p4: 8);
        Hit(-900);
        Pass(0.5f);
        Hit(800, 100);
        Pass(0.6f);
        Hit(100, 500);
        Assert.Equal("500 800", Texts);
    }

    [Fact]
    public void Each_side_has_its_colour_and_nothing_is_drawn_outside_a_battle_or_the_field()
    {
        DrawDamageUnit(1, 0, Vector3.Zero, false);
        DrawDamageUnit(2, 3, Vector3.Zero, false);
        DrawDamageUnit(3, 0, new Vector3(0, 6000, 0), false);
        Pass(0.6f);
        Common.InitScene(GameState.Lobby, "");
        DrawPunch("4", red, Vector3.Zero);

        Assert.Equal(["1 FF4040FF", "2 40FFFFFF"], Shown.Select(pop => $"{pop.textMesh.Content} {pop.textMesh.Color}").Order());
        Assert.Contains("pos=(0.0, 6000.0, 0.0),typeIndex=0", Assert.Single(log.Lines));
        log.Lines.Clear();
    }

    [Fact]
    public void Numbers_that_were_shown_before_leave_no_garbage()
    {
        SetMode(2);
        static void Round()
        {
            for (var i = 0; i < 200; i++)
            {
                DrawDamageUnit(i % 7 * 31, i % 2, Vector3.Zero, i % 5 == 0, 80);
                DrawAddHp(i % 3, 0, Vector3.Zero, false);
                GameLoop.Step(frame);
            }
        }
        Round();
        Assert.InRange(Meter.Garbage(Round), 0, 1000);
    }

    static Tables LimitsOf(int p1, int p4)
    {
        var tables = new Tables();
        tables.Set("Data/Config/System", $"""
            <System>
              <NetworkTimeUpdateCircle value="60"/><RankGetCircle value="60"/><RecycleRemoveTime value="900"/><MaxAudioSourceCount value="24"/>
              <BattleTextPopGridP1 value="{p1}"/><BattleTextPopGridP2 value="0.6"/><BattleTextPopGridP3 value="1"/><BattleTextPopGridP4 value="{p4}"/>
            </System>
            """, ConfigSystem.Init);
        return tables;
    }
}
