using Lampwarden.Engine;
using Microsoft.Data.Sqlite;

namespace Lampwarden.Server;

/// <summary>
/// Opens the players' file only after it was found sound and copied. A damaged one is set aside, never overwritten, and
/// the newest good copy takes its place. The copies are of different days: one bad hour cannot spoil them all.
/// </summary>
static class SafeKeeping
{
    const int DaysKept = 7;

    /// <param name="notice">What the players should be told, or null.</param>
    public static Store Open(string folder, DateTime today, out string? notice)
    {
        notice = null;
        var file = Path.Combine(folder, "players.db");
        var backups = Directory.CreateDirectory(Path.Combine(folder, "backups")).FullName;
        if (File.Exists(file))
        {
            if (IsSound(file)) CopyOfTheDay(file, backups, today);
            else notice = Restore(file, backups, today);
        }
        var store = new Store(file);
        try { Schema.BringUpToDate(store); }
        catch
        {
            store.Dispose();
            throw;
        }
        return store;
    }

    static bool IsSound(string file)
    {
        try
        {
            using var store = new Store(file);
            return store.Value<string>($"PRAGMA integrity_check") == "ok";
        }
        catch (SqliteException error)
        {
            Log.Warning($"{file}: {error.Message}");
            return false;
        }
    }

    static void CopyOfTheDay(string file, string backups, DateTime today)
    {
        var copy = Path.Combine(backups, $"players-{today:yyyy-MM-dd}.db");
        if (File.Exists(copy)) return;
        var half = copy + ".part";
        File.Delete(half);
        using (var store = new Store(file)) store.Run($"VACUUM INTO {half}");
        File.Move(half, copy);
        foreach (var old in Copies(backups).Skip(DaysKept)) File.Delete(old);
    }

    static string Restore(string file, string backups, DateTime today)
    {
        var aside = $"{file}.damaged-{today:yyyy-MM-dd-HHmmss}";
        foreach (var part in new[] { "", "-wal", "-shm" })
            if (File.Exists(file + part)) File.Move(file + part, aside + part);
        var good = Copies(backups).FirstOrDefault(IsSound);
        if (good != null) File.Copy(good, file);
        var notice = good == null
            ? "The saved players could not be read and there is no copy of them. The game begins anew."
            : $"The saved players could not be read. The game goes on from the copy of {Path.GetFileNameWithoutExtension(good)["players-".Length..]}.";
        Log.Warning($"{notice} The damaged file is {aside}");
        return notice;
    }

    static IEnumerable<string> Copies(string backups) => Directory.GetFiles(backups, "players-*.db").OrderDescending();
}
