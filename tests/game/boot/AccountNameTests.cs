using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class AccountNameTests
{
    [Theory]
    [InlineData("quill@league.example", true)]
    [InlineData("o.y-l+e@yard.example.org", true)]
    [InlineData("quill@league", false)]
    [InlineData("quill.league.example", false)]
    [InlineData("a quill@league.example", false)]
    public void An_address_has_a_name_and_a_domain(string text, bool isOne) => Assert.Equal(isOne, AccountName.IsEmail(text));

    [Theory]
    [InlineData("12345678", true)]
    [InlineData("1234567", false)]
    [InlineData("+12345678", false)]
    [InlineData("١٢٣٤٥٦٧٨", false)]
    public void A_phone_number_has_at_least_eight_plain_digits_and_nothing_else(string text, bool isOne) =>
        Assert.Equal(isOne, AccountName.IsPhoneNumber(text));

    [Theory]
    [InlineData("13812345678", "138****5678")]
    [InlineData("12345678", "12****78")]
    [InlineData("1234567", "12***67")]
    [InlineData("", "")]
    [InlineData("lantern@a.b", "lan**rn@a.b")]
    [InlineData("ann@a.b", "a*n@a.b")]
    [InlineData("ab@a.b", "ab@a.b")]
    [InlineData("abcdefgh", "abc***gh")]
    public void Others_see_only_a_part(string name, string shown) =>
        Assert.Equal(shown, name.All(char.IsAsciiDigit) ? AccountName.HidePhoneNumber(name) : AccountName.HideEmail(name));
}
