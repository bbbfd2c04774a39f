using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Lampwarden.Tools;

/// <summary>
/// What the game must know of a painted ship besides its picture: its outline, where shots leave and where flames burn.
/// It becomes a template, "Model/Body/NAME", that the models of units and parts are built upon.
/// </summary>
static class Body
{
    const int MostCorners = 8;

    /// <summary>Ships from this size on get lights that blink. Smaller ones come in dozens, and their painted lamps must do.</summary>
    const int LeastLitSize = 196;

    /// <summary>
    /// "fire x,y …": both sides fire unless a point lies on the middle line. "angle" turns those of the right side, "for" keeps them to one livery.
    /// </summary>
    public static (Knot[] Points, float Angle, string For) ReadFire(Step step) => (step.Knots, step.Number("angle", 0), step.Text("for", ""));

    /// <summary>An engine's burns at its end. Its radius says how large, unless "flame" names one of the rarer kinds.</summary>
    public static (Knot[] Points, string Kind) ReadFlame(Step step)
    {
        var r = step.Number("r", 3.4f);
        var length = step.Word == "engine" ? step.Number("l", r * 1.5f) : 0;
        return ([.. step.Knots.Select(knot => knot with { Y = knot.Y + length })],
            step.Text("flame", r < 4.2f ? "S" : r < 6.6f ? "M" : "L"));
    }

    public static bool Has(Order order) =>
        order.Recipe.Kind == "ship" && order.Path.StartsWith("Model/", StringComparison.Ordinal) && order.Path.Contains("/Sprite/");

    public static string Name(Order order) => order.Path[(order.Path.LastIndexOf('/') + 1)..];

    public static XElement Write(Order order)
    {
        var heading = order.Recipe.Heading;
        var unit = order.Wishes.Number("scale", 1) / order.Wishes.Number("ppu", 1);
        var livery = order.Wishes.Text("livery", heading.Items[1]);
        var middle = heading.Numbers("pivot") is [var x, var y] ? new Vector2(x, y) : new(0, heading.Number("len", 80) / 2);
        var right = order.Wishes.Has("mirror") ? -1 : 1;
        Vector2 At(float x, float y) => new Vector2((x - middle.X) * right, middle.Y - y) * unit;

        var body = new XElement("Object", new XElement("SpriteRenderer", new XAttribute("sprite", order.Path)));
        var corners = new List<Vector2>();
        int shots = 0, flames = 0;
        foreach (var step in order.Recipe.Steps)
        {
            foreach (var knot in step.Word is "plate" or "frame" or "shell" or "bone" ? step.Knots : [])
            {
                corners.Add(At(knot.X, knot.Y));
                if (!step.Has("solo")) corners.Add(At(-knot.X, knot.Y));
            }
            if (step.Word == "fire" && ReadFire(step) is var fire && (fire.For == "" || fire.For == livery))
                foreach (var (point, side) in BothSides(fire.Points))
                    body.Add(Node($"FirePoint{++shots}", At(point.X * side, point.Y), fire.Angle * side));
            if (step.Word is "engine" or "wake" && ReadFlame(step) is var flame)
                foreach (var (point, side) in BothSides(flame.Points))
                    body.Add(Node($"FlameMain{++flames}_{flame.Kind}", At(point.X * side, point.Y), 0));
        }
        if (MathF.Max(heading.Number("len", 80), heading.Number("wid", 80)) >= LeastLitSize || IsHull(order)) AddLights(body, order, At);
        if (IsHull(order)) AddSideFlames(body, corners.MaxBy(corner => corner.X));
        // A bare gun on a hull is hit through the hull.
        if (corners.Count > 0)
            body.AddFirst(new XElement("PolygonCollider",
                new XAttribute("points", string.Join(' ', Around(corners).Select(corner => Text(corner).Replace(' ', ','))))));
        return body;
    }

    static bool IsHull(Order order) => Name(order).StartsWith("MF_", StringComparison.Ordinal);

    /// <summary>Red lamps blink, and the largest of a Thren's organs throbs.</summary>
    static void AddLights(XElement body, Order order, Func<float, float, Vector2> at)
    {
        var lights = 0;
        var lamps = order.Recipe.Steps.Where(step => step.Word == "lamp" && step.Text("c", "") == "red").SelectMany(step => step.Knots);
        foreach (var (lamp, side) in BothSides([.. lamps]))
        {
            var node = Node($"Light{++lights}_Blink", at(lamp.X * side, lamp.Y), 0);
            node.Add(new XElement("EffectParams", new XAttribute("color", "FF5A4A")));
            body.Add(node);
        }
        var organs = order.Recipe.Steps.Where(step => step.Word == "sac").SelectMany(step => step.Knots).Where(knot => knot.X == 0);
        foreach (var heart in organs.OrderByDescending(knot => knot.R).Take(1)) body.Add(Node($"Light{++lights}_Heart", at(0, heart.Y), 0));
    }

    /// <summary>The side flames of a flagship, at its widest points. They burn while it turns on show.</summary>
    static void AddSideFlames(XElement body, Vector2 widest)
    {
        body.Add(Node("FlameLeft_S", widest with { X = -widest.X }, -90));
        body.Add(Node("FlameRight_S", widest, 90));
    }

    static IEnumerable<(Knot Point, int Side)> BothSides(Knot[] points) =>
        points.SelectMany(point => MathF.Abs(point.X) < 0.01f ? [(point, 1)] : new[] { (point, -1), (point, 1) });

    static XElement Node(string name, Vector2 at, float angle)
    {
        var node = new XElement("Object", new XAttribute("name", name), new XAttribute("at", Text(at)));
        if (angle != 0) node.Add(new XAttribute("angle", angle.ToString(CultureInfo.InvariantCulture)));
        return node;
    }

    static string Text(Vector2 at) => string.Create(CultureInfo.InvariantCulture, $"{MathF.Round(at.X)} {MathF.Round(at.Y)}");

    /// <summary>The convex outline, counter-clockwise, without the corners that matter least.</summary>
    static List<Vector2> Around(List<Vector2> points)
    {
        var sorted = points.Distinct().OrderBy(p => p.X).ThenBy(p => p.Y).ToArray();
        var hull = new List<Vector2>();
        foreach (var pass in new[] { sorted, [.. sorted.Reverse()] })
        {
            var start = hull.Count;
            foreach (var point in pass)
            {
                while (hull.Count >= start + 2 && Turn(hull[^2], hull[^1], point) <= 0) hull.RemoveAt(hull.Count - 1);
                hull.Add(point);
            }
            hull.RemoveAt(hull.Count - 1);
        }
        while (hull.Count > MostCorners)
        {
            var all = hull.Count;
            hull.RemoveAt(Enumerable.Range(0, all).MinBy(i => Turn(hull[(i + all - 1) % all], hull[i], hull[(i + 1) % all])));
        }
        return hull;
    }

    static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
