using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Turns the numbers of units, parts and skills into the short texts of all screens. A total shows what came on top of
/// the plain value in green.
/// </summary>
public static class AttributeValueFmt
{
    // ---- values: halves go to the even digit ----

    public static float F(float v) => (float)Math.Round((double)v, 1);
    public static float F2(float v) => (float)Math.Round((double)v, 2);
    public static float F3(float v) => (float)Math.Round((double)v, 3);
    public static int I(float v) => (int)v;

    // ---- texts: halves go towards zero, so that nothing looks better than it is ----

    public static string Int(int v) => v.ToString();
    public static string Int(float v) => ((int)v).ToString();
    public static string Float(float v) => Decimals(v, 10);
    public static string Float2(float v) => Decimals(v, 100);
    public static string Float3(float v) => Decimals(v, 1000);
    public static string Percent(float v) => Decimals(v, 10) + "%";

    static string Decimals(float v, double scale)
    {
        var scaled = v * scale;
        var whole = v >= 0 ? Math.Ceiling(scaled - 0.5) : Math.Floor(scaled + 0.5);
        return (whole / scale + 0.0).ToString();    // adding zero takes the sign off a negative one
    }

    // ---- what was added, alone ----

    public static string IntAddOnly(int add) => add >= 1 ? Added(Int(add)) : "";
    public static string FloatAddOnly(float add) => add > 0 ? Added(Float(add)) : "";
    public static string Float2AddOnly(float add) => add > 0 ? Added(Float2(add)) : "";
    public static string Float3AddOnly(float add) => add > 0 ? Added(Float3(add)) : "";
    public static string PercentAddOnly(float add) => add > 0 ? Added(Percent(add)) : "";

    // ---- a total with what was added to it ----

    public static string Int(int total, int add) => total == 0 ? "0" : total == add ? Highlight(Int(add)) : Int(total) + IntAddOnly(add);
    public static string Int(float total, float add) => Total(total, add, Int, IntAddOnly((int)add));
    public static string Float(float total, float add) => Total(total, add, Float, FloatAddOnly(add));
    public static string Float2(float total, float add) => Total(total, add, Float2, Float2AddOnly(add));
    public static string Float3(float total, float add) => Total(total, add, Float3, Float3AddOnly(add));

    static string Total(float total, float add, Func<float, string> write, string added)
    {
        if (total == 0) return "0";
        return IsAllAdded(total, add) ? Highlight(write(add)) : write(total) + added;
    }

    /// <summary>A percentage with what was added. Only this one shows what was taken away, too: anti factors can be negative.</summary>
    public static string Percent(float total, float add) =>
        total == 0 ? "0%" : IsAllAdded(total, add) ? Highlight(Percent(add)) : Percent(total) + (add != 0 ? Added(Percent(add)) : "");

    /// <summary>A total with what bonuses have taken off it.</summary>
    public static string FloatSub(float total, float add) => Float(total) + (add > 0 ? Highlight($"(-{Float(add)})") : "");

    static bool IsAllAdded(float total, float add) => MathF.Abs(total - add) < 0.00001f;
    static string Added(string text) => Highlight($"(+{text})");

    // ---- colours ----

    public static string Highlight(string text) => Palette.Green.Write(text);
    public static string Highlight2(string text) => $"<color=#A8FAFDFF>{text}</color>";
    public static string Highlight3(string text) => $"<color=#E7E780FF>{text}</color>";
    public static string Highlight_Bright3(string text) => $"<color=#FFFF00FF>{text}</color>";
}
