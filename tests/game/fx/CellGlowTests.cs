using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class CellGlowTests : EffectStage
{
    readonly UiRect[] cells = [.. Enumerable.Range(0, 8).Select(_ => UiRect.Of(new SceneObject("Cell")))];

    public CellGlowTests() => QualityEffectManager.ResObjectLoad();

    int Glowing => cells.Count(cell => cell.Object != null && cell.Object.ChildCount > 0);
    string GlowsOf(int cell) => string.Join(' ', cells[cell].Object.Children.Select(glow => glow.Name).Order());

    [Fact]
    public void One_glow_is_made_in_a_frame_and_four_are_reused()
    {
        foreach (var cell in cells) QualityEffectManager.Get(cell, 3, 0);
        Pass(3 * frame);
        Assert.Equal(3, Glowing);
        Pass(5 * frame);

        foreach (var cell in cells) QualityEffectManager.Free(cell);
        Assert.Equal(0, Glowing);
        foreach (var cell in cells) QualityEffectManager.Get(cell, 3, 0);
        Pass(frame);
        Assert.Equal(4, Glowing);
    }

    [Fact]
    public void Glows_follow_quality_and_stars_and_none_is_filed_under_another_quality()
    {
        (int Quality, int Star, string Glows)[] steps =
        [
            (0, 5, ""), (3, 2, "QualityEffect3"), (3, 6, "QualityEffect3 StarUp1Effect3"), (7, 6, "QualityEffect7 StarUp1Effect7"),
            (7, 4, "QualityEffect7"), (3, 5, "QualityEffect3 StarUp1Effect3"), (0, 0, ""),
        ];
        foreach (var (quality, star, glows) in steps)
        {
            QualityEffectManager.Get(cells[0], quality, star);
            Pass(0.1f);
            Assert.Equal(glows, GlowsOf(0));
        }
    }

    [Fact]
    public void A_glow_fits_its_cell_also_when_that_gets_its_size_later()
    {
        QualityEffectManager.Get(cells[0], 3, 0);
        Pass(2 * frame);
        cells[0].Width = 250;
        Pass(2 * frame);
        Assert.Equal(2, cells[0].Object.Child(0).LocalScale.X);
    }

    [Fact]
    public void Cells_that_are_destroyed_do_not_hold_up_the_others()
    {
        foreach (var cell in cells) QualityEffectManager.Get(cell, 4, 0);
        Pass(2 * frame);
        foreach (var cell in cells[..4]) cell.Object.Destroy();
        Pass(0.2f);
        Assert.Equal(4, Glowing);
    }
}
