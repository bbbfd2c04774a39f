using System.Collections;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Loads a table that is one document.</summary>
static class TableFile
{
    /// <param name="take">Puts the loaded table in the place of the old one, with what follows from it. A table that fails
    /// here or earlier leaves the old one as it was.</param>
    public static bool Load<T>(string folder, string name, Action<T> take) where T : class, new() => Load(typeof(T).Name, folder, name, take);

    /// <summary>Named entries from "Data/Define", under the name of their class.</summary>
    public static bool LoadEntries<T>(string tableName, string name, Action<T> take) where T : class, new() => Load(tableName, "Data/Define", name, take);

    static bool Load<T>(string tableName, string folder, string name, Action<T> take) where T : class, new()
    {
        try
        {
            if (TavoResourceManager.instance.LoadXmlData<T>(folder, name, true) is { } table and not ICollection { Count: 0 })
            {
                take(table);
                return true;
            }
            TavoLog.Error(tableName + " Init fail(null)");
        }
        catch (Exception error)
        {
            TavoLog.Error($"{tableName} Init fail: {error.Message}", error.StackTrace);
        }
        return false;
    }
}
