using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public static partial class KzUtils
{
    public const int nickNameMinLength = 2;

    // These count as letters or marks: joiners and fillers of old scripts, and the empty sign of Braille.
    const string unseenLetters = "\u034F\u115F\u1160\u17B4\u17B5\u2800\u3164\uFFA0";
    const string specChar = " \n\t`~!@#$%^&*()_-+<>?:{},.\\/;\"'[]|·！￥（）—：；“”‘、，《》。？【】";

    // ---- names that players type ----

    /// <summary>What is wrong with a name: the key of the text that says so, or null.</summary>
    public static string NameFault(string name, TavoBadWordMask badWords) =>
        name.Length > (IsAlnum(name) ? ConfigMisc._.NameMaxLengthAlnum : ConfigMisc._.NameMaxLength) ? "NameIsLong" :
        name.Length < nickNameMinLength ? "NameIsShort" :
        HasSpecChar(name) ? "NameContainsSpecChar" :
        !badWords.Check(name) ? "NameContainsBadWord" : null;

    /// <param name="msg">Why it is refused.</param>
    /// <param name="needsCleaning">Without its bad words it would do.</param>
    public static bool NameInputCheck(string name, out string msg, out bool needsCleaning)
    {
        var fault = NameFault(name, TavoLocalization.badWordMask);
        needsCleaning = fault == "NameContainsBadWord";
        msg = fault == null ? "" : TavoLocalization.GetUI("TextInputErrorMsg", fault);
        return fault == null;
    }

    public static bool IsAlnum(string text) => text.All(char.IsAsciiLetterOrDigit);
    public static bool HasSpecChar(string text) => text.AsSpan().ContainsAny(specChar) || !IsReadable(text);

    /// <summary>Whether a name shows what it is, and covers nothing around it.</summary>
    public static bool IsReadable(string name) => !HasUnseenChar(name) && WithoutHeapedMarks(name) == name;

    /// <summary>
    /// Takes away the marks that are heaped on a letter beyond what any language needs: twenty of them cover the lines above and below.
    /// </summary>
    public static string WithoutHeapedMarks(string text)
    {
        const int most = 4;
        var kept = new StringBuilder(text.Length);
        var marks = 0;
        foreach (var sign in text.EnumerateRunes())
        {
            marks = Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            if (marks <= most) kept.Append(sign.ToString());
        }
        return kept.ToString();
    }

    /// <summary>
    /// Signs that show nothing or the same empty box, or turn the others about: with them two players could have names that look the same.
    /// </summary>
    static bool HasUnseenChar(string text) => text.EnumerateRunes().Any(sign =>
        sign == Rune.ReplacementChar || unseenLetters.Contains(sign.ToString()) || sign.Value is >= 0xFE00 and <= 0xFE0F ||
        Rune.GetUnicodeCategory(sign) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator
            or UnicodeCategory.ParagraphSeparator or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned ||
        Rune.IsWhiteSpace(sign) && sign.Value != ' ');

    // ---- spans of time ----

    public static string Duration(int days, int hours, int minutes, int seconds) => Duration(days, hours, minutes, seconds, "");
    public static string DurationShort(int days, int hours, int minutes, int seconds) => Duration(days, hours, minutes, seconds, "Short");

    static string Duration(int days, int hours, int minutes, int seconds, string form)
    {
        var text = days > 0 ? TimeText("Day", days, form) + " " : "";
        if (hours + minutes + seconds == 0) return text;
        if (hours > 0 || text != "") text += TimeText("Hour", hours, form) + " ";
        if (minutes + seconds == 0) return text;
        if (minutes > 0 || text != "") text += TimeText("Minute", minutes, form) + " ";
        if (seconds == 0) return text;
        return text + (seconds < 1 ? TavoLocalization.Get("Second0" + form) : TimeText("Second", seconds, form));
    }

    static string TimeText(string unit, int count, string form) => TavoLocalization.Format(unit + form, count);

    /// <summary>A span of time in its largest unit alone.</summary>
    public static string DurationApproximate(int days, int hours, int minutes, int seconds) => Approximate(days, hours, minutes, seconds, "");
    public static string DurationApproximateShort(int days, int hours, int minutes, int seconds) =>
        Approximate(days, hours, minutes, seconds, "Short");

    /// <summary>The same, but never less than a minute.</summary>
    public static string DurationApproximate(TimeSpan span) => DurationApproximate(span.Days, span.Hours, Math.Max(1, span.Minutes), 0).Trim();

    // A count of -2 or less means that the time has run out in that unit.
    static string Approximate(int days, int hours, int minutes, int seconds, string form) =>
        days >= 1 ? TimeText("Day", days, form) :
        hours <= -2 ? TavoLocalization.Get("Day0" + form) :
        hours >= 1 ? TimeText("Hour", hours, form) :
        minutes <= -2 ? TavoLocalization.Get("Hour0" + form) :
        minutes >= 1 ? TimeText("Minute", minutes, form) + (form == "" ? "" : " ") :
        seconds <= -2 ? TavoLocalization.Get("Minute0" + form) :
        seconds >= 1 ? TimeText("Second", seconds, form) :
        TavoLocalization.Get("Second0" + form);

    /// <summary>Seconds of "1w2d3h": month, week, day, hour, Minute and second, in this order, each at most once.</summary>
    public static int CalcDurationStr(string durationStr)
    {
        CalcDurationStr(durationStr, out var months, out var weeks, out var days, out var hours, out var minutes, out var seconds);
        return ((months * 31 + weeks * 7 + days) * 24 + hours) * 3600 + minutes * 60 + seconds;
    }

    public static void CalcDurationStr(string durationStr, out int months, out int weeks, out int days,
        out int hours, out int minutes, out int seconds)
    {
        months = weeks = days = hours = minutes = seconds = 0;
        var text = durationStr?.Trim();
        if (string.IsNullOrEmpty(text))
        {
            TavoLog.Warning("CalcDurationStr: durationStr == null ");
            return;
        }
        var match = DurationForm().Match(text);
        if (!match.Success)
        {
            TavoLog.Warning("CalcDurationStr: invalid str: " + text);
            return;
        }
        int Count(int unit) => match.Groups[unit].Success ? int.Parse(match.Groups[unit].Value) : 0;
        months = Count(1);
        weeks = Count(2);
        days = Count(3);
        hours = Count(4);
        minutes = Count(5);
        seconds = Count(6);
    }

    [GeneratedRegex(@"^(?:([0-9]{1,9})m)?(?:([0-9]{1,9})w)?(?:([0-9]{1,9})d)?(?:([0-9]{1,9})h)?(?:([0-9]{1,9})M)?(?:([0-9]{1,9})s)?\z")]
    private static partial Regex DurationForm();

    // ---- rewards ----

    public static string GetRewardGetText(IReward reward) => GetRewardGetText([reward]);
    public static string GetRewardGetText(IEnumerable<IReward> rewards) =>
        TavoLocalization.FormatType("Default", "RewardGetTextFormat", string.Join(" ", rewards.Select(r => TextColor(r.desc, r.qualityColor))));

    // ---- names of things ----

    public static string TraceName(Component component) => $"{component.Object.Path}[{component.GetType().Name}]";
    public static string TraceName(SceneObject thing) => thing.Path;

    /// <summary>The effect of a type for a part of a model: "Explode" on "Alien_Big_2" is "Explode_Big_2".</summary>
    public static string GetStyleFromName(string type, string n)
    {
        var end = n.IndexOf('_');
        return n == type || end < 0 ? type : type + n[end..];
    }
}
