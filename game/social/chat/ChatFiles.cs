using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Chats lie among the player's saves, in files named after the friend.</summary>
static class ChatFiles
{
    // The file of a friend's chat. The id has come from outside: whatever could lead out of the folder is escaped.
    public static string PathOf(string folder, string friendId) =>
        $"{TavoSavingFile.savePath}/{folder}/{Uri.EscapeDataString(friendId).Replace(".", "%2E")}";

    public static List<string> FriendsIn(string folder)
    {
        var ids = new List<string>();
        Try(() =>
        {
            TavoSavingFile.CheckDir(folder);
            ids.AddRange(Directory.GetFiles($"{TavoSavingFile.savePath}/{folder}").Select(Path.GetFileName).Select(Uri.UnescapeDataString));
        });
        return ids;
    }

    public static void Delete(string path) => Try(() =>
    {
        if (File.Exists(path)) File.Delete(path);
    });

    /// <summary>Reads or writes a chat's file. On a full disk the talk goes on, though it is not kept.</summary>
    public static void Try(Action work)
    {
        try { work(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { TavoLog.Warning("Chat files: " + error.Message); }
    }
}
