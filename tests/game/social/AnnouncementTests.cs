using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Framework;

namespace Lampwarden.Tests.Game;

public sealed class AnnouncementTests : IDisposable
{
    readonly TempFolder folder = new();
    readonly FileServer web;
    readonly string file;

    public AnnouncementTests()
    {
        Tables.Load();
        web = new FileServer(folder.Path);
        file = Path.Combine(folder.Path, TavoLocalization.languageSupports[0].file + ".txt");
        DataAnnouncement.instance = null;
        Announcement.Init(web.Address);
    }

    public void Dispose()
    {
        TavoSavingFile.SetSaveSlot("");
        web.Dispose();
        folder.Dispose();
    }

    static void Fetch()
    {
        var download = new SceneObject("Host").Add<CanvasGroup>().Run(Announcement.Load(null));
        LiveGame.Until(() => download.HasEnded, "it is fetched");
    }

    [Fact]
    public void It_is_new_until_opened_and_not_when_it_has_been_withdrawn()
    {
        File.WriteAllText(file, " Title \n##split##\n Body ");
        Fetch();
        Assert.Equal(("Title", "Body", true), (Announcement.messageShort, Announcement.message, Announcement.HasNew()));
        Announcement.SaveLocal();
        Assert.False(Announcement.HasNew());

        File.Delete(file);
        Fetch();
        Assert.Equal((false, false), (Announcement.isOK, Announcement.HasNew()));
    }

    const string longLine = "All lanes close for an hour, and whoever is at sea then comes home by themselves and keeps what they have found.";

    [Theory]
    [InlineData("Title##split##Body", "Title")]
    [InlineData(" Repairs at midnight\nThe lanes close.\n", "Repairs at midnight\nThe lanes close.")]
    [InlineData("Repairs at midnight\n" + longLine, "Repairs at midnight")]
    public void The_loading_screen_shows_the_title_or_all_of_a_short_text_or_the_first_line(string text, string shown)
    {
        File.WriteAllText(file, text);
        Fetch();
        Assert.Equal(shown, Announcement.messageShort);
    }

    [Fact]
    public void Of_a_long_text_in_one_line_the_loading_screen_shows_the_beginning()
    {
        File.WriteAllText(file, longLine);
        Fetch();
        Assert.InRange(Announcement.messageShort.Length, 50, 101);
        Assert.StartsWith(Announcement.messageShort.TrimEnd('…'), longLine);
    }

    [Fact]
    public void One_that_was_read_in_the_lobby_is_not_new_at_the_next_start()
    {
        File.WriteAllText(file, "Read##SPLIT##by one who has signed in");
        Fetch();
        TavoSavingFile.SetSaveSlot("p1");
        Announcement.SaveLocal();

        // The file is away for a while, and the player looks again.
        var text = File.ReadAllText(file);
        File.Delete(file);
        Fetch();
        Announcement.SaveLocal();

        File.WriteAllText(file, text);
        TavoSavingFile.SetSaveSlot("");
        DataAnnouncement.instance = null;
        Fetch();
        Assert.Equal((true, false), (Announcement.isOK, Announcement.HasNew()));
    }
}
