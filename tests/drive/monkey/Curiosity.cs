using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Drive;

/// <summary>
/// What the monkey touches next: what it has tried least, or what has once led to a place where such things are left.
/// Dice alone would seldom take it three steps deep.
/// </summary>
sealed partial class Curiosity(Random whim)
{
    const double WorthOfNextPlace = 0.85;
    const int PlacesAhead = 5;

    const double TouchesUntilFamiliar = 15;

    readonly Dictionary<string, int> timesTouched = [], touchesInRoom = [];
    readonly Dictionary<string, Dictionary<string, string>> ways = [];    // by place and thing: where it has led, if anywhere
    (string Place, string Thing) last;

    public string Report => $"{timesTouched.Count} kinds of things touched";

    public SceneObject Choose(string place, List<SceneObject> within)
    {
        if (last.Place != null) ways[last.Place][last.Thing] = place == last.Place ? null : place;
        if (!ways.TryGetValue(place, out var here)) here = ways[place] = [];
        var kinds = within.ToLookup(KindOf);
        foreach (var gone in here.Keys.Where(thing => !kinds.Contains(thing) && here[thing] == null).ToList()) here.Remove(gone);
        foreach (var each in kinds) here.TryAdd(each.Key, null);

        var promise = PromiseOfPlaces();
        var kind = kinds.MaxBy(each => Worth(place, each.Key, here[each.Key], promise) * (1 + whim.NextDouble()));
        timesTouched[kind.Key] = timesTouched.GetValueOrDefault(kind.Key) + 1;
        touchesInRoom[RoomOf(place)] = touchesInRoom.GetValueOrDefault(RoomOf(place)) + 1;
        last = (place, kind.Key);
        return kind.ElementAt(whim.Next(kind.Count()));
    }

    /// <summary>The monkey has done something else, so that the next place says nothing about its last choice.</summary>
    public void LoseTrack() => last = default;

    Dictionary<string, double> PromiseOfPlaces()
    {
        var promise = new Dictionary<string, double>();
        for (var i = 0; i < PlacesAhead; i++)
            promise = ways.ToDictionary(place => place.Key, place => place.Value.Max(way => Worth(place.Key, way.Key, way.Value, promise)));
        return promise;
    }

    // A way grows stale too: what it led to may never be there again.
    double Worth(string place, string thing, string leadsTo, Dictionary<string, double> promise)
    {
        var times = timesTouched.GetValueOrDefault(thing);
        var beyond = leadsTo == null ? 0 : WorthOfNextPlace * promise.GetValueOrDefault(leadsTo) / (1 + times / TouchesUntilFamiliar);
        var familiarity = 1 + touchesInRoom.GetValueOrDefault(RoomOf(place)) / TouchesUntilFamiliar;
        return Math.Max(1 / familiarity / (1 + times * times), beyond);
    }

    // The page or battle under the dialogs.
    static string RoomOf(string place) => place.Split(" > ")[0];

    // Sixty missions on a map are one thing to try, and so are the ships of a list.
    static string KindOf(SceneObject thing) => NumbersAndShips().Replace(thing.Path, "");

    [GeneratedRegex(@"[A-Za-z]+_\w+|\d+")] private static partial Regex NumbersAndShips();
}
