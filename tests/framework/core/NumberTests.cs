using Lampwarden.Framework;
using static Lampwarden.Framework.GrowthFormula;

namespace Lampwarden.Tests.Framework;

public class NumberTests
{
    [Theory]
    [InlineData(9999, "9999")]
    [InlineData(10000, "10K")]
    [InlineData(12345, "12.34K")]
    [InlineData(123456, "123.4K")]
    [InlineData(1234567, "1234K")]
    [InlineData(9999999, "9999K")]
    [InlineData(10000000, "10M")]
    [InlineData(987654321, "987.6M")]
    [InlineData(-50000, "-50000")]
    public void Long_amounts_are_cut_never_rounded(int amount, string text) => Assert.Equal(text, new TavoAmount(amount).Abbreviate().ToString());

    [Fact]
    public void Amounts_wear_their_words()
    {
        Assert.Equal("<color=#FF5A4FFF>x5000</color>", new TavoAmount(5000).Abbreviate().Prefix("x").ErrorCheck(true).ToString());
        Assert.Equal("1,234,567 gold", new TavoAmount(1234567).ThousandSeparate().Postfix("gold").ToString());
        Assert.Equal("Pay 15K/9000 now", new TavoAmount(15000).Abbreviate().TextFormat("Pay {0} {1}", "now").ToString(9000));
    }

    [Fact]
    public void Times_travel_as_texts_and_stamps()
    {
        var never = TavoDateTime.NO_INIT_DATETIME;
        Assert.True(TavoDateTime.IsNoInitTime(never) && TavoDateTime.IsNoInitTime(default) && !TavoDateTime.IsNoInitTime(new DateTime(1889, 1, 1)));
        Assert.Equal("", TavoDateTime.DateTimeToTimestamp(never));
        foreach (var wrong in new[] { "", null, "abc", "99999999999999999" }) Assert.Equal(never, TavoDateTime.TimestampToDateTime(wrong));
        Assert.Equal(DateTime.UnixEpoch.ToLocalTime(), TavoDateTime.TimestampToDateTime("0"));

        var time = new DateTime(2024, 5, 6, 17, 8, 9, 123, DateTimeKind.Local);
        Assert.Equal(time, TavoDateTime.TimestampToDateTime(TavoDateTime.DateTimeToTimestamp(time)));
        Assert.Equal("2024-05-06 17:08:09", TavoDateTime.DateTimeToString(time));
        Assert.Equal(time.AddMilliseconds(-123), TavoDateTime.StringToDateTime(TavoDateTime.DateTimeToString(time)));
    }

    [Theory]
    [InlineData(Normal, 10, 2, 3, 1, 1, 15, 15)]
    [InlineData(LevelUp, 10, 2, 3, 1, 1, 13, 13)]
    [InlineData(LevelUpQuality, 10, 2, 3, 4, 1, 46, 25)]    // whole and decimal tables differ on purpose
    [InlineData(ExpRequire, 100, 10, 2, 3, 0, 480, 480)]
    [InlineData(Accumulation1, 0, 1, 0, 4, 0, 10, 10)]
    [InlineData(Accumulation2, 0, 1, 0, 4, 0, 6, 6)]
    [InlineData((GrowthFormula)9, 1, 1, 1, 1, 1, 0, 0)]
    public void Numbers_grow_by_formula(GrowthFormula formula, int basic, int addition, int addition2, int x, int y, int whole, float real)
    {
        Assert.Equal(whole, TavoGrowthFormulaCalc.Calc(formula, basic, addition, addition2, x, y, 0));
        Assert.Equal(real, TavoGrowthFormulaCalc.Calc(formula, (float)basic, addition, addition2, x, y, 0));
    }

    [Fact]
    public void Steps_cut_towards_zero()
    {
        Assert.Equal((15, -15, 17), (TavoGrowthFormulaCalc.Align(17, 5), TavoGrowthFormulaCalc.Align(-17, 5), TavoGrowthFormulaCalc.Align(17, -1)));
        Assert.Equal(7.5f, TavoGrowthFormulaCalc.Align(7.9f, 2.5f));
        Assert.Equal(270, TavoGrowthFormulaCalc.Calc(ExpRequire, 100f, 10, 1.5f, 3, 0, 0));
    }

    [Fact]
    public void Colours_are_eight_digits()
    {
        Assert.Equal("FF0000FF", TavoColor.ColorToHexStr(new(1, 0, 0)));
        Assert.Equal("00FF0080", TavoColor.ColorToHexStr(TavoColor.HexStrToColor("00FF0080")));
        Assert.Equal(1, TavoColor.HexStrToColor("FF000000").R);
    }
}
