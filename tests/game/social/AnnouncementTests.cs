using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Framework;

namespace Lampwarden.Tests.Game;

public sealed class AnnouncementTests
{
    [Fact]
    public void It_is_new_until_opened_and_not_when_it_has_been_withdrawn()
    {
        Tables.Load();
        using var folder = new TempFolder();
        using var web = new FileServer(folder.Path);
        var file = Path.Combine(folder.Path, TavoLocalization.languageSupports[0].file + ".txt");
        var host = new SceneObject("Host").Add<CanvasGroup>();
        void Fetch()
        {
            var download = host.Run(Announcement.Load(null));
            LiveGame.Until(() => download.HasEnded, "it is fetched");
        }

        Announcement.Init(web.Address);
        File.WriteAllText(file, " Title \n##split##\n Body ");
        Fetch();
        Assert.Equal(("Title", "Body", true), (Announcement.messageShort, Announcement.message, Announcement.HasNew()));
        Announcement.SaveLocal();
        Assert.False(Announcement.HasNew());

        File.Delete(file);
        Fetch();
        Assert.Equal((false, false), (Announcement.isOK, Announcement.HasNew()));
    }
}
