using System.Buffers.Binary;
using Lampwarden.Engine;
using Microsoft.Data.Sqlite;

namespace Lampwarden.Server;

/// <summary>The saved players could not be read.</summary>
/// <param name="CopyOf">The day ("2026-12-26") of the copy that has taken their place; null when there was none.</param>
public sealed record Loss(string? CopyOf)
{
    public override string ToString() =>
        "The saved players could not be read. " +
            (CopyOf == null ? "There is no copy of them: the game begins anew." : $"The game goes on from the copy of {CopyOf}.");
}

/// <summary>
/// Opens the players' file only after it was found sound and copied. A damaged one is set aside, never overwritten, and
/// the newest good copy takes its place. The copies are of different days: one bad hour cannot spoil them all. They are numbered,
/// since a date is only as good as the clock.
/// </summary>
static class Backups
{
    public const string PlayersFile = "players.db";

    const int DaysKept = 7;
    const int Corrupt = 11, NoDatabase = 26;    // SQLite's own codes

    /// <param name="loss">What the players should be told, or null.</param>
    public static Store Open(string folder, DateTime today, out Loss? loss)
    {
        loss = null;
        var file = Path.Combine(folder, PlayersFile);
        var backups = Directory.CreateDirectory(Path.Combine(folder, "backups")).FullName;
        // A players' file without a version holds nobody: at the very first start that is right, later it is a file that was cut off.
        var version = File.Exists(file) ? VersionOf(file) : 0;
        if (version > 0) CopyOfTheDay(file, backups, today);
        else if (version == null || Copies(backups, today).Count > 0) loss = Restore(file, backups, today);
        var store = new Store(file);
        try { Schema.BringUpToDate(store); }
        catch
        {
            store.Dispose();
            throw;
        }
        return store;
    }

    /// <summary>Makes the day's copy while a server runs for days. The players go on playing meanwhile.</summary>
    public static void CopyOfTheDay(string folder, DateTime today) =>
        CopyOfTheDay(Path.Combine(folder, PlayersFile), Path.Combine(folder, "backups"), today);

    /// <summary>
    /// The version of a players' file; null for a damaged one. A full disk or a lock is no damage: such an error goes to the caller.
    /// </summary>
    static int? VersionOf(string file)
    {
        try
        {
            using var store = new Store(file);
            return store.Value<string>($"PRAGMA integrity_check") == "ok" ? store.Value<int>($"PRAGMA user_version") : null;
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NoDatabase)
        {
            Log.Warning($"{file}: {error.Message}");
            return null;
        }
    }

    // Playing goes on without a copy: a disk may have room for the players, but not for them twice.
    static void CopyOfTheDay(string file, string backups, DateTime today)
    {
        var copy = CopyOf(backups, today);
        var half = copy + ".part";
        try
        {
            var newest = Copies(backups, today).FirstOrDefault();
            if (newest == copy) return;
            File.Delete(half);
            using (var store = new Store(file)) store.Run($"VACUUM INTO {half}");
            using (var store = new Store(half)) store.Script($"PRAGMA application_id = {(newest == null ? 0 : NumberOf(newest)) + 1}");
            File.Move(half, copy, overwrite: true);    // there may be one of a clock that was ahead
            foreach (var old in Copies(backups, today).Skip(DaysKept)) File.Delete(old);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Today's copy of the players could not be made: {error.Message}");
            if (File.Exists(half)) File.Delete(half);
        }
    }

    // The good copy is complete before the damaged file is moved.
    static Loss Restore(string file, string backups, DateTime today)
    {
        var good = Copies(backups, today).Find(copy => VersionOf(copy) > 0);
        var fresh = file + ".part";
        if (good != null) File.Copy(good, fresh, overwrite: true);
        var aside = $"{file}.damaged-{today:yyyy-MM-dd-HHmmss}";
        foreach (var part in new[] { "", "-wal", "-shm" })
            if (File.Exists(file + part)) File.Move(file + part, aside + part);
        if (good != null) File.Move(fresh, file);
        var loss = new Loss(good == null ? null : Path.GetFileNameWithoutExtension(good)["players-".Length..]);
        Log.Warning($"{loss} The damaged file is {aside}");
        return loss;
    }

    /// <summary>The copies, newest first. Older programs have not numbered theirs; of those, what is dated ahead comes last.</summary>
    static List<string> Copies(string backups, DateTime today) =>
    [
        .. Directory.GetFiles(backups, "players-*.db").OrderByDescending(NumberOf)
            .ThenBy(copy => string.CompareOrdinal(copy, CopyOf(backups, today)) > 0).ThenByDescending(copy => copy, StringComparer.Ordinal),
    ];

    static string CopyOf(string backups, DateTime day) => Path.Combine(backups, $"players-{day:yyyy-MM-dd}.db");

    // SQLite keeps a number for the application in the head of each file, which can be read even in a damaged one.
    static int NumberOf(string copy)
    {
        const int place = 68;
        var head = new byte[place + sizeof(int)];
        using var file = File.OpenRead(copy);
        return file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length && head.AsSpan().StartsWith("SQLite format 3"u8)
            ? BinaryPrimitives.ReadInt32BigEndian(head.AsSpan(place))
            : 0;
    }
}
