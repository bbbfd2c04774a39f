using System.Collections;
using System.Globalization;
using System.Reflection;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>All that the game knows of its player, field by field, so that two states can be compared.</summary>
static class RecordText
{
    static readonly string[] notOfTheServer = ["user", "heart", "mails", "rank", "player", "endless", "saveSlots"];

    // Scores are worked out anew all the time, and stars are compared one by one, not as the texts in which they travel.
    static readonly string[] notCompared = ["lastSendTime", "dataFields", "score", "scoreRemote", "scoreNew", "scoreOld"];

    public static SortedDictionary<string, string> Read()
    {
        for (var fleet = 1; fleet <= ConfigCruise._.FleetCount; fleet++) KzWorldData.cruiseEnemies.Get(fleet);    // makes those that are missing
        var text = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var record in typeof(KzWorldData).GetFields(BindingFlags.Static | BindingFlags.Public))
            if (!record.FieldType.IsValueType && !notOfTheServer.Contains(record.Name)) Read(text, record.Name, record.GetValue(null), 0);
        return text;
    }

    static void Read(SortedDictionary<string, string> text, string path, object value, int depth)
    {
        Assert.True(depth < 10, $"{path} goes too deep.");
        switch (value)
        {
            case null or Delegate or Type: break;
            case DateTime time: text[path] = time.ToString("yyyy-MM-dd HH:mm:ss"); break;
            case string or IFormattable or bool: text[path] = Convert.ToString(value, CultureInfo.InvariantCulture); break;
            case IDictionary entries:
                foreach (DictionaryEntry entry in entries) Read(text, $"{path}[{entry.Key}]", entry.Value, depth + 1);
                break;
            case IEnumerable entries:
                var place = 0;
                foreach (var entry in entries) Read(text, $"{path}[{place++}]", entry, depth + 1);
                break;
            default:
                for (var type = value.GetType(); type != null && type != typeof(object); type = type.BaseType)
                    foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    {
                        var name = field.Name.TrimStart('<').Split('>')[0];
                        if (!notCompared.Contains(name)) Read(text, $"{path}.{name}", field.GetValue(value), depth + 1);
                    }
                break;
        }
    }

    public static IEnumerable<string> Differences(SortedDictionary<string, string> ours, SortedDictionary<string, string> servers) =>
        ours.Keys.Union(servers.Keys).Where(path => ours.GetValueOrDefault(path) != servers.GetValueOrDefault(path))
            .Select(path => $"{path}: {ours.GetValueOrDefault(path) ?? "nothing"} in the game, {servers.GetValueOrDefault(path) ?? "nothing"} on the server");
}
