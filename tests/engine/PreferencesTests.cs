using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class PreferencesTests : IDisposable
{
    readonly TempFolder folder = new();
    readonly string folderBefore = DataFolder.Path;

    public PreferencesTests() => DataFolder.Path = folder.Path;

    public void Dispose()
    {
        DataFolder.Path = folderBefore;
        folder.Dispose();
    }

    [Fact]
    public void Values_outlast_the_program_and_defaults_are_not_stored()
    {
        Preferences.Set("speed", 3);
        Preferences.Set("volume", 0.1f);
        Preferences.Set("name", "Käpt'n \"Ω\"");
        Assert.Equal(7, Preferences.Int("absent", 7));

        Preferences.Forget();
        Assert.Equal(3, Preferences.Int("speed"));
        Assert.Equal(0.1f, Preferences.Float("volume"));
        Assert.Equal("Käpt'n \"Ω\"", Preferences.Text("name"));
        Assert.False(Preferences.Has("absent"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_file_that_is_broken_or_may_not_be_read_is_set_aside(bool isForbidden)
    {
        if (isForbidden) folder.Forbid("preferences.json");
        else folder.Write("preferences.json", "{ \"speed\": ");
        using var log = new LogWatch();
        Assert.Equal(1, Preferences.Int("speed", 1));
        Assert.Equal(2, log.Lines.Count);
        Preferences.Set("speed", 2);
        Preferences.Forget();
        Assert.Equal(2, Preferences.Int("speed"));
        Assert.True(File.Exists(folder.Path + "/preferences.json.broken1"));
    }

    [Theory]
    [InlineData("de_AT.UTF-8", SystemLanguage.German)]
    [InlineData("zh-Hant-TW", SystemLanguage.ChineseTraditional)]
    [InlineData("zh_CN.UTF-8", SystemLanguage.ChineseSimplified)]
    [InlineData("nb_NO", SystemLanguage.Norwegian)]
    [InlineData("C", SystemLanguage.Unknown)]
    public void Locales_name_a_language(string locale, SystemLanguage language) => Assert.Equal(language, Languages.Parse(locale));
}
