namespace Lampwarden.Tools;

delegate Picture Paint(Order order, RecipeBook book, float density);

/// <summary>Who paints which kind of recipe.</summary>
static class Painters
{
    // The number goes up when a painter's pictures change: it makes the cached ones stale, here and on every other machine.
    static readonly Dictionary<string, (int Version, Paint Paint)> all = new()
    {
        ["draw"] = (1, Drawing.Paint),
        ["livery"] = (1, (order, _, _) => throw order.Wishes.Error("a livery is no picture.")),
        ["ship"] = (5, Ship.Paint),
        ["effect"] = (3, Effect.Paint),
        ["sky"] = (1, Sky.Paint),
        ["planet"] = (4, Planet.Paint),
    };

    public static bool Knows(string kind) => all.ContainsKey(kind);
    public static string Versions => string.Join(' ', all.Select(pair => pair.Key + pair.Value.Version));
    public static int Version(string kind) => all[kind].Version;

    public static Picture Paint(Order order, RecipeBook book, float density)
    {
        var slips = new Slips();
        var picture = Picture.Unpainted;
        slips.Try(order.Recipe.Heading, () => picture = all[order.Recipe.Kind].Paint(order, book, density));
        if (!slips.Any) slips.Try(order.Wishes.ExpectAllRead);
        slips.Tell();
        return picture;
    }
}
