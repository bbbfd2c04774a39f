using Lampwarden.Desktop;

namespace Lampwarden.Tests;

public class OptionsTests
{
    [Theory]
    [InlineData("--dat x", "There is no option \"--dat\". Did you mean \"--data\"?")]
    [InlineData("--data", "--data wants a value.")]
    [InlineData("--scene Galery", "There is no scene \"Galery\". Did you mean \"Gallery\"?")]
    [InlineData("--size 540", "--size wants a width and a height")]
    [InlineData("--size -5x-5", "--size wants a width and a height")]
    [InlineData("--size 99999x99999", "--size wants a width and a height")]
    public void A_mistake_is_told_in_a_sentence(string words, string sentence) =>
        Assert.StartsWith(sentence, Assert.Throws<FormatException>(() => Options.Read(words.Split(' '))).Message);

    [Fact]
    public void Options_come_in_any_order() =>
        Assert.Equal(new Options("/a b", "Gallery", "https://lamps/entry/", (540, 1080)),
            Options.Read(["--size", "540x1080", "--data", "/a b", "--server", "https://lamps/entry/", "--scene", "Gallery"]));
}
