using System.Collections;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Loads the game's tables. What is loaded takes the place of the old table only when it is complete, so that readers
/// never meet half of one; a failure is logged under the table's name and leaves everything as it was.
/// </summary>
static class TableFile
{
    /// <summary>A table that is one document.</summary>
    /// <param name="take">Works out what follows from the table and puts it in its place, last.</param>
    /// <param name="tableName">For a document of a different class than the table.</param>
    public static bool Load<T>(string folder, string name, Action<T> take, string tableName = null) where T : class, new() =>
        Load(tableName ?? typeof(T).Name, () => TakeIfThere(Read<T>(folder, name), take));

    /// <summary>A document of "Data/Define" that must not be empty.</summary>
    public static bool LoadEntries<T>(string tableName, string name, Action<T> take) where T : class, ICollection, new() =>
        Load(tableName, () => TakeIfThere(Read<T>("Data/Define", name) is { Count: > 0 } table ? table : null, take));

    /// <summary>Any other table.</summary>
    /// <param name="load">False when something is missing.</param>
    public static bool Load(string tableName, Func<bool> load)
    {
        try
        {
            if (load()) return true;
            TavoLog.Error(tableName + " Init fail(null)");
        }
        catch (Exception error)
        {
            TavoLog.Error($"{tableName} Init fail: {error.Message}", error.StackTrace);
        }
        return false;
    }

    public static T Read<T>(string folder, string name) where T : class, new() =>
        TavoResourceManager.instance.LoadXmlData<T>(folder, name, true);

    /// <summary>Every document of a folder below "Data/Info". One that cannot be used is left out, and the others stay.</summary>
    public static void ReadFolder<T>(string folder, Action<string, T> add) where T : class, new() =>
        TavoResourceManager.instance.LoadAllXmlData<T>("Data/Info/" + folder, (name, entry) =>
        {
            try
            {
                add(name, entry ?? throw new FormatException("It cannot be read."));
            }
            catch (Exception error)
            {
                TavoLog.Error($"Info/{folder}/{name} has some error", error.ToString());
            }
        }, true);

    static bool TakeIfThere<T>(T table, Action<T> take) where T : class
    {
        if (table == null) return false;
        take(table);
        return true;
    }
}
