using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Lampwarden.Tools;

/// <summary>
/// Made things, kept outside the clone under the digest of what they were made from, so that all clones of a machine make
/// them once. What nobody has asked for in a month goes.
/// </summary>
sealed class Cache
{
    readonly string folder;

    public Cache(string kind)
    {
        folder = Path.Combine(Environment.GetEnvironmentVariable("LAMPWARDEN_CACHE")
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache", "lampwarden"), kind);
        Directory.CreateDirectory(folder);
    }

    public string FileOf(string digest) => Path.Combine(folder, digest[..2], digest);

    /// <summary>
    /// Makes what is missing, or all of it anew, in the given order and on all cores, and returns how many that were.
    /// Throws all faults of the recipes at once.
    /// </summary>
    public int Fill<T>(IEnumerable<T> wanted, Func<T, string> digest, Func<T, Action<Stream>> make, bool again = false)
    {
        var missing = Missing();
        if (missing.Length == 0) return 0;
        using var alone = Lock();
        missing = Missing();
        if (missing.Length > 200)
            Console.WriteLine($"{missing.Length} pictures or sounds are to be made. This happens once and takes a minute or two.");
        var faults = new ConcurrentBag<string>();
        // A large ship takes a hundred megabytes while it is painted: a dozen at once keep within two gigabytes.
        var cores = new ParallelOptions { MaxDegreeOfParallelism = Math.Min(Environment.ProcessorCount, 12) };
        Parallel.ForEach(Partitioner.Create(missing, EnumerablePartitionerOptions.NoBuffering), cores, one =>
        {
            try
            {
                var file = FileOf(digest(one));
                Directory.CreateDirectory(Path.GetDirectoryName(file)!);
                Files.Write(file, make(one));
            }
            catch (RecipeError error)
            {
                faults.Add(error.Message);
            }
        });
        return faults.IsEmpty ? missing.Length : throw new RecipeError(string.Join('\n', faults.Distinct().Order()));

        T[] Missing() => [.. wanted.DistinctBy(digest).Where(one => again || !File.Exists(FileOf(digest(one))))];
    }

    /// <summary>Lets only one program make things at a time; whoever had to wait finds the work done.</summary>
    FileStream Lock()
    {
        for (var wait = 0; ; wait++)
        {
            try
            {
                return new FileStream(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                if (wait == 0) Console.WriteLine("Another build is at work, one moment.");
                Thread.Sleep(200);
            }
        }
    }

    public void ForgetOld(IEnumerable<string> used)
    {
        foreach (var digest in used) File.SetLastWriteTimeUtc(FileOf(digest), DateTime.UtcNow);
        var limit = DateTime.UtcNow.AddDays(-30);
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            if (File.GetLastWriteTimeUtc(file) < limit) File.Delete(file);
    }
}

static class Files
{
    /// <summary>A digest of a folder that changes with every file in it.</summary>
    public static string StateOf(string folder)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(file));
            hash.AppendData(File.ReadAllBytes(file));
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    /// <summary>Writes a whole file or none: beside its place first, then moved there.</summary>
    public static void Write(string file, Action<Stream> write)
    {
        var beside = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
        using (var stream = File.Create(beside)) write(stream);
        File.Move(beside, file, true);
    }
}
