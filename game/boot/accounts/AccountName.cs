using System.Text.RegularExpressions;

namespace Lampwarden.Game;

/// <summary>By what an account is found: an e-mail address or a phone number.</summary>
public static partial class AccountName
{
    const int shortestPhoneNumber = 8;

    [GeneratedRegex(@"^\w+([-+.]\w+)*@\w+([-.]\w+)*\.\w+([-.]\w+)*$")]
    private static partial Regex email { get; }

    public static bool IsEmail(string text) => email.IsMatch(text);
    public static bool IsPhoneNumber(string text) => text.Length >= shortestPhoneNumber && text.All(char.IsAsciiDigit);

    // ---- as others may see it ----

    public static string HidePhoneNumber(string number) =>
        number.Length >= 9 ? Hide(number, number.Length - 8, number.Length - 5) : Hide(number, 2, number.Length - 3);

    public static string HideEmail(string address)
    {
        var at = address.IndexOf('@');
        if (at < 0) at = address.Length;
        var name = address[..at];
        return (name.Length >= 7 ? Hide(name, 3, name.Length - 3) : Hide(name, 1, name.Length - 2)) + address[at..];
    }

    static string Hide(string text, int from, int to) => string.Concat(text.Select((c, i) => i >= from && i <= to ? '*' : c));
}
