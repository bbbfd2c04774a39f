/*
 * Checks the corners, colours and draw calls that Batch makes from sprites, without looking at any
 * picture. The constructor begins a batch for each test; most tests then draw one shape and read
 * Corners while the batch is still open, often through Drawn. Only the counting test ends its
 * batch, and since those counters are static, the constructor sets them back to 0 first.
 */
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class DrawingTests
{
    static readonly Texture page = new("Page", 100, 200);
    static readonly Sprite plate = new("Plate", page, 10, 20, 40, 40, new Vector2(0.5f), new Vector4(10));
    readonly Batch batch = new();

    public DrawingTests()
    {
        Batch.QuadCount = Batch.DrawCalls = 0;
        batch.Begin(Screen.View);
    }

    /// <summary>
    /// The box round all corners drawn so far. Aggregate throws on an empty sequence, so something
    /// must have been drawn before.
    /// </summary>
    Area Drawn =>
        batch.Corners.ToArray().Select(c => new Vector2(c.Position.X, c.Position.Y)).Select(p => new Area(p, p)).Aggregate((a, b) => a.With(b));

    [Fact]
    public void Quads_of_up_to_eight_textures_go_together()
    {
        var pages = Enumerable.Range(0, 9).Select(i => new Sprite(new Texture($"{i}", 4, 4))).ToArray();
        for (var i = 0; i < 101; i++) batch.Sprite(pages[i % 8], Matrix3x2.Identity, Color.White);
        batch.Sprite(pages[8], Matrix3x2.Identity, Color.White);
        batch.Clip = new Area(0, 0, 10, 10);
        batch.Sprite(Sprite.White, Matrix3x2.Identity, Color.White);
        for (var i = 0; i < Batch.MostQuads; i++) batch.Sprite(plate, Matrix3x2.Identity, Color.White);
        batch.End();
        // Four calls: 101 quads with eight textures; the ninth texture; then, after the change of
        // clip, a full batch of the white quad and all plates but one; and that last plate.
        Assert.Equal((Batch.MostQuads + 103, 4), (Batch.QuadCount, Batch.DrawCalls));
    }

    [Fact]
    public void A_turned_sprite_lies_round_its_pivot()
    {
        var ship = new Sprite("Ship", page, 10, 20, 40, 40, new Vector2(0.5f, 0), pixelsPerUnit: 0.4f);
        batch.Sprite(ship, Matrix3x2.CreateRotation(MathF.PI / 2) * Matrix3x2.CreateTranslation(500, 500), new Color(2, 0.5f, 0, 0.5f));
        // 40 pixels at 0.4 per unit make 100 units. The pivot is at the middle of the lower edge,
        // so a quarter turn lays the ship to the left of (500, 500), half its width above and
        // below.
        Assert.Equal(400, Drawn.Min.X, 0.01f);
        Assert.Equal(500, Drawn.Max.X, 0.01f);
        Assert.Equal(450, Drawn.Min.Y, 0.01f);
        var lowerLeft = batch.Corners[0];
        // Pages count rows from the top, so the lower edge lies at 20 + 40 = 60.
        Assert.Equal(new Vector2(10 / 100f, 60 / 200f), lowerLeft.Uv);
        Assert.Equal(0x80004080u, lowerLeft.Color);    // premultiplied, and 2 counts as 1
    }

    /// <summary>
    /// Amounts above 1 fill the whole area. The round fills start at the top middle, so a clockwise
    /// quarter is the upper right one.
    /// </summary>
    [Theory]
    [InlineData(Fill.FromLeft, 0.25f, 0, 0, 50, 100)]
    [InlineData(Fill.FromRight, 0.25f, 150, 0, 200, 100)]
    [InlineData(Fill.FromTop, 0.05f, 0, 95, 200, 100)]
    [InlineData(Fill.FromBottom, 2f, 0, 0, 200, 100)]
    [InlineData(Fill.Clockwise, 0.25f, 100, 50, 200, 100)]
    [InlineData(Fill.CounterClockwise, 0.5f, 0, 0, 100, 100)]
    public void A_picture_fills_up(Fill fill, float amount, float left, float bottom, float right, float top)
    {
        batch.Filled(plate, Matrix3x2.Identity, new Area(0, 0, 200, 100), Color.White, fill, amount);
        Assert.Equal((left, bottom, right, top), (Round(Drawn.Min.X), Round(Drawn.Min.Y), Round(Drawn.Max.X), Round(Drawn.Max.Y)));
        static float Round(float value) => MathF.Round(value, 2);
    }

    [Fact]
    public void A_plate_keeps_its_border()
    {
        batch.Sliced(plate, Matrix3x2.Identity, new Area(0, 0, 200, 100), Color.White);
        var corner = batch.Corners.ToArray()[2];    // the upper right corner of the lower left piece
        Assert.Equal(new Vector3(10, 10, 0), corner.Position);
        // The border of 10 moves inward from the sprite's lower left at (10, 60) to (20, 50) on
        // the page.
        Assert.Equal(new Vector2(20 / 100f, 50 / 200f), corner.Uv);
        Assert.Equal(9 * 4, batch.Corners.Length);
    }
}
