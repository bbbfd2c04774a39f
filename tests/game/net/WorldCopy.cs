using System.Collections;
using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>
/// What the game believes of its player at one moment, a line for each value: "parts.all[3].level = 4". Two of them
/// differ in exactly the lines that went astray.
/// </summary>
public static class WorldCopy
{
    const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    // News, rankings and mails are fetched, not kept; the player in battle consists of the others.
    static readonly string[] passing = ["user", "heart", "rank", "mails", "endless", "player", "isDataOK"];

    // What is only there to know what is still to be sent, or to be worked out anew.
    static readonly string[] notes =
    [
        "init", "lastSendTime", "dirty", "dirtyUnit", "dirtySlots", "dirtyRoot", "dirtyNickName", "dirtySpAdds",
        "score", "scoreNew", "scoreOld", "scoreRemote",
        "lockRefreshEnemy", "inPrepare", "nextModeSuggest", "__lastRefreshId", "__lastRefresh20Id",
        "dataFields",    // stars as they travel; the stars themselves are compared
    ];

    public static string[] Take()
    {
        var lines = new List<string>();
        KzWorldData.settlement.Refresh();    // as the lobby does every second
        // Asking for an enemy makes it, so all are asked for first.
        for (var fleet = 1; fleet <= ConfigCruise._.FleetCount; fleet++) KzWorldData.cruiseEnemies.Get(fleet);
        foreach (var record in typeof(KzWorldData).GetFields(BindingFlags.Static | BindingFlags.Public))
            if (!record.IsLiteral && !passing.Contains(record.Name)) Write(record.Name, record.GetValue(null), lines);
        return [.. lines];
    }

    static void Write(string path, object value, List<string> lines)
    {
        switch (value)
        {
            case null: break;
            case string or Enum or Json: lines.Add($"{path} = {value}"); break;
            case DateTime time: lines.Add($"{path} = {TavoDateTime.DateTimeToString(time)}"); break;
            case IDictionary all:
                foreach (var key in all.Keys.Cast<object>().OrderBy(key => $"{key}", StringComparer.Ordinal))
                    Write($"{path}[{key}]", all[key], lines);
                break;
            case HashSet<string> all: lines.Add($"{path} = {string.Join(' ', all.Order())}"); break;
            case IEnumerable all:
                var place = 0;
                foreach (var item in all) Write($"{path}[{place++}]", item, lines);
                break;
            case ValueType when value.GetType().IsPrimitive: lines.Add($"{path} = {value}"); break;
            case var record when IsRecord(record.GetType()):
                for (var type = record.GetType(); type != typeof(object) && type != null; type = type.BaseType)
                    foreach (var field in type.GetFields(own))
                        if (NameOf(field) is var name && !notes.Contains(name)) Write($"{path}.{name}", field.GetValue(record), lines);
                break;
        }
    }

    // Everything counts but what only leads back to the records, and what stands on the screen.
    static bool IsRecord(Type type) => type.Namespace?.StartsWith("Lampwarden") == true && !type.IsAssignableTo(typeof(Delegate))
        && !type.IsAssignableTo(typeof(Mortal)) && !type.Name.StartsWith("Dtrl") && type != typeof(PlayerData) && type != typeof(XmlNode);

    static string NameOf(FieldInfo field) => field.Name is ['<', .. var rest] ? rest[..rest.IndexOf('>')] : field.Name;

    public static void ExpectSame(IEnumerable<string> ofGame, IEnumerable<string> ofServer)
    {
        var differences = Differences(ofGame, ofServer);
        Assert.True(differences == "", differences);
    }

    public static string Differences(IEnumerable<string> ofGame, IEnumerable<string> ofServer)
    {
        var (onlyGame, onlyServer) = (ofGame.Except(ofServer).ToList(), ofServer.Except(ofGame).ToList());
        onlyGame.RemoveAll(mine => onlyServer.RemoveAll(theirs => IsSameMoment(mine, theirs)) > 0);
        var astray = onlyGame.Select(line => "game    " + line).Concat(onlyServer.Select(line => "server  " + line));
        return string.Join('\n', astray.OrderBy(line => line[8..]).Take(30));
    }

    // The game's clock is some milliseconds away from the server's, on a busy machine some seconds.
    static bool IsSameMoment(string mine, string theirs) =>
        mine.Split(" = ") is [var path, var text] && theirs.Split(" = ") is [var otherPath, var otherText] && path == otherPath &&
        DateTime.TryParse(text, out var time) && DateTime.TryParse(otherText, out var otherTime) &&
        Math.Abs((time - otherTime).TotalSeconds) <= 10;
}
