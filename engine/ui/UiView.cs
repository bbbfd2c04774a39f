using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// What the interface shows at this moment, back to front. Drawing and the pointer walk it the same way,
/// so whatever is seen on top is also hit first.
/// </summary>
internal static class UiView
{
    /// <param name="Shade">What the groups above do to its colour.</param>
    /// <param name="Clip">null when no mask is above.</param>
    public readonly record struct Item(Graphic Graphic, Color Shade, Area? Clip, bool CatchesHits);

    static readonly List<Item> drawn = [], hit = [];

    /// <summary>What the last frame has shown.</summary>
    public static IReadOnlyList<Item> Drawn => drawn;

    /// <summary>
    /// After the layout: every graphic brings its shape up to date, so that it can be read in this frame. What has been scrolled away
    /// keeps its old one: the letters of a long list would not all have room in memory.
    /// </summary>
    public static void Prepare()
    {
        Gather(drawn);
        foreach (var item in drawn)
        {
            if (IsScrolledAway(item, item.Graphic.Object.World)) continue;
            try { item.Graphic.Prepare(); }
            catch (Exception error) { GiveUp(item.Graphic, error); }
        }
    }

    static bool IsScrolledAway(in Item item, in Matrix3x2 place) =>
        item.Clip is { } window && !item.Graphic.Rect.Area.Placed(place).Overlaps(window);

    // Switches off a graphic that has failed, or it would fail again in every frame.
    static void GiveUp(Graphic graphic, Exception error)
    {
        Life.Report(graphic, error);
        graphic.On = false;
    }

    public static void Draw(Batch batch)
    {
        foreach (var item in drawn)
        {
            var graphic = item.Graphic;
            if (graphic.Color.A * item.Shade.A <= 0 || graphic.IsDestroyed) continue;
            var place = graphic.Object.World;
            if (IsScrolledAway(item, place)) continue;
            batch.Clip = item.Clip;
            batch.Material = graphic.Material;
            try { graphic.Draw(batch, place, item.Shade); }
            catch (Exception error) { GiveUp(graphic, error); }
        }
        batch.Clip = null;
        batch.Material = null;
    }

    /// <summary>All that catches hits under a point of the screen, topmost first.</summary>
    public static void HitsAt(Vector2 point, List<SceneObject> hits)
    {
        Gather(hit);
        for (var i = hit.Count - 1; i >= 0; i--)
        {
            var item = hit[i];
            var graphic = hit[i].Graphic;
            if (item.CatchesHits && graphic.CatchesHits && item.Clip?.Contains(point) != false && graphic.Rect.Contains(point))
                hits.Add(graphic.Object);
        }
    }

    static void Gather(List<Item> items)
    {
        items.Clear();
        for (var i = 0; i < UiRoot.All.Count; i++)
            if (UiRoot.All[i].IsSeen) Add(UiRoot.All[i].Object, Color.White, null, true, items);
    }

    static void Add(SceneObject thing, Color shade, Area? clip, bool catches, List<Item> items)
    {
        if (thing.Rect is { } rect)
        {
            if (rect.Canvas is { On: true } group)
            {
                shade *= new Color(group.Brightness, group.Brightness, group.Brightness, group.Alpha);
                catches &= group.CatchesHits;
            }
            foreach (var component in thing.ComponentList)
                if (component is Graphic { On: true } graphic) items.Add(new Item(graphic, shade, clip, catches));
            if (rect.Mask is { On: true })
            {
                var window = rect.Area.Placed(thing.World);
                clip = clip is { } outer ? outer.Cut(window) : window;
            }
        }
        foreach (var child in thing.ChildList)
            if (child.IsActive) Add(child, shade, clip, catches, items);
    }
}
