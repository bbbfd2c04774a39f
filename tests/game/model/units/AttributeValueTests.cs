using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Tests.Game;

public class AttributeValueTests
{
    [Theory]
    [InlineData(2.25f, 2.2f)]
    [InlineData(2.75f, 2.8f)]
    [InlineData(-2.25f, -2.2f)]
    [InlineData(7.35f, 7.3f)]      // a float just below it
    public void Values_round_half_to_even(float value, float rounded) => Assert.Equal(rounded, F(value));

    [Fact]
    public void Texts_show_what_was_added()
    {
        (string Text, string Expected)[] cases =
        [
            (Float(7.25f), "7.2"),
            (Float(7.75f), "7.7"),
            (Float(-7.25f), "-7.2"),
            (Float(-0.04f), "0"),
            (Float2(1.005f, 0), "1"),
            (Percent(0.05f), "0.1%"),
            (Percent(33.333f), "33.3%"),
            (Float(0, 3), "0"),
            (Float(3.000001f, 3), "[3]"),
            (Float(12.5f, 2.5f), "12.5[(+2.5)]"),
            (Float(5, -1), "5"),
            (Percent(10, -2), "10%[(+-2%)]"),
            (Int(9.9f, 0.5f), "9"),
            (Int(9.9f, 1.7f), "9[(+1)]"),
            (Int(20, 20), "[20]"),
            (IntAddOnly(0), ""),
            (FloatSub(10, 2), "10[(-2)]"),
            (FloatSub(0, 0), "0"),
        ];
        Assert.Equal(cases.Select(c => c.Expected), cases.Select(c => Green.In(c.Text)));
    }
}
