using System.Text.Json;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Campaign;

/// <summary>A player put aside in a folder, to go on from there: the server's files, those of the player's machine, the time and the diary.</summary>
public sealed class KeptPlayer(string folder)
{
    record Page(DateTime Now, Diary Diary);

    string PagePath => Path.Combine(folder, "diary.json");
    Page Read() => JsonSerializer.Deserialize<Page>(File.ReadAllText(PagePath));

    internal Diary Diary => Read().Diary;
    public DateTime Now => Read().Now;

    /// <summary>Puts the player aside. That stops the server, so it is the last thing that the game does.</summary>
    internal void Keep(WholeGame game, Diary diary)
    {
        if (File.Exists(PagePath)) Directory.Delete(folder, recursive: true);
        Folders.Copy(DataFolder.Path, Path.Combine(folder, "game"));
        File.WriteAllText(PagePath, JsonSerializer.Serialize(new Page(game.Server.Live.Now, diary)));
        game.Server.Restart(meanwhile: () => Folders.Copy(game.Server.Folder, Path.Combine(folder, "server"))).GetAwaiter().GetResult();
    }

    /// <summary>Brings the player's files, time and diary back, before the game connects.</summary>
    public void BringBack(WholeGame game)
    {
        Folders.Copy(Path.Combine(folder, "game"), DataFolder.Path);
        game.Server.Restart(meanwhile: () =>
        {
            Directory.Delete(game.Server.Folder, recursive: true);
            Folders.Copy(Path.Combine(folder, "server"), game.Server.Folder);
            game.Server.Now = Now;
        }).GetAwaiter().GetResult();
    }
}
