using System.Collections.Concurrent;

namespace Lampwarden.Tools;

/// <summary>
/// Painted pictures, kept outside the clone under what they were painted from, so that all clones of a machine paint
/// once. Pictures that nobody has asked for in a month go.
/// </summary>
sealed class Gallery
{
    readonly RecipeBook book;
    readonly float density;
    readonly Dictionary<Order, string> digests;
    readonly string folder = Path.Combine(Environment.GetEnvironmentVariable("LAMPWARDEN_CACHE")
        ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache", "lampwarden"), "art");

    public Gallery(RecipeBook book, float density)
    {
        (this.book, this.density) = (book, density);
        digests = book.Orders.ToDictionary(order => order, order => book.Digest(order, density));
        Directory.CreateDirectory(folder);
    }

    /// <summary>The same for two orders that come to the same picture.</summary>
    public string Digest(Order order) => digests[order];

    public Picture this[Order order]
    {
        get
        {
            using var stream = File.OpenRead(FileOf(order));
            return Picture.Read(stream);
        }
    }

    /// <summary>Paints what is missing, or all of it anew, and tells how many that were. Throws all faults of the recipes at once.</summary>
    public int Paint(IEnumerable<Order> orders, bool again = false)
    {
        var missing = orders.DistinctBy(Digest).Where(order => again || !File.Exists(FileOf(order))).ToArray();
        if (missing.Length == 0) return 0;
        using var alone = Lock();
        missing = [.. missing.Where(order => again || !File.Exists(FileOf(order))).OrderByDescending(order => order.Recipe.Size)];
        if (missing.Length > 200) Console.WriteLine($"Painting {missing.Length} pictures. This happens once and takes a minute or two.");
        var faults = new ConcurrentBag<string>();
        // A large ship takes a hundred megabytes while it is painted: a dozen at once keep within two gigabytes.
        var cores = new ParallelOptions { MaxDegreeOfParallelism = Math.Min(Environment.ProcessorCount, 12) };
        Parallel.ForEach(Partitioner.Create(missing, EnumerablePartitionerOptions.NoBuffering), cores, order =>
        {
            try
            {
                var picture = Painters.Paint(order, book, density);
                Directory.CreateDirectory(Path.GetDirectoryName(FileOf(order))!);
                Files.Write(FileOf(order), picture.Write);
            }
            catch (RecipeError error)
            {
                faults.Add(error.Message);
            }
        });
        return faults.IsEmpty ? missing.Length : throw new RecipeError(string.Join('\n', faults.Distinct().Order()), "");
    }

    /// <summary>Only one program paints at a time; who waited finds the work done.</summary>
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
                if (wait == 0) Console.WriteLine("Another build is painting, one moment.");
                Thread.Sleep(200);
            }
        }
    }

    public void ForgetOld()
    {
        foreach (var order in digests.Keys) File.SetLastWriteTimeUtc(FileOf(order), DateTime.UtcNow);
        var limit = DateTime.UtcNow.AddDays(-30);
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            if (File.GetLastWriteTimeUtc(file) < limit) File.Delete(file);
    }

    string FileOf(Order order) => Path.Combine(folder, digests[order][..2], digests[order]);
}

static class Files
{
    /// <summary>Whole or not at all: written beside the file and moved over it.</summary>
    public static void Write(string file, Action<Stream> write)
    {
        var beside = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
        using (var stream = File.Create(beside)) write(stream);
        File.Move(beside, file, true);
    }
}
